using System.Numerics;

namespace Halcyra.QuickLogic;

/// <summary>Switches a component on while its input is high, and off while it isn't.</summary>
public sealed class ComponentToggleDevice : Device
{
    public Component? Target;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Target.Exists()) Target.IsEnabled = Input.Value >= High;
    }
}

/// <summary>The same with a whole object.</summary>
public sealed class SceneObjectToggleDevice : Device
{
    public SceneObject? Target;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Target.Exists()) Target.IsActive = Input.Value >= High;
    }
}

/// <summary>Takes an object away for good.</summary>
public sealed class DestroyDevice : Device
{
    public SceneObject? Target;

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Input.Value < High) return;
        Target.OrNull()?.Destroy();
        Target = null;
    }
}

/// <summary>Makes new objects each time it works while its input is high.</summary>
public sealed class InstantiationDevice : Device
{
    /// <summary>Where they come to lie; none: at the device itself.</summary>
    public Transform? Parent;
    public List<SceneObject> Templates = [];

    [QlInput("In")] public QlFloat Input = new();

    protected override void UpdateLogicInternal()
    {
        if (Input.Value >= High) InstantiateObjects();
    }

    public void InstantiateObjects()
    {
        foreach (var template in Templates)
        {
            var made = SceneObject.Instantiate(template, Parent.OrNull() ?? Transform);
            (made.Transform.LocalPosition, made.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }
    }
}
