namespace Halcyra.Core;

/// <summary>Shows a pooled copy of an object at its own place, and takes it along when it moves.</summary>
public sealed class PooledObjectPlaceHolder : Component
{
    public SceneObject? Template;
    public PoolingProfileAsset? PoolingProfile;
    public bool PlayOnAwake = true;

    /// <summary>Puts the copy below this object in the tree.</summary>
    public bool ParentInstance;

    /// <summary>Seconds of scaled time between the call to play and the copy.</summary>
    public float Delay;

    public bool StopOnDisable = true;

    SceneObjectPool? pool;
    PoolHandle<EngineObjectWrapper<SceneObject>>? instanceHandle;
    double? playStartTime;

    public bool IsPlaying => instanceHandle is { IsDisposed: false };

    /// <summary>A copy that is shown already stays where it is, and only the new one is taken along.</summary>
    public void Play()
    {
        if (Delay > 0) playStartTime = Clock.Time + Delay;
        else PlayNow();
    }

    public void Stop() => instanceHandle?.Dispose();

    protected override void OnCreate()
    {
        if (!Template.Exists()) Log.Error("Failed to create object pool: the template is missing.", this);
        else if (!PoolingProfile.Exists()) Log.Error("Failed to create object pool: pooling profile is not provided.", this);
        else if (!PoolingManager.Instance.TryGetPool(Template, out pool)) pool = new(PoolingProfile.Profile, null, Template);
        if (PlayOnAwake) Play();
    }

    protected override void Tick()
    {
        if (Clock.Time > playStartTime) PlayNow();
        if (IsPlaying) Follow(instanceHandle!.Item.Object.Transform);
    }

    protected override void OnDeactivated()
    {
        if (StopOnDisable) Stop();
    }

    protected override void OnRemoved() => Forget(instanceHandle);

    void PlayNow()
    {
        playStartTime = null;
        if (pool is null) return;
        Forget(instanceHandle);
        instanceHandle = pool.GetNext();
        instanceHandle.OnDisposed += Forget;
        var instance = instanceHandle.Item.Object.Transform;
        if (ParentInstance) instance.SetParent(Transform);
        Follow(instance);
    }

    void Follow(Transform instance)
    {
        instance.SetPose(Transform.Position, Transform.Rotation);
        instance.LocalScale = Transform.LocalScale;
    }

    void Forget(PoolHandle<EngineObjectWrapper<SceneObject>>? handle)
    {
        if (handle is not null) handle.OnDisposed -= Forget;
        instanceHandle = null;
    }
}
