namespace Halcyra.Commerce;

/// <summary>Tells the cloud what the player is called.</summary>
public sealed class ChangeNameCommand(ICloudClient client, string playerName) : PlayFabCommand<string>
{
    public string PlayerName => playerName;

    protected override void StartAttempt(Action<string> succeeded, Action<CloudError> failed) => client.UpdateDisplayName(playerName, succeeded, failed);
}

/// <summary>Reads values of the player.</summary>
public sealed class GetUserDataCommand(ICloudClient client, IReadOnlyCollection<string> keys) : PlayFabCommand<UserData>
{
    public IReadOnlyCollection<string> Keys => keys;

    protected override void StartAttempt(Action<UserData> succeeded, Action<CloudError> failed) => client.GetUserData(keys, succeeded, failed);
}

/// <summary>Writes values of the player, and removes others.</summary>
public sealed class UpdateUserDataCommand(ICloudClient client, IReadOnlyDictionary<string, string>? data, IReadOnlyCollection<string>? keysToRemove,
    uint? expectedVersion = null) : PlayFabCommand<uint>
{
    public IReadOnlyDictionary<string, string>? Data => data;
    public IReadOnlyCollection<string>? KeysToRemove => keysToRemove;

    protected override void StartAttempt(Action<uint> succeeded, Action<CloudError> failed) =>
        client.UpdateUserData(data, keysToRemove, expectedVersion, succeeded, failed);
}

/// <summary>Logs the player in, the way that the caller knows. A pass works only once, so there is one attempt.</summary>
sealed class LogInCommand : PlayFabCommand<CloudAccount>
{
    readonly Action<Action<CloudAccount>, Action<CloudError>> logIn;

    public LogInCommand(Action<Action<CloudAccount>, Action<CloudError>> logIn)
    {
        this.logIn = logIn;
        MaxAttempts = 1;
    }

    protected override void StartAttempt(Action<CloudAccount> succeeded, Action<CloudError> failed) => logIn(succeeded, failed);
}
