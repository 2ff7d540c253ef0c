namespace Halcyra.Commerce;

/// <summary>Keeps the player's profile in step with its copy in the cloud. Without a service the game plays on without it.</summary>
public class PlayFabManager : Manager<PlayFabManager>
{
    /// <summary>Lets the next save of the profile go to the cloud at once: for what a player would hate to lose.</summary>
    public static void ResetUploadLimiter() { }
}
