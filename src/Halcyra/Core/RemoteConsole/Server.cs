using System.Net;
using System.Net.Sockets;

namespace Halcyra.Core.RemoteConsole;

/// <summary>
/// Listens for tools on this machine and on no other. Connections are served by worker threads; what they receive goes
/// to the handler on those threads.
/// </summary>
sealed class Server : IDisposable
{
    static readonly TimeSpan flushInterval = TimeSpan.FromSeconds(0.1);

    readonly Action<ClientState, NetworkMessage> onMessage;
    readonly TcpListener listener;
    readonly Lock guard = new();
    readonly List<ClientState> clients = [];
    readonly CancellationTokenSource stopping = new();

    /// <exception cref="SocketException">The port can't be had.</exception>
    public Server(int port, Action<ClientState, NetworkMessage> onMessage)
    {
        this.onMessage = onMessage;
        listener = new(IPAddress.Loopback, port);
        listener.Start();
        _ = Accept();
        _ = FlushRegularly();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public void Send(NetworkMessage message)
    {
        lock (guard)
            foreach (var client in clients) client.AddMessageToPayload(message);
    }

    public void Dispose()
    {
        stopping.Cancel();
        listener.Dispose();
        foreach (var client in Clients()) client.Dispose();
    }

    async Task Accept()
    {
        try
        {
            while (true) _ = Serve(new(await listener.AcceptTcpClientAsync(stopping.Token)));
        }
        catch (Exception exception) when (exception is OperationCanceledException or SocketException or ObjectDisposedException)
        {
            if (!stopping.IsCancellationRequested) Log($"Unexpected \"{exception.Message}\" when accepting a new TcpClient.");
        }
    }

    async Task Serve(ClientState client)
    {
        client.AddMessageToPayload(NetworkMessage.OfText(MessageType.Text, "Welcome client."));
        lock (guard) clients.Add(client);
        Log("Client connected.");
        try { await client.Receive(onMessage); }
        catch (InvalidDataException exception) { Log($"Dropped a client: {exception.Message}."); }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException) { } // It is gone, which is all there is to know.
        lock (guard) clients.Remove(client);
        client.Dispose();
        Log("Client disconnected.");
    }

    async Task FlushRegularly()
    {
        using var timer = new PeriodicTimer(flushInterval);
        while (!stopping.IsCancellationRequested)
        {
            foreach (var client in Clients())
                try { client.SendPayload(); }
                catch (Exception exception) when (exception is IOException or ObjectDisposedException) { client.Dispose(); }
            await timer.WaitForNextTickAsync();
        }
    }

    /// <summary>A copy, so that nobody waits for a slow connection.</summary>
    ClientState[] Clients()
    {
        lock (guard) return [.. clients];
    }

    static void Log(string message) => HcDebug.Log(RemoteConsoleManager.Lc, message);
}
