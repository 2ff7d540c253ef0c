using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Networking;
using Runtime.Sound;

namespace Brakka.Garage;

/// <summary>Makes a car better in levels. What the next one costs, and how long it takes, follows from the level.</summary>
public sealed class UpgradeModification : Modification
{
    public const int MinLevel = 1;
    const int LevelKey = 50;

    public int MaxLevel = 20;
    public StatLevels MaxStats;

    /// <summary>How much of the best stats a car has at a part of the way to the last level.</summary>
    public Curve StatCurve = new();

    public CurrencyAmount[] MinPrices = [], MaxPrices = [];

    /// <summary>Where the price lies between the two.</summary>
    public Curve PricingCurve = new();

    public float MinPaywallDurationHours = 3, MaxPaywallDurationHours = 24;
    public CurrencyAmount[] PricePerPaywallHour = [];
    public SoundClip? UpgradeSoundClip;

    /// <summary>0 only for the catalogue's own.</summary>
    public int Level { get; private set; }

    /// <summary>With the new level, and the one before.</summary>
    public event Action<int, int>? OnLevelChanged;

    public override void Initialize(ModificationInstanceType instanceType)
    {
        base.Initialize(instanceType);
        Level = 0;
        if (instanceType != ModificationInstanceType.Template) SetLevel(MinLevel);
    }

    public override void CopyFrom(Modification other) => SetLevel(((UpgradeModification)other).Level);

    public void Upgrade() => SetLevel(Level + 1);

    public void SetLevel(int newLevel)
    {
        newLevel = Math.Clamp(newLevel, MinLevel, MaxLevel);
        if (newLevel == Level) return;
        int previous = Level;
        Level = newLevel;
        UpdateStats();
        UpdatePrices();
        UpdatePaywall();
        OnDirtyInternal();
        OnLevelChanged.InvokeEach(Level, previous);
    }

    /// <summary>How far it is on the way to the last level.</summary>
    public float GetLevelT() => GetLevelT(Level);

    float GetLevelT(int level) => Math.Clamp((float)level / MaxLevel, 0, 1);

    public StatLevels GetStatLevels() => GetStatLevels(Level);
    public StatLevels GetNextStatLevels() => GetStatLevels(Level + 1);
    public StatLevels GetStatLevels(int upgradeLevel) => GetStatLevels(GetLevelT(upgradeLevel));
    public StatLevels GetStatLevels(float levelT) => StatLevels.Lerp(StatLevels.Empty, MaxStats, StatCurve[levelT]);

    public void UpdateStats() => Stats = GetStatLevels();

    public void UpdatePrices()
    {
        float t = PricingCurve[GetLevelT()];
        for (int i = 0; i < Prices.Length; i++)
        {
            var type = Prices[i].CurrencyType;
            Prices[i] = new(type, (int)MathF.Round(Maths.Lerp(GetPrice(type, MinPrices), GetPrice(type, MaxPrices), t)));
        }
    }

    public void UpdatePaywall()
    {
        int hours = (int)MathF.Round(Maths.Lerp(MinPaywallDurationHours, MaxPaywallDurationHours, GetLevelT()));
        PaywallSettings.Duration = new(hours, 0, 0);
        var prices = PaywallSettings.CompletionPrices;
        for (int i = 0; i < prices.Length; i++)
            if (GetPrice(prices[i].CurrencyType, PricePerPaywallHour) is not 0 and var perHour)
                prices[i] = new(prices[i].CurrencyType, hours * perHour);
    }

    public override Receipt CreateReceipt(bool isNewlyPurchased) => new UpgradeModificationReceipt(this, isNewlyPurchased);

    public override bool RequiresExtendedSaving() => true;
    public override void Save(Node node) => node.GetIntAttributes().SetPackedUInt32(LevelKey, (uint)Level);
    public override void Load(Node node) => SetLevel((int)Math.Min(node.GetIntAttributes().GetPackedUInt32(LevelKey, 0), (uint)MaxLevel));

    protected override void SerializeInternal(MessageWriter writer) => writer.Write((ushort)Level);
    protected override void DeserializeInternal(MessageReader reader) => SetLevel(reader.ReadUInt16());
}
