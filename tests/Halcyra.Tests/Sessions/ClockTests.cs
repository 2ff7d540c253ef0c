/*
 * Checks how the client estimates the server's time from the answers to its SyncTime requests. The
 * constructor connects a real client to a PretendedServer, waits until the first answer has
 * counted and then for one more request. Tests shift the server's clock through the field ahead,
 * hold answers back with isSilent, and compare Believed before and after.
 */
using Halcyra.Sessions;

namespace Tests.Sessions;

/// <summary>How a client keeps its clock in step with the server's.</summary>
public sealed class ClockTests : StorageTest
{
    readonly PretendedServer server = new();
    /// <summary>
    /// Seconds by which the server's clock leads Clock.Time. A changed value reaches the client
    /// only with the next answer.
    /// </summary>
    double ahead = 5000;
    bool isSilent;
    int asked;

    public ClockTests()
    {
        Start();
        server.Handlers.Set(MessageType.SyncTime, _ =>
        {
            asked++;
            if (!isSilent) Answer();
        });
        server.Invite();
        server.Accept();
        server.PassUntil(() => NetplayManager.Time > 5000);
        PassUntilAsked();
    }

    /// <summary>How far the client believes the server's clock to be ahead of the one here.</summary>
    static float Believed => (float)(NetplayManager.Time - Clock.Time);

    /// <summary>
    /// The stamp is in milliseconds, so a clock at 2 s with 5000 s of lead sends 5002000.
    /// </summary>
    void Answer() => server.Send(MessageType.SyncTime, new SyncTimeMessage { TimeStamp = (ulong)((Clock.Time + ahead) * 1000) });

    /// <summary>Lets the game's time pass, which takes none here.</summary>
    static void Skip(double seconds)
    {
        for (int i = 0; i < seconds * 20; i++) FrameLoop.Step(0.05);
    }

    /// <summary>And until an answer is there, if it gets one.</summary>
    void PassUntilAsked()
    {
        // Game time makes the client ask, but the request crosses a real socket, so each round
        // skips half a second and then really waits a little.
        for (int before = asked; asked == before; server.Wait(0.05)) Skip(0.5);
    }

    [Fact]
    public void A_small_difference_stays()
    {
        float before = Believed;
        ahead += 0.01;
        PassUntilAsked();
        Skip(5);
        Assert.Equal(before, Believed, 0.005f);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(-0.2f)]
    public void Others_go_gently(float difference)
    {
        float before = Believed;
        ahead += difference;
        Skip(1);
        server.PassUntil(() => Client.Instance!.IsTimeSyncCatchingUp);
        // The catching up has only just begun, so next to nothing of the 0.2 s may show yet; ten
        // seconds later all of it must.
        Assert.Equal(before, Believed, 0.02f);
        Skip(10);
        Assert.Equal(before + difference, Believed, 0.05f);
    }

    [Fact]
    public void A_late_answer_is_not_believed_and_soon_asked_for_again()
    {
        float before = Believed;
        isSilent = true;
        PassUntilAsked();
        server.Wait(0.4);
        // The three seconds would show in Believed at once if the late answer counted.
        ahead += 3;
        Answer();
        server.Wait(0.05);
        (double heard, int times) = (Clock.Time, asked);
        Skip(0.9);
        Assert.Equal(before, Believed, 0.005f);
        server.PassUntil(() => asked > times);
        Assert.InRange(Clock.Time - heard, 0.9, 1.5);
    }

    [Fact]
    public void A_frame_that_takes_long_costs_no_time()
    {
        double before = NetplayManager.Time;
        FrameLoop.Step(1);
        Assert.Equal(before + 1, NetplayManager.Time, 0.01);
    }
}
