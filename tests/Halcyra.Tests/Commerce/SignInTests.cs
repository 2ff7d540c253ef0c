/*
 * Checks how the player is signed in at the start, first with the platform and then with the
 * cloud. The base class puts TestSignIn and TestCloud in place of the real services, and each test
 * sets their answers before Begin starts the game. What SocialManager reports is collected in
 * told, in the order it comes.
 */
using Halcyra.Commerce;
using Halcyra.Storage;

namespace Tests.Commerce;

public class SignInTests : CloudTest
{
    readonly List<string> told = [];

    /// <summary>
    /// Subscribes before the start, because a known player may be signed in, or turned away, during
    /// the start itself.
    /// </summary>
    void Begin()
    {
        SocialManager.OnPlayerLoginSucceeded += () => told.Add("signed in");
        SocialManager.OnPlayerLoginFailed += reason => told.Add($"{reason}");
        SocialManager.OnCloudPrivilegesError += message => told.Add($"no cloud: {message}");
        HalcyraCore.KickStart();
        FrameLoop.Step(0.02);
    }

    [Fact]
    public void Who_is_known_is_signed_in_at_the_start_and_only_once()
    {
        Begin();
        Assert.Equal(["signed in"], told);
        // Signing in again must neither ask the platform nor report anything, so both counts stay
        // at 1.
        SocialManager.Platform!.LogIn();
        Assert.Equal(("GPGS", 1, 1), (Preferences.GetText("SOCIAL_PLATFORM"), SignIn.Questions, told.Count));
        // The cloud gets the access code "pass", not the player's id, which would read "log in
        // ADA".
        Assert.Equal("log in pass", Cloud.Calls[0]);
    }

    [Theory]
    [InlineData("Authentication canceled", "[Canceled] Authentication canceled")]
    [InlineData("no service", "[NotProvided] no service")]
    public void A_failure_says_what_kind_it_is(string answer, string expected)
    {
        SignIn.Answer = (false, answer);
        Begin();
        Assert.Equal([expected], told);
        // A failure isn't final: the next attempt, with a better answer, goes through in the same
        // run.
        SignIn.Answer = (true, "");
        SocialManager.Platform!.LogIn();
        Assert.Equal([expected, "signed in"], told);
    }

    [Theory]
    [InlineData(3, "signed in")]
    [InlineData(1000, "[Expired] No log-in callback was fired and the log-in monitor expired.")]
    public void An_answer_that_gets_lost_is_noticed(double signedInAfter, string expected)
    {
        // Without an answer the question is counted, but its callback is never called.
        SignIn.Answer = null;
        Begin();
        for (double seconds = 0; told.Count == 0 && seconds < 32; seconds += 0.1)
        {
            // With 3, the platform knows the player from the third second on, and this alone must
            // be noticed. With 1000 that doesn't happen within the 32 seconds, so the monitor has
            // to expire.
            SignIn.IsAuthenticated = seconds >= signedInAfter;
            FrameLoop.Step(0.1);
        }
        Assert.Equal([expected], told);
    }

    [Fact]
    public void Who_types_his_code_has_all_the_time_he_needs()
    {
        (SignIn.Answer, SignIn.IsAsking) = (null, true);
        Begin();
        // These 60 seconds are well past the 32 within which an unanswered log-in expires when
        // nobody is being asked.
        for (int i = 0; i < 600; i++) FrameLoop.Step(0.1);
        Assert.Empty(told);
    }

    [Theory]
    [InlineData(new[] { "", "", "pass" }, "signed in")]
    [InlineData(new[] { "" }, "[Authentication] Exceeded max auth code refresh attempts.")]
    public void Without_a_pass_for_the_cloud_it_asks_again(string[] codes, string expected)
    {
        // Each code but the last is handed out once, and the last again and again. So the third
        // request of the first case gets "pass", while the second case gets the same useless code
        // until the attempts run out.
        SignIn.AuthCodes.Clear();
        foreach (string code in codes) SignIn.AuthCodes.Enqueue(code);
        Begin();
        Until(() => told.Count > 0);
        Assert.Equal(expected, told[0]);
    }

    [Fact]
    public void Only_what_is_supported_counts_as_a_choice()
    {
        // Otherwise the player would be signed in without any choice, and the preference would
        // decide nothing.
        SignIn.KnowsPlayer = false;
        Preferences.Set("SOCIAL_PLATFORM", "TESTING");
        Begin();
        Assert.False(SocialManager.Platform.Exists());
        Assert.False(PlayerProfileManager.IsProfileLoaded); // The log-in menu asks.
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_goes_without_is_asked_again_if_the_game_wants_that(bool isEncouraged)
    {
        // Mounted before Begin, as the start reads the manager's settings.
        Mount(("Assets/Managers/SocialManager.xml", $"""<Object> <SocialManager PlatformDatabase="SignIn/Platforms" EncouragePlatformUsage="{(isEncouraged ? "true" : "false")}" /> </Object>"""));
        SignIn.KnowsPlayer = false;
        Preferences.Set("SOCIAL_PLATFORM", "N/A");
        Begin();
        // If the game encourages signing in, the stored "N/A" doesn't count as a choice and no
        // profile is loaded; if not, it counts and the game goes on to the profile.
        Assert.Equal((!isEncouraged, !isEncouraged), (SocialManager.HasPreferredPlatform, PlayerProfileManager.IsProfileLoaded));
    }
}
