/*
 * Loads every asset by its path, expects parts in each model, and lists whatever complaints came
 * up on the way.
 */
using Runtime.Drawing;

namespace Tests;

public class ResourceTests : RuntimeTest
{
    [Fact]
    public void Every_asset_loads_without_a_complaint()
    {
        foreach (string path in Assets.Paths) Assert.True(Assets.Find<Entity>(path).Exists(), $"{path} is nothing");
        foreach (var model in Assets.All<Model>()) Assert.NotEmpty(model.Parts);
        if (Complaints.Count > 0) Assert.Fail(string.Join("\n", Complaints));
    }
}
