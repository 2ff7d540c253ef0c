namespace Halcyra.Storage;

/// <summary>What belongs to this device and not to a player.</summary>
public class GlobalStorage : ModulatedFile<StandardFileModule>
{
    public GlobalStorage()
    {
        AddModules();
        OnCreated.InvokeEach(this);
    }

    /// <summary>It may be read from its file next: the moment to add modules.</summary>
    public static event Action<GlobalStorage>? OnCreated;

    public static GlobalStorage Instance => GlobalStorageManager.Instance.GlobalStorage;

    /// <summary>Writes the storage now. False if it doesn't lie on the disk.</summary>
    public bool Save() => GlobalStorageManager.Instance.SaveGlobalStorage();
}

/// <summary>
/// Reads the storage at the start, and writes it at the end of a frame in which somebody asked for it. It may say that
/// something has come into the player's profile: so that goes to the disk first.
/// </summary>
[InitialisedAtStart]
[TickPlace(901)] // Behind the profile manager, whose last save asks for another one here.
public class GlobalStorageManager : Manager<GlobalStorageManager>
{
    static readonly ConCommand save = new("storage_global_save", () => Instance.SaveGlobalStorage(), "Saves the global storage.");
    static readonly ConCommand load = new("storage_global_load", () => Instance.LoadGlobalStorage(), "Loads the global storage.");
    static readonly SaveRequest<GlobalStorage> request = new();

    public static string GlobalStoragePath => $"{App.DataFolder}/global_storage.bin";

    public static bool IsSavePending { get => request.IsPending; set => request.IsPending = value; }

    public GlobalStorage GlobalStorage { get; private set; } = null!;

    protected override void AwakeManager()
    {
        LoadGlobalStorage();
        IsSavePending = false;
    }

    /// <summary>Reads the file again; what was changed since the last write is lost.</summary>
    public void LoadGlobalStorage()
    {
        GlobalStorage = CreateGlobalStorage();
        if (!File.Exists(GlobalStoragePath)) return;
        var serializer = new HcFileSerializer();
        serializer.Deserialize(GlobalStorage, GlobalStoragePath);
        // Never go on with half of what was there.
        if (!serializer.WasSuccessful) GlobalStorage = CreateGlobalStorage();
    }

    public bool SaveGlobalStorage()
    {
        if (PlayerProfileManager.IsSavePending) PlayerProfile.Main!.Save();
        IsSavePending = false;
        var serializer = new HcFileSerializer();
        serializer.Serialize(GlobalStorage, GlobalStoragePath);
        OnWritten(serializer);
        return serializer.WasSuccessful;
    }

    protected virtual GlobalStorage CreateGlobalStorage() => new();

    protected override void LateTick()
    {
        if (request.TakeWritten() is var (_, serializer)) OnWritten(serializer);
        if (request.IsDue && !PlayerProfileManager.IsSavePending) request.Write(GlobalStorage, GlobalStoragePath);
    }

    static void OnWritten(HcFileSerializer serializer)
    {
        if (!serializer.WasSuccessful) request.TryAgainLater();
    }

    protected override void OnPauseChanged(bool isPaused)
    {
        if (isPaused && IsSavePending) SaveGlobalStorage();
    }

    protected override void OnQuit()
    {
        if (IsSavePending) SaveGlobalStorage();
    }
}
