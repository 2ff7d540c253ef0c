using Runtime.Networking;

namespace Tests;

/// <summary>Runs a host that nobody else can join.</summary>
public abstract class HostTest : CoreTest
{
    protected readonly NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();

    protected HostTest()
    {
        manager.IsOffline = true;
        manager.StartHost();
        Pass(0.1);
    }
}
