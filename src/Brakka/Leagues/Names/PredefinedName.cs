namespace Brakka.Leagues;

/// <summary>One of a list that designers write. Saves keep its number, which is its place in the list.</summary>
public abstract class PredefinedName(int numId, string name) : IDatabaseRecord
{
    public int NumId { get; set; } = numId;
    public string Name => name;

    public override string ToString() => name;
}

public enum DriverNameType : byte { FirstName, LastName }

public sealed class PredefinedDriverName(int numId, string name, DriverNameType type, Gender gender) : PredefinedName(numId, name)
{
    public DriverNameType Type => type;
    public Gender Gender => gender;
}

public sealed class PredefinedTeamName(int numId, string name) : PredefinedName(numId, name);
