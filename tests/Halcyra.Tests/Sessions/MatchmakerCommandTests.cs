/*
 * Runs the commands for creating, listing and joining matches against a small match service in
 * this process. The constructor binds the service to a local port and points Matches.Address at
 * it. Each request ends up in Answer, which grants or refuses it by Outcomes, counts it, and lets
 * WritePlace or WritePage add the data. The service works only while PassUntil runs, so a test
 * decides when a request is answered.
 */
using Halcyra.Sessions;
using Runtime.Networking;

namespace Tests.Sessions;

/// <summary>What a game asks the match service, with a service that answers as a test wants it to.</summary>
public sealed class MatchmakerCommandTests : StorageTest
{
    readonly UdpTransport service;
    readonly MessageWriter writer = new();
    readonly List<string> heard = [];
    int requests;

    public MatchmakerCommandTests()
    {
        Start();
        var handlers = new MessageHandlers();
        handlers.Set(ServiceMessage.Join, request => Answer(request, WritePlace));
        handlers.Set(ServiceMessage.Create, request => Answer(request, WritePlace));
        // The page number is read inside the callback because it comes after the fields that
        // Answer reads first.
        handlers.Set(ServiceMessage.List, request => Answer(request, answer => WritePage(answer, request.ReadUInt16())));
        service = new(handlers, new SealedLayer(0, isServer: true));
        service.Start();
        Matches.Address = $"127.0.0.1:{service.Port}";
    }

    /// <summary>For each request in turn: is it granted?</summary>
    string Outcomes { get; set; } = "yyyyyyyyy";

    /// <summary>Players in each match, page by page.</summary>
    int[][] Pages { get; set; } = [];

    /// <summary>The size of the match that was asked for last.</summary>
    int Size { get; set; }

    /// <summary>
    /// Sends back the request's own number, the verdict, a text and, if granted, the data. The
    /// fields have to be read in the order in which they were sent, as the reader only moves
    /// forward.
    /// </summary>
    void Answer(MessageReader request, Action<MessageWriter> writeData)
    {
        writer.Start(ServiceMessage.Answer);
        writer.Write(request.ReadUInt32());
        request.ReadInt32(); // the domain
        request.ReadUInt64(); // and version of the game
        // The counter is also the index: "nny" refuses the first two requests and grants the
        // third. More requests than letters would throw.
        bool isGranted = Outcomes[requests++] == 'y';
        writer.Write(isGranted);
        writer.Write(isGranted ? "" : "Not today.");
        if (request.Id == ServiceMessage.Create) (_, Size) = (request.ReadString(), request.ReadUInt16());
        if (isGranted) writeData(writer);
        request.Sender!.Send(writer.Finish());
    }

    /// <summary>
    /// Describes the match that is granted to whoever creates or joins; 77 is the id that the
    /// creation test expects back.
    /// </summary>
    static void WritePlace(MessageWriter answer)
    {
        answer.Write(77ul);
        answer.Write(MatchInfo.HostNode);
        answer.Write("127.0.0.1");
        answer.Write((ushort)1);
        answer.Write(false);
        answer.Write(0ul);
        answer.Write(0ul);
    }

    void WritePage(MessageWriter answer, int page)
    {
        answer.WritePacked((uint)Pages[page].Length);
        for (int i = 0; i < Pages[page].Length; i++)
        {
            // The second match of page 1 gets 1 * 10 + 1 + 1 = 12. Each has room for 8, so 8
            // players make it full and 0 make it empty.
            answer.Write((ulong)(page * 10 + i + 1));
            answer.Write((ushort)Pages[page][i]);
            answer.Write((ushort)8);
        }
    }

    /// <summary>
    /// Starts the command and returns when it has stopped. Handlers for its result must be attached
    /// before, or they could miss it.
    /// </summary>
    void RunToEnd<T>(MatchmakerCommand<T> command)
    {
        command.OnStarted += () => heard.Add("started");
        command.OnStopped += () => heard.Add("stopped");
        command.Start();
        PassUntil(() => !command.IsRunning);
    }

    void PassUntil(Func<bool> isDone) => RealFrames.PassUntil(() =>
    {
        service.Receive();
        service.Flush();
        return isDone();
    });

    [Theory]
    [InlineData("y", 9, "started got 77 stopped")]
    [InlineData("nny", 9, "started got 77 stopped")]
    [InlineData("nnnn", 9, "started failed: Not today. stopped")]
    public void A_refused_request_is_repeated_twice(string outcomes, int size, string expected)
    {
        Outcomes = outcomes;
        var settings = ServerSettings.GetDefault() with { IsDedicated = true };
        // With these settings the match is asked for with 9 places, one more than the players
        // allowed.
        settings.MaxPlayers = 8;
        var command = new CreateMatchCommand(settings);
        command.OnMatchCreationSuccessful += created => heard.Add($"got {created.MatchInfo!.MatchId}");
        command.OnMatchCreationFailed += text => heard.Add($"failed: {text}");
        RunToEnd(command);
        Assert.Equal(expected, string.Join(' ', heard));
        // One try and two repeats make three requests at most, so the fourth letter of "nnnn" is
        // never reached.
        Assert.Equal((Math.Min(outcomes.Length, 3), size), (requests, Size));
    }

    /// <summary>Matches are numbered by page and place; a page has three.</summary>
    [Theory]
    [InlineData("3 0 8", 1, "1")]
    [InlineData("0 8 0|0 4 5", 2, "12 13")]
    [InlineData("0 8", 1, "")]
    [InlineData("", 1, "")]
    [InlineData("0 0 0|0 0 0|8 8 8|1 1 1", 3, "failed")]
    [InlineData("0 0 0|0 0 0|2", 3, "21")]
    public void A_search_goes_on_to_the_next_page_while_full_ones_have_nothing_that_suits(string pages, int expectedRequests, string expected)
    {
        Pages = [.. pages.Split('|').Select(page => page.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToArray())];
        var command = new ListMatchesCommand(showEmpty: false, showFull: false, showPasswordProtected: false) { MaxMatchesPerPage = 3 };
        // Stays null if neither event comes, so silence can't pass for an empty list.
        string? outcome = null;
        command.OnListingReceived += found => outcome = string.Join(' ', found.Select(match => match.MatchId));
        command.OnListingFailed += () => outcome = "failed";
        RunToEnd(command);
        Assert.Equal((expectedRequests, expected), (requests, outcome));
    }

    [Fact]
    public void Who_stops_a_request_hears_no_more_of_it()
    {
        var command = new JoinMatchCommand(77, "");
        command.OnJoinSuccessful += _ => heard.Add("joined");
        command.OnJoinFailed += (_, _) => heard.Add("failed");
        command.OnStopped += () => heard.Add("stopped");
        command.Start();
        FrameLoop.Step(0.02);
        // The service has not looked at its socket yet, so its answer is bound to come after the
        // stop.
        command.Stop();
        PassUntil(() => requests == 1);
        // Leaves the answer a tenth of a real second to arrive; not even OnStopped may be raised.
        double end = Clock.RealTime + 0.1;
        PassUntil(() => Clock.RealTime > end);
        Assert.Empty(heard);
        Assert.False(command.IsRunning);
    }
}
