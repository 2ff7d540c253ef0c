using System.Globalization;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Storage;

namespace PowerCut.Trials;

/// <summary>Ten dollars go into a gear, again and again: never one without the other, and what was said to be saved is there.</summary>
public sealed class Savings : Trial
{
    const int Price = 10;

    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static int Gears => Profile.GetCurrencyAmount(CurrencyType.Hard);
    static int Worth => Profile.GetCurrencyAmount(CurrencyType.Soft) + Price * Gears;

    public override string Compare()
    {
        if (Notes is [var worth, ..] notes)
        {
            Demand(worth == Text(Worth), $"He had {worth} dollars in all, and has {Worth}.");
            Demand(int.Parse(notes[^1], CultureInfo.InvariantCulture) <= Gears || notes.Length == 1, $"{notes[^1]} gears were saved, and {Gears} are there.");
        }
        else Note(Text(Worth));
        return $"{Gears} gears";
    }

    public override IEnumerator<Wait> Play()
    {
        Profile.Economy.AdjustCurrencyAmount(CurrencyType.Soft, -Price);
        Profile.Economy.AdjustCurrencyAmount(CurrencyType.Hard, 1);
        int gears = Gears;
        PlayerProfileManager.WhenSaved(isSaved =>
        {
            if (isSaved) Note(Text(gears));
        });
        yield return Wait.RealSeconds(0.02);
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
