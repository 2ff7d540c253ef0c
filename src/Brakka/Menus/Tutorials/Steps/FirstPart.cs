using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>
/// The exhaust that the guide gives away: the player pays for it and for having it at once, and gets that back. Each is given
/// back right after it was paid, so that it lands in the same save.
/// </summary>
static class FirstPart
{
    public static Modification Template => GarageManager.Instance.GetModificationTemplate("EXHAUST_002")!;

    static CarSlot? Car => GarageModule.Instance?.SelectedCarSlot;

    /// <summary>It is on the way at least.</summary>
    public static bool IsBought => IsOwned || IsOnTheWay;

    public static bool IsOwned => Car?.HasModification(Template) == true;
    static bool IsOnTheWay => Car is { } car && BrakkaShopManager.Instance.HasActivePaywall(Template, car);

    static CurrencyAmount Price => new(CurrencyType.Soft, Template.GetPrice(CurrencyType.Soft));
    static CurrencyAmount DeliveryPrice => new(CurrencyType.Hard, Template.PaywallSettings.GetCompletionPrice(CurrencyType.Hard));

    /// <summary>Only for what isn't paid yet.</summary>
    public static void EnsurePlayerHasEnoughCurrency()
    {
        if (!IsBought) Ensure(Price);
        if (!IsOwned) Ensure(DeliveryPrice);
    }

    static void Ensure(CurrencyAmount least)
    {
        if (PlayerProfile.Main is { } profile && !profile.HasCurrencyAmount(least)) profile.SetCurrencyAmount(least.CurrencyType, least.Amount);
    }

    public static void GiveBackPrice() => PlayerProfile.Main?.AdjustCurrencyAmount(Price);
    public static void GiveBackDeliveryPrice() => PlayerProfile.Main?.AdjustCurrencyAmount(DeliveryPrice);

    public static void Fit()
    {
        if (Car?.GetModification(Template.Id).OrNull() is { } owned) Car.SetModificationActive(owned, activate: true);
    }
}
