using System.Security.Cryptography;
using System.Text;
using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>
/// Accounts of the game's own service. An account is a code that only the player has: no address, no password. It lies
/// beside the saves, so who deletes those is still signed in.
/// </summary>
[InitialisedAtStart]
public sealed class AccountClient : ISignInClient
{
    public const int CodeLength = 14;
    const string CanceledMessage = "Authentication canceled";

    static readonly StringConVar answer = new("signin_answer", "ok", "How the sign-in answers: ok, cancel, hang or nocode.");
    static readonly string codeFile = Path.Combine(App.ServicesFolder, "account.txt");

    Action<bool, string>? answered;
    string newCode = "", authCode = "";

    public static AccountClient Instance { get; } = new();

    /// <summary>The player has to say whether he wants a new account or has one: a window opens, which then calls one of the methods below.</summary>
    public event Action? OnCodeNeeded;

    /// <summary>The code doesn't open anything, or the service doesn't answer: the window stays.</summary>
    public event Action<string>? OnRefused;

    public bool IsActive { get; private set; }
    public bool IsAppAvailable => true;
    public bool IsAsking { get; private set; }
    public bool KnowsPlayer => File.Exists(codeFile);
    public bool IsAuthenticated { get; private set; }

    /// <summary>Opens nothing.</summary>
    public string UserId { get; private set; } = "";

    public void Activate(bool enableDebugLog) => IsActive = true;

    public void Authenticate(Action<bool, string> callback)
    {
        answered = callback;
        if (answer.Value == "cancel") Cancel();
        else if (answer.Value == "hang") return;
        else if (KnowsPlayer) SignIn(File.ReadAllText(codeFile), isNew: false);
        else AskForCode();
    }

    /// <summary>The one that opens this machine's account; none if it has no account.</summary>
    public static string? KnownCode => File.Exists(codeFile) ? File.ReadAllText(codeFile) : null;

    // For the window

    /// <summary>64 random bits. It counts once the player goes on with it.</summary>
    public string GetNewCode()
    {
        if (newCode == "") newCode = BaseEncoding.EncodeBase26(BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(8))).PadLeft(CodeLength, 'A');
        return newCode;
    }

    public void UseNewCode() => SignIn(GetNewCode(), isNew: true);

    /// <summary>As the player typed it: small letters and gaps don't matter.</summary>
    public void UseCode(string typed) => SignIn(string.Concat(typed.Where(char.IsAsciiLetter)).ToUpperInvariant(), isNew: false);

    public void Cancel() => Answer(false, CanceledMessage);

    // The service

    void SignIn(string code, bool isNew) => CloudRoad.Ask(CloudCall.SignIn, new() { Code = code, IsNew = isNew }, found =>
    {
        (UserId, authCode) = (found.PlayerId, found.AuthCode);
        Keep(code);
        Answer(true, "");
    }, error =>
    {
        if (IsAsking) OnRefused.InvokeEach(error.Is(CloudProblem.Unreachable) ? "The service doesn't answer. Try again in a moment." : error.Message);
        else if (error.Is(CloudProblem.WrongCode)) AskForCode();
        else Answer(false, error.Message);
    });

    void AskForCode()
    {
        IsAsking = true;
        OnCodeNeeded.InvokeEach();
    }

    /// <summary>Readable by its owner alone.</summary>
    static void Keep(string code)
    {
        if (File.Exists(codeFile) && File.ReadAllText(codeFile) == code) return;
        Files.Replace(codeFile, Encoding.UTF8.GetBytes(code), keepOld: true, isSecret: true);
    }

    void Answer(bool isSignedIn, string message)
    {
        var told = answered;
        answered = null;
        IsAsking = false;
        IsAuthenticated |= isSignedIn;
        told?.Invoke(isSignedIn, message);
    }

    public void RequestServerSideAccess(bool forceRefresh, Action<string> received)
    {
        if (!IsAuthenticated || answer.Value == "nocode") received("");
        else if (forceRefresh) RenewAuthCode(received);
        else received(authCode);
    }

    /// <summary>A pass that didn't open the cloud won't do so later.</summary>
    internal void RenewAuthCode(Action<string>? received = null) => CloudRoad.Ask(CloudCall.SignIn, new() { Code = File.ReadAllText(codeFile) }, found =>
    {
        authCode = found.AuthCode;
        received?.Invoke(authCode);
    }, _ => received?.Invoke(""));

    // The service has neither scores nor achievements.

    public void ReportScore(int score, string? leaderboardId, Action<bool> callback) => callback(false);
    public void ShowLeaderboards() { }
    public void ShowAchievements() { }
}
