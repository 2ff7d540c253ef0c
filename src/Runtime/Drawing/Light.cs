using System.Numerics;

namespace Runtime.Drawing;

/// <summary>The sun of a scene. It shines along the forward axis of its object.</summary>
public sealed class Light : Component
{
    static readonly Light standard = new();
    static readonly List<Light> running = [];

    public Color Color = Color.Parse("FFD9A0");
    public float Strength = 5.4f;
    public bool CastsShadows = true;

    /// <summary>The first one that is switched on, or none.</summary>
    public static Light? Sun => running.Count > 0 ? running[0] : null;

    internal static Light Current => Sun.OrNull() ?? standard;

    /// <summary>Where the light comes from.</summary>
    internal Vector3 From => this == standard ? Vector3.Normalize(new(-0.76f, 0.52f, -0.40f)) : -Transform.Forward;

    internal Vector3 Linear => Color.Linear() * Strength;

    protected internal override void OnActivated() => running.Add(this);
    protected internal override void OnDeactivated() => running.Remove(this);
}
