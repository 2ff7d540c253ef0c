/*
 * Sends synchronised variables from one Board to another through a real MessageWriter and
 * MessageReader, without a network between them. Both boards register the same variables in the
 * same order, so a bit means the same variable on either side. Changing a value sets its bit in
 * DirtyBits, an initial message carries all values and a later one those whose bits are set. The
 * last two tests check how SerializationTools rounds numbers and rotations for such messages.
 */
using Halcyra.Sessions;
using Runtime.Networking;

namespace Tests.Sessions;

public class SyncVarTests : CoreTest
{
    /// <summary>One of each kind, on either side of the network.</summary>
    sealed class Board : HcNetworkBehaviour
    {
        /// <summary>
        /// The second argument is the starting value: the tests expect 5 without ever having sent
        /// it as a change.
        /// </summary>
        public readonly IntSyncVar Score = new("Score", 5);
        public readonly BoolSyncVar IsOpen = new("Is open");
        public readonly FloatSyncVar Time = new("Time"), Share = new("Share", Compression.High, 1);
        public readonly StringSyncVar Title = new("Title");
        public readonly ColorSyncVar Paint = new("Paint");
        public readonly NetworkInstanceIdSyncVar Leader = new("Leader");
        public readonly ListSyncVar<int> Laps = new("Laps", (lap, to) => to.Write((short)lap), from => from.ReadInt16());

        protected override void OnCreate()
        {
            base.OnCreate();
            // The order gives the bits: Score comes first and has mask 1, and the eight variables
            // leave 8 as the next free index. Another order on one side would put values into the
            // wrong variables.
            RegisterSyncVars(Score, IsOpen, Time, Share, Title, Paint, Leader, Laps);
        }

        public void Register(ISyncVar variable) => RegisterSyncVar(variable);

        /// <returns>How many bytes it took.</returns>
        public int SendTo(Board other, bool isInitial)
        {
            var writer = new MessageWriter();
            writer.Start(1);
            OnSerialize(writer, isInitial);
            MessageReader reader = MessageReader.Of(writer.Finish());
            other.OnDeserialize(reader, isInitial);
            // A reader that stops early or late would spoil whatever follows in a message, so all
            // that was written must be used up.
            Assert.Equal(0, reader.Remaining);
            return writer.Length - MessageWriter.HeaderSize;
        }
    }

    readonly Board server = SceneObject.Create("Server").Add<Board>(), client = SceneObject.Create("Client").Add<Board>();

    [Fact]
    public void A_new_copy_gets_everything_and_later_only_what_has_changed()
    {
        server.IsOpen.Value = true;
        server.Time.Value = 12.5f;
        server.Share.Value = 0.5f;
        server.Title.Value = "Überholt";
        server.Paint.Value = new(1, 0.5f, 0, 1);
        server.Leader.Value = 70000;
        server.Laps.AddRange([3, -1]);
        server.SendTo(client, isInitial: true);
        Assert.Equal((5, true, 12.5f, "Überholt", 70000u), (client.Score.Value, client.IsOpen.Value, client.Time.Value, client.Title.Value, client.Leader.Value));
        // Share is sent compressed and comes back only nearly. 0.004 is just over half of a step
        // of 1/127.
        Assert.Equal(0.5f, client.Share, 0.004f);
        // Each part of a colour travels as one of 255 steps: 0.5 * 255 = 127.5, which is rounded
        // up to 128.
        Assert.Equal(new Color(1, 128 / 255f, 0, 1), client.Paint.Value);
        Assert.Equal([3, -1], client.Laps);
        Assert.Equal(0u, client.DirtyBits); // who receives has nothing to tell

        var other = SceneObject.Create("Other").Add<Board>();
        other.Title.Value = "Third";
        // The five letters of Third and three bytes to say which variable follows and how long it
        // is. The seven untouched variables cost nothing, and the client's Score stays at 5.
        Assert.Equal(1 + 2 + 5, other.SendTo(client, isInitial: false));
        Assert.Equal(("Third", 5), (client.Title.Value, client.Score.Value));
    }

    [Fact]
    public void Only_changes_are_told_on_the_side_that_makes_them_and_on_the_one_that_hears()
    {
        var told = new List<string>();
        server.Score.AddListener((now, before) => told.Add($"server {before} to {now}"));
        client.Score.AddListener((now, before) => told.Add($"client {before} to {now}"));
        // Score holds 5 already, so this is no change: no bit is set and no listener called.
        server.Score.Value = 5;
        Assert.Equal(0u, server.DirtyBits);
        server.Score.Value = 6;
        Assert.Equal(1u, server.DirtyBits);
        server.SendTo(client, isInitial: false);
        // The second message can bring nothing new, so the client's listener is heard only once.
        server.SendTo(client, isInitial: false);
        Assert.Equal(["server 5 to 6", "client 5 to 6"], told);
    }

    [Fact]
    public void A_list_travels_after_each_change_but_not_without_one()
    {
        // Clearing an empty list and removing what isn't in it change nothing and so set no bit.
        server.Laps.Clear();
        Assert.False(server.Laps.Remove(4));
        Assert.Equal(0u, server.DirtyBits);
        server.Laps.Add(4);
        server.Laps[0] = 7;
        server.SendTo(client, isInitial: false);
        // The client keeps its 7 until the next message. An emptied list is a change too and has
        // to be sent.
        server.Laps.Clear();
        Assert.Equal([7], client.Laps);
        server.SendTo(client, isInitial: false);
        Assert.Empty(client.Laps);
        Assert.Throws<ArgumentOutOfRangeException>(() => server.Laps[0] = 1);
    }

    [Fact]
    public void A_variable_belongs_to_one_behaviour()
    {
        // The refusal leaves both sides as they were: the client's next free index is still 8, and
        // Score keeps the mask 1 that the server gave it.
        client.Register(server.Score);
        Assert.Contains("already been registered", Assert.Single(Complaints));
        Assert.Equal((8, 1u), (client.FreeBitIndex, server.Score.BitMask));
    }

    /// <summary>
    /// The value is held within the range, scaled to the steps and rounded. 150 of 100 ends at 127,
    /// -0.5 * 32767 = -16383.5 becomes -16384, 0.5 / 100 * 127 = 0.635 becomes 1, and NaN becomes
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(150, 100, 127, 127)]
    [InlineData(-0.5f, 1, 32767, -16384)]
    [InlineData(0.5f, 100, 127, 1)]
    [InlineData(float.NaN, 100, 127, 0)]
    public void Numbers_become_the_nearest_step(float value, float range, int steps, int expected) =>
        Assert.Equal(expected, SerializationTools.NormalizeFloat(value, range, steps));

    [Theory]
    [InlineData(0, 359.99f, 0)]
    [InlineData(12, 200, 340)]
    public void Rotations_arrive_as_they_were(float x, float y, float z)
    {
        var writer = new MessageWriter();
        writer.Start(1);
        SerializationTools.SerializeRotation(Maths.Rotation(x, y, z), writer, Compression.High);
        Assert.Equal(6, writer.Length - MessageWriter.HeaderSize);
        var arrived = SerializationTools.DeserializeRotationQuaternion(MessageReader.Of(writer.Finish()), Compression.High);
        // The angle between the rotations is measured, not the difference of the numbers, because
        // 359.99 degrees may arrive as 0 and is then only 0.01 away.
        Assert.InRange(Maths.Angle(Maths.Rotation(x, y, z), arrived), 0, 0.05f);
    }
}
