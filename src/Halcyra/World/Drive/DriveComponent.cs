using System.Text;

namespace Halcyra.World;

/// <summary>A part of what drives a car. Each car has its own, copied from an asset or made with defaults.</summary>
public abstract class DriveComponent : DataAsset
{
    /// <summary>The one it works in.</summary>
    public DriveSystem DriveSystem { get; set; } = null!;

    /// <summary>When all components of the drive system are there.</summary>
    public virtual void OnStart() { }

    /// <summary>In every physics step.</summary>
    public virtual void Tick() { }

    public virtual void ApplyDefaults() { }

    public virtual void AppendDebug(StringBuilder text) { }
}
