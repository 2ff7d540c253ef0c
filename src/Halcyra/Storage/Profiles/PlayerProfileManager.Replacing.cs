namespace Halcyra.Storage;

/// <summary>Puts a profile that comes from elsewhere into the place of the player's.</summary>
public partial class PlayerProfileManager
{
    /// <summary>Modules that change by themselves as days go by: a difference there doesn't mean that anybody has played.</summary>
    public virtual IReadOnlyCollection<string> ModulesOfTime => [];

    /// <summary>The profile in a saved file, for looking at: it is in no slot. None if it can't be read.</summary>
    public PlayerProfile? ReadProfile(byte[] content)
    {
        var profile = CreatePlayerProfile(0);
        try
        {
            HcFileSerializer.Read(profile, content);
            return profile;
        }
        catch (Exception exception)
        {
            HcDebug.LogError(LogCategory, $"A player profile from elsewhere can't be read: {exception}");
            return null;
        }
    }

    /// <summary>
    /// Writes another file over the player's; the one before stays as its backup. From this call on nothing writes the old
    /// profile any more: the caller loads the new one when the task is done, whose result is what went wrong.
    /// </summary>
    public Task<Exception?> ReplaceProfile(byte[] content)
    {
        var old = PlayerProfile;
        if (old is not null) old.IsRetired = true;
        ForgetRequests();
        var outcome = new TaskCompletionSource<Exception?>();
        Files.ReplaceInBackground(GetProfileFilePath(0), content, exception =>
        {
            if (exception is not null && old is not null) old.IsRetired = false;
            outcome.SetResult(exception);
        }, keepOld: true);
        return outcome.Task;
    }
}
