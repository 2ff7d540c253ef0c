using Halcyra.World;

namespace Brakka.Commerce;

/// <summary>Knows the bundle that describes further arenas, and offers them once it is there.</summary>
public class BrakkaAssetBundleManager : AssetBundleManager
{
    public AssetBundleMetadata? BrakkaLevelSceneInfoBundle;

    /// <summary>There are more arenas to play in.</summary>
    public static event Action? OnLevelsLoaded;

    public static new BrakkaAssetBundleManager Instance => (BrakkaAssetBundleManager)AssetBundleManager.Instance;

    protected override void OnAssetBundleLoadSucceededInternal(AssetBundleMetadata bundle, LoadResult result)
    {
        base.OnAssetBundleLoadSucceededInternal(bundle, result);
        if (bundle.Equals(BrakkaLevelSceneInfoBundle)) OnLevelsLoadedInternal(bundle);
    }

    /// <summary>What the bundle holds lies among all other records by now; those that are known stay as they are.</summary>
    protected virtual void OnLevelsLoadedInternal(AssetBundleMetadata levels)
    {
        foreach (var info in ResourcesManager.LoadAll<SceneInfo>("Scenes")) SceneManager.Instance.AddSceneInfo(info);
        OnLevelsLoaded.SafeInvoke();
    }
}
