using Halcyra.Sessions;

namespace Tests.Sessions;

/// <summary>How a client keeps its clock in step with the server's.</summary>
public sealed class ClockTests : StorageTest
{
    readonly PretendedServer server = new();
    int asked;

    /// <summary>How far the server's clock is ahead of this client's when it answers, in seconds; none keeps it waiting.</summary>
    double? lead = 5000;

    public ClockTests()
    {
        Start();
        server.Handlers.Set(MessageType.SyncTime, _ =>
        {
            asked++;
            if (lead is not null) Answer();
        });
        server.Invite();
        server.Accept();
        server.PassUntil(() => NetplayManager.Time > 5000);
    }

    static float Error => (float)(NetplayManager.Time - Clock.Time);

    void Answer() => server.Send(MessageType.SyncTime, new SyncTimeMessage { TimeStamp = (ulong)((NetplayManager.Time + lead!.Value) * 1000) });

    /// <summary>Lets the game's time pass, which takes none here.</summary>
    static void Skip(double seconds)
    {
        for (int i = 0; i < seconds * 20; i++) FrameLoop.Step(0.05);
    }

    void PassUntilAsked(int times)
    {
        server.PassUntil(() => asked == times);
        server.Wait(0.05);
    }

    [Theory]
    [InlineData(0.03, 0)]
    [InlineData(0.2, 0.1)]
    [InlineData(-0.2, -0.1)]
    public void Small_differences_stay_and_others_go_gently(double difference, float afterSomeTime)
    {
        lead = difference;
        float before = Error;
        Skip(10);
        PassUntilAsked(2);
        Skip(1.35); // in which half of it goes
        Assert.Equal(before + afterSomeTime, Error, 0.02f);
    }

    [Fact]
    public void A_late_answer_is_not_believed_and_soon_asked_for_again()
    {
        lead = null;
        float before = Error;
        Skip(10);
        PassUntilAsked(2);
        server.Wait(0.4);
        lead = 3;
        Answer();
        server.Wait(0.05);
        Skip(0.9);
        Assert.Equal(before, Error, 0.02f);
        lead = 0.2;
        Skip(0.2);
        PassUntilAsked(3);
        Skip(10);
        Assert.Equal(before + 0.2f, Error, 0.02f);
    }
}
