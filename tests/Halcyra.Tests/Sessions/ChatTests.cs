/*
 * Checks what the server makes of chat: which text it passes on, how much of it, and under whose
 * number. Say hands a guest's message straight to the server's handlers, and Read picks the chat
 * lines out of the frames sent to a guest. Those frames are never cleared, so each Read gives the
 * guest's whole history.
 */
using Halcyra.Sessions;

namespace Tests.Sessions;

public class ChatTests : ServerTest
{
    const short RemoteCall = 2;

    /// <summary>The lines that everybody gets, each with its sender's number.</summary>
    static List<(uint Sender, string Text)> Read(Guest guest)
    {
        var lines = new List<(uint, string)>();
        foreach (var message in guest.Heard(RemoteCall))
        {
            message.ReadPackedUInt32(); // which call,
            message.ReadPackedUInt32(); // and of what
            lines.Add((message.ReadPackedUInt32(), message.ReadString()));
        }
        return lines;
    }

    [Theory]
    [InlineData("Mind the ^red^paint", "Mind the ^red^paint")]
    [InlineData(" <size=99>Mind\r\nthe\u2028paint ", "<size=99>Mindthepaint")]
    [InlineData("\n", null)]
    public void Everybody_reads_what_a_player_says_on_one_line(string said, string? read)
    {
        Guest ada = Come("Ada"), ben = Come("Ben");
        Say(ada, MessageType.Chat, new ChatMessage { SenderNumId = 1, Message = said });
        // A null means that no line goes out at all: of "\n" nothing is left once the break is
        // gone.
        Assert.Equal(read is null ? [] : [(1, read)], Read(ada));
        Assert.Equal(Read(ada), Read(ben));
    }

    [Fact]
    public void Whoever_talks_without_end_is_heard_now_and_then()
    {
        Guest ada = Come("Ada"), ben = Come("Ben");
        for (int i = 0; i < 1000; i++) Say(ada, MessageType.Chat, new ChatMessage { SenderNumId = 1, Message = "Buy my car" });
        Say(ben, MessageType.Chat, new ChatMessage { SenderNumId = 2, Message = "Hi" });
        // Two are one line of Ada's and Ben's own; ten leave her at most nine of her thousand.
        Assert.InRange(Read(ben).Count, 2, 10);
        Assert.Equal((2u, "Hi"), Read(ben)[^1]);
    }

    [Fact]
    public void Nobody_speaks_for_another_player_or_the_server()
    {
        Guest ada = Come("Ada"), ben = Come("Ben");
        for (uint sender = 0; sender < 4; sender++) Say(ben, MessageType.Chat, new ChatMessage { SenderNumId = sender, Message = "Hi" });
        // Ben came second, so of the senders 0 to 3 only his own number 2 gets through.
        Assert.Equal([(2, "Hi")], Read(ada));
        GameMode.Instance!.SendChatMessage("Hi from the server", logMessage: false);
        Assert.Equal((0u, "Hi from the server"), Read(ada)[^1]);
    }
}
