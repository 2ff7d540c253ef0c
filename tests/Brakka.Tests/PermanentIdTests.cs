using System.Reflection;

namespace Tests;

public class PermanentIdTests : RuntimeTest
{
    /// <summary>An id that changes, or goes to another asset, would break saved games: the list tells what each one has always been.</summary>
    [Fact]
    public void Every_id_stands_in_the_list_as_what_it_has_always_been()
    {
        string[] listed = Assets.Find<TextAsset>("PermanentIds")!.Text.Split('\n', StringSplitOptions.TrimEntries)
            .SkipWhile(line => line != "").Where(line => line != "").ToArray();
        Assert.Empty(listed.GroupBy(line => line[..line.LastIndexOf(' ')]).Where(same => same.Count() > 1).Select(same => same.Key));

        string[] used = [.. from entity in Assets.All<Entity>().SelectMany(WithComponents)
                            from field in ClassInfo.Of(entity.GetType()).Settings.Values
                            where field.IsDefined(typeof(PermanentIdAttribute))
                            where field.GetValue(entity) is not ("" or 0)
                            select $"{field.DeclaringType!.Name} {field.GetValue(entity)} {NameOf(entity)}"];
        Assert.NotEmpty(used);
        string[] missing = [.. used.Except(listed)];
        Assert.True(missing is [], $"PermanentIds.txt lacks:\n{string.Join('\n', missing)}");
    }

    /// <summary>That of the file: some components are called as players call them.</summary>
    static string NameOf(Entity entity) => entity is Component component ? component.Object.Name : entity.Name;

    static IEnumerable<Entity> WithComponents(Entity asset)
    {
        if (asset is not SceneObject template) return [asset];
        var components = new List<Component>();
        template.GetAll(components);
        return components;
    }
}
