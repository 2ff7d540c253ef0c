/*
 * Offers the sign-in service as a social platform and leaves the course of a log-in to a state
 * machine. Creation starts it in the logged-out state, each tick updates the current state, and
 * log-in and log-out requests go to whichever state is current. The states report back through the
 * platform's success and failure methods. Cloud privileges need both a finished log-in and a pass
 * that the client can hand over at that moment.
 */
namespace Halcyra.Commerce;

/// <summary>
/// Signs in with the account that also opens the cloud. That is done only with a pass for the cloud, and an answer that gets
/// lost on the way is noticed.
/// </summary>
[InitialisedAtStart]
public sealed class PlayGameServicesPlatform : SocialPlatform
{
    internal static readonly LogCategory Lc = new("play_games", "Play Games", SocialManager.Lc);

    static readonly ConCommand logout = new("gpgs_logout", () =>
    {
        if (Instance.Exists()) Instance.LogOutInternal();
        else HcDebug.Log(Lc, "Can't log out of Play Games because no instance is available.");
    }, "Logs the player out of Google Play Games.");

    internal static readonly BoolConVar IsDebugging = new("gpgs_debug", false, "Toggles Google Play Games integration debugging.");
    internal static readonly BoolConVar TestsLostAnswer = new("gpgs_test_logincallbackfailure", false, "Tests Google Play Game Services login expiration.");

    public bool EnableDebugging;
    /// <summary>
    /// When true, a signed-in player without a pass goes through a refresh before the log-in
    /// counts; when false, the pass isn't looked at.
    /// </summary>
    public bool RequireAuthCode = true;

    /// <summary>
    /// Set on creation, so nothing may log in, log out or tick before that.
    /// </summary>
    StateMachine<PlayGameServicesPlatform, PlayGamesState> stateMachine = null!;

    public static PlayGameServicesPlatform? Instance { get; private set; }

    /// <summary>The pass for the cloud, if there is one at hand; it works once, for a minute.</summary>
    public static string ServerAuthCode
    {
        get
        {
            // Only an answer given within the call is seen. If the client answers later, the
            // result is the empty text, which counts as no pass.
            string found = "";
            Client.RequestServerSideAccess(forceRefresh: false, code => found = code);
            return found;
        }
    }

    /// <summary>
    /// The social manager asks this of templates too, before one is instantiated, so it must not
    /// depend on the state machine.
    /// </summary>
    public override bool KnowsPlayer => Client.KnowsPlayer;

    public static bool IsAuthCodeValid(string code) => code != "";
    public static bool HasValidAuthCode() => IsAuthCodeValid(ServerAuthCode);

    public override string GetId() => "GPGS";
    public override bool IsPlatformSupported() => true;
    public override bool HasCloudPrivileges() => IsLoggedIn && HasValidAuthCode();
    protected override LogCategory GetLogCategory() => Lc;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        stateMachine = new(this, new LoggedOutState());
    }

    protected override void Tick() => stateMachine.Update();

    protected override void LogInInternal() => stateMachine.CurrentState!.LogIn();
    void LogOutInternal() => stateMachine.CurrentState!.LogOut();

    protected override void OnLoginSucceededInternal()
    {
        base.OnLoginSucceededInternal();
        HcDebug.Log(LogCategory, Verbosity.Detailed, $"Has valid auth code: \"{HasValidAuthCode()}\".");
    }

    /// <summary>
    /// Called after the log-in failure has been reported: this tells separately that the cloud
    /// can't be opened, even if the player is still signed in.
    /// </summary>
    internal void FailAuthCodeRefresh(string message)
    {
        HcDebug.LogWarning(LogCategory, $"Auth refresh failed. Was Play Games newly installed? Error message: {message}");
        OnCloudPrivilegesErrorInternal(message);
    }
}
