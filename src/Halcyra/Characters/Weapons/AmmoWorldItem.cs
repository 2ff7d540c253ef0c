using Halcyra.Economy;
using Halcyra.Sessions;

namespace Halcyra.Characters;

/// <summary>Ammunition that lies about. It goes to what the player carries for his weapon, as far as he has room.</summary>
public sealed class AmmoWorldItem : WorldItem
{
    public AmmoType? AmmoType;

    protected override bool PickUpInternal(ItemContainer? container)
    {
        if (!AmmoType.Exists() || (GameState.Instance.OrNull()?.LocalPlayerPawn as Character).OrNull()?.WeaponOperator.OrNull() is not { } finder) return false;
        int before = finder.AmmoStorage.GetTotalAmmo(AmmoType);
        finder.AmmoStorage.AddAmmo(Amount, AmmoType);
        Amount -= finder.AmmoStorage.GetTotalAmmo(AmmoType) - before;
        return Amount <= 0;
    }
}
