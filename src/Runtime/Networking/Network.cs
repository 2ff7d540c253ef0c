namespace Runtime.Networking;

/// <summary>The two places of the network in a frame.</summary>
static class Network
{
    public static void Receive()
    {
        NetworkClient.Receive();
        NetworkServer.Receive();
        Matches.Receive();
    }

    public static void Send()
    {
        NetworkServer.Send();
        NetworkClient.Send();
        Matches.Send();
    }
}
