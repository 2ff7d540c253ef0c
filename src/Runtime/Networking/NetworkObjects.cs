namespace Runtime.Networking;

/// <summary>The objects on the network, in the order of their spawning. A host's server and client share them.</summary>
public static class NetworkObjects
{
    static readonly Dictionary<uint, NetworkObject> byId = [];
    static readonly List<NetworkObject> inOrder = [];
    static readonly Dictionary<string, SceneObject> madeTemplates = [];

    public static IReadOnlyList<NetworkObject> All => inOrder;

    public static NetworkObject? Find(uint id) => byId.GetValueOrDefault(id);

    /// <summary>
    /// Lets all of them go on without the network: they stay in the scene, with their authority as it is, and the end
    /// of the game no longer removes them.
    /// </summary>
    public static void Release()
    {
        byId.Clear();
        inOrder.Clear();
    }

    /// <summary>Tells clients of a template made by code, by its name. Those from files are found by their paths.</summary>
    public static void Register(SceneObject template)
    {
        if (template.TemplatePath == "") madeTemplates[template.TemplatePath = template.Name] = template;
    }

    /// <summary>Numbers the networked objects in a scene file, which is the same on every peer.</summary>
    internal static void NamePlaces(SceneObject template, string scene)
    {
        var placed = new List<NetworkBehaviour>();
        template.GetAll(placed);
        for (int i = 0; i < placed.Count; i++) placed[i].NetworkObject.ScenePlace = $"{scene} {i}";
    }

    internal static SceneObject? FindTemplate(string path) => madeTemplates.GetValueOrDefault(path).OrNull() ?? Assets.Find<SceneObject>(path);

    internal static void Add(NetworkObject added, uint id)
    {
        added.NetworkId = id;
        byId.Add(id, added);
        inOrder.Add(added);
    }

    internal static bool Remove(NetworkObject removed)
    {
        if (!removed.IsSpawned) return false;
        byId.Remove(removed.NetworkId);
        inOrder.Remove(removed);
        return true;
    }

    /// <summary>An object has left the scene: if a server runs here, it leaves those of its clients too.</summary>
    internal static void OnRemoved(NetworkObject removed)
    {
        if (NetworkServer.IsActive) NetworkServer.Forget(removed);
        else Remove(removed);
    }

    /// <summary>Ends the game of those still here, in the reverse order of their spawning.</summary>
    internal static void DestroyAll()
    {
        while (inOrder.Count > 0)
        {
            NetworkObject last = inOrder[^1];
            Remove(last);
            if (NetworkServer.IsActive) NetworkServer.NoteGone(last);
            last.RunDestroyHooks();
            last.Object.Destroy();
        }
    }
}
