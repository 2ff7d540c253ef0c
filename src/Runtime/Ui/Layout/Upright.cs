using System.Reflection;
using Runtime.Devices;

namespace Runtime.Ui;

/// <summary>
/// What is different about its object and those below while the screen stands upright, written like the attributes of the
/// object itself. The objects stay the same, and with them what was typed, chosen and scrolled.
/// </summary>
public sealed class Upright : Component, IOtherValues
{
    /// <summary>A field with the value that it doesn't have at the moment.</summary>
    sealed class Change
    {
        public Entity Owner = null!;
        public string Field = "";
        public object? Value;
    }

    static readonly List<Upright> active = [];

    [Setting] List<Change> changes = [];
    [Setting] bool isUpright;

    void IOtherValues.Add(Entity owner, FieldInfo field, object? value) => changes.Add(new() { Owner = owner, Field = field.Name, Value = value });

    internal static void TurnAll()
    {
        for (int i = 0; i < active.Count; i++) active[i].Turn(); // A turn may switch on others, which turn by themselves.
    }

    void Turn()
    {
        if (isUpright == Screen.Height > Screen.Width) return;
        isUpright = !isUpright;
        foreach (var change in changes)
            if (change.Owner.Exists()) Swap(change);
    }

    static void Swap(Change change)
    {
        var field = ClassInfo.Of(change.Owner.GetType()).Settings[char.ToUpperInvariant(change.Field[0]) + change.Field[1..]];
        object? former = field.GetValue(change.Owner);
        if (change.Owner is SceneObject owner && field.FieldType == typeof(bool)) owner.IsActive = (bool)change.Value!;
        else if (change.Owner is not Rect && PropertyOf(change.Owner, field) is { CanWrite: true } property)
            property.SetValue(change.Owner, change.Value);
        else field.SetValue(change.Owner, change.Value);
        change.Value = former;
        if (change.Owner is Rect rect) rect.Restate();
        else if (change.Owner is Component component) UiLayout.Invalidate(component.Transform);
    }

    /// <summary>Files state places as seen from the parent.</summary>
    static PropertyInfo? PropertyOf(Entity owner, FieldInfo field) =>
        owner.GetType().GetProperty((owner is Transform ? "Local" : "") + char.ToUpperInvariant(field.Name[0]) + field.Name[1..]);

    protected internal override void OnActivated()
    {
        active.Add(this);
        Turn();
    }

    protected internal override void OnDeactivated() => active.Remove(this);
}
