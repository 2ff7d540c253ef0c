/*
 * Numbers the portraits of men and women and hands them out, by number for saved drivers and from
 * a deck for new ones. Load must run first, as it fills both the databases and the decks from the
 * sprites.
 */
using Runtime.Ui;

namespace Brakka.Leagues;

public enum Gender : byte { None, Male, Female }

public sealed class DriverPortrait(int numId, Sprite sprite, Gender gender) : IDatabaseRecord
{
    public int NumId { get; set; } = numId;
    public Sprite Sprite => sprite;
    public Gender Gender => gender;
}

/// <summary>Portraits are saved by their place here: append, never reorder.</summary>
public sealed class DriverPortraitDatabase : DataAsset
{
    [Setting] Sprite[] malePortraits = [], femalePortraits = [];

    /// <summary>
    /// Each gender counts from 1, so a number means a portrait only together with the gender.
    /// </summary>
    readonly Database<DriverPortrait> males = new(), females = new();
    readonly Deck<DriverPortrait> maleDeck = new(), femaleDeck = new();

    public bool HasLoaded => males.Count + females.Count > 0;

    public void Load()
    {
        // A second call would add all portraits again.
        if (HasLoaded) return;
        Fill(males, malePortraits, Gender.Male);
        Fill(females, femalePortraits, Gender.Female);
        maleDeck.Fill(males.Records);
        femaleDeck.Fill(females.Records);
    }

    static void Fill(Database<DriverPortrait> database, Sprite[] sprites, Gender gender)
    {
        // The first sprite gets 1. That leaves 0 for a driver who was saved without a portrait.
        for (int i = 0; i < sprites.Length; i++) database.Add(new(i + 1, sprites[i], gender));
    }

    public DriverPortrait? GetPortrait(int numId, Gender gender) => PortraitsOf(gender).Get(numId);

    /// <summary>So that neighbours on the market don't look like twins.</summary>
    public DriverPortrait? GetRandomPortrait(Gender gender) => PortraitsOf(gender).Count == 0 ? null : (gender == Gender.Female ? femaleDeck : maleDeck).Deal();

    /// <summary>
    /// Gender.None counts as male here.
    /// </summary>
    Database<DriverPortrait> PortraitsOf(Gender gender) => gender == Gender.Female ? females : males;
}
