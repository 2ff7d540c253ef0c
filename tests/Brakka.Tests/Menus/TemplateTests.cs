/*
 * Puts each UI template under the menu root and runs a few frames, so that faults in start-up code
 * surface as complaints, all reported together.
 */
using Halcyra.Menus;

namespace Tests.Menus;

public class TemplateTests : RuntimeTest
{
    [Fact]
    public void Every_template_can_be_shown()
    {
        HalcyraCore.KickStart();
        var paths = Assets.PathsOf(typeof(SceneObject), "UI").ToList();
        Assert.NotEmpty(paths);
        foreach (string path in paths) SceneObject.Instantiate(Assets.Find<SceneObject>(path)!, UiManager.Instance.UiRoot.MenuRoot.Transform);
        Pass(0.1);
        Assert.True(Complaints.Count == 0, string.Join("\n", Complaints));
    }
}
