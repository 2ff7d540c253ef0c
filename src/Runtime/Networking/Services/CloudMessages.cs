using System.Text.Json.Serialization;

namespace Runtime.Networking;

/// <summary>What the game asks of the service that keeps its players' data.</summary>
public enum CloudCall
{
    /// <summary>Shows the player's own code, and gets a pass for one log-in.</summary>
    SignIn,
    LogIn,
    ChangeName,
    Read,
    Write,
}

public sealed record CloudRequest
{
    /// <summary>To sign in: the secret that a player keeps, and whether it begins a new account.</summary>
    public string? Code { get; init; }
    public bool IsNew { get; init; }

    /// <summary>To log in: a pass from the sign-in, or the name of an account for tests.</summary>
    public string? Title { get; init; }
    public string? AuthCode { get; init; }
    public string? CustomId { get; init; }

    /// <summary>Says who asks, in all calls after the log-in.</summary>
    public string? Ticket { get; init; }

    public string? Name { get; init; }
    public IReadOnlyCollection<string> Keys { get; init; } = [];
    public IReadOnlyDictionary<string, string> Data { get; init; } = new Dictionary<string, string>();
    public IReadOnlyCollection<string> KeysToRemove { get; init; } = [];

    /// <summary>Write only if the player's data still have this version.</summary>
    public uint? Expected { get; init; }
}

public enum CloudProblem
{
    None,
    /// <summary>No answer, or none that makes sense.</summary>
    Unreachable,
    /// <summary>A request that no game sends.</summary>
    Malformed,
    WrongCode,
    /// <summary>Too many wrong codes or new accounts from one address.</summary>
    TooMany,
    /// <summary>Somebody else has written since.</summary>
    Changed,
}

public sealed record CloudRecord(string Value, DateTime LastUpdated);

public sealed record CloudAnswer
{
    public CloudProblem Problem { get; init; }
    public string Message { get; init; } = "";

    public string PlayerId { get; init; } = "";
    public bool IsNew { get; init; }
    public string AuthCode { get; init; } = "";
    public string Ticket { get; init; } = "";
    public string Name { get; init; } = "";
    public uint Version { get; init; }
    public IReadOnlyDictionary<string, CloudRecord> Records { get; init; } = new Dictionary<string, CloudRecord>();
}

/// <summary>How both are written. What is empty is left out.</summary>
[JsonSourceGenerationOptions(DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(CloudRequest)), JsonSerializable(typeof(CloudAnswer))]
public sealed partial class CloudJson : JsonSerializerContext;
