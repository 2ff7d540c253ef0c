/*
 * Hands its base class the steering action, then the accelerating one.
 */
using Halcyra.Controls;

namespace Halcyra.World;

public class CarInputSetup : InputSetup
{
    public Controls.Action? Steer, Accelerate;

    protected override IReadOnlyList<Controls.Action> GetActions() => [Steer!, Accelerate!];
}
