/*
 * Plays through a whole ad within the show call, in development builds only. The public fields
 * choose how each stage turns out, so that failures can be rehearsed as well as rewards.
 */
namespace Halcyra.Commerce;

/// <summary>Pretends to be a network, for development: its ads are over at once, and the reward follows.</summary>
public sealed class TestingAdProvider : AdProvider
{
    public InitializationResultType DefaultInitializationResult = InitializationResultType.Successful;
    /// <summary>
    /// With HasCachedAds off, the provider stays uncached, since caching does nothing here. With
    /// ExtendRewards off, a rewarded ad closes without its reward.
    /// </summary>
    public bool IsAvailable = true, CanShowAds = true, HasCachedAds = true, ExtendRewards = true;

    public override bool IsSdkAvailable() => IsAvailable && HalcyraCore.IsDevelopmentBuild;

    protected override void InitializeInternal() { }
    protected override void InitializeSdkInternal(Action<InitializationResult> callback) => callback(new(DefaultInitializationResult));
    protected override bool CanShowAdInternal(AdPlacement placement) => CanShowAds;
    protected override bool IsAdCachedInternal(AdPlacement placement) => HasCachedAds;
    protected override void CacheAdInternal(AdPlacement placement) { }
    protected override void BlockComingSessionInternal(AdPlacement placement) { }
    protected override void UnblockComingSessionInternal(AdPlacement placement) { }

    protected override void ShowAdInternal(AdShowCommand command)
    {
        var placement = command.AdPlacement!;
        HcDebug.Log(Lc, $"~ Showing test ad for ad placement \"{placement.Id}\" ~");
        // Closing comes first, so callers meet a reward that follows the end; AdShowModule still
        // finds the request by its placement.
        OnAdClosedInternal(placement);
        if (placement.IsRewarded && ExtendRewards) OnAdRewardedInternal(placement, AdRewardDescriptor.Empty);
    }
}
