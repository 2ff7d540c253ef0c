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
    public static T? Load<T>(string path, LoadMode mode = LoadMode.PreferGameAssets) where T : class, IEntity
    {
        foreach (string folder in FoldersOf(mode))
            if (Assets.Find<T>($"{folder}/{path}").OrNull() is { } found) return found;
        return null;
    }

    /// <summary>All of a class below a folder, in the order of their paths; those of the preferred side come first.</summary>
    public static List<T> LoadAll<T>(string path, LoadMode mode = LoadMode.PreferGameAssets) where T : class, IEntity
    {
        var found = new List<T>();
        foreach (string folder in FoldersOf(mode))
        {
            var taken = found.Select(NameOf).ToHashSet();
            found.AddRange(Assets.All<T>($"{folder}/{path}").Where(asset => !taken.Contains(NameOf(asset))));
        }
        return found;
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
