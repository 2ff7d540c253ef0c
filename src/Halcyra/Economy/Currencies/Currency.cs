using Runtime.Ui;

namespace Halcyra.Economy;

/// <summary>The number is saved, and the place of the balance: never change or reuse one.</summary>
public enum CurrencyType : byte { Soft = 0, Hard = 1 }

/// <summary>One of the moneys of the game: how it is called, shown and what it is worth.</summary>
public sealed class Currency : DataAsset
{
    [PermanentId] public CurrencyType CurrencyType;
    public new NameSettings Name = new();
    public Color TextColor = Color.White;
    public CurrencyIconCollection Icons = new();

    /// <summary>What one unit is worth in real money.</summary>
    public double RealWorldValue;

    /// <summary>How much of it a price in real money is.</summary>
    public int FromRealCurrency(float realCurrencyPrice) => Rounded(realCurrencyPrice / RealWorldValue);

    public float ToRealCurrency(int amount) => (float)(RealWorldValue * amount);

    /// <summary>To the nearest whole number, halves to the even one; what is too much for a balance is the most it holds.</summary>
    internal static int Rounded(double amount) => (int)Math.Clamp(Math.Round((double)(float)amount), int.MinValue, int.MaxValue);

    public sealed class NameSettings
    {
        public string Singular = "", Plural = "";

        public static implicit operator string(NameSettings name) => name.Singular;
    }
}

public enum CurrencyIconSize { Undefined, Small, Medium, Large }

public sealed class CurrencyIcon
{
    public Sprite? Sprite;
    public CurrencyIconSize Size;
}

public sealed class CurrencyIconCollection
{
    public CurrencyIcon Default = new();
    public CurrencyIcon[] Variants = [];
}
