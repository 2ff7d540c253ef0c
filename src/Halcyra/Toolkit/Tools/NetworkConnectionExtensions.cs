using Runtime.Networking;

namespace Halcyra.Toolkit;

public static class NetworkConnectionExtensions
{
    /// <summary>Milliseconds to the other end and back; 0 within a process and without a connection.</summary>
    public static int GetRttMs(this Connection? connection) => connection?.RoundTripMilliseconds ?? 0;
}
