/*
 * Turns the name arrays of two assets into numbered records, so that a save can hold a number
 * instead of a text. Load has to run before any lookup or random pick, and running it again once
 * names are there does nothing. Drivers have three lists that each count from 1, so a number means
 * something only together with its type and gender.
 */
namespace Brakka.Leagues;

/// <summary>What drivers may be called. Names are saved by their place here: append, never reorder.</summary>
public sealed class DriverNameDatabase : DataAsset
{
    public string[] MaleFirstNames = [], FemaleFirstNames = [], LastNames = [];

    readonly Database<PredefinedDriverName> males = new(), females = new(), lastNames = new();

    /// <summary>
    /// The last names are filled last, so once they are there the other two lists are done.
    /// </summary>
    public bool HasLoaded => lastNames.Count > 0;

    public void Load()
    {
        if (HasLoaded) return;
        Fill(males, MaleFirstNames, DriverNameType.FirstName, Gender.Male);
        Fill(females, FemaleFirstNames, DriverNameType.FirstName, Gender.Female);
        Fill(lastNames, LastNames, DriverNameType.LastName, Gender.None);
    }

    static void Fill(Database<PredefinedDriverName> database, string[] names, DriverNameType type, Gender gender)
    {
        // The first name gets 1, because 0 in a save means that there is no name from the list.
        for (int i = 0; i < names.Length; i++) database.Add(new(i + 1, names[i], type, gender));
    }

    /// <summary>
    /// The gender doesn't matter for last names, which share one list.
    /// </summary>
    public PredefinedDriverName? GetName(int nameId, DriverNameType type, Gender gender) =>
        type == DriverNameType.LastName ? GetLastName(nameId) : GetFirstName(nameId, gender);

    public PredefinedDriverName? GetFirstName(int firstNameId, Gender gender) => FirstNamesOf(gender).Get(firstNameId);
    public PredefinedDriverName? GetLastName(int lastNameId) => lastNames.Get(lastNameId);

    public DriverFullName GetRandomName(Gender gender) => new(Chance.Pick(FirstNamesOf(gender).Records), Chance.Pick(lastNames.Records));

    /// <summary>
    /// Whatever isn't Female, None included, uses the male list.
    /// </summary>
    Database<PredefinedDriverName> FirstNamesOf(Gender gender) => gender == Gender.Female ? females : males;
}

/// <summary>What teams may be called. Names are saved by their place here: append, never reorder.</summary>
public sealed class TeamNameDatabase : DataAsset
{
    [Setting] string[] names = [];

    readonly Database<PredefinedTeamName> database = new();

    public bool HasLoaded => database.Count > 0;
    public IReadOnlyList<PredefinedTeamName> Names => database.Records;

    public void Load()
    {
        if (HasLoaded) return;
        for (int i = 0; i < names.Length; i++) database.Add(new(i + 1, names[i]));
    }

    public PredefinedTeamName? GetName(int numId) => database.Get(numId);

    /// <summary>
    /// Null before Load, or when the asset has no names.
    /// </summary>
    public PredefinedTeamName? GetRandomName() => database.Count > 0 ? Chance.Pick(database.Records) : null;
}
