/*
 * Turns calls into requests for CloudRoad, and its answers into what the caller expects. A login
 * stores the ticket that later requests carry, so it has to succeed before names or data are asked
 * for. CloudRoad queues the answers, and callbacks run when Update empties that queue; the Game
 * Center login instead fails within the call itself.
 */
using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>Speaks to the service in <c>src/Cloud</c>.</summary>
sealed class CloudClient : ICloudClient
{
    /// <summary>Says who asks. It is never written anywhere.</summary>
    string ticket = "";

    public void LogInWithCustomId(string titleId, string customId, Action<CloudAccount> succeeded, Action<CloudError> failed) =>
        LogIn(new() { Title = titleId, CustomId = customId }, succeeded, failed);

    public void LogInWithGoogleAccount(string titleId, string serverAuthCode, Action<CloudAccount> succeeded, Action<CloudError> failed) =>
        LogIn(new() { Title = titleId, AuthCode = serverAuthCode }, succeeded, failed);

    /// <summary>An id that other players may know opens nothing.</summary>
    public void LogInWithGameCenter(string titleId, string playerId, Action<CloudAccount> succeeded, Action<CloudError> failed) =>
        failed(new("This service doesn't know Game Center."));

    void LogIn(CloudRequest request, Action<CloudAccount> succeeded, Action<CloudError> failed) => CloudRoad.Ask(CloudCall.LogIn, request, answer =>
    {
        // Stored before the caller hears of it, so that a request made from within succeeded
        // already carries the new ticket.
        ticket = answer.Ticket;
        succeeded(new(answer.PlayerId, answer.IsNew));
    }, error =>
    {
        // After a failed login by auth code a new code is asked for before the caller is told; a
        // login by custom id has none to renew.
        if (request.AuthCode is not null) AccountClient.Instance.RenewAuthCode();
        failed(error);
    });

    public void UpdateDisplayName(string name, Action<string> succeeded, Action<CloudError> failed) =>
        CloudRoad.Ask(CloudCall.ChangeName, new() { Ticket = ticket, Name = name }, answer => succeeded(answer.Name), failed);

    public void GetUserData(IReadOnlyCollection<string> keys, Action<UserData> succeeded, Action<CloudError> failed) =>
        CloudRoad.Ask(CloudCall.Read, new() { Ticket = ticket, Keys = keys }, answer => succeeded(new(answer.Version, answer.Records)), failed);

    public void UpdateUserData(IReadOnlyDictionary<string, string>? data, IReadOnlyCollection<string>? keysToRemove, uint? expectedVersion,
        Action<uint> succeeded, Action<CloudError> failed)
    {
        // Null means nothing to write or nothing to remove, and becomes an empty collection; a
        // null expectedVersion is passed on as it is.
        var request = new CloudRequest { Ticket = ticket, Expected = expectedVersion, Data = data ?? new Dictionary<string, string>(), KeysToRemove = keysToRemove ?? [] };
        CloudRoad.Ask(CloudCall.Write, request, answer => succeeded(answer.Version), failed);
    }

    public void Update() => CloudRoad.Update();
}
