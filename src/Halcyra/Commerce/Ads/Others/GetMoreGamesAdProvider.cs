/*
 * Opens a web page in place of an ad and takes the next change of focus as its end. The address
 * follows a setting, and without one no placement is supported. ShowAdInternal remembers the
 * placement, which OnFocusChanged reports as closed and then forgets.
 */
namespace Halcyra.Commerce;

/// <summary>Its ad is a page with the maker's other games.</summary>
public sealed class GetMoreGamesAdProvider : AdProvider
{
    const string SettingsKeyUrl = "gmg_link";

    AdPlacement? lastAdPlacement;

    public string Url { get; private set; } = "";

    public override bool IsSdkAvailable() => true;

    protected override void InitializeInternal() => SettingsManager.Settings.Subscribe(SettingsKeyUrl, (_, url) => Url = url);
    protected override void InitializeSdkInternal(Action<InitializationResult> callback) => callback(InitializationResult.Successful);
    protected override bool CanShowAdInternal(AdPlacement placement) => Url != "";
    protected override bool IsAdCachedInternal(AdPlacement placement) => true;
    protected override void CacheAdInternal(AdPlacement placement) { }
    protected override void BlockComingSessionInternal(AdPlacement placement) { }
    protected override void UnblockComingSessionInternal(AdPlacement placement) { }

    protected override void ShowAdInternal(AdShowCommand command)
    {
        // Set before the page opens, so that a focus change during the call already finds it.
        lastAdPlacement = command.AdPlacement;
        if (!Web.Open(Url)) throw new InvalidOperationException($"The page with more games can't be opened: {Url}");
    }

    /// <summary>The browser comes to the front, or the player comes back from it.</summary>
    protected override void OnFocusChanged(bool hasFocus)
    {
        if (lastAdPlacement.Exists()) OnAdClosedInternal(lastAdPlacement);
        // Leaving for the browser and coming back both change the focus; forgetting the placement
        // makes only the first of them close the ad.
        lastAdPlacement = null;
    }
}
