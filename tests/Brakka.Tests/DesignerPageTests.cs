using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The component that the page gives its menu.</summary>
public sealed class PauseMenu : Component
{
    public string Title = "";
    public SceneObject? ResumeButton;

    public void Close() => Object.Destroy();
    public void SetVolume(float volume) => Runtime.Sound.Mixer.Volume = volume;
}

public partial class DesignerPageTests : RuntimeTest
{
    [Fact]
    public void Every_example_loads_from_the_place_it_names()
    {
        var folder = NewFolder();
        string page = File.ReadAllText(Path.Combine(App.FindResources(), "README.md"));
        var examples = ExamplePattern().Matches(page);
        Assert.Equal(page.Split("```xml").Length - 1, examples.Count);
        foreach (Match example in examples)
        {
            string file = Path.Combine(folder.FullName, example.Groups["place"].Value);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, example.Groups["content"].Value);
        }
        Assets.Mount(folder.FullName);
        foreach (Match example in examples) Assert.True(Assets.Find<Entity>(Path.ChangeExtension(example.Groups["place"].Value, null)).Exists());
        Assert.Empty(Complaints);
    }

    [GeneratedRegex(@"```xml\r?\n<!-- (?<place>\S+) -->\r?\n(?<content>.*?)```", RegexOptions.Singleline)]
    private static partial Regex ExamplePattern();
}
