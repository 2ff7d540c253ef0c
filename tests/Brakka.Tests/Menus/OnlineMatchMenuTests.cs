/*
 * Runs the online search against a match service inside the test process, which the game reaches
 * over the loopback address. OpenMainMenu points the game at that service and gets past the name
 * prompt; the tests then open the search, leave it or let a stranger interfere. Game time is
 * stepped by the test while the service runs in real time, so Play and RealFrames give it a chance
 * to answer between frames.
 */
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;
using Matchmaker;
using Runtime.Networking;

namespace Tests.Menus;

/// <summary>The search for strangers, with a match service of its own.</summary>
public sealed class OnlineMatchMenuTests : RuntimeTest, IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose free ports, so the real one has to be read from service.Port.
    /// </summary>
    readonly MatchService service = new(port: 0, relayPort: 0);

    public void Dispose() => service.Dispose();

    /// <summary>While matches are listed, while one is created, and when its lobby opens.</summary>
    [Fact]
    public void Who_goes_back_at_any_moment_leaves_no_match_behind()
    {
        OpenMainMenu();
        bool hasHosted = false;
        // Each round goes back one frame later than the one before, which tries every moment of
        // the search in turn. The loop ends with the round in which the game was already connected
        // when back was pressed.
        for (int frames = 0; !hasHosted; frames++)
        {
            MenuManager.ActivateMenu<OnlineMatchMenu>();
            for (int left = frames; left > 0 && !NetplayManager.IsConnected; left--) Play(frames: 1); // How long the menu hesitates is chance.
            // Read before PressBack, since going back ends the connection.
            hasHosted = NetplayManager.IsConnected;
            MenuManager.TopMenu!.PressBack();
            Play(frames: 40);
            RealFrames.PassUntil(() => !NetplayManager.IsConnected && service.MatchCount == 0);
            Assert.IsType<MainMenu>(MenuManager.TopMenu);
        }
        Assert.Empty(Complaints);
    }

    /// <summary>Friends press the button together.</summary>
    [Fact]
    public void Who_finds_no_match_looks_once_more_before_he_opens_one()
    {
        OpenMainMenu();
        Runtime.Networking.UdpTransport? friend = null;
        Log.Written += OpenMatch;
        var menu = MenuManager.ActivateMenu<OnlineMatchMenu>()!;
        // Waiting for either text makes a wrong choice fail at the next assertion rather than in
        // an endless wait.
        RealFrames.PassUntil(() => menu.StatusText.Text is "Joining match..." or "Creating new match...");
        Log.Written -= OpenMatch;
        Assert.Equal("Joining match...", menu.StatusText.Text);
        menu.PressBack();
        _ = friend!.StopAsync();

        // Runs inside the log call that reports the first empty search and holds the game there
        // until the service lists the friend's match. So the match is certain to be missing from
        // the first look and present for the second.
        void OpenMatch(LogEntry entry)
        {
            if (entry.Message != "Found 0 match(es)." || friend is not null) return;
            friend = Stranger.OpenMatch(service.Port);
            for (; service.MatchCount == 0; Thread.Sleep(2)) friend.Receive();
        }
    }

    [Fact]
    public void Who_was_sent_to_find_another_match_searches_as_soon_as_the_main_menu_is_there_and_only_once()
    {
        OpenMainMenu();
        MainMenu.Redirection = MainMenuRedirection.OnlineMatch;
        Scenes.Load("MainMenu");
        Play(frames: 2);
        Assert.IsType<OnlineMatchMenu>(MenuManager.TopMenu).PressBack();
        // Redirection is not set again, so this second load shows whether the first one used it
        // up.
        Scenes.Load("MainMenu");
        Play(frames: 20);
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
        Assert.Empty(Complaints);
    }

    void OpenMainMenu()
    {
        Matches.Address = $"127.0.0.1:{service.Port}";
        HalcyraCore.KickStart();
        Scenes.Load("MainMenu");
        Play(frames: 20);
        ((ChangeNameMenu)MenuManager.TopMenu!).ConfirmButton.Press();
        Play(frames: 20);
    }

    /// <summary>The service answers in its own time.</summary>
    static void Play(int frames)
    {
        for (; frames > 0; frames--)
        {
            Pass(0.02);
            Thread.Sleep(2);
        }
    }
}
