using System.Numerics;
using System.Reflection;
using System.Reflection.Emit;

namespace Runtime.Animation;

/// <summary>A value of one object that clips can move, as up to four numbers. Finding it is slow, using it makes no garbage.</summary>
abstract class Channel(Type type)
{
    sealed class Of<T>(Func<T> get, Action<T> set, Func<T, Vector4> pack, Func<Vector4, T> unpack) : Channel(typeof(T))
    {
        public override Vector4 Value { get => pack(get()); set => set(unpack(value)); }
    }

    sealed record Kind(Func<object, Vector4> Pack, Func<Delegate, Delegate, Channel> Make);

    static readonly Dictionary<Type, Kind> kinds = new()
    {
        [typeof(float)] = KindOf(v => new(v, 0, 0, 0), v => v.X),
        [typeof(int)] = KindOf(v => new(v, 0, 0, 0), v => (int)MathF.Round(v.X)),
        [typeof(bool)] = KindOf(v => new(v ? 1 : 0, 0, 0, 0), v => v.X >= 0.5f),
        [typeof(Vector2)] = KindOf(v => new(v, 0, 0), v => v.AsVector2()),
        [typeof(Vector3)] = KindOf(v => new(v, 0), v => v.AsVector3()),
        [typeof(Color)] = KindOf<Color>(v => v, v => (Color)v),
    };
    static readonly Dictionary<FieldInfo, (DynamicMethod Get, DynamicMethod Set)> accessors = [];

    bool isAngle;

    public Type Type => type;
    public abstract Vector4 Value { get; set; }

    /// <summary>On the way from one value to another; angles take the shorter way round.</summary>
    public Vector4 Between(Vector4 from, Vector4 to, float share)
    {
        var way = to - from;
        if (isAngle)
            for (int i = 0; i < 3; i++) way[i] -= 360 * MathF.Round(way[i] / 360);
        return from + way * share;
    }

    public static Vector4 Pack(object value) => kinds[value.GetType()].Pack(value);

    /// <summary>By the name that it has in files, or by that of a property, which then learns of the change.</summary>
    public static Channel? Find(SceneObject target, string name)
    {
        switch (name)
        {
            case "active": return Member(target, nameof(target.IsActive));
            case "position": return Member(target.Transform, nameof(Transform.LocalPosition));
            case "scale": return Member(target.Transform, nameof(Transform.LocalScale));
            case "rotation":
                var angles = Member(target.Transform, nameof(Transform.LocalAngles))!;
                angles.isAngle = true;
                return angles;
        }
        var (first, rest) = FieldReader.Split(name);
        return target.Components.Where(component => component.GetType().Name == first).Select(component => Member(component, rest))
            .Concat(target.Components.Select(component => Member(component, name)))
            .FirstOrDefault(found => found is not null);
    }

    static Channel? Member(object owner, string name)
    {
        var (first, rest) = FieldReader.Split(name);
        var property = owner.GetType().GetProperty(first);
        var field = ClassInfo.Of(owner.GetType()).Settings.GetValueOrDefault(first);
        if (rest != "") return (property?.GetValue(owner) ?? field?.GetValue(owner)) is { } record ? Member(record, rest) : null;
        if (property?.GetSetMethod() is { } set && property.GetGetMethod() is { } get)
            return Make(property.PropertyType, type => get.CreateDelegate(type, owner), type => set.CreateDelegate(type, owner));
        if (field is null) return null;
        var accessor = AccessorsOf(field);
        return Make(field.FieldType, type => accessor.Get.CreateDelegate(type, owner), type => accessor.Set.CreateDelegate(type, owner));
    }

    static Channel? Make(Type type, Func<Type, Delegate> get, Func<Type, Delegate> set) =>
        kinds.GetValueOrDefault(type)?.Make(get(typeof(Func<>).MakeGenericType(type)), set(typeof(Action<>).MakeGenericType(type)));

    static Kind KindOf<T>(Func<T, Vector4> pack, Func<Vector4, T> unpack) =>
        new(value => pack((T)value), (get, set) => new Of<T>((Func<T>)get, (Action<T>)set, pack, unpack));

    static (DynamicMethod Get, DynamicMethod Set) AccessorsOf(FieldInfo field)
    {
        if (accessors.TryGetValue(field, out var known)) return known;
        var owner = field.DeclaringType!;
        var get = new DynamicMethod("Get" + field.Name, field.FieldType, [owner], owner, skipVisibility: true);
        var set = new DynamicMethod("Set" + field.Name, null, [owner, field.FieldType], owner, skipVisibility: true);
        var code = get.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldfld, field);
        code.Emit(OpCodes.Ret);
        code = set.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Stfld, field);
        code.Emit(OpCodes.Ret);
        return accessors[field] = (get, set);
    }
}
