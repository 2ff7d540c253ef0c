using Brakka.Menus;
using Halcyra.Menus;

namespace Brakka.Rules;

/// <summary>On foot, among devices. By this class guests know the mode.</summary>
public sealed class WorkshopGameState : StuntGameState
{
    protected override bool IsHudWanted => LocalPlayerPawn.Exists();

    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        HudManager.Instance.OrNull()?.ActivateHudPart<WorkshopHudPart>();
    }
}
