using System.Text.Json;

namespace Tests;

/// <summary>What goes to players may only go with the licences of all that is in it.</summary>
public class NoticesTests
{
    [Fact]
    public void Every_package_in_the_game_is_in_the_notices()
    {
        string notices = File.ReadAllText(Path.Combine(App.FindResources(), "../NOTICES.txt"));
        using var dependencies = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Brakka.deps.json")));
        var packages = dependencies.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(library => library.Value.GetProperty("type").GetString() == "package").Select(library => library.Name.Split('/')[0]).ToArray();
        Assert.Contains("Jitter2", packages);
        Assert.DoesNotContain(packages, package => !notices.Contains(package));
    }
}
