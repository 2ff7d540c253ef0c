/*
 * Puts a copy of each template found under "UI" on the canvas and expects no complaints.
 */
namespace Tests;

public class TemplateTests : UiTest
{
    [Fact]
    public void Every_base_template_can_be_shown()
    {
        var paths = Assets.PathsOf(typeof(SceneObject), "UI").ToList();
        // An empty list would pass unnoticed.
        Assert.NotEmpty(paths);
        foreach (string path in paths) SceneObject.Instantiate(Assets.Find<SceneObject>(path)!, Canvas.Transform);
        Pass(0.1);
        Assert.Empty(Complaints);
    }
}
