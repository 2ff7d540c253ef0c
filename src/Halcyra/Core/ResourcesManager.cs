namespace Halcyra.Core;

/// <summary>
/// Loads designer data from the game's folder and from the framework's. Normally what the game has takes the place of
/// the framework's: for one resource that of the same path, for a folder those of the same name.
/// </summary>
public static class ResourcesManager
{
    public const string GameAssetsDir = "Assets", EngineAssetsDir = "EngineAssets";

    public enum LoadMode { PreferGameAssets, PreferEngineAssets, GameAssetsOnly, EngineAssetsOnly }

    /// <summary>None, without a complaint, if there is no such resource.</summary>
    public static T? Load<T>(string path, LoadMode mode = LoadMode.PreferGameAssets) where T : class, IEntity => Load(path, typeof(T), mode) as T;

    public static Entity? Load(string path, LoadMode mode = LoadMode.PreferGameAssets) => Load(path, typeof(Entity), mode);

    public static Entity? Load(string path, Type type, LoadMode mode = LoadMode.PreferGameAssets)
    {
        foreach (string folder in FoldersOf(mode))
            if (Assets.Find(GetPath(path, folder), type).OrNull() is { } found) return found;
        return null;
    }

    /// <summary>All of a class below a folder, in the order of their paths; those of the preferred side come first.</summary>
    public static List<T> LoadAll<T>(string path, LoadMode mode = LoadMode.PreferGameAssets) where T : class, IEntity => LoadAll<T>(path, typeof(T), mode);

    /// <summary>Only those of a class that derives from T. The others aren't loaded.</summary>
    public static List<T> LoadAll<T>(string path, Type type, LoadMode mode = LoadMode.PreferGameAssets) where T : class, IEntity =>
        FoldersOf(mode).Select(folder => Assets.All<T>(GetPath(path, folder), type)).Aggregate(MergeAssetsByPriority);

    public static string GetPath(string path, string folder) => $"{folder}/{path}";

    /// <summary>All that come first, then those of the others whose names are free, the last one of each name.</summary>
    public static List<T> MergeAssetsByPriority<T>(List<T> first, List<T> others) where T : class, IEntity
    {
        var free = new OrderedDictionary<string, T>();
        foreach (var asset in others) free[NameOf(asset)] = asset;
        foreach (var asset in first) free.Remove(NameOf(asset));
        return [.. first, .. free.Values];
    }

    static string[] FoldersOf(LoadMode mode) => mode switch
    {
        LoadMode.PreferEngineAssets => [EngineAssetsDir, GameAssetsDir],
        LoadMode.GameAssetsOnly => [GameAssetsDir],
        LoadMode.EngineAssetsOnly => [EngineAssetsDir],
        _ => [GameAssetsDir, EngineAssetsDir],
    };

    static string NameOf<T>(T asset) => (asset as Entity).OrNull()?.Name ?? "";
}
