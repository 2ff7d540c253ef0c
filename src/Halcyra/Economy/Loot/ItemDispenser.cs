using System.Numerics;
using Runtime.Physics;

namespace Halcyra.Economy;

/// <summary>Throws items out, one after another.</summary>
public sealed class ItemDispenser : Component
{
    /// <summary>How hard it throws, and how far from straight up, in degrees.</summary>
    public Vector2 EjectionSpeed = new(4, 6), EjectionAngle = new(0, 15);

    /// <summary>How what flies turns.</summary>
    public Vector3 LeastSpin = new(-2, -5, -2), MostSpin = new(2, 5, 2);

    /// <summary>Seconds from one item to the next.</summary>
    public float DispenseInterval = 0.1f;

    /// <summary>What it throws when nobody says what, and how much of it: one of these amounts.</summary>
    public Item? Item;
    public int[] Amounts = [1];

    readonly Queue<(WorldItem Template, Item? Item, int Amount)> waiting = [];
    double lastDispense = double.MinValue;

    public bool IsWaitingForInterval => Clock.Time - lastDispense < DispenseInterval;

    /// <summary>As the largest of its templates that isn't too large. None while others are thrown first.</summary>
    public WorldItem? DispenseItem(Item item, int amount = 1)
    {
        if (item.GetWorldRepresentation(amount).OrNull() is { } template) return Dispense(template, item, amount);
        Log.Warning($"Could not dispense item \"{item.Name}\" because it has no world representation.");
        return null;
    }

    /// <summary>With the item and the amount that the template brings along.</summary>
    public WorldItem? DispenseItem(WorldItem template) => Dispense(template, null, 0);

    /// <summary>Animations can call it.</summary>
    public void Dispense()
    {
        if (Item.Exists()) DispenseItem(Item, Chance.Pick(Amounts));
    }

    protected override void Tick()
    {
        if (waiting.Count > 0 && !IsWaitingForInterval) Throw(waiting.Dequeue());
    }

    WorldItem? Dispense(WorldItem template, Item? item, int amount)
    {
        if (!IsWaitingForInterval && waiting.Count == 0) return Throw((template, item, amount));
        waiting.Enqueue((template, item, amount));
        return null;
    }

    WorldItem Throw((WorldItem Template, Item? Item, int Amount) order)
    {
        lastDispense = Clock.Time;
        var thrown = order.Template.CreateInstance(Transform);
        if (order.Item.Exists()) (thrown.Item, thrown.Amount) = (order.Item, order.Amount);
        thrown.Object.SetLayerRecursive(ItemManager.Instance.ItemLayer);
        thrown.CreateHighlight(thrown.Quality.OrNull()?.ItemHighlight);
        Eject(thrown.Get<RigidBody>().OrNull() ?? thrown.Object.Add<RigidBody>());
        ItemCollector.Instance.OrNull()?.RegisterItem(thrown);
        return thrown;
    }

    void Eject(RigidBody body)
    {
        var direction = Maths.Rotation(Chance.Float(EjectionAngle.X, EjectionAngle.Y), Chance.Float(0, 360), 0);
        body.Velocity = Vector3.Transform(Vector3.UnitY, direction) * Chance.Float(EjectionSpeed.X, EjectionSpeed.Y);
        body.AngularVelocity = new(Chance.Float(LeastSpin.X, MostSpin.X), Chance.Float(LeastSpin.Y, MostSpin.Y), Chance.Float(LeastSpin.Z, MostSpin.Z));
    }
}
