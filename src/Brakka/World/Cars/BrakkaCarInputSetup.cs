using Halcyra.World;

namespace Brakka.World;

/// <summary>What one can do in a car.</summary>
public sealed class BrakkaCarInputSetup : CarInputSetup
{
    public Halcyra.Controls.Action? Nitro, Eject;

    protected override IReadOnlyList<Halcyra.Controls.Action> GetActions() => [.. base.GetActions(), Nitro!, Eject!];
}
