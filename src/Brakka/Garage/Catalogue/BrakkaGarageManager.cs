/*
 * Hooks into profile processing and hands missing cars to profiles saved by a version from 1.0.0
 * up to, but not including, 1.0.5. Cars that already have a slot are skipped, so a repeated run
 * adds none twice. Afterwards the selected car's slot is kept, or else the first one chosen, and a
 * save is requested.
 */
using Brakka.Storage;
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>Gives cars to those who have played the earliest versions of the game, when nobody bought any.</summary>
public sealed class BrakkaGarageManager : GarageManager
{
    static readonly Version firstVersion = new(1, 0, 0), firstVersionWithShop = new(1, 0, 5);

    public BrakkaCar[] BackwardsCompatibilityCars = [];

    protected override void AwakeManager()
    {
        base.AwakeManager();
        PlayerProfileManager.OnProcessProfile += AwardEarlyPlayer;
    }

    void AwardEarlyPlayer(PlayerProfile profile)
    {
        if (profile is not BrakkaPlayerProfile { Garage: { } garage } || !Version.TryParse(profile.GameVersion, out var version)) return;
        // For example, 1.0.4 passes and 1.0.5 doesn't. A plain "1.0" has no build number and sorts
        // below 1.0.0, so it gets nothing either.
        if (version < firstVersion || version >= firstVersionWithShop) return;
        Log($"Awarding player with car slots for playing a version of the game below 1.0.5 (save version is {profile.GameVersion}).");
        foreach (var car in BackwardsCompatibilityCars)
            if (garage.GetCarSlot(car) is null) garage.AddCarSlot(car);
        var selected = garage.SelectedCar.Exists() ? garage.GetCarSlot(garage.SelectedCar) : null;
        if ((selected ?? garage.CarSlots.CarSlots.FirstOrDefault()) is { } carSlot) garage.SelectedCarSlot = carSlot;
        PlayerProfileManager.IsSavePending = true;
    }
}
