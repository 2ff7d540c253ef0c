/*
 * Turns the configured sprites and colours into numbered records and hands them out by number or
 * by chance. TeamAssetDatabase.Load starts this for logos and for names, and has to run before
 * teams are made or read, as they take their badge from here. Teams save only the numbers, so a
 * number has to keep meaning the same badge.
 */
using Runtime.Ui;

namespace Brakka.Leagues;

public sealed class TeamLogo(int numId, Sprite sprite) : IDatabaseRecord
{
    public int NumId { get; set; } = numId;
    public Sprite Sprite => sprite;
}

public sealed class TeamLogoColor(Color color) : IDatabaseRecord
{
    public int NumId { get; set; }
    public Color Color => color;
}

/// <summary>The badges of teams. Both lists are saved by place: append, never reorder.</summary>
public sealed class TeamLogoDatabase : DataAsset
{
    [Setting] Sprite[] logos = [];
    [Setting] Sprite? defaultPlayerTeamLogo;

    public Color[] LogoColors = [];

    readonly Database<TeamLogo> logoDatabase = new();
    readonly Database<TeamLogoColor> colorDatabase = new();

    readonly Deck<TeamLogoColor> deck = new();

    public TeamLogo? DefaultPlayerTeamLogo { get; private set; }
    public bool HasLoaded => logoDatabase.Count > 0;

    public void Load()
    {
        // A second call would add all records again.
        if (HasLoaded) return;
        // Loading goes on without a default, and DefaultPlayerTeamLogo may then stay null.
        if (!defaultPlayerTeamLogo.Exists()) Log.Warning("The default player team logo has not been assigned. Please assign it.");
        for (int i = 0; i < logos.Length; i++)
        {
            // Numbers begin at 1: logos[0] becomes logo 1. Team.Load asks for 0 when no logo was
            // saved.
            var logo = new TeamLogo(i + 1, logos[i]);
            logoDatabase.Add(logo);
            if (logo.Sprite == defaultPlayerTeamLogo) DefaultPlayerTeamLogo = logo;
        }
        foreach (var color in LogoColors) colorDatabase.Add(new(color));
        deck.Fill(colorDatabase.Records);
    }

    public TeamLogo? GetLogo(int numId) => logoDatabase.Get(numId);
    public TeamLogoColor? GetLogoColor(int numId) => colorDatabase.Get(numId);

    /// <summary>
    /// Null until Load has added a logo, so callers have to cope with a team without one.
    /// </summary>
    public TeamLogo? GetRandomLogo() => HasLoaded ? Chance.Pick(logoDatabase.Records) : null;

    public TeamLogoColor GetRandomLogoColor() => deck.Deal();
}

/// <summary>What teams are made of, and how large they are.</summary>
public sealed class TeamAssetDatabase : DataAsset
{
    public TeamNameDatabase? NameDatabase;
    public TeamLogoDatabase? LogoDatabase;

    /// <summary>Drivers in all, and those who drive in a match.</summary>
    public int MaxTeamSize = 10, MaxActiveDrivers = 4;

    public void Load()
    {
        NameDatabase!.Load();
        LogoDatabase!.Load();
    }
}
