/*
 * Checks the format of messages from both ends: a MessageWriter builds a frame, and
 * MessageHandlers hands it to a handler that reads it back. Both fields are new for each test, and
 * type 1 is the type used throughout. Read joins the two halves for tests of sound messages, while
 * the tests of bad or nested ones call Dispatch themselves.
 */
using System.Numerics;
using Runtime.Networking;

namespace Tests;

public class MessageTests : RuntimeTest
{
    readonly MessageWriter writer = new();
    readonly MessageHandlers handlers = new();

    /// <summary>
    /// Up to 240 the first byte is the value. F1 to F8 add one byte: F8FF is 240 + 7 * 256 + 255 =
    /// 2287. F9 adds two, highest first, counted from 2288. From FA on, three to eight bytes hold
    /// the plain value, lowest first: F0 08 01 is 67824.
    /// </summary>
    [Theory]
    [InlineData(0ul, "00")]
    [InlineData(240ul, "F0")]
    [InlineData(241ul, "F101")]
    [InlineData(2287ul, "F8FF")]
    [InlineData(2288ul, "F90000")]
    [InlineData(67823ul, "F9FFFF")]
    [InlineData(67824ul, "FAF00801")]
    [InlineData(16777216ul, "FB00000001")]
    [InlineData(1ul << 32, "FC0000000001")]
    [InlineData(1ul << 40, "FD000000000001")]
    [InlineData(1ul << 48, "FE00000000000001")]
    [InlineData(ulong.MaxValue, "FFFFFFFFFFFFFFFFFF")]
    public void Packed_numbers_take_as_few_bytes_as_agreed(ulong value, string bytes)
    {
        writer.Start(1);
        writer.WritePacked(value);
        Assert.Equal(bytes, Convert.ToHexString(writer.Finish()[MessageWriter.HeaderSize..]));
        Read(message => Assert.Equal(value, message.ReadPackedUInt64()));
    }

    [Fact]
    public void What_was_written_is_read()
    {
        writer.Start(1);
        writer.Write("Grüße 🚗");
        writer.Write("Grüße 🚗");
        writer.Write((string?)null);
        writer.Write(new Vector3(1, -2, 3.5f));
        writer.Write(true);
        writer.Write((byte)2); // only 1 counts as true
        writer.Write(long.MinValue);
        Read(message =>
        {
            Assert.Equal("Grüße 🚗", message.ReadString());
            // The car takes two chars, so the text has 8 and a limit of 7 would split it. What is
            // cut off must still be skipped, or the next read would go wrong.
            Assert.Equal("Grüße ", message.ReadString(longest: 7)); // not with half a car
            Assert.Equal("", message.ReadString());
            Assert.Equal(new Vector3(1, -2, 3.5f), message.ReadVector3());
            Assert.True(message.ReadBool());
            Assert.False(message.ReadBool());
            Assert.Equal(long.MinValue, message.ReadInt64());
            Assert.Equal(0, message.Remaining);
        });
        Assert.Throws<ArgumentException>(() => writer.Write(new string('x', 32768)));
    }

    /// <summary>
    /// Each row has a part of the expected complaint, what is written and what is then read. The
    /// lone ushort 7, for one, announces a text of which no byte follows.
    /// </summary>
    public static TheoryData<string, Action<MessageWriter>, Action<MessageReader>> Lies => new()
    {
        { "not finite", w => w.Write(float.NaN), r => r.ReadFloat() },
        { "ends too early", w => w.Write((ushort)7), r => r.ReadString() },
        { "text is too long", w => w.Write(ushort.MaxValue), r => r.ReadString() },
        { "a choice is none", w => w.Write((byte)1), r => r.ReadEnum<Channel>() },
        { "fewer items", w => w.WritePacked(uint.MaxValue), r => r.ReadCount() },
        { "number is too large", w => w.WritePacked(ulong.MaxValue), r => r.ReadPackedUInt32() },
        { "section is longer", w => w.Write((byte)1), r => r.BeginSection(2) },
    };

    [Theory, MemberData(nameof(Lies), DisableDiscoveryEnumeration = true)]
    public void A_message_that_lies_is_dropped_and_reported_once(string problem, Action<MessageWriter> lie, Action<MessageReader> read)
    {
        bool wasBelieved = false;
        // The flag is set after the read, so it stays false only if the read throws.
        handlers.Set(1, message => { read(message); wasBelieved = true; });
        writer.Start(1);
        lie(writer);
        handlers.Dispatch(writer.Finish());
        handlers.Dispatch(writer.Finish());
        Assert.False(wasBelieved);
        Assert.Contains(problem, Assert.Single(Complaints));
    }

    [Fact]
    public void A_handler_can_dispatch_other_messages_while_it_reads()
    {
        var read = new List<byte>();
        handlers.Set(1, message =>
        {
            byte deeper = message.ReadByte();
            // Length 1, type 1, then the number. The inner dispatch ends before the outer adds its
            // own, hence 0 first and 3 last.
            if (deeper > 0) handlers.Dispatch([1, 0, 1, 0, (byte)(deeper - 1)]);
            read.Add(deeper);
        });
        writer.Start(1);
        writer.Write((byte)3);
        Assert.True(handlers.Dispatch(writer.Finish()));
        Assert.Equal([0, 1, 2, 3], read);
        handlers.Remove(1);
        Assert.False(handlers.Dispatch(writer.Finish()));
    }

    void Read(MessageHandler check)
    {
        bool hasRun = false;
        // A check that throws never sets the flag, so the test fails even though Dispatch keeps
        // the exception to itself; the complaints then say why.
        handlers.Set(1, message => { check(message); hasRun = true; });
        handlers.Dispatch(writer.Finish());
        Assert.True(hasRun, string.Join('\n', Complaints));
    }
}
