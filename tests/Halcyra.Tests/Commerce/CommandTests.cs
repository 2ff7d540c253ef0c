/*
 * Checks how cloud requests are repeated, queued and timed out, with TestCloud in place of the
 * service. Read makes a request whose outcome, data or error, lands in told, and the tests compare
 * that list with what should have been said. Answers wait in the cloud until its Update is called,
 * unless it is set to answer at once.
 */
using Halcyra.Commerce;

namespace Tests.Commerce;

public class CommandTests : CoreTest
{
    readonly TestCloud cloud = new();
    readonly List<string> told = [];

    public CommandTests() => HalcyraCore.KickStart();

    GetUserDataCommand Read(string key)
    {
        var command = new GetUserDataCommand(cloud, [key]);
        command.OnAnswered += data => told.Add($"{key}: {string.Join(' ', data.Records.Values.Select(record => record.Value))}");
        command.OnFailed += error => told.Add($"{key}: {error}");
        return command;
    }

    /// <summary>
    /// A MaxAttempts of 0 still gives one attempt, and 25 ends at 10, so 12 failures yield error
    /// 10. The number in an error is that of the call, so a request sent by the second Start would
    /// shift it or add an outcome.
    /// </summary>
    [Theory]
    [InlineData(2, 3, "a: 1")]
    [InlineData(3, 3, "a: error 3")]
    [InlineData(3, 4, "a: 1")]
    [InlineData(1, 0, "a: error 1")]
    [InlineData(12, 25, "a: error 10")]
    public void A_request_is_repeated_and_tells_one_outcome(int failures, int maxAttempts, string outcome)
    {
        cloud.Put("a", "1");
        cloud.Failures = failures;
        var command = Read("a");
        command.MaxAttempts = maxAttempts;
        command.Start();
        command.Start();
        for (int i = 0; i < 30; i++) cloud.Update();
        Assert.Equal([outcome], told);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Requests_of_a_kind_go_one_by_one_and_each_gets_its_own_answer(bool answersAtOnce)
    {
        cloud.AnswersAtOnce = answersAtOnce;
        foreach (string key in new[] { "a", "b", "c" }) cloud.Put(key, $"value of {key}");
        var processor = new PlayFabCommandProcessor();
        foreach (string key in new[] { "a", "b", "c" }) processor.AddCommand(Read(key));
        processor.AddCommand(new ChangeNameCommand(cloud, "Ada"));
        // The rename is of another kind and needn't wait for a, while b and c are sent only once
        // the one before is answered.
        if (!answersAtOnce) Assert.Equal(["get a", "name Ada"], cloud.Calls);
        for (int i = 0; i < 4; i++) cloud.Update();
        Assert.Equal(["a: value of a", "b: value of b", "c: value of c"], told);
    }

    /// <summary>It has five seconds in all, and what comes later doesn't go to the next one either.</summary>
    [Fact]
    public void A_late_answer_is_nobodys()
    {
        cloud.Delay = 6;
        var processor = new PlayFabCommandProcessor();
        processor.AddCommand(Read("a"));
        // The limit counts in real time, but the cloud's delay counts on the frame clock, which
        // this loop doesn't step.
        for (double end = Clock.RealTime + 6; told.Count == 0 && Clock.RealTime < end; Thread.Sleep(20)) processor.Update();
        Assert.Equal(["a: There was no answer."], told);
        processor.AddCommand(Read("b"));
        // Now both answers are due, and that to a is told first; it must not pass for b's.
        FrameLoop.Step(7);
        cloud.Update();
        Assert.Equal(2, told.Count);
        Assert.StartsWith("b:", told[1]);
    }
}
