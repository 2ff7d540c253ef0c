using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The examples of resources/README.md, as if they lay in the places that they name.</summary>
public static partial class DesignerPage
{
    public static string Text { get; } = File.ReadAllText(Path.Combine(App.FindResources(), "README.md"));

    /// <summary>Their paths without ending.</summary>
    public static List<string> Mount(string folder)
    {
        var paths = new List<string>();
        foreach (Match example in ExamplePattern().Matches(Text))
        {
            string place = example.Groups["place"].Value, file = Path.Combine(folder, place);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, example.Groups["content"].Value);
            paths.Add(Path.ChangeExtension(place, null));
        }
        Assets.Mount(folder);
        return paths;
    }

    [GeneratedRegex(@"```xml\r?\n<!-- (?<place>\S+) -->\r?\n(?<content>.*?)```", RegexOptions.Singleline)]
    private static partial Regex ExamplePattern();
}
