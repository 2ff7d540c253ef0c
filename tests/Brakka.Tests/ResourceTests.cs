namespace Tests;

public class ResourceTests : RuntimeTest
{
    [Fact]
    public void Every_asset_loads_without_a_complaint()
    {
        foreach (string path in Assets.Paths) Assert.True(Assets.Find<Entity>(path).Exists(), $"{path} is nothing");
        Assert.Empty(Complaints);
    }
}
