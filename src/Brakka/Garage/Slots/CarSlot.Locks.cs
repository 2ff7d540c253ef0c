/*
 * Tells whether a modification is still locked for this slot, by the player's level or by an
 * earlier stage that the slot lacks.
 */
using Brakka.Storage;

namespace Brakka.Garage;

public partial class CarSlot
{
    public bool IsModificationLocked(Modification modification) => IsModificationLockedByLevel(modification) || IsModificationLockedByStage(modification);

    public bool IsModificationLockedByLevel(Modification modification) => BrakkaPlayerProfile.Instance!.Level < modification.LevelRequirement;

    /// <summary>Where one comes after the other, only the next one can be bought.</summary>
    public bool IsModificationLockedByStage(Modification modification)
    {
        if (modification.Category!.BuyOrder != BuyOrder.Incremental || !modification.ModificationGroup.Exists()) return false;
        var stages = modification.ModificationGroup.Modifications;
        int next = stages.FindIndex(stage => !HasModification(stage));
        // With only the first of three stages owned, next is 1: the second is open, the third
        // locked. Once all are owned, next is -1 and none is locked.
        return next >= 0 && stages.IndexOf(modification) > next;
    }
}
