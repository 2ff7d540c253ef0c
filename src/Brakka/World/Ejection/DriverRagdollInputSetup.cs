using Halcyra.Controls;

namespace Brakka.World;

/// <summary>What one can do in the air.</summary>
public sealed class DriverRagdollInputSetup : InputSetup
{
    public Halcyra.Controls.Action? SteerHorizontal, SteerVertical, Nudge;

    protected override IReadOnlyList<Halcyra.Controls.Action> GetActions() => [SteerHorizontal!, SteerVertical!, Nudge!];
}
