using System.Numerics;

namespace Halcyra.QuickLogic;

/// <summary>Measures how far something is away.</summary>
public sealed class DistanceDevice : Device
{
    /// <summary>Times a second; at 0 it measures only when it works.</summary>
    public float UpdateRate = 5;

    /// <summary>None: from the device itself.</summary>
    [QlInput("From")] public QlComponent From = new();
    [QlInput("To")] public QlComponent To = new();
    [QlOutput("HasTarget")] public QlFloat HasTarget = new();
    [QlOutput("Distance")] public QlFloat Distance = new();

    Component? from, to;
    double lastUpdate = double.MinValue;

    protected override void UpdateLogicInternal()
    {
        (from, to) = (From.Value, To.Value);
        UpdateDistance();
    }

    /// <summary>Without a target the last distance stays.</summary>
    public void UpdateDistance()
    {
        HasTarget.Value = to.Exists() ? 1 : 0;
        if (!to.Exists()) return;
        float distance = Vector3.Distance((from.OrNull() ?? this).Transform.Position, to.Transform.Position);
        if (MathF.Abs(Distance.Value - distance) >= 0.001f) Distance.Value = distance;
    }

    protected override void Tick()
    {
        base.Tick();
        if (UpdateRate <= 0 || Clock.Time - lastUpdate < 1 / UpdateRate) return;
        lastUpdate = Clock.Time;
        UpdateDistance();
    }
}
