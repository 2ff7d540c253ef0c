using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit;

/// <summary>Shows a pooled copy of something at its own place, and takes it along when it moves.</summary>
public abstract class PooledObjectPlaceHolder<TItem> : Component where TItem : class, IPoolableEngineObject<TItem>
{
    public PoolingProfileAsset? PoolingProfile;
    public bool PlayOnAwake = true;

    /// <summary>Puts the copy below this object in the tree.</summary>
    public bool ParentInstance;

    /// <summary>Seconds of scaled time between the call to play and the copy.</summary>
    public float Delay;

    public bool StopOnDisable = true;

    PoolHandle<TItem>? instanceHandle;
    double? playStartTime;

    public bool IsPlaying => instanceHandle is { IsDisposed: false };

    /// <summary>A copy that is shown already stays where it is, and only the new one is taken along.</summary>
    public void Play()
    {
        if (Delay > 0) playStartTime = Clock.Time + Delay;
        else PlayNow();
    }

    public void Stop() => instanceHandle?.Dispose();

    /// <param name="error">What is missing, if it fails.</param>
    protected abstract bool CreatePool(PoolingProfile profile, out string error);

    protected abstract bool TryGetNextHandle([NotNullWhen(true)] out PoolHandle<TItem>? handle);

    protected override void OnCreate()
    {
        string error = "pooling profile is not provided.";
        if (!PoolingProfile.Exists() || !CreatePool(PoolingProfile.Profile, out error)) Log.Error($"Failed to create object pool: {error}", this);
        if (PlayOnAwake) Play();
    }

    protected override void Tick()
    {
        if (Clock.Time > playStartTime) PlayNow();
        if (IsPlaying) Follow(instanceHandle!.Item.Transform);
    }

    protected override void OnDeactivated()
    {
        if (StopOnDisable) Stop();
    }

    protected override void OnRemoved() => Forget(instanceHandle);

    void PlayNow()
    {
        playStartTime = null;
        if (!TryGetNextHandle(out var next)) return;
        Forget(instanceHandle);
        instanceHandle = next;
        next.OnDisposed += Forget;
        if (ParentInstance) next.Item.Transform.SetParent(Transform);
        Follow(next.Item.Transform);
    }

    void Follow(Transform instance)
    {
        instance.SetPose(Transform.Position, Transform.Rotation);
        instance.LocalScale = Transform.LocalScale;
    }

    void Forget(PoolHandle<TItem>? handle)
    {
        if (handle is not null) handle.OnDisposed -= Forget;
        instanceHandle = null;
    }
}

/// <summary>Does so with any object. All place holders of one template share a pool, unless its profile is isolated.</summary>
public sealed class PooledSceneObjectPlaceHolder : PooledObjectPlaceHolder<SceneObjectWrapper>
{
    public SceneObject? Template;

    SceneObjectPool? pool;

    protected override bool CreatePool(PoolingProfile profile, out string error)
    {
        error = "the scene object template is missing.";
        if (!Template.Exists()) return false;
        if (!PoolingManager.Instance.TryGetPool(Template, out pool)) pool = new(profile, null, Template);
        return true;
    }

    protected override bool TryGetNextHandle([NotNullWhen(true)] out PoolHandle<SceneObjectWrapper>? handle)
    {
        handle = pool?.GetNext();
        return handle is not null;
    }
}
