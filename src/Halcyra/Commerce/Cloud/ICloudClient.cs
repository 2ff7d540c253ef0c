using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>What went wrong at the service, or on the way there.</summary>
public sealed record CloudError(int Code, string Message)
{
    /// <summary>Found without asking anybody.</summary>
    public CloudError(string message) : this(0, message) { }

    public bool Is(CloudProblem problem) => Code == (int)problem;

    public override string ToString() => Message;
}

/// <summary>Who has logged in.</summary>
public sealed record CloudAccount(string PlayerId, bool IsNewlyCreated);

/// <summary>A player's values, and their version: it grows with every write.</summary>
public sealed record UserData(uint Version, IReadOnlyDictionary<string, CloudRecord> Records);

/// <summary>
/// A service that keeps players' data. It answers each call with a result or an error, within <see cref="Update"/> or
/// within the call itself.
/// </summary>
public interface ICloudClient
{
    void LogInWithCustomId(string titleId, string customId, Action<CloudAccount> succeeded, Action<CloudError> failed);
    void LogInWithGoogleAccount(string titleId, string serverAuthCode, Action<CloudAccount> succeeded, Action<CloudError> failed);
    void LogInWithGameCenter(string titleId, string playerId, Action<CloudAccount> succeeded, Action<CloudError> failed);

    /// <summary>Answers with the name that counts from now on.</summary>
    void UpdateDisplayName(string name, Action<string> succeeded, Action<CloudError> failed);

    /// <summary>Without keys it only tells the version.</summary>
    void GetUserData(IReadOnlyCollection<string> keys, Action<UserData> succeeded, Action<CloudError> failed);

    /// <summary>Answers with the new version.</summary>
    /// <param name="expectedVersion">If the data have another one, nothing is written, and the problem is <see cref="CloudProblem.Changed"/>.</param>
    void UpdateUserData(IReadOnlyDictionary<string, string>? data, IReadOnlyCollection<string>? keysToRemove, uint? expectedVersion,
        Action<uint> succeeded, Action<CloudError> failed);

    /// <summary>Hands out the answers that have come.</summary>
    void Update();
}
