using System.Numerics;
using Halcyra.Controls;
using Runtime.Physics;

namespace Halcyra.Economy;

/// <summary>Brings what lies in the world to the player: what he clicks, and after a while by itself.</summary>
public sealed class ItemCollector : PointerInputListener
{
    sealed class Find(WorldItem item)
    {
        public readonly WorldItem Item = item;
        public readonly double Since = Clock.Time;
        public double RetrievedSince = double.NaN;
        public Vector3 From;
        public bool HasFallenBack;

        public bool IsRetrieving => !double.IsNaN(RetrievedSince);
    }

    /// <summary>A pointer that is dragged takes all that it passes.</summary>
    public bool AllowSwiping;

    /// <summary>Seconds until it can be clicked, and until it comes by itself.</summary>
    public float InteractionDelay = 1, AutoRetrieveWaitTime = 3;

    /// <summary>Where it flies, from the player's eyes, in how many seconds, and how.</summary>
    public Vector3 RetrieveOffset = new(0, -0.7f, 0);
    public float RetrieveDuration = 0.3f;
    public Curve RetrieveCurve = Curve.EaseInOut(0, 0, 1, 1);

    readonly List<Find> finds = [];

    public static ItemCollector? Instance { get; private set; }

    static Transform? Eyes => World.CameraManager.Instance.OrNull()?.ActiveCamera.OrNull()?.Transform;

    public void RegisterItem(WorldItem item)
    {
        UnregisterItem(item);
        finds.Add(new(item));
    }

    public void UnregisterItem(WorldItem item) => finds.RemoveAll(find => find.Item == item);

    public override void ProcessInputEvent(PointerInputEvent inputEvent)
    {
        if (!AllowSwiping && inputEvent.Origin != PointerInputEventOrigin.PointerDown) return;
        if (World.CameraManager.Instance.OrNull()?.ActiveCamera.OrNull() is not { } seeing) return;
        if (TryPickUpItem(seeing.Camera.ScreenToRay(inputEvent.EventData.Position))) inputEvent.IsConsumed = true;
    }

    /// <summary>The nearest item on a ray that may be taken by now.</summary>
    public bool TryPickUpItem(Ray ray)
    {
        if (!PhysicsWorld.RayCast(ray, out var hit, layers: ItemManager.Instance.ItemLayerMask) || hit.Object.Get<WorldItem>().OrNull() is not { } item) return false;
        if (finds.Find(known => known.Item == item) is not { } find)
        {
            RegisterItem(item); // One that nobody has thrown.
            return false;
        }
        if (find.IsRetrieving || Clock.Time - find.Since < InteractionDelay) return false;
        StartRetrieval(find);
        return true;
    }

    protected override void OnCreate() => Instance = this;

    protected override void Tick()
    {
        for (int i = finds.Count - 1; i >= 0; i--)
        {
            var find = finds[i];
            if (!find.Item.Exists()) finds.RemoveAt(i);
            else if (find.IsRetrieving) Retrieve(find);
            else if (!find.HasFallenBack && Clock.Time - find.Since >= AutoRetrieveWaitTime) StartRetrieval(find);
        }
    }

    static void StartRetrieval(Find find)
    {
        if (!Eyes.Exists()) return;
        SetFlying(find, true);
        (find.RetrievedSince, find.From) = (Clock.Time, find.Item.Transform.Position);
    }

    void Retrieve(Find find)
    {
        if (Eyes.OrNull() is not { } eyes)
        {
            Drop(find);
            return;
        }
        float progress = (float)Math.Min((Clock.Time - find.RetrievedSince) / RetrieveDuration, 1);
        find.Item.Transform.Position = Vector3.Lerp(find.From, eyes.Position + RetrieveOffset, RetrieveCurve[progress]);
        if (progress < 1) return;
        var (item, amount) = (find.Item.Item, find.Item.Amount);
        bool isTaken = find.Item.PickUp();
        int taken = isTaken ? amount : amount - find.Item.Amount;
        if (item.Exists() && taken > 0) LootTracker.AddLootRecord(new(item, taken));
        if (isTaken) finds.Remove(find);
        else Drop(find);
    }

    /// <summary>For what finds no room: it waits to be clicked.</summary>
    static void Drop(Find find)
    {
        SetFlying(find, false);
        (find.RetrievedSince, find.HasFallenBack) = (double.NaN, true);
    }

    /// <summary>Its sign would hide the view of whom it flies to.</summary>
    static void SetFlying(Find find, bool isFlying)
    {
        find.Item.SetHighlightEnabled(!isFlying);
        if (find.Item.Get<RigidBody>().OrNull() is { } body) body.IsKinematic = isFlying;
    }
}
