using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Storage;

/// <summary>Owns the profiles of this device, one file for each slot; slot 0 is the player's.</summary>
// Late in the frame, so that a request of this frame is still served in it, and what others do at the end of the program is saved.
[TickPlace(900)]
public partial class PlayerProfileManager : Manager<PlayerProfileManager>
{
    public static readonly LogCategory LogCategory = new("player_profile", "Player Profile");

    public int MaxSlots = 8;
    public bool AutoLoadMainProfile = true;

    PlayerProfile?[] profiles = [];

    /// <summary>The player's profile, none before it is loaded.</summary>
    public static PlayerProfile? PlayerProfile { get; private set; }

    public static bool IsProfileLoaded => PlayerProfile is not null;

    public IReadOnlyList<PlayerProfile?> PlayerProfiles => profiles;

    /// <summary>A profile was made, and may be read from its file next: the moment to add modules.</summary>
    public static event Action<PlayerProfile>? OnProfileCreated;

    /// <summary>A profile is in its slot.</summary>
    public static event Action<PlayerProfile>? OnProcessProfile;

    /// <summary>Follows with the player's profile, or none while slot 0 is empty.</summary>
    public static event Action<PlayerProfile?>? OnProfileLoaded;

    public static event Action<PlayerProfile>? OnPlayerNameChanged;

    static readonly CovariantDelegate<PlayerProfile> profileLoaded = new();

    /// <summary>Calls back for each profile of this class that is loaded, and at once for the one that is.</summary>
    public static void BindProfileLoaded<T>(Action<T> callback) where T : PlayerProfile
    {
        profileLoaded.Add(callback);
        if (PlayerProfile is T loaded) callback(loaded);
    }

    public static void UnbindProfileLoaded<T>(Action<T> callback) where T : PlayerProfile => profileLoaded.Remove(callback);

    public static string GetProfileDirectoryPath(int index) => $"{App.DataFolder}/Saves/{index}";
    public static string GetProfileFilePath(int index) => $"{GetProfileDirectoryPath(index)}/profile.bin";
    public static bool ProfileFileExists(int index) => File.Exists(GetProfileFilePath(index));

    protected override void AwakeManager() => profiles = new PlayerProfile?[MaxSlots];

    protected override void StartManager()
    {
        if (AutoLoadMainProfile) LoadMainProfile();
    }

    /// <summary>Renames the player.</summary>
    public virtual void SetPlayerName(string name)
    {
        if (PlayerProfile is null) return;
        PlayerProfile.PlayerName = name;
        IsSavePending = true;
    }

    // Loading

    public PlayerProfile LoadMainProfile() => LoadProfile(0, createIfMissing: true)!;

    /// <summary>
    /// The profile in the slot's file, or a new one when there is no file. When the file can't be read, it is set aside,
    /// and there is a new one only if the caller wants that.
    /// </summary>
    public PlayerProfile? LoadProfile(int index, bool createIfMissing)
    {
        if (index < 0 || index >= MaxSlots)
        {
            HcDebug.LogWarning(LogCategory, $"Can't load profile at index {index} because there is a maximum of {MaxSlots} profile slot(s).");
            return null;
        }
        if (ProfileFileExists(index))
        {
            if (LoadSavedProfile(index) is { } saved) return saved;
            if (!createIfMissing) return null;
        }
        var created = CreatePlayerProfile(index);
        // What could neither be read nor set aside may be readable tomorrow.
        created.IsRetired = ProfileFileExists(index);
        AddProfile(created);
        SaveProfile(created);
        return created;
    }

    PlayerProfile? LoadSavedProfile(int index)
    {
        var result = LoadProfileFromFile(GetProfileFilePath(index), index);
        if (result.Profile is not { } profile)
        {
            OnProfileLoadFailedInternal(index, result);
            return null;
        }
        OnProfileLoadSucceededInternal(profile);
        AddProfile(profile);
        return profile;
    }

    ProfileLoadResult LoadProfileFromFile(string path, int index)
    {
        var profile = CreatePlayerProfile(index);
        var serializer = new HcFileSerializer();
        serializer.Deserialize(profile, path);
        return serializer.WasSuccessful ? new(profile) : new(null, ProfileLoadError.Deserialization, serializer.Exception);
    }

    /// <summary>A profile that is in no slot yet.</summary>
    public PlayerProfile CreatePlayerProfile(int index)
    {
        var profile = CreatePlayerProfileInternal(index);
        OnProfileCreatedInternal(profile);
        return profile;
    }

    void AddProfile(PlayerProfile profile)
    {
        int index = profile.Index;
        if (profiles[index] is { } old)
        {
            HcDebug.Log(LogCategory, $"Overwriting player profile in slot {index}.");
            RemoveProfile(index);
            old.IsRetired = true;
            if (old == PlayerProfile) TellAllWaiting(false);
        }
        profiles[index] = profile;
        profile.FileTime = GetFileTime(profile);
        if (index == 0) PlayerProfile = profile;
        BindProfileEvents(profile);
        profile.FireLoaded();
        OnProfileAdded(profile);
    }

    protected virtual PlayerProfile CreatePlayerProfileInternal(int index) => new(index);

    protected virtual void OnProfileCreatedInternal(PlayerProfile profile) => OnProfileCreated.InvokeEach(profile);

    protected virtual void BindProfileEvents(PlayerProfile profile) => profile.OnPlayerNameChanged += TellNameChanged;
    protected virtual void UnbindProfileEvents(PlayerProfile profile) => profile.OnPlayerNameChanged -= TellNameChanged;

    static void TellNameChanged(PlayerProfile profile) => OnPlayerNameChanged.InvokeEach(profile);

    protected virtual void OnProfileAdded(PlayerProfile profile)
    {
        OnProcessProfile.InvokeEach(profile);
        OnProfileLoaded.InvokeEach(PlayerProfile);
        profileLoaded.SafeInvoke(PlayerProfile);
    }

    protected virtual void OnProfileRemoved(PlayerProfile profile) { }

    protected virtual void OnProfileLoadSucceededInternal(PlayerProfile profile) => AnalyticsManager.TrackEvent("player.profile.loaded");

    protected virtual void OnProfileLoadFailedInternal(int index, ProfileLoadResult result)
    {
        if (index == 0) trouble = result.Exception; // Unless the new profile can take its place.
        HcDebug.LogError(LogCategory, $"Failed to load player profile: {Describe(result.Exception)}");
        AnalyticsManager.TrackEvent("player.profile.loadfailed", Details(result.Exception));
    }

    static string Describe(Exception? exception) => exception?.ToString() ?? "<no message available>";

    static EventParameter[] Details(Exception? exception) => exception is null ? [] :
        [new("exception_type", exception.GetType().Name), new("exception_stack_trace", exception.StackTrace ?? "")];

    // Slots

    public PlayerProfile? GetProfile(int index) => TryGetProfile(index, out var profile) ? profile : null;

    /// <summary>False for an empty slot, and for one that there isn't.</summary>
    public bool TryGetProfile(int index, [NotNullWhen(true)] out PlayerProfile? profile) =>
        (profile = index >= 0 && index < profiles.Length ? profiles[index] : null) is not null;

    public void RemoveProfile(PlayerProfile profile) => RemoveProfile(profile.Index);

    /// <summary>Empties the slot. The player's profile stays known as that.</summary>
    public void RemoveProfile(int index)
    {
        if (!TryGetProfile(index, out var profile)) return;
        profiles[index] = null;
        UnbindProfileEvents(profile);
        OnProfileRemoved(profile);
    }

    /// <summary>Deletes the file with its backup. The game may go on with the profile, but it is never written again.</summary>
    public void DeleteProfile(PlayerProfile profile)
    {
        Files.FinishWriting();
        string path = GetProfileFilePath(profile.Index);
        if (!File.Exists(path)) return;
        Files.Delete(path);
        profile.IsRetired = true;
        if (profile == PlayerProfile)
        {
            ForgetRequests();
            TellAllWaiting(false);
        }
        RemoveProfile(profile.Index);
        HcDebug.Log(LogCategory, $"Deleted player profile \"{profile.PlayerName}\".");
    }
}
