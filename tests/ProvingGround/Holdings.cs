/*
 * Takes a census of reachable objects in the constructor and keeps only the results. Add decides
 * whether a thing is worth following and queues it; Follow counts it and hands its fields,
 * elements or delegate targets back to Add, until FollowAll finds the queue empty. This happens
 * first around destroyed entities, which are set aside, and then through them, so that Gone shows
 * what is reached through them alone.
 */
using System.Reflection;

namespace ProvingGround;

/// <summary>What the program holds on to: found by following every reference from the static fields of its own code.</summary>
sealed class Holdings
{
    /// <summary>
    /// Reflection doesn't return the private fields of base types, so FieldsOf asks each level by
    /// itself; without DeclaredOnly, other inherited fields would come twice.
    /// </summary>
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> fieldsOf = [];

    readonly HashSet<object> found = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// First in, first out, so the way noted for an object in the first walk is one with the fewest
    /// steps.
    /// </summary>
    readonly Queue<(object Thing, string Way)> open = [];
    readonly List<(Entity Entity, string Way)> destroyed = [];
    readonly Dictionary<string, int> gone = [];
    bool isAmongDestroyed;

    /// <summary>How many there are of each type, and of scene objects by name.</summary>
    public Dictionary<string, int> Kinds { get; } = [];

    public int SceneObjects { get; private set; }
    public int Listeners { get; private set; }
    public double Megabytes { get; }

    /// <summary>Destroyed, but still held: how many, by the reference that leads to them.</summary>
    public IReadOnlyDictionary<string, int> Gone => gone;

    public Holdings()
    {
        Megabytes = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        // A static field of an open generic type has no value to read, and constants hold nothing
        // to follow.
        foreach (var type in new[] { typeof(Entity), typeof(HalcyraCore), typeof(Brakka.Rules.BrakkaGameMode) }.SelectMany(known => known.Assembly.GetTypes()))
            if (!type.ContainsGenericParameters)
                foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (!field.IsLiteral) Add(field.GetValue(null), $"{type.Name}.{field.Name}");
        FollowAll();
        isAmongDestroyed = true;
        foreach (var (entity, way) in destroyed)
        {
            int before = found.Count;
            // Only newly found objects count: if the entity leads to 40 others, 30 of them already
            // found, its way gets 11, itself included. An entity listed under several ways counts
            // for the first.
            Add(entity, way);
            FollowAll();
            if (found.Count > before) gone[way] = gone.GetValueOrDefault(way) + found.Count - before;
        }
        found.Clear(); // What is kept to compare must not hold everything itself.
        found.TrimExcess();
        destroyed.Clear();
    }

    void FollowAll()
    {
        while (open.TryDequeue(out var next)) Follow(next.Thing, next.Way);
    }

    void Follow(object thing, string way)
    {
        if (thing is SceneObject { IsDestroyed: false }) SceneObjects++;
        string kind = thing is SceneObject named ? named.Name : thing.GetType().ToString();
        Kinds[kind] = Kinds.GetValueOrDefault(kind) + 1;
        if (thing is Delegate call)
        {
            var calls = call.GetInvocationList();
            // A static method has no target: it counts as a listener, but Add drops the null.
            Listeners += calls.Length;
            if (calls.Length > 1)
                foreach (var single in calls) Add(single.Target, $"{way} > {single.Method.Name}");
            else Add(call.Target, $"{way} > {call.Method.Name}");
        }
        else if (thing is Array array)
        {
            // Primitives lead nowhere, and the loop would box each element of a large buffer.
            if (array.GetType().GetElementType()!.IsPrimitive) return;
            foreach (object? element in array) Add(element, way);
        }
        else
            foreach (var field in FieldsOf(thing.GetType())) Add(field.GetValue(thing), $"{way}.{field.Name}");
    }

    void Add(object? thing, string way)
    {
        if (thing is null or string or Pointer or MemberInfo or Assembly || thing.GetType() is { IsPrimitive: true } or { IsEnum: true }) return;
        // Reading a struct field boxes a new copy, which the set could never recognise, so structs
        // are followed each time. The walk still ends, as a cycle has to pass through a reference
        // object.
        if (thing is Entity { IsDestroyed: true } entity && !isAmongDestroyed) destroyed.Add((entity, way));
        else if (thing.GetType().IsValueType || found.Add(thing)) open.Enqueue((thing, way));
    }

    static FieldInfo[] FieldsOf(Type type)
    {
        if (fieldsOf.TryGetValue(type, out var fields)) return fields;
        var all = new List<FieldInfo>();
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
            all.AddRange(level.GetFields(Own).Where(field => !field.FieldType.IsPrimitive && !field.FieldType.IsPointer && !field.FieldType.IsByRefLike && !field.FieldType.IsEnum && field.FieldType != typeof(string)));
        return fieldsOf[type] = [.. all];
    }
}
