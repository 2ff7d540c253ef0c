using Brakka.Rules;
using Brakka.Sessions;
using Halcyra.Devices;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Networking;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Joins any public match. Where there is none it opens one, for others to find.</summary>
public sealed class OnlineMatchMenu : MatchSearchMenu
{
    /// <summary>Searches before it opens a match of its own.</summary>
    const int FindMatchMaxTries = 3;

    const int MatchesPerPage = 30;
    const float RetryDelay = 1;

    /// <summary>Seconds in which the player reads why he is here again.</summary>
    const float ReadingTime = 4;

    /// <summary>Seconds, at most, before the last look. Friends press "Online" together, and one of them must be the first to open a match.</summary>
    const float LongestHesitation = 2;

    public HcButton RetryButton = null!;
    public SceneObject StatusBox = null!, ErrorBox = null!;
    public Label StatusText = null!, ErrorText = null!;
    public SoundClip? FoundSound;

    /// <summary>Those whose host never began, until the game is closed.</summary>
    static readonly HashSet<ulong> idleMatches = [];

    /// <summary>And those that this player couldn't enter.</summary>
    readonly HashSet<ulong> ignoredMatches = [.. idleMatches];

    int findMatchTries;

    /// <summary>The player is on his way from such a match to the next search, and nothing shall hold him up.</summary>
    public static bool HasLeftIdleMatch { get; private set; }

    public static void LeaveIdleMatch(ulong matchId)
    {
        idleMatches.Add(matchId);
        HasLeftIdleMatch = true;
        MainMenu.Redirection = MainMenuRedirection.OnlineMatch;
        NetplayManager.Disconnect();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RetryButton.OnClick.Add(_ => Begin());
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (HasLeftIdleMatch) StartRoutine(ExplainAndBegin());
        else Begin();
    }

    IEnumerator<Wait> ExplainAndBegin()
    {
        HasLeftIdleMatch = false;
        SetStatus("The host never began the match.\nLooking for another one...");
        yield return Wait.UnscaledSeconds(ReadingTime);
        Begin();
    }

    /// <summary>Whoever has lost the line goes back to where he was.</summary>
    void Begin()
    {
        if (Client.LostMatch is { } lost) Join(lost);
        else FindMatches();
    }

    void FindMatches(bool isLastLook = false)
    {
        SetStatus("Finding matches...");
        findMatchTries++;
        var command = new ListMatchesCommand(showEmpty: false, showFull: false, showPasswordProtected: false, ignoredMatches, nameFilter: null) { MaxMatchesPerPage = MatchesPerPage, IsLastLook = isLastLook };
        command.OnListingReceived += matches => OnReceivedMatches(matches, isLastLook);
        command.OnListingFailed += () => ShowError("There was a problem trying to find matches.");
        Run(command);
    }

    void OnReceivedMatches(List<MatchListing> matches, bool isLastLook)
    {
        Log.Info($"Found {matches.Count} match(es).");
        if (matches.Count == 0)
        {
            if (isLastLook) CreateMatch();
            else StartRoutine(LookOnceMore());
            return;
        }
        AudioManager.PlayClip2D(FoundSound);
        Join(matches[0].MatchId); // The service has shuffled them, so that nobody can fill the list.
    }

    void Join(ulong matchId)
    {
        SetStatus("Joining match...");
        Join(matchId, password: "", "public");
    }

    IEnumerator<Wait> LookOnceMore()
    {
        yield return Wait.UnscaledSeconds(Chance.Float(0, LongestHesitation));
        FindMatches(isLastLook: true);
    }

    void RetryFindMatches(ulong failedMatch)
    {
        ignoredMatches.Add(failedMatch);
        if (findMatchTries < FindMatchMaxTries) FindMatches();
        else CreateMatch();
    }

    protected override void OnJoinFailed(ulong matchId, string reason)
    {
        Log.Warning($"Unable to join server: {reason}");
        RetryFindMatches(matchId);
    }

    protected override void OnEnteringFailed(ulong matchId, string reason)
    {
        Log.Warning($"Client failed to join server. Reason: {reason}");
        StartRoutine(RetryLater(matchId));
    }

    IEnumerator<Wait> RetryLater(ulong failedMatch)
    {
        yield return Wait.RealSeconds(RetryDelay);
        RetryFindMatches(failedMatch);
    }

    /// <summary>Anywhere in the rotation, with bots in every free place.</summary>
    void CreateMatch()
    {
        SetStatus("Creating new match...");
        var rules = BrakkaGameTypeManager.Instance.GetGameRules();
        rules.LevelRotationIndex = Chance.Int(rules.LevelRotation.Count);
        if (!rules.AdvanceLevelRotation(null, out var level, out var mode))
        {
            ShowError("Failed to create match.");
            return;
        }
        var settings = ServerSettings.GetDefault();
        (settings.Name, settings.Scene, settings.GameMode, settings.GameRules) = (PlayerProfile.Main!.PlayerName, level.FileName, mode, rules);
        StopCommand = Lobby.Create(settings, reason =>
        {
            Log.Warning($"Failed to create match: {reason}");
            ShowError("Failed to create match.");
        }).Stop;
    }

    void SetStatus(string text)
    {
        StatusText.Text = text;
        (StatusBox.IsActive, ErrorBox.IsActive, RetryButton.Object.IsActive) = (true, false, false);
    }

    void ShowError(string text)
    {
        ErrorText.Text = $"{text}\nPlease make sure you're connected to the internet.";
        (StatusBox.IsActive, ErrorBox.IsActive, RetryButton.Object.IsActive) = (false, true, true);
    }
}
