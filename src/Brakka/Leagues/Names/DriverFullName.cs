/*
 * Puts a driver's name together from two parts, each of which may come from a list or be free
 * text. DriverFullName caches the joined text and listens to both parts, so a change to either
 * drops the cache and is passed on through its own OnChanged. Load and ResolveReferences change
 * the parts silently and therefore drop the cache themselves.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>A first or a last name.</summary>
public sealed class DriverName : Name<PredefinedDriverName>
{
    public DriverName(string customName, DriverNameType type, Gender gender) : base(null, customName) => (Type, Gender) = (type, gender);

    public DriverName(PredefinedDriverName predefinedName) : base(predefinedName, "") => (Type, Gender) = (predefinedName.Type, predefinedName.Gender);

    public DriverNameType Type { get; }

    /// <summary>Once it is known it stays.</summary>
    public Gender Gender
    {
        get;
        // Male and then Female leaves Male; only None can be replaced.
        set { if (field == Gender.None) field = value; }
    }

    public void ResolveReferences(DriverAssetDatabase driverAssets)
    {
        // The gender has to be set before this, since it picks the list of first names and None is
        // looked up among the male ones. A number that finds nothing leaves the custom text to be
        // shown.
        if (PredefinedNameId != 0) SetPredefinedName(driverAssets.DriverNameDatabase!.GetName(PredefinedNameId, Type, Gender), suppressDirty: true);
    }
}

/// <summary>First and last name; for the player, and for whom he has named, a single text.</summary>
public sealed class DriverFullName
{
    string? text;

    public DriverFullName(DriverName firstName, DriverName lastName)
    {
        (FirstName, LastName) = (firstName, lastName);
        firstName.OnChanged += Renew;
        lastName.OnChanged += Renew;
    }

    public DriverFullName(PredefinedDriverName firstName, PredefinedDriverName lastName) : this(new DriverName(firstName), new DriverName(lastName)) { }

    /// <summary>An empty one.</summary>
    public DriverFullName(Gender gender) : this(new DriverName("", DriverNameType.FirstName, gender), new DriverName("", DriverNameType.LastName, Gender.None)) { }

    public DriverName FirstName { get; }
    public DriverName LastName { get; }

    /// <summary>
    /// The first name decides for both. With "Rocket" set there, the last name is kept but not
    /// shown, and an empty text brings back both names from the lists.
    /// </summary>
    public bool UseCustomName => FirstName.UseCustomName;
    public string CustomName => FirstName.CustomName;

    public event Action? OnChanged;

    public void SetCustomName(string name) => FirstName.SetCustomName(name);

    public override string ToString() => text ??= UseCustomName ? FirstName.ToString() : $"{FirstName} {LastName}";

    public void Save(IntKeyValueFile attributes, int firstNameKey, int lastNameKey)
    {
        FirstName.Save(attributes, firstNameKey);
        LastName.Save(attributes, lastNameKey);
    }

    public void Load(IntKeyValueFile attributes, int firstNameKey, int lastNameKey)
    {
        FirstName.Load(attributes, firstNameKey);
        LastName.Load(attributes, lastNameKey);
        text = null;
    }

    public void ResolveReferences(DriverAssetDatabase driverAssets)
    {
        FirstName.ResolveReferences(driverAssets);
        LastName.ResolveReferences(driverAssets);
        text = null;
    }

    void Renew()
    {
        // Dropped before the event, so that listeners who ask for the text get the new one.
        text = null;
        OnChanged.InvokeEach();
    }
}
