/*
 * Keeps at most one social platform loaded and stores the player's choice in the preferences. At
 * the start, if online, it loads the stored platform, or without a stored choice the first
 * supported one that knows the player. Loading makes an instance from a template, binds its
 * events, announces it and only then logs in. A successful log-in stores the platform as the
 * preferred one, and the static events pass each outcome on to the rest of the game.
 */
namespace Halcyra.Commerce;

/// <summary>Remembers how the player signs in, does so at each start, and tells everybody how it went.</summary>
[InitialisedAtStart]
public class SocialManager : Manager<SocialManager>
{
    /// <summary>
    /// The skip mark is stored under the same key as a platform's id, so no platform may use it as
    /// its own id.
    /// </summary>
    const string PreferredSocialPlatformKey = "SOCIAL_PLATFORM", SkipPlatformId = "N/A";

    internal static readonly LogCategory Lc = new("social", "Social");

    static readonly ConCommand clearCache = new("social_clearcache", RestorePlatformUsage, "Clears the social cache.");

    public SocialPlatformDatabase? PlatformDatabase;
    public bool AutoLoadPreferredPlatform = true;

    /// <summary>Who went on without signing in is asked again at the next start.</summary>
    public bool EncouragePlatformUsage = true;

    SocialPlatform? platform;

    public static event Action<SocialPlatform>? OnPlatformLoadSucceeded;
    public static event Action<string>? OnPlatformLoadFailed;
    public static event Action? OnPlayerLoginSucceeded;
    public static event Action<LogInFailureReason>? OnPlayerLoginFailed;
    public static event Action<string>? OnCloudPrivilegesError;

    public static SocialPlatform? Platform => Instance.OrNull()?.platform.OrNull();

    /// <summary>The player has chosen once; to do without counts too.</summary>
    public static bool HasPreferredPlatform => Preferences.Has(PreferredSocialPlatformKey);
    public static bool HasSkippedPlatformLoading => PreferredId == SkipPlatformId;
    /// <summary>
    /// Also true when the player chose to do without a platform; it means that the choice was
    /// carried out, not that a platform exists.
    /// </summary>
    public static bool HasLoadedPreferredPlatform { get; private set; }

    /// <summary>One that isn't supported here any more counts as none.</summary>
    public static SocialPlatform? PreferredPlatform => GetPlatformTemplate(PreferredId).OrNull() is { } stored && stored.IsPlatformSupported() ? stored : null;

    static string PreferredId => Preferences.GetText(PreferredSocialPlatformKey);

    static IReadOnlyList<SocialPlatform> Platforms => Instance.PlatformDatabase.OrNull()?.Platforms ?? [];

    /// <summary>
    /// Gives the template from the database, not the loaded instance; an unknown or empty id and
    /// the skip mark find none.
    /// </summary>
    public static SocialPlatform? GetPlatformTemplate(string id) => Platforms.FirstOrDefault(template => template.GetId() == id);

    public static void SkipPlatformUsage() => Remember(SkipPlatformId);

    public static void RestorePlatformUsage()
    {
        Preferences.Delete(PreferredSocialPlatformKey);
        Preferences.FlushInBackground();
    }

    /// <summary>
    /// With no platform loaded the stored choice stays as it is.
    /// </summary>
    public static void SavePreferredPlatform()
    {
        if (Platform.OrNull() is { } loaded) Remember(loaded.GetId());
    }

    static void Remember(string id)
    {
        Preferences.Set(PreferredSocialPlatformKey, id);
        Preferences.FlushInBackground();
    }

    protected override void StartManager()
    {
        if (AutoLoadPreferredPlatform && PlayFabManager.IsOnline) LoadPreferredPlatform();
    }

    /// <summary>
    /// Does nothing while a platform is loaded. Otherwise there are three outcomes: go on without a
    /// platform, load the one found, or note that there was none.
    /// </summary>
    public virtual void LoadPreferredPlatform()
    {
        if (!PlatformDatabase.Exists() || platform.Exists()) return;
        // Deleting the skip mark makes the next test false, so the search below runs as if nothing
        // had been chosen.
        if (HasSkippedPlatformLoading && EncouragePlatformUsage) RestorePlatformUsage();
        if (HasSkippedPlatformLoading) OnPreferredPlatformLoadedInternal();
        else if (FindPlatform().OrNull() is { } template)
        {
            LoadPlatform(template, autoLogin: true);
            OnPreferredPlatformLoadedInternal();
        }
        else HasLoadedPreferredPlatform = false;
    }

    /// <summary>The stored one; without any, one that knows the player still: his saves were deleted, not his account.</summary>
    static SocialPlatform? FindPlatform() =>
        HasPreferredPlatform ? PreferredPlatform : Platforms.FirstOrDefault(template => template.IsPlatformSupported() && template.KnowsPlayer);

    protected virtual void OnPreferredPlatformLoadedInternal()
    {
        HasLoadedPreferredPlatform = true;
        // With a platform loaded, the profile isn't loaded here; a player who skips gets the local
        // one at once.
        if (!platform.Exists()) PlayFabManager.Instance.LoadLocalProfile();
    }

    /// <summary>
    /// Picks the first template of the type in the database's order; a failure is announced through
    /// the event and returns null.
    /// </summary>
    public SocialPlatform? LoadPlatform<T>(bool autoLogin) where T : SocialPlatform
    {
        if (!PlatformDatabase.Exists()) return Refuse("Could not load the social platform because no social platform database is available.");
        return Platforms.OfType<T>().FirstOrDefault().OrNull() is { } template ? LoadPlatform(template, autoLogin)
            : Refuse($"Could not load social platform of type \"{typeof(T).Name}\" because the platform could not be found.");
    }

    /// <summary>
    /// A second platform is refused until the first is unloaded. Returning the platform means that
    /// it is loaded, not that the player is logged in: the log-in may be skipped or still running.
    /// </summary>
    public virtual SocialPlatform? LoadPlatform(SocialPlatform? template, bool autoLogin)
    {
        if (!template.Exists()) return Refuse("Could not load the social platform because no template was given.");
        if (platform.Exists()) return Refuse($"Could not load platform \"{template.Name}\" because platform \"{platform.Name}\" is already loaded.");
        platform = SceneObject.Instantiate(template, Transform);
        platform.Name = template.Name;
        // Comes before the log-in, since an answer may arrive within that call and would otherwise
        // reach nobody.
        BindPlatformEvents(platform);
        OnPlatformLoadSucceeded.InvokeEach(platform);
        if (!autoLogin) return platform;
        if (CloudRoad.IsReachable) platform.LogIn();
        else HcDebug.Log(Lc, $"Skipping auto log-in of platform \"{template.Name}\" because the internet is not reachable.");
        return platform;
    }

    static SocialPlatform? Refuse(string message)
    {
        OnPlatformLoadFailed.InvokeEach(message);
        return null;
    }

    protected virtual void BindPlatformEvents(SocialPlatform loaded)
    {
        loaded.OnLoginSucceeded += () =>
        {
            // Stored before the event is raised, so listeners already find this platform as the
            // preferred one.
            SavePreferredPlatform();
            OnPlayerLoginSucceeded.InvokeEach();
        };
        loaded.OnLoginFailed += reason => OnPlayerLoginFailed.InvokeEach(reason);
        loaded.OnCloudPrivilegesError += message => OnCloudPrivilegesError.InvokeEach(message);
    }

    /// <summary>
    /// The stored choice is kept, so loading the preferred platform again finds the same one.
    /// Clearing the field is what lets another platform load.
    /// </summary>
    public void UnloadPlatform()
    {
        platform.OrNull()?.Object.Destroy();
        platform = null;
    }
}
