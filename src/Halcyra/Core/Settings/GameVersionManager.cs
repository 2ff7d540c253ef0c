/*
 * Loads the version database on awaking and, whenever asset bundles finish loading, hands the
 * current version to GameVersionDatabase. The event belongs to another class, so the handler has
 * to come off when the manager is removed.
 */
namespace Halcyra.Core;

/// <summary>Holds the list of released versions.</summary>
public sealed class GameVersionManager : Manager<GameVersionManager>
{
    [Setting] GameVersionDatabase? database;

    public GameVersionDatabase? Database => database;

    protected override void AwakeManager()
    {
        if (!database.Exists()) return;
        database.Load();
        AssetBundleManager.OnAssetBundlesFinishedLoading += RegisterDownload;
    }

    protected override void OnRemoved()
    {
        // Does nothing if AwakeManager stopped early without a database, since the handler was
        // then never added.
        AssetBundleManager.OnAssetBundlesFinishedLoading -= RegisterDownload;
        base.OnRemoved();
    }

    void RegisterDownload()
    {
        if (database.OrNull()?.CurrentVersion is { } current) GameVersionDatabase.SetAssetBundleGameVersion(current.Version);
        else LogWarning("Can't register asset bundle download completion because the current game version metadata is not available");
    }
}
