namespace Halcyra.Core;

/// <summary>A step that the core runs once a frame while it is enabled, until the scene changes.</summary>
public abstract class CoreComponent
{
    protected CoreComponent() => HalcyraCore.Instance.AddComponent(this);

    public bool Enabled { get; set; }

    protected internal virtual void Update() { }
}
