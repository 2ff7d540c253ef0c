using Halcyra.Commerce;
using Halcyra.Economy;

namespace Halcyra.Storage;

/// <summary>The saved state of one player on this device: modules, settings and who the player is.</summary>
public class PlayerProfile : ModulatedFile<ProfileModule>
{
    public const string DefaultPlayerName = "Player";

    internal const string MetaName = "META";
    const string PropertiesName = "PROPERTIES";
    const string PlayerIdKey = "PLAYER_ID", PlayerNameKey = "PLAYER_NAME", LastStartupKey = "LAST_STARTUP";

    DateTime startup = DateTimeTools.Now;

    public PlayerProfile(int index)
    {
        Index = index;
        PlayerId = $"{Device.Id}_{index}";
        LastStartup = startup;
        AddModules();
    }

    /// <summary>The player of this device: the profile in slot 0, none before it is loaded.</summary>
    public static PlayerProfile? Main => PlayerProfileManager.PlayerProfile;

    /// <summary>The number of its slot.</summary>
    public int Index { get; }

    public string PlayerId { get; set; }

    public string PlayerName
    {
        get;
        set { field = value; OnPlayerNameChanged.InvokeEach(this); }
    } = DefaultPlayerName;

    /// <summary>When the run that saved this profile last had started.</summary>
    public DateTime LastStartup { get; private set; }

    public bool IsLoaded { get; private set; }

    /// <summary>Deleted, or without a place of its own in the slot: it must never be written over what is there now.</summary>
    internal bool IsRetired { get; set; }

    /// <summary>The time of its file when this program last read or wrote that.</summary>
    internal DateTime FileTime { get; set; }

    /// <summary>Settings and switches.</summary>
    public StringKeyValueFile Properties { get; private set; } = new(PropertiesName);

    /// <summary>Who the player is, and counters.</summary>
    public StringKeyValueFile Meta { get; private set; } = new(MetaName);

    public BillingModule Billing { get; private set; } = null!;
    public EconomyModule Economy { get; private set; } = null!;

    public event Action<PlayerProfile>? OnPlayerNameChanged;
    public event Action<PlayerProfile>? OnLoaded;

    /// <summary>Writes the profile now. Mostly a request is enough: <see cref="PlayerProfileManager.IsSavePending"/>.</summary>
    public void Save() => PlayerProfileManager.Instance.SaveProfile(this);

    public void SetLastStartup(DateTime date) => LastStartup = startup = date;

    public bool HasCurrencyAmount(CurrencyAmount amount) => Economy.HasCurrencyAmount(amount);
    public int GetCurrencyAmount(CurrencyType type) => Economy.GetCurrencyAmount(type);
    public void SetCurrencyAmount(CurrencyType type, int amount) => Economy.SetCurrencyAmount(type, amount);
    public void AdjustCurrencyAmount(CurrencyType type, int delta) => Economy.AdjustCurrencyAmount(type, delta);
    public void AdjustCurrencyAmount(CurrencyAmount amount) => Economy.AdjustCurrencyAmount(amount);

    public override string ToString() => Index.ToString();

    protected override void AddModules()
    {
        AddModule(Billing = new(this));
        AddModule(Economy = new(this));
    }

    protected override void SerializeInternal(Node root)
    {
        base.SerializeInternal(root);
        root.AddFile(Properties);
        Meta.SetString(PlayerIdKey, PlayerId);
        Meta.SetString(PlayerNameKey, PlayerName);
        Meta.SetDateTime(LastStartupKey, startup);
        root.AddFile(Meta);
    }

    protected override void DeserializeInternal(Node root)
    {
        base.DeserializeInternal(root);
        Properties = root.FindNode(PropertiesName)?.ReadFile<StringKeyValueFile>() ?? Properties;
        Meta = root.FindNode(MetaName)?.ReadFile<StringKeyValueFile>() ?? Meta;
        PlayerId = Meta.GetString(PlayerIdKey, PlayerId);
        PlayerName = Meta.GetString(PlayerNameKey, PlayerName);
        LastStartup = Meta.GetDateTime(LastStartupKey, startup);
    }

    /// <summary>Each start of the game changes that.</summary>
    internal static void WriteMetaWithoutStartup(Node node, BinaryWriter writer)
    {
        var meta = node.ReadFile<StringKeyValueFile>() ?? new();
        meta.SetDateTime(LastStartupKey, default);
        meta.Write(writer);
    }

    internal void FireLoaded() => OnLoadedInternal();

    /// <summary>Called once the profile is in its slot, whether it was read or is new.</summary>
    protected virtual void OnLoadedInternal()
    {
        IsLoaded = true;
        foreach (var module in Modules) module.OnLoaded();
        OnLoaded.InvokeEach(this);
    }
}
