using System.Reflection;

namespace Runtime;

/// <summary>
/// On a class of components: a field that its file doesn't set gets the object of its name below the component, or the
/// component there. One that must not be null and finds nothing is a mistake of the file.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FindsPartsAttribute : Attribute;

/// <summary>A component whose element in a file states values for its object and those below, which hold only at times.</summary>
public interface IOtherValues
{
    void Add(Entity owner, FieldInfo field, object? value);
}

/// <summary>The fields of a class that find their objects by name.</summary>
static class NamedParts
{
    readonly record struct Part(FieldInfo Field, string Name, bool IsNeeded);

    static readonly Dictionary<Type, Part[]> known = [];

    public static void Find(Component component, Action<string> report)
    {
        foreach (var (field, name, isNeeded) in PartsOf(component.GetType()))
        {
            if (((Entity?)field.GetValue(component)).Exists()) continue;
            var named = component.Object.Find(name);
            if (Assets.Part(named, field.FieldType).OrNull() is { } part) field.SetValue(component, part);
            else if (isNeeded) report(named.Exists() ? $"the object {name} has no {field.FieldType.Name}" : $"there is no object {name} for {component.GetType().Name}");
        }
    }

    static Part[] PartsOf(Type type)
    {
        if (known.TryGetValue(type, out var parts)) return parts;
        if (!type.IsDefined(typeof(FindsPartsAttribute), inherit: true)) return known[type] = [];
        var nullability = new NullabilityInfoContext();
        return known[type] = [.. ClassInfo.Of(type).Settings.Where(setting => IsPart(setting.Value.FieldType))
            .Select(setting => new Part(setting.Value, setting.Key, nullability.Create(setting.Value).ReadState == NullabilityState.NotNull))];
    }

    static bool IsPart(Type type) => type == typeof(SceneObject) || type == typeof(Transform) || type.IsAssignableTo(typeof(Component));
}
