using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Storage;

namespace Brakka.Commerce;

/// <summary>What the game can be told without a new build: whether there is a newer one, how ads behave, and gifts.</summary>
public sealed partial class BrakkaManager : Manager<BrakkaManager>
{
    bool areUpdateSettingsDirty;

    public static bool IsUpdateAvailable { get; private set; }
    public static bool IsUpdateMandatory { get; private set; }
    public static string UpdateVersion { get; private set; } = "";
    public static string UpdateDescription { get; private set; } = "";
    public static string UpdateUrl { get; private set; } = "";

    public static bool ShowPlayMenuAds { get; private set; }

    /// <summary>What a match earns in all, after the ad that was watched for more of it.</summary>
    public static float RewardedAdEarningsMultiplier { get; private set; } = 1.25f;

    /// <summary>0 to 1: how often a break shows an ad rather than an offer.</summary>
    public static float InterstitialOfferAdRatio { get; private set; } = 0.5f;

    protected override void AwakeManager()
    {
        var settings = RemoteSettingsManager.Instance;
        settings.BindString("update_version", version => UpdateVersion = version);
        settings.BindString("update_description", description => UpdateDescription = description);
        settings.BindBool("update_mandatory", isMandatory => IsUpdateMandatory = isMandatory);
        settings.BindString("update_url", url =>
        {
            UpdateUrl = url;
            areUpdateSettingsDirty = true;
        });
        settings.BindBool("ad_show_play_menu", show => ShowPlayMenuAds = show);
        settings.BindFloat("ad_rewarded_earningsmultiplier", multiplier => RewardedAdEarningsMultiplier = multiplier);
        settings.BindFloat("ad_ratio_interstitial_offer", ratio => InterstitialOfferAdRatio = ratio);
        PlayFabManager.OnLoginSucceeded += RequestCurrencyGifts;
        PlayFabManager.OnProfileSafe += ClearGifts;
        PlayerProfileManager.BindProfileLoaded<BrakkaPlayerProfile>(ExtendCurrencyGifts);
    }

    protected override void OnRemoved()
    {
        PlayFabManager.OnLoginSucceeded -= RequestCurrencyGifts;
        PlayFabManager.OnProfileSafe -= ClearGifts;
        PlayerProfileManager.UnbindProfileLoaded<BrakkaPlayerProfile>(ExtendCurrencyGifts);
        base.OnRemoved();
    }

    /// <summary>Once the address has come, the other settings of an update have, too.</summary>
    protected override void Tick()
    {
        if (!areUpdateSettingsDirty) return;
        areUpdateSettingsDirty = false;
        RefreshUpdateAvailable();
    }

    /// <summary>Compares the newest version with this one, part by part: 1.3.0 is newer than 1.2.10.</summary>
    public static void RefreshUpdateAvailable()
    {
        if (UpdateVersion == "") return;
        if (!Version.TryParse(BuildInfo.Instance.Version, out var current)) LogWarning("Update check failed: couldn't parse current game version.");
        else if (Version.TryParse(UpdateVersion, out var newest)) IsUpdateAvailable = newest > current;
        else
        {
            LogWarning("Update check failed: couldn't parse new update version.");
            IsUpdateAvailable = false;
        }
    }
}
