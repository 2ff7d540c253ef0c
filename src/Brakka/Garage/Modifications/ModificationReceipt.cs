/*
 * Delivers a bought modification to a car slot once its waiting time is over. The receipt holds
 * only the slot's ID, set by SetCarSlot or read from saved data, and looks the slot up again
 * through the garage when it is needed. When the paywall completes, the parameterless Deliver
 * finds the slot and hands it to the overload that does the work. The receipt of an upgrade
 * replaces that overload, to add the first level or raise an owned one.
 */
using Halcyra.Economy;

namespace Brakka.Garage;

/// <summary>A modification that was bought for one of the player's cars.</summary>
public class ModificationReceipt(Modification modification, bool isNewlyPurchased) : Receipt(modification, isNewlyPurchased)
{
    const ushort SerializationVersion = 1;

    string carSlotId = "";

    public void SetCarSlot(CarSlot carSlot) => carSlotId = carSlot.Id;

    /// <summary>None while the profile is still being read.</summary>
    public CarSlot? GetCarSlot() => GarageModule.Instance?.GetCarSlot(carSlotId);

    /// <summary>An upgrade's own level decides how long the next one takes, and what ending the wait costs.</summary>
    internal void FindOwnProduct(GarageModule garage)
    {
        // A product that isn't an upgrade, or one the slot doesn't own yet, is left as it was
        // bought. For an owned upgrade at level 5 of 20, with a wait of 3 to 24 hours, the
        // duration becomes 3 + 21 * 0.25 = 8.25, rounded to 8 hours.
        if (Product is not UpgradeModification || garage.GetCarSlot(carSlotId)?.GetModification(Product.Id).OrNull() is not { } owned) return;
        Product = owned;
        SetPaywallDuration(owned.PaywallSettings.ToTimeSpan());
    }

    protected override void OnPaywallCompletedInternal(bool expired)
    {
        base.OnPaywallCompletedInternal(expired);
        Deliver();
    }

    public virtual void Deliver()
    {
        if (GetCarSlot() is { } carSlot) Deliver((Modification)Product, carSlot);
        else Log.Warning($"Paywall of receipt \"{this}\" expired but no car slot with ID \"{carSlotId}\" could be found!");
    }

    public virtual void Deliver(Modification modification, CarSlot carSlot)
    {
        // Only a category that is bought stage by stage passes its part as active. The category
        // must be set by now.
        carSlot.AddModification(modification, isActive: modification.Category!.BuyOrder == BuyOrder.Incremental, createNotification: true);
        Log.Info($"Added modification \"{modification.Id}\" to car slot \"{carSlot.Id}\" (paywall completed).");
    }

    public override void WriteInternal(BinaryWriter writer)
    {
        // ReadInternal takes these in the same order: the base's data, the version, then the ID.
        base.WriteInternal(writer);
        writer.Write(SerializationVersion);
        writer.Write(carSlotId);
    }

    public override void ReadInternal(BinaryReader reader)
    {
        base.ReadInternal(reader);
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion) Log.Warning($"Unsupported ModificationReceipt serialization version \"{version}\".");
        else carSlotId = reader.ReadString();
    }
}

/// <summary>The next level of an upgrade; the first one brings the upgrade itself.</summary>
public sealed class UpgradeModificationReceipt(UpgradeModification modification, bool isNewlyPurchased) : ModificationReceipt(modification, isNewlyPurchased)
{
    public override void Deliver(Modification modification, CarSlot carSlot)
    {
        // The slot decides, not the receipt: the product is added itself when nothing with its ID
        // is owned, otherwise it only serves to find the owned instance.
        if (carSlot.GetModification(modification.Id).OrNull() is not { } owned)
        {
            carSlot.AddModification(modification, isActive: true, createNotification: false);
            Log.Info($"Upgrade modification \"{modification.Id}\" has been delivered ({carSlot.Id}).");
        }
        else if (owned is UpgradeModification upgrade)
        {
            // SetLevel clamps, so at level 20 of 20 this changes nothing.
            upgrade.Upgrade();
            Log.Info($"Upgrade modification \"{upgrade.Id}\" has been leveled up to level {upgrade.Level} ({carSlot.Id}).");
        }
        else
            Log.Warning($"Tried to level-up modification \"{modification.Name}\" but the modification could not be found on car slot \"{carSlot.Id}\".");
    }
}
