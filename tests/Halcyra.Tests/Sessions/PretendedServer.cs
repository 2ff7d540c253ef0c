using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Tests.Sessions;

/// <summary>
/// A server on another machine, for which the test speaks: the real client of this process connects to it over a real socket.
/// </summary>
sealed class PretendedServer
{
    const short Spawn = 3, Start = 4, Update = 5, Ready = 35;

    readonly UdpTransport transport;
    readonly MessageWriter writer = new();
    Connection? client;

    public PretendedServer()
    {
        transport = new(Handlers, new SealedLayer(0, isServer: true)) { Connected = connection => client = connection };
        transport.Start();
        foreach (short id in (short[])[MessageType.ClientInfo, MessageType.ServerInfo, MessageType.PlayerProfile, MessageType.RequestSpawn, MessageType.SyncTime, Ready])
            Handlers.Set(id, message => Heard.Add(message.Id));
    }

    public MessageHandlers Handlers { get; } = new();

    /// <summary>The ids of all messages from the client that have no handler of their own.</summary>
    public List<short> Heard { get; } = [];

    /// <summary>Lets the player of this process come, who shows the right scene already.</summary>
    public void Invite()
    {
        NetplayManager.Instance.StartClient("127.0.0.1", transport.Port);
        Client.Instance!.SkipInitialSceneLoad = true;
        PassUntil(() => Heard.Contains(MessageType.ClientInfo));
    }

    /// <summary>Says what makes the client ready.</summary>
    public void Accept()
    {
        Send(MessageType.ClientAccepted, new EmptyMessage());
        Send(MessageType.ServerInfo, new ServerInfoMessage { Scene = Scenes.Active.Name });
        PassUntil(() => Heard.Contains(Ready));
    }

    public void PassUntil(Func<bool> isDone) => RealFrames.PassUntil(() =>
    {
        transport.Receive();
        transport.Flush();
        return isDone();
    });

    /// <summary>Long enough for an answer to come that shouldn't.</summary>
    public void Wait(double seconds = 0.2)
    {
        double end = Clock.RealTime + seconds;
        PassUntil(() => Clock.RealTime > end);
    }

    public void Send(short id, INetworkMessage message) => client!.Send(writer.Frame(id, message));

    /// <param name="state">What its only behaviour reads.</param>
    /// <param name="isLast">Otherwise it waits for the next one.</param>
    public void SpawnObject(uint networkId, string template, Action<MessageWriter>? state = null, bool isLast = true)
    {
        writer.Start(Spawn);
        writer.WritePacked(networkId);
        writer.Write(""); // not from a scene file
        writer.Write(template);
        writer.Write(false);
        writer.Write(Vector3.Zero);
        writer.Write(Quaternion.Identity);
        if (state is not null) WriteSection(networkId, state);
        client!.Send(writer.Finish());
        if (isLast) Send(Start, new EmptyMessage());
    }

    public void UpdateObject(uint networkId, Action<MessageWriter> state)
    {
        writer.Start(Update);
        WriteSection(networkId, state);
        client!.Send(writer.Finish());
    }

    void WriteSection(uint networkId, Action<MessageWriter> state)
    {
        var body = new MessageWriter();
        state(body);
        writer.WritePacked(networkId);
        writer.Write((byte)0);
        writer.WritePacked((uint)body.Length);
        writer.Write(body.Bytes);
    }
}
