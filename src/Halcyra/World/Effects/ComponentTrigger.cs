using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A box that knows which bodies with a component of one kind are in it, however many colliders they have.</summary>
[Needs(typeof(BoxCollider))]
public abstract class ComponentTrigger<TComponent> : Component, IVolumeListener where TComponent : Component
{
    sealed class Entry(TComponent component)
    {
        public readonly TComponent Component = component;
        public int Colliders = 1;
    }

    public LayerMask LayerMask = LayerMask.All;

    readonly Dictionary<RigidBody, Entry> inside = [];

    public event Action<TComponent>? OnComponentEnter, OnComponentExit, OnComponentIgnore;

    /// <summary>Something came or went.</summary>
    public event Action? OnDirty;

    public IEnumerable<TComponent> Components => inside.Values.Select(entry => entry.Component);

    public bool HasProp(RigidBody body) => inside.ContainsKey(body);

    public void OnVolumeEnter(Collider other)
    {
        if (other.Body.OrNull() is not { } body || !LayerMask.Has(body.Object.Layer)) return;
        if (inside.TryGetValue(body, out var known)) known.Colliders++;
        else if (((body as TComponent).OrNull() ?? body.Get<TComponent>()).OrNull() is { } component) Add(body, component);
    }

    public void OnVolumeExit(Collider other)
    {
        if (other.Body.OrNull() is { } body && inside.TryGetValue(body, out var known) && --known.Colliders <= 0) Remove(body);
    }

    protected override void OnCreate() => Get<BoxCollider>()!.IsTrigger = true;

    /// <summary>What was destroyed or switched off in here is gone too.</summary>
    protected override void PhysicsTick()
    {
        if (inside.Count > 0) RemoveAll(static (body, entry) => !body.IsRunning || !entry.Component.Exists());
    }

    protected override void OnDeactivated() => RemoveAll(static (_, _) => true);

    protected virtual bool CanAdd(TComponent component) => true;

    void Add(RigidBody body, TComponent component)
    {
        if (!CanAdd(component))
        {
            OnComponentIgnore.InvokeEach(component);
            return;
        }
        inside.Add(body, new(component));
        OnDirty.InvokeEach();
        OnComponentEnter.InvokeEach(component);
    }

    /// <summary>Over a list of its own: a listener may set off another pass.</summary>
    void RemoveAll(Func<RigidBody, Entry, bool> isGone)
    {
        foreach (var (body, entry) in inside.ToArray())
            if (isGone(body, entry)) Remove(body);
    }

    void Remove(RigidBody body)
    {
        if (!inside.Remove(body, out var entry)) return;
        OnDirty.InvokeEach();
        if (entry.Component.Exists()) OnComponentExit.InvokeEach(entry.Component);
    }
}

public sealed class RigidbodyTrigger : ComponentTrigger<RigidBody>;
