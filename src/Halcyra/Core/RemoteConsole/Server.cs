using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Halcyra.Core.RemoteConsole;

/// <summary>
/// Listens for tools and answers them. Connections are served by worker threads: message handlers and the events here
/// run on those.
/// </summary>
public class Server(IPAddress address, int port)
{
    /// <summary>Flushes a second.</summary>
    const int UpdateRate = 10;

    readonly Dictionary<MessageType, Action<ClientState, NetworkMessage>> handlers = [];
    readonly Lock guard = new();
    readonly List<ClientState> clients = [];
    CancellationTokenSource stopping = new();
    TcpListener? listener;

    public event Action? OnStarted;
    public event Action? OnStopped;
    public event Action<string>? OnLogMessageReceived;

    public bool IsRunning => listener is not null;

    /// <summary>That of the listener, where any free one was asked for.</summary>
    public int Port => (listener?.LocalEndpoint as IPEndPoint)?.Port ?? port;

    /// <exception cref="SocketException">The port can't be had.</exception>
    public void Start()
    {
        if (IsRunning)
        {
            Log("Can't start a new server because a server is already running.");
            return;
        }
        var started = new TcpListener(address, port);
        started.Start();
        listener = started;
        stopping = new();
        RegisterMessageHandlers();
        LogFormat("Starting server on port {0}.", Port);
        _ = Accept(started, stopping.Token);
        _ = FlushRegularly(stopping.Token);
        OnStarted?.Invoke();
    }

    public void Stop()
    {
        if (listener is null)
        {
            Log("Can't stop the server because the server isn't running.");
            return;
        }
        stopping.Cancel();
        listener.Dispose();
        listener = null;
        foreach (var client in Clients()) client.Close();
        Log("Server stopped.");
        OnStopped?.Invoke();
    }

    /// <summary>Takes the place of the handler that the type had.</summary>
    public void RegisterMessageHandler(MessageType type, Action<ClientState, NetworkMessage> handler) => handlers[type] = handler;

    protected virtual void RegisterMessageHandlers() =>
        RegisterMessageHandler(MessageType.Ping, (client, _) => Send(MessageType.Ping, new EmptyMessage(), client));

    public void Send(MessageType type, MessageBase message) => Send(NetworkWriter.GetMessageData(type, message));

    public void Send(MessageType type, MessageBase message, ClientState client) => client.AddMessageToPayload(type, message);

    /// <summary>For everybody, the bytes of a message.</summary>
    protected void Send(byte[] message)
    {
        foreach (var client in Clients()) client.WriteToPayload(message);
    }

    public void SendPayload()
    {
        foreach (var client in Clients()) client.SendPayload();
    }

    public void Log(string text) => OnLogMessageReceived?.Invoke(text);

    public void LogFormat(string format, params object?[] arguments) => Log(string.Format(CultureInfo.InvariantCulture, format, arguments));

    async Task Accept(TcpListener from, CancellationToken stop)
    {
        try
        {
            while (true) OnClientConnected(await from.AcceptTcpClientAsync(stop).ConfigureAwait(false));
        }
        catch (Exception exception) when (exception is OperationCanceledException or SocketException or ObjectDisposedException)
        {
            if (!stop.IsCancellationRequested) LogFormat("Unexpected \"{0}\" when accepting a new TcpClient.", exception.Message);
        }
    }

    void OnClientConnected(TcpClient connection)
    {
        Log("Client connected.");
        var client = new ClientState(connection);
        client.OnMessageReceived += OnMessageReceived;
        client.OnClosed += RemoveClient;
        Send(MessageType.Text, new StringMessage { Value = "Welcome client." }, client);
        lock (guard) clients.Add(client);
        client.Start();
    }

    void OnMessageReceived(ClientState client, NetworkMessage message)
    {
        if (handlers.TryGetValue(message.MessageType, out var handler)) handler(client, message);
        // Not to the log, whose lines all tools get: one that sends back what it hears would never end.
        else System.Console.WriteLine($"Received unknown message of type \"{message.MessageType}\".");
    }

    /// <summary>Several threads may find out that a connection has ended.</summary>
    void RemoveClient(ClientState client)
    {
        lock (guard)
            if (!clients.Remove(client)) return;
        Log("Client disconnected.");
    }

    async Task FlushRegularly(CancellationToken stop)
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(1.0 / UpdateRate));
        while (!stop.IsCancellationRequested)
        {
            SendPayload();
            await timer.WaitForNextTickAsync(CancellationToken.None).ConfigureAwait(false);
        }
    }

    /// <summary>A copy, so that nobody waits for a slow connection.</summary>
    ClientState[] Clients()
    {
        lock (guard) return [.. clients];
    }
}
