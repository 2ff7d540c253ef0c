/*
 * Checks that analytics events are held until their service is ready, and that loading a profile
 * is reported. SlowService is mounted as the only integration and isn't ready until a test calls
 * Answer, which sends what has been waiting. What reaches it is kept in Sent as text, and an event
 * named "broken" fails instead.
 */
using Halcyra.Storage;

namespace Tests.Core;

/// <summary>A service that answers late, and fails at some events.</summary>
public sealed class SlowService : AnalyticsIntegration
{
    public static SlowService Instance { get; private set; } = null!;

    bool isReady;

    public List<string> Sent { get; } = [];

    public override bool IsPlatformSupported() => true;

    public void Answer()
    {
        isReady = true;
        FlushPendingEvents();
    }

    /// <summary>
    /// Each run of the game creates its own service, so after a restart this is the new one, with
    /// an empty Sent and not ready yet.
    /// </summary>
    protected override void OnCreate() => Instance = this;
    protected override bool IsReady() => isReady;

    protected override void TrackEventInternal(AnalyticsEvent tracked)
    {
        if (tracked.Name == "broken") throw new InvalidOperationException("no service");
        Sent.Add(tracked.ToString());
    }
}

public class AnalyticsTests : StorageTest
{
    /// <summary>
    /// The manager and its template have to be mounted before the game starts and looks for them.
    /// </summary>
    public AnalyticsTests()
    {
        Prepare();
        Start();
    }

    static List<string> Sent => SlowService.Instance.Sent;

    protected override void Prepare() => Mount(
        ("Assets/Managers/AnalyticsManager.xml", """<Object> <AnalyticsManager IntegrationTemplates="Test/SlowService" /> </Object>"""),
        ("Assets/Test/SlowService.xml", "<Object> <SlowService /> </Object>"));

    [Fact]
    public void Events_wait_for_the_service_and_come_in_order()
    {
        AnalyticsManager.TrackEvent("first");
        AnalyticsManager.TrackEvent("broken");
        AnalyticsManager.TrackEvent("second", new("level", 3), new("name", "Ada"));
        Assert.Empty(Sent);
        SlowService.Instance.Answer();
        AnalyticsManager.TrackEvent("third");
        // The broken event is missing, but it doesn't stop the ones behind it, and it is
        // complained about once. The text of an event ends in a blank even without parameters.
        Assert.Equal(["first ", "second [level: 3] [name: Ada] ", "third "], Sent);
        Assert.Contains("\"broken\"", Assert.Single(Complaints));
    }

    [Fact]
    public void Loading_a_profile_is_reported()
    {
        Restart();
        SlowService.Instance.Answer();
        Assert.Equal(["player.profile.loaded "], Sent);

        // All files of the profile are damaged, so that no intact one is left to load instead.
        foreach (string file in Directory.GetFiles(PlayerProfileManager.GetProfileDirectoryPath(0))) File.WriteAllText(file, "damaged");
        Restart(crash: true);
        SlowService.Instance.Answer();
        Assert.StartsWith("player.profile.loadfailed [exception_type: ", Assert.Single(Sent));
    }
}
