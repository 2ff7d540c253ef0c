/*
 * Gathers the choices for a new match and starts it. Open sets the mode directly after activating
 * the menu, and OnStart uses it to find the game modes on offer. Selecting one in the carousel
 * refills time limits, levels and bot counts through OnGameModeChanged. StartLobby turns the
 * choices into server settings, then hosts at once for Lan or asks for a lobby, whose command is
 * kept so that Close can stop it. ShowStatus switches between choosing, waiting and retrying.
 */
using System.Security.Cryptography;
using Brakka.Rules;
using Brakka.Sessions;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Chooses what will be played, where and for how long: alone against the computer, or in a lobby for others.</summary>
public sealed class HostMenu : BrakkaMenu
{
    public enum HostMode { Public, Private, Lan }

    const string NotAvailableText = "N/A";
    /// <summary>
    /// An index into the time limits, not minutes: place 1 of defaultTimeLimits holds 2 minutes.
    /// </summary>
    const int DefaultTimeLimit = 1;

    static readonly float[] defaultTimeLimits = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

    public SceneObject MainBox = null!, StatusBox = null!;
    public LevelSelectBox LevelSelectBox = null!;
    public Carousel GameModeCarousel = null!;
    public OptionRevolver BotOption = null!, TimeLimitOption = null!;
    public Checkbox UseLevelRotationOption = null!;
    public HcButton StartButton = null!, RetryButton = null!;
    public Label StatusText = null!, GameModeTitleText = null!, GameModeDescriptionText = null!;
    public Image GameModeImage = null!;

    HostMode mode;
    /// <summary>
    /// In minutes. Like botQuotas, it runs parallel to the options of its revolver: the selected
    /// index is looked up here, so both have to be replaced together.
    /// </summary>
    float[] timeLimits = [];
    int[] botQuotas = [];
    CreateMatchCommand? createMatchCommand;

    public HostMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            Title = value switch { HostMode.Private => "Host friend game", HostMode.Lan => "Practice", _ => "Host game" };
        }
    }

    /// <summary>Those that are offered.</summary>
    public GameMode[] GameModes { get; private set; } = [];

    /// <summary>
    /// Null while there are no modes or the index lies outside them.
    /// </summary>
    public GameMode? SelectedGameMode => GameModes.ElementAtOrDefault(GameModeCarousel.SelectedNodeIndex);

    public static void Open(HostMode mode)
    {
        if (MenuManager.ActivateMenu<HostMenu>().OrNull() is { } menu) menu.Mode = mode;
    }

    /// <summary>Seven letters that nobody can guess.</summary>
    public static string GetLobbyCode() => BaseEncoding.EncodeBase26((ulong)RandomNumberGenerator.GetInt32(1_000_000_000, 2_000_000_000));

    /// <summary>
    /// Used to ask which game modes are offered. Every mode but Public and Private counts as
    /// offline.
    /// </summary>
    public static NetworkAccessibility GetNetworkAccessibility(HostMode mode) => mode switch
    {
        HostMode.Public => new(NetworkConnectivity.Online, NetworkVisibility.Public),
        HostMode.Private => new(NetworkConnectivity.Online, NetworkVisibility.Protected),
        _ => new(NetworkConnectivity.Offline, NetworkVisibility.Private),
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        StartButton.OnClick.Add(_ => StartLobby());
        // Starts again from the choices still held by the hidden controls, but with a new lobby
        // code.
        RetryButton.OnClick.Add(_ => StartLobby());
        ShowStatus(null);
    }

    /// <summary>By now whoever opened the menu has said for what.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        UseLevelRotationOption.IsChecked = true;
        // Not possible in OnCreate, as Open sets the mode after activation.
        GameModes = GameTypeManager.GetGameModes(GetNetworkAccessibility(mode));
        // GameModes and this handler have to be in place before the capacity is set, since a
        // selection raised by that looks up the mode and fills the other choices.
        GameModeCarousel.OnSelectionChanged += _ => OnGameModeChanged();
        GameModeCarousel.Capacity = GameModes.Length;
    }

    // What can be chosen

    /// <summary>What was chosen before stays, where the new mode offers it too.</summary>
    void OnGameModeChanged()
    {
        GameModeTitleText.Text = SelectedGameMode!.DisplayName;
        if (SelectedGameMode is BrakkaGameMode chosen) (GameModeImage.Sprite, GameModeDescriptionText.Text) = (chosen.Image, chosen.Description);
        UpdateTimeLimits();
        // Remembered first, because SetLevels clears the selection. A random level is drawn only
        // if there was none before.
        var level = LevelSelectBox.SceneInfo;
        LevelSelectBox.SetLevels(GameTypeManager.GetLevels(SelectedGameMode!), selectRandomLevel: !level.Exists());
        if (level.Exists()) LevelSelectBox.Select(level);
        UpdateBotQuotas();
    }

    void UpdateTimeLimits()
    {
        int before = TimeLimitOption.Index;
        // A mode without a round duration gets the single entry 0, shown as not available and
        // passed on as a limit of 0.
        timeLimits = SelectedGameMode is BrakkaGameMode { RoundDuration: <= 0 } ? [0] : defaultTimeLimits;
        TimeLimitOption.Options = [.. timeLimits.Select(minutes => minutes <= 0 ? NotAvailableText : $"{minutes} {(minutes == 1 ? "minute" : "minutes")}")];
        TimeLimitOption.Index = before > 0 ? before : DefaultTimeLimit;
    }

    void UpdateBotQuotas()
    {
        // Read before botQuotas is replaced, as the index has a meaning only in the old array. On
        // the first call -1 matches no count, so the last entry is chosen below.
        int before = botQuotas.Length > 0 ? GetSelectedBotQuota() : -1;
        bool hasTeams = SelectedGameMode is BrakkaGameMode { UsesTeams: true };
        // One place is left for the player, and with teams an odd number of bots makes the total
        // even. 6 places with teams give 0, 1, 3, 5; for Lan the 0 is missing, so there is an
        // opponent. Fewer than 2 places give just 0. The array has to be set before the
        // descriptions are made, as DescribeBotQuota reads its length.
        botQuotas = GetBotQuotas(SelectedGameMode!.MaxPlayers, hasTeams, fewest: mode == HostMode.Lan ? 1 : 0);
        BotOption.Options = [.. botQuotas.Select(count => DescribeBotQuota(count, hasTeams))];
        int kept = Array.IndexOf(botQuotas, before);
        // A count that is no longer offered gives way to the largest one.
        BotOption.Index = kept >= 0 ? kept : botQuotas.Length - 1;
    }

    string DescribeBotQuota(int count, bool hasTeams)
    {
        // A lone 0 means that there is nothing to choose; among others it is a real choice.
        if (count == 0) return botQuotas.Length == 1 ? NotAvailableText : "0";
        // The player fills one side up: 5 bots are shown as "3 vs 3".
        return hasTeams ? $"{(count + 1) / 2} vs {(count + 1) / 2}" : $"{count}";
    }

    /// <summary>Teams are of one size.</summary>
    static int[] GetBotQuotas(int maxPlayers, bool hasTeams, int fewest) =>
        maxPlayers < 2 ? [0] : [.. Enumerable.Range(fewest, maxPlayers - fewest).Where(count => !hasTeams || count == 0 || count % 2 == 1)];

    int GetSelectedBotQuota() => botQuotas.ElementAtOrDefault(BotOption.Index);

    // Start

    void StartLobby()
    {
        // Without a game mode or a level the press has no effect.
        if (SelectedGameMode.OrNull() is { } chosen && LevelSelectBox.SceneInfo.OrNull() is { } level) StartLobby(chosen, level);
    }

    public void StartLobby(GameMode gameMode, SceneInfo level)
    {
        var settings = ServerSettings.GetDefault();
        (settings.Name, settings.GameMode, settings.Scene, settings.GameRules) = (GetLobbyCode(), gameMode, level.FileName, GetGameRules(level));
        // The code is name and password in one, so a friend needs nothing else:
        // JoinFriendMatchMenu searches for it and then joins with it.
        if (mode == HostMode.Private) settings.Password = settings.Name;
        // An offline match needs no lobby, so the host starts directly.
        if (mode == HostMode.Lan)
        {
            ShowStatus("Starting...");
            AnalyticsManager.TrackEvent("match.created.offline", Lobby.GetHostParameters(settings));
            NetplayManager.Instance.StartHost(settings);
            return;
        }
        ShowStatus("Creating lobby...");
        createMatchCommand = Lobby.Create(settings, OnMatchCreationFailed);
    }

    BrakkaGameRules GetGameRules(SceneInfo level)
    {
        var rules = BrakkaGameTypeManager.Instance.GetGameRules();
        rules.BotQuota = GetSelectedBotQuota();
        // From minutes to the 60 times larger unit of the rules: 2 becomes 120. An index outside
        // the list gives 0.
        rules.TimeLimit = timeLimits.ElementAtOrDefault(TimeLimitOption.Index) * 60;
        (rules.UseLevelRotation, rules.UseRandomGameMode) = (UseLevelRotationOption.IsChecked, mode == HostMode.Public);
        rules.LevelRotationIndex = rules.LevelRotation.IndexOf(level);
        return rules;
    }

    void OnMatchCreationFailed(string reason)
    {
        Log.Warning($"Match creation failed: {reason}");
        ShowStatus("Failed to create match.\nPlease try again.", canRetry: true);
    }

    /// <summary>
    /// Null brings back the choices. A text hides them and waits, unless canRetry is set: then the
    /// retry button appears and the waiting ends.
    /// </summary>
    void ShowStatus(string? text, bool canRetry = false)
    {
        StatusText.Text = text ?? "";
        StatusBox.IsActive = text is not null;
        MainBox.IsActive = StartButton.Object.IsActive = text is null;
        RetryButton.Object.IsActive = canRetry;
        SetWaiting(text is not null && !canRetry);
    }

    /// <summary>Also gives up a lobby that is being opened.</summary>
    public override void Close()
    {
        base.Close();
        createMatchCommand?.Stop();
        // Stopping the command isn't enough once a host is running; the connection has to end too.
        if (NetplayManager.IsConnected) NetplayManager.Disconnect();
    }
}
