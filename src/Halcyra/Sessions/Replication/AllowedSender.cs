namespace Halcyra.Sessions;

/// <summary>Who may send a message to an object. The same ids travel in both directions, so each handler has to say it.</summary>
public enum AllowedSender
{
    /// <summary>Runs on clients, a host's own included.</summary>
    Server,

    /// <summary>Runs on the server, for the client whose object it is.</summary>
    Owner,

    /// <summary>Runs on the server. The handler itself checks who speaks.</summary>
    AnyClient,
}
