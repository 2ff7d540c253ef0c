/*
 * Keeps one entry for each body in a trigger box, with the list of its colliders that are inside.
 * Collider callbacks open and close entries, and each physics step sweeps out what ended without a
 * callback. Each way out leads through Remove, which takes the entry out before it tells the
 * listeners, so they see the new state.
 */
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A box that knows which bodies with a component of one kind are in it, however many colliders they have.</summary>
[Needs(typeof(BoxCollider))]
public abstract class ComponentTrigger<TComponent> : Component, IVolumeListener where TComponent : Component
{
    sealed class Entry(TComponent component)
    {
        public readonly TComponent Component = component;
        public readonly List<Collider> Colliders = [];
    }

    public LayerMask LayerMask = LayerMask.All;

    readonly Dictionary<RigidBody, Entry> inside = [];
    readonly List<RigidBody> gone = [];

    public event Action<TComponent>? OnComponentEnter, OnComponentExit, OnComponentIgnore;

    /// <summary>Something came or went.</summary>
    public event Action? OnDirty;

    public IEnumerable<TComponent> Components => inside.Values.Select(entry => entry.Component);

    public bool HasProp(RigidBody body) => inside.ContainsKey(body);

    public void OnVolumeEnter(Collider other)
    {
        if (other.Body.OrNull() is not { } body || !LayerMask.Has(body.Object.Layer)) return;
        // A known body gains a collider and raises nothing. With two colliders in, the first exit
        // leaves one, and only the second calls Remove.
        if (inside.TryGetValue(body, out var known)) known.Colliders.Add(other);
        else if (((body as TComponent).OrNull() ?? body.Get<TComponent>()).OrNull() is { } component) Add(body, component, other);
    }

    public void OnVolumeExit(Collider other)
    {
        if (other.Body.OrNull() is { } body && inside.TryGetValue(body, out var known) && known.Colliders.Remove(other) && known.Colliders.Count == 0) Remove(body);
    }

    protected override void OnCreate() => Get<BoxCollider>()!.IsTrigger = true;

    /// <summary>What was destroyed or switched off in here is gone too, and so is what has lost its last collider in here.</summary>
    protected override void PhysicsTick()
    {
        foreach (var (body, entry) in inside)
        {
            for (int i = entry.Colliders.Count - 1; i >= 0; i--)
                if (!entry.Colliders[i].IsRunning || entry.Colliders[i].Body != body) entry.Colliders.RemoveAt(i);
            // Only noted here: Remove calls listeners, and a body that they add to the dictionary
            // would break the loop over it.
            if (entry.Colliders.Count == 0 || !body.IsRunning || !entry.Component.Exists()) gone.Add(body);
        }
        RemoveGone();
    }

    protected override void OnDeactivated()
    {
        gone.AddRange(inside.Keys);
        RemoveGone();
    }

    /// <summary>
    /// A refused component gets no entry, so the next collider of its body asks again and raises
    /// OnComponentIgnore again.
    /// </summary>
    protected virtual bool CanAdd(TComponent component) => true;

    void Add(RigidBody body, TComponent component, Collider first)
    {
        if (!CanAdd(component))
        {
            OnComponentIgnore.InvokeEach(component);
            return;
        }
        inside.Add(body, new(component) { Colliders = { first } });
        OnDirty.InvokeEach();
        OnComponentEnter.InvokeEach(component);
    }

    /// <summary>A listener may set off another pass.</summary>
    void RemoveGone()
    {
        while (gone.Count > 0)
        {
            // Taken off the list before Remove runs, so that a nested pass goes on with the rest.
            // A body listed twice does nothing the second time.
            var body = gone[^1];
            gone.RemoveAt(gone.Count - 1);
            Remove(body);
        }
    }

    void Remove(RigidBody body)
    {
        if (!inside.Remove(body, out var entry)) return;
        OnDirty.InvokeEach();
        // A destroyed component gets no exit event; OnDirty alone tells that it went.
        if (entry.Component.Exists()) OnComponentExit.InvokeEach(entry.Component);
    }
}

public sealed class RigidbodyTrigger : ComponentTrigger<RigidBody>;
