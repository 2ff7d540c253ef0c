using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Opens a match, and hands back the settings that begin it.</summary>
public sealed class CreateMatchCommand : MatchmakerCommand<MatchInfo>
{
    ServerSettings settings;

    public CreateMatchCommand(ServerSettings serverSettings)
    {
        settings = serverSettings;
        if (string.IsNullOrEmpty(settings.Name)) settings.Name = NetplayManager.Instance.ServerName;
        settings.Password ??= "";
        settings.MaxPlayers = settings.MaxPlayers; // At least as many as a match needs.
    }

    /// <summary>Others find it on the list.</summary>
    public bool AdvertiseMatch { get; set; } = true;

    public ServerSettings ServerSettings => settings;

    public event Action<ServerSettings>? OnMatchCreationSuccessful;
    public event Action<string>? OnMatchCreationFailed;

    /// <summary>A dedicated server takes a place of its own.</summary>
    protected override Task<Answer<MatchInfo>> StartAttempt() =>
        Matches.Create(settings.Name, settings.MaxPlayers + (settings.IsDedicated ? 1 : 0), AdvertiseMatch, settings.Password, RequestDomain);

    protected override void OnSuccess(MatchInfo match)
    {
        settings.MatchInfo = match;
        OnMatchCreationSuccessful.InvokeEach(settings);
    }

    protected override void TakeBack(MatchInfo match) => Matches.Destroy(match.MatchId);

    protected override void OnFailed() => OnMatchCreationFailed.InvokeEach(LastResponseExtendedInfo);
}
