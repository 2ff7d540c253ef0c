/*
 * Gives developers buttons that change money, daily tasks, ads and the profile, partly by direct
 * calls and partly by submitting console commands. It closes itself at the start unless developer
 * mode is on, whoever opened it.
 */
using Brakka.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>A small window for developers.</summary>
public sealed class DeveloperMenu : Menu
{
    const int MaxCurrency = 999_999;
    const float QuitDelay = 0.5f;

    public HcButton ConsoleButton = null!, ClearCurrencyButton = null!, MaxCurrencyButton = null!;
    public HcButton CompleteDailiesButton = null!, ResetDailiesButton = null!, RestoreAdsButton = null!, DeleteProfileButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        ConsoleButton.OnClick.Add(_ => Console.ShowMenu());
        ClearCurrencyButton.OnClick.Add(_ => SetCurrencies(0));
        MaxCurrencyButton.OnClick.Add(_ => SetCurrencies(MaxCurrency));
        CompleteDailiesButton.OnClick.Add(_ => Console.Submit("ret_daily_test_completion"));
        // Two commands for one click, sent in this order, while completing the dailies takes only
        // one.
        ResetDailiesButton.OnClick.Add(_ =>
        {
            Console.Submit("ret_daily_test_invalidation");
            Console.Submit("ret_daily_invalidate");
        });
        RestoreAdsButton.OnClick.Add(_ => RestoreAds());
        DeleteProfileButton.OnClick.Add(_ => StartRoutine(DeleteProfile()));
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!HalcyraCore.IsDeveloperModeEnabled) Close();
    }

    /// <summary>
    /// Sets both currencies to the same amount, replacing what was there: 0 to clear, 999,999 for
    /// the maximum. Without a loaded profile it does nothing.
    /// </summary>
    static void SetCurrencies(int amount)
    {
        if (PlayerProfile.Main is not { } profile) return;
        profile.SetCurrencyAmount(CurrencyType.Soft, amount);
        profile.SetCurrencyAmount(CurrencyType.Hard, amount);
    }

    static void RestoreAds()
    {
        // With ads still in place there is nothing to restore, and the message stays away too.
        if (!BrakkaAdManager.AreAdsRemoved) return;
        BrakkaAdManager.AreAdsRemoved = false;
        MessageBox.Show("Ads restored", "Ads have been restored.", MessageBox.MessageBoxOptions.Ok);
    }

    /// <summary>
    /// Runs as a routine, because half a second passes between the delete command and the end of
    /// the program.
    /// </summary>
    static IEnumerator<Wait> DeleteProfile()
    {
        Console.Submit("profile_delete");
        Log.Info("Please restart the game for the deletion to take effect.");
        yield return Wait.Seconds(QuitDelay);
        HalcyraCore.Quit();
    }
}
