/*
 * Holds the list of platforms and the concrete ones, which differ from SocialPlatform only in the
 * methods they override. GameCenterPlatform and FacebookPlatform leave the log-in itself to the
 * shared client. TestingPlatform replaces it with a timer and a flag of its own, and reports
 * through the same SucceedLogIn and FailLogIn.
 */
namespace Halcyra.Commerce;

/// <summary>The ways to sign in that there are.</summary>
public sealed class SocialPlatformDatabase : DataAsset
{
    public List<SocialPlatform> Platforms = [];
}

public sealed class GameCenterPlatform : SocialPlatform
{
    static readonly LogCategory category = new("game_center", "Game Center", SocialManager.Lc);

    public override string GetId() => "GAMECENTER";
    public override bool IsPlatformSupported() => false;
    protected override LogCategory GetLogCategory() => category;

    protected override void LogInInternal()
    {
        HcDebug.Log(LogCategory, "Logging into GameCenter...");
        base.LogInInternal();
    }
}

public sealed class FacebookPlatform : SocialPlatform
{
    public override string GetId() => "FACEBOOK";
    public override bool IsPlatformSupported() => true;
}

public sealed class FacebookManager : Manager<FacebookManager>;

/// <summary>Signs developers in without asking anybody, after a while.</summary>
public sealed class TestingPlatform : SocialPlatform
{
    static readonly LogCategory category = new("testing_platform", "Testing Platform", SocialManager.Lc);

    public float LoginDuration = 2;
    public bool SucceedLogin = true;

    /// <summary>
    /// Stands in for the client's answer, so this platform can be signed in while the client is
    /// not.
    /// </summary>
    bool isLoggedIn;

    public override string GetId() => "TESTING";
    public override bool IsPlatformSupported() => HalcyraCore.IsDeveloperModeEnabled;
    protected override LogCategory GetLogCategory() => category;
    protected override bool IsLoggedInInternal() => isLoggedIn;
    protected override void LogInInternal() => StartRoutine(DelayedLogin());

    IEnumerator<Wait> DelayedLogin()
    {
        // IsLoggingIn stays true during the wait, so another LogIn doesn't start a second routine.
        // The outcome is read afterwards: changing SucceedLogin meanwhile still counts.
        yield return Wait.RealSeconds(LoginDuration);
        if (SucceedLogin) SucceedLogIn(force: false);
        else FailLogIn(new(LogInFailureType.Test, "Login failure test"));
    }

    /// <summary>Listeners may ask at once.</summary>
    protected override void OnLoginSucceededInternal()
    {
        // Must come before the base call, which raises the event: IsLoggedIn reads this flag.
        isLoggedIn = true;
        base.OnLoginSucceededInternal();
    }

    protected override void OnLoginFailedInternal(LogInFailureReason reason)
    {
        isLoggedIn = false;
        base.OnLoginFailedInternal(reason);
    }
}
