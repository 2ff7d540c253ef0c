using System.Globalization;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Networking;

namespace Brakka.Commerce;

/// <summary>Money that the keeper of the service has laid down for the player.</summary>
/// <param name="Id">When it was laid down: a profile remembers that, and takes it once.</param>
readonly record struct CurrencyGift(CurrencyType CurrencyType, int Amount, DateTime Id)
{
    public string Key => $"GIFT_{CurrencyType}".ToUpperInvariant();
}

/// <summary>
/// Gifts go into the profile together with a note that they have been taken. Only when the cloud holds that profile are they
/// removed there: if another profile takes its place until then, that one gets them.
/// </summary>
public sealed partial class BrakkaManager
{
    const string GiftSoftKey = "gift_currency_soft", GiftHardKey = "gift_currency_hard";

    static bool hasProcessedGifts;

    readonly List<CurrencyGift> gifts = [];
    bool areGiftsSaved;

    void RequestCurrencyGifts() => PlayFabManager.Instance.GetUserData([GiftSoftKey, GiftHardKey], OnUserDataReceived);

    void OnUserDataReceived(uint version, IReadOnlyDictionary<string, CloudRecord> records)
    {
        if (hasProcessedGifts) return;
        hasProcessedGifts = true;
        if (records.TryGetValue(GiftSoftKey, out var soft)) AddCurrencyGift(CurrencyType.Soft, soft);
        if (records.TryGetValue(GiftHardKey, out var hard)) AddCurrencyGift(CurrencyType.Hard, hard);
        if (BrakkaPlayerProfile.Instance is { } profile) ExtendCurrencyGifts(profile);
    }

    void AddCurrencyGift(CurrencyType type, CloudRecord record)
    {
        if (string.IsNullOrWhiteSpace(record.Value)) return;
        if (int.TryParse(record.Value, CultureInfo.InvariantCulture, out int amount)) gifts.Add(new(type, Math.Max(amount, 0), record.LastUpdated));
        else LogWarning($"Failed to process {type} currency gift value \"{record.Value}\".");
    }

    void ExtendCurrencyGifts(BrakkaPlayerProfile profile)
    {
        if (gifts.Count == 0) return;
        foreach (var gift in gifts)
        {
            if (profile.Properties.GetDateTime(gift.Key, default) == gift.Id) continue;
            Log($"Extending {gift.CurrencyType} currency gift. Amount: {gift.Amount}");
            profile.AdjustCurrencyAmount(gift.CurrencyType, gift.Amount);
            profile.Properties.SetDateTime(gift.Key, gift.Id);
        }
        PlayFabManager.ResetUploadLimiter();
        PlayerProfileManager.WhenSaved(isSaved => areGiftsSaved = isSaved);
    }

    void ClearGifts()
    {
        if (gifts.Count == 0 || !areGiftsSaved) return;
        gifts.Clear();
        PlayFabManager.Instance.UpdateUserData(null, [GiftSoftKey, GiftHardKey]);
    }
}
