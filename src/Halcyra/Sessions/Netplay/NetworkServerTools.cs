using Runtime.Networking;

namespace Halcyra.Sessions;

public static class NetworkServerTools
{
    /// <summary>Destroys an object everywhere. Its hooks run on this server too, even if no client runs here.</summary>
    public static void Destroy(SceneObject destroyed)
    {
        NetworkServer.Destroy(destroyed);
        destroyed.Get<NetworkObject>().OrNull()?.RunDestroyHooks();
    }
}
