namespace Halcyra.Core;

/// <summary>Lets a pool hold something whose class knows nothing of pools.</summary>
public sealed class EngineObjectWrapper<TObject>(TObject engineObject, SceneObject sceneObject)
    : IPoolableEngineObject<EngineObjectWrapper<TObject>> where TObject : Entity
{
    public TObject EngineObject => engineObject;
    public SceneObject Object => sceneObject;
    public PoolHandle<EngineObjectWrapper<TObject>>? PoolHandle { get; set; }

    public void OnEnablePooled() { }
    public void OnDisablePooled() { }
}
