using Brakka.Commerce;
using Brakka.Economy;
using Brakka.World;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Leagues;

/// <summary>For one match.</summary>
public sealed class MatchPrize
{
    public CurrencyAmount[] CurrencyRewards = [];

    public bool HasCurrencyReward(CurrencyType type) => CurrencyRewards.Any(reward => reward.CurrencyType == type);

    public int GetCurrencyReward(CurrencyType type) => CurrencyRewards.FirstOrDefault(reward => reward.CurrencyType == type).Amount;
}

/// <summary>For a place at the end.</summary>
public sealed class ChampionshipPrize
{
    public Trophy? Trophy;
    public CurrencyAmount[] Currency = [];

    /// <summary>Whoever has it already gets the rest.</summary>
    public BrakkaCar? Car;

    /// <summary>None if the player has it.</summary>
    public BrakkaCar? NewCar => Car.Exists() && !CarOfferProduct.IsOwned(Car) ? Car : null;

    public Sprite? GetIcon() => (NewCar.OrNull()?.Product.OrNull()?.Icon).OrNull() ?? BrakkaShopManager.Instance.GetCurrencySprite(Currency);
}

public sealed class Trophy : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    public SceneObject? Model;
    public Sprite? Icon;

    public int NumId { get => numId; set => numId = value; }
}

public sealed class TrophyDatabase : DataAsset
{
    [Setting] Trophy[] trophies = [];

    readonly Database<Trophy> database = new();

    /// <summary>For those who win no cup, the second place first.</summary>
    [Setting] Sprite[] placeSprites = [];

    public IReadOnlyList<Trophy> Trophies => database.Records;

    public void Load()
    {
        if (database.Count == 0) database.AddTemplateRange(trophies);
    }

    public Trophy? GetTrophy(int numId) => database.Get(numId);

    /// <summary>What a final place looks like on the shelf.</summary>
    public Sprite? GetPicture(ChampionshipPrize? prize, int position) => (prize?.Trophy.OrNull()?.Icon).OrNull()
        ?? placeSprites.ElementAtOrDefault(position - 2).OrNull() ?? placeSprites.LastOrDefault();
}
