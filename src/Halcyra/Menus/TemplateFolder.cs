namespace Halcyra.Menus;

/// <summary>The templates of a folder, by their class. Each is read when it is first wanted: a start needs few of them.</summary>
sealed class TemplateFolder<T>(string folder) where T : Component
{
    readonly Dictionary<Type, List<T>> byType = [];

    public IReadOnlyList<T> All => Of(typeof(T));

    /// <summary>That of exactly this class, the last one if there are several; else, if wanted, the first one of a class that derives from it.</summary>
    public T? Find(Type type, bool includeInheritance)
    {
        var fitting = Of(type);
        return fitting.FindLast(template => template.GetType() == type).OrNull() ?? (includeInheritance ? fitting.FirstOrDefault() : null);
    }

    List<T> Of(Type type) => byType.TryGetValue(type, out var known) ? known : byType[type] = ResourcesManager.LoadAll<T>(folder, type);
}
