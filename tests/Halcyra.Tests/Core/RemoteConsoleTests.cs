/*
 * Connects to the remote console over a real TCP socket and checks framing, replies, broken
 * connections and the game state message. The constructor starts the server on a free port and
 * reads its number from the log; Tool is the client, and OfText and Frame build the bytes it
 * sends. A frame is a type and a length of two bytes each, low byte first, then the body, and a
 * Payload frame holds further frames. Game and client share the test's thread, so all waiting goes
 * through WaitUntil, which keeps frames running.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Halcyra.Core.RemoteConsole;

namespace Tests.Core;

/// <summary>Talks to the remote console as a tool would, byte by byte.</summary>
public sealed class RemoteConsoleTests : CoreTest, IDisposable
{
    /// <summary>
    /// Types as they stand on the wire. They are written out here, so a renumbering in the console
    /// makes these tests fail.
    /// </summary>
    const short Payload = 100, Text = 101, Command = 102, Ping = 103, Snapshot = 200;

    readonly List<string> ran = [];
    readonly int port;

    public RemoteConsoleTests()
    {
        _ = new ConCommand("note", arguments => ran.Add(string.Join(' ', arguments)));
        HalcyraCore.KickStart();
        string listening = "";
        // Listening to the log must begin before the server starts, or the line with the port
        // could be missed. Other messages leave the found line as it is.
        Log.Written += entry => listening = entry.Message.Contains("Starting server on port") ? entry.Message : listening;
        // With port 0 the system picks a free one, so the real number is known only from the log.
        Console.Submit("console_remote_start 0");
        WaitUntil(() => listening != "");
        port = int.Parse(listening.Split(' ')[^1].TrimEnd('.'));
    }

    public void Dispose() => Console.Submit("console_remote_stop");

    [Fact]
    public void Commands_run_in_order_however_their_bytes_arrive()
    {
        using var tool = Connect();
        byte[] two = [.. OfText(Command, "note 1"), .. OfText(Command, "note é")];
        // Four commands in all: two in frames of their own and two inside one Payload, with an
        // empty Text between them that must do no harm.
        byte[] all = [.. two, .. Frame(Payload, [.. OfText(Command, "note 3"), .. Frame(Text, []), .. OfText(Command, $"note {new string('x', 2000)}")])];
        // Single bytes cut through headers and through the two bytes of é, so the server has to
        // collect input until a frame is complete.
        foreach (byte single in all) tool.Send([single]);
        tool.Send(all);
        // The same four commands arrive twice, first in pieces and then in one go.
        WaitUntil(() => ran.Count == 8);
        Assert.Equal(["1", "é", "3", new string('x', 2000)], ran[..4]);
        Assert.Equal(ran[..4], ran[4..]);
    }

    [Fact]
    public void A_tool_reads_the_log_and_gets_answers()
    {
        using var tool = Connect();
        Assert.Equal("Welcome client.", tool.Next(Text));
        // A Ping without a body: 103 with the low byte first, then a length of zero.
        tool.Send([103, 0, 0, 0]);
        tool.Next(Ping);
        tool.Send(Frame(Snapshot, []));
        Assert.Equal("", tool.Next(Snapshot));
        // 1023 letters and the two bytes of é make 1025. A cut at 1024 would fall inside é, so the
        // whole letter goes.
        string tooLong = new string('a', 1023) + "é";
        Console.Print(tooLong);
        Assert.Equal(tooLong[..1023], tool.Next(Text));
        // A hundred such lines come to over 102000 bytes, more than the two-byte length of one
        // frame can state, so they must arrive spread over several.
        for (int i = 0; i < 100; i++) Console.Print(tooLong);
        Console.Print("last");
        for (int i = 0; i < 100; i++) Assert.Equal(1023, tool.Next(Text).Length);
        Assert.Equal("last", tool.Next(Text));
    }

    [Fact]
    public void A_lost_or_foreign_connection_harms_nobody()
    {
        using var tool = Connect();
        using (var web = Connect())
        {
            // These bytes form no known frame, so the server closes the connection and the command
            // after them never runs.
            web.Send(Encoding.ASCII.GetBytes("POST / HTTP/1.1\r\n\r\n"));
            web.Send(OfText(Command, "note web"));
            WaitUntil(() => web.IsClosed);
        }
        // Three bytes are left over, too few for a header of four. The Payload is dropped as a
        // whole, so even its complete first command doesn't run.
        using (var broken = Connect()) broken.Send(Frame(Payload, [.. OfText(Command, "note half"), 1, 2, 3]));
        // Printing makes the server write to its clients just after one has vanished.
        for (int i = 0; i < 20; i++) Console.Print($"{i}");
        tool.Send(OfText(Command, "note fine"));
        WaitUntil(() => ran.Count > 0);
        Assert.Equal(["fine"], ran);
    }

    [Fact]
    public void A_port_in_use_is_reported_and_another_one_can_be_tried()
    {
        // The constructor has started a server already, and a second start would be refused.
        Console.Submit("console_remote_stop");
        var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        Console.Submit($"console_remote_start {((IPEndPoint)other.LocalEndpoint).Port}");
        WaitUntil(() => Complaints.Count > 0);
        Assert.Contains("Can't listen on port", Complaints[0]);
        other.Dispose();
        Console.Submit("console_remote_start 0");
        // Only this second start is refused, so the failed attempt on the used port has not left
        // the console marked as running.
        Console.Submit("console_remote_start 0");
        Assert.Equal("Can't start remote console: already running.", Complaints[1]);
    }

    [Fact]
    public void The_state_of_a_game_arrives_as_it_was()
    {
        // The values sit at likely breaking points: 30 hours pass a full day, 300 doesn't fit in a
        // byte, and one name is empty while another has a letter of two bytes.
        var state = new GameState
        {
            GameMode = "Derby", Scene = "Yard", MaxPlayers = 10, IsUsingMatchmaking = true, Tickrate = 30, UpTime = TimeSpan.FromHours(30),
            Players = { new(300, "Zoë", false), new(2, "", true) },
        };
        ReadOnlyMemory<byte> sent = NetworkWriter.GetMessageData(MessageType.GameState, new GameStateMessage { GameState = state });
        var received = Assert.Single(NetworkMessage.TakeAll(ref sent)).ReadMessage<GameStateMessage>().GameState;
        Assert.Equivalent(state, received, strict: true);
    }

    Tool Connect() => new(port);

    /// <summary>Lets frames pass; the limit only ends a test that has failed.</summary>
    static void WaitUntil(Func<bool> isDone)
    {
        // Each round moves the game on and then gives the network threads 5 ms, so a failing wait
        // ends after half a minute or more.
        for (int i = 0; i < 6000 && !isDone(); i++)
        {
            FrameLoop.Step(0.02);
            Thread.Sleep(5);
        }
        Assert.True(isDone());
    }

    static byte[] OfText(short type, string text)
    {
        // The length counts bytes and not letters: "note é" has 6 letters but 7 bytes, which gives
        // a body of 9 and a frame of 13.
        byte[] bytes = Encoding.UTF8.GetBytes(text), size = new byte[2];
        BinaryPrimitives.WriteUInt16LittleEndian(size, (ushort)bytes.Length);
        return Frame(type, [.. size, .. bytes]);
    }

    static byte[] Frame(short type, byte[] body)
    {
        var header = new byte[4];
        BinaryPrimitives.WriteInt16LittleEndian(header, type);
        // The body may have at most 65535 bytes; a longer one would wrap around in the cast and
        // state a wrong length.
        BinaryPrimitives.WriteUInt16LittleEndian(header.AsSpan(2), (ushort)body.Length);
        return [.. header, .. body];
    }

    sealed class Tool(int port) : IDisposable
    {
        /// <summary>
        /// NoDelay sends small writes at once instead of gathering them, which the test with single
        /// bytes relies on.
        /// </summary>
        readonly TcpClient connection = new("127.0.0.1", port) { NoDelay = true };
        readonly Queue<(short Type, string Text)> received = new();

        public bool IsClosed
        {
            get
            {
                // A socket that is readable but yields no bytes has been closed by the other side.
                // Peek leaves waiting data in place for Read.
                try { return connection.Client.Poll(0, SelectMode.SelectRead) && connection.Client.Receive(new byte[1], SocketFlags.Peek) == 0; }
                catch (SocketException) { return true; }
            }
        }

        public void Send(byte[] bytes)
        {
            try { connection.GetStream().Write(bytes); }
            catch (IOException) { } // A test that sends to a closed connection looks at what the game did.
        }

        /// <summary>The text of the next message of a type; the server's own lines don't count.</summary>
        public string Next(short type)
        {
            while (true)
            {
                while (received.Count == 0) Read();
                // Messages of other types are dropped on the way, so a test must ask in the order
                // of arrival.
                var (found, text) = received.Dequeue();
                if (found == type && !text.StartsWith("[RC]", StringComparison.Ordinal)) return text;
            }
        }

        public void Dispose() => connection.Dispose();

        void Read()
        {
            // Reading blocks, and a blocked thread would also stop the game that has to answer; so
            // it starts only once bytes are there.
            WaitUntil(() => connection.Available > 0);
            var reader = new BinaryReader(connection.GetStream());
            Assert.Equal(Payload, reader.ReadInt16());
            var payload = new BinaryReader(new MemoryStream(reader.ReadBytes(reader.ReadUInt16())));
            while (payload.BaseStream.Position < payload.BaseStream.Length)
            {
                short type = payload.ReadInt16();
                byte[] body = payload.ReadBytes(payload.ReadUInt16());
                // A body too short for a text length, such as that of a Ping, counts as empty
                // text.
                received.Enqueue((type, body.Length < 2 ? "" : Encoding.UTF8.GetString(body, 2, BinaryPrimitives.ReadUInt16LittleEndian(body))));
            }
        }
    }
}
