/*
 * Switches the marker's whole object off while a local player carries the flag, and on again at
 * the drop.
 */
using Brakka.Rules;

namespace Brakka.World;

/// <summary>The marker over a flag. Who carries the flag needs none.</summary>
public sealed class FlagHighlighter : TargetHighlighter
{
    public Flag? Flag;

    /// <summary>
    /// Bound to creation, not to activation, since a hidden marker must still hear the drop.
    /// </summary>
    protected override void OnCreate()
    {
        if (!Flag.Exists()) return;
        Flag.OnPickedUp += OnPickedUp;
        Flag.OnDropped += OnDropped;
    }

    protected override void OnRemoved()
    {
        if (!Flag.Exists()) return;
        Flag.OnPickedUp -= OnPickedUp;
        Flag.OnDropped -= OnDropped;
    }

    void OnPickedUp(Flag flag, BrakkaCar carrier) => Object.IsActive = carrier.Player.OrNull() is not { IsLocalPlayer: true };
    void OnDropped(Flag flag, BrakkaCar? carrier) => Object.IsActive = true;
}
