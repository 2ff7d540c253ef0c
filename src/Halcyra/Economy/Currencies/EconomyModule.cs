using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>What the player owns of each currency, and the purchases that are still to be delivered.</summary>
public sealed class EconomyModule : ProfileModule
{
    const string MetaName = "META";

    static readonly CurrencyType[] types = Enum.GetValues<CurrencyType>();

    readonly int[] balances = new int[types.Length];

    public EconomyModule(PlayerProfile profile) : base(profile, "ECONOMY") => AddModule(ReceiptDatabase = new(profile));

    public ReceiptDatabase ReceiptDatabase { get; }

    /// <summary>Raised with the new balance whenever one is set, also to what it was.</summary>
    public event Action<CurrencyType, int>? OnCurrencyAmountChanged;

    public int GetCurrencyAmount(CurrencyType type) => balances[(int)type];
    public int GetCurrencyAmount(Currency currency) => GetCurrencyAmount(currency.CurrencyType);
    public bool HasCurrencyAmount(CurrencyAmount amount) => GetCurrencyAmount(amount.CurrencyType) >= amount.Amount;

    public void SetCurrencyAmount(CurrencyAmount amount) => SetCurrencyAmount(amount.CurrencyType, amount.Amount);

    public void SetCurrencyAmount(CurrencyType type, int amount)
    {
        balances[(int)type] = amount;
        OnCurrencyAmountChanged.InvokeEach(type, amount);
    }

    public void AdjustCurrencyAmount(CurrencyAmount amount) => AdjustCurrencyAmount(amount.CurrencyType, amount.Amount);

    /// <summary>Adds to the balance or takes from it. It may fall below zero: who takes asks first whether there is enough.</summary>
    public void AdjustCurrencyAmount(CurrencyType type, int adjustAmount) =>
        SetCurrencyAmount(type, (int)Math.Clamp((long)GetCurrencyAmount(type) + adjustAmount, int.MinValue, int.MaxValue));

    public IReadOnlyList<Receipt> GetReceipts(IProduct product) => ReceiptDatabase.GetReceipts(product);

    protected override void Save(Node moduleNode)
    {
        var meta = new StringKeyValueFile(MetaName);
        foreach (var type in types) meta.SetInt32(KeyOf(type), GetCurrencyAmount(type));
        moduleNode.AddFile(meta);
    }

    protected override void Load(Node moduleNode)
    {
        var meta = moduleNode.FindNode(MetaName)?.ReadFile<StringKeyValueFile>() ?? throw new InvalidDataException("The balances are missing.");
        foreach (var type in types) SetCurrencyAmount(type, meta.GetInt32(KeyOf(type), 0));
    }

    static string KeyOf(CurrencyType type) => $"CURRENCY_{(int)type}";
}
