using System.Diagnostics.CodeAnalysis;
using Brakka.Progression;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Storage;

/// <summary>Something that makes the xp of a match more, and by how much.</summary>
public readonly record struct XpMultiplier(string Name, float Factor);

/// <summary>Knows the ranks, what a new player begins with, and how players may be called. The game has one profile.</summary>
[InitialisedAtStart]
public class BrakkaPlayerProfileManager : PlayerProfileManager
{
    static readonly ConCommand profileLevel = new("profile_level", SetLevel, "[level]", "", ConFlags.Development);
    static readonly ConCommand profileLevelUp = new("profile_levelup", () => AddLevel(), "", ConFlags.Development);

    public int StartingLevel = 1, MaxLevel = 50;
    public CurrencyAmount[] StartingCurrencies = [];
    public int MinPlayerNameLength = 3, MaxPlayerNameLength = 25;

    /// <summary>In small letters, one on a line: no name may have any of them in it.</summary>
    public TextAsset? FilteredWords;

    Rank?[] ranks = [];

    public static new BrakkaPlayerProfileManager Instance => (BrakkaPlayerProfileManager)PlayerProfileManager.Instance;

    /// <summary>By level; at 0 there is none.</summary>
    public IReadOnlyList<Rank?> Ranks => ranks;

    /// <summary>The dailies of a day, and drivers who look for a team. What the player does there shows elsewhere too.</summary>
    public override IReadOnlyCollection<string> ModulesOfTime { get; } = ["RETENTION", "DRIVERS"];

    public static event Action<BrakkaPlayerProfile>? OnPlayerLeveledUp;

    /// <summary>None where there is no such level.</summary>
    public Rank? GetRank(int level) => level >= 0 && level < ranks.Length ? ranks[level] : null;

    protected override void AwakeManager()
    {
        MaxSlots = 1;
        LoadRanks();
        base.AwakeManager();
    }

    void LoadRanks()
    {
        ranks = new Rank?[MaxLevel + 1];
        foreach (var rank in ResourcesManager.LoadAll<Rank>("Ranks", ResourcesManager.LoadMode.GameAssetsOnly))
            if (rank.Level >= 0 && rank.Level <= MaxLevel) ranks[rank.Level] = rank;
            else LogWarning($"Rank \"{rank.Name}\" has an invalid level ({rank.Level}). Make sure the level is below the max level of {MaxLevel}.");
        for (int level = StartingLevel; level <= MaxLevel; level++)
            if (!ranks[level].Exists()) LogWarning($"Rank for level {level} is missing!");
    }

    protected override PlayerProfile CreatePlayerProfileInternal(int index) => new BrakkaPlayerProfile(index);

    protected override void OnProfileAdded(PlayerProfile profile)
    {
        base.OnProfileAdded(profile);
        if (profile is not BrakkaPlayerProfile added) return;
        added.OnLevelChanged += OnLevelChanged;
        if (!added.HasReceivedStartingCurrency) AwardStartingCurrency(added);
    }

    protected override void OnProfileRemoved(PlayerProfile profile)
    {
        base.OnProfileRemoved(profile);
        if (profile is BrakkaPlayerProfile removed) removed.OnLevelChanged -= OnLevelChanged;
    }

    /// <summary>A player of early games may have earned more already: it is his.</summary>
    void AwardStartingCurrency(BrakkaPlayerProfile profile)
    {
        foreach (var start in StartingCurrencies)
            if (!profile.HasCurrencyAmount(start)) profile.SetCurrencyAmount(start.CurrencyType, start.Amount);
        profile.HasReceivedStartingCurrency = true;
    }

    static void OnLevelChanged(BrakkaPlayerProfile profile)
    {
        AnalyticsManager.TrackEvent("player.profile.leveledup", new EventParameter("level", profile.Level));
        OnPlayerLeveledUp.InvokeEach(profile);
    }

    // What makes xp more

    public int AddXpMultipliers(int xp) => AddXpMultipliers(xp, out _);

    /// <summary>Halves go to the even number, after each of them.</summary>
    public int AddXpMultipliers(int xp, out IReadOnlyList<XpMultiplier> usedMultipliers)
    {
        usedMultipliers = GetXpMultipliers();
        foreach (var multiplier in usedMultipliers) xp = (int)MathF.Round(xp * multiplier.Factor);
        return xp;
    }

    public IReadOnlyList<XpMultiplier> GetXpMultipliers() => BrakkaPlayerProfile.Instance is { RetentionModule.IsFreshnessActive: true }
        ? [new("Freshness bonus", RetentionManager.Instance.FreshnessXpMultiplier)] : [];

    // Names

    public bool IsNameValid(string name) =>
        name.Length >= MinPlayerNameLength && name.Length <= MaxPlayerNameLength && !ContainsFilteredWord(name, out _);

    public bool ContainsFilteredWord(string name, [NotNullWhen(true)] out string? filteredWord)
    {
        string[] words = (FilteredWords.OrNull()?.Text ?? "").Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        filteredWord = Array.Find(words, name.ToLowerInvariant().Contains);
        return filteredWord is not null;
    }

    /// <summary>Developers may be called anything.</summary>
    public override void SetPlayerName(string name)
    {
        if (HalcyraCore.IsDevelopmentBuild || IsNameValid(name)) base.SetPlayerName(name);
        else LogWarning($"The provided name \"{name}\" is not allowed.");
    }

    // For developers

    static void SetLevel(string[] arguments)
    {
        if (arguments.Length > 1) profileLevel.PrintSyntaxError();
        else if (BrakkaPlayerProfile.Instance is not { } profile) return;
        else if (arguments.Length == 0) Log($"Level {profile.Level}");
        else if (int.TryParse(arguments[0], out int level)) profile.SetLevel(level, resetXp: true);
        else LogWarning($"Could not parse new level \"{arguments[0]}\".");
    }

    static void AddLevel()
    {
        if (BrakkaPlayerProfile.Instance is { } profile) profile.SetLevel(profile.Level + 1, resetXp: true);
    }
}
