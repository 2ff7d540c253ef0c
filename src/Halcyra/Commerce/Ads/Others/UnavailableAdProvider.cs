/*
 * Gives networks without an SDK a provider type that placements can still name. Every question is
 * answered with no, and initialization reports failure at once, so AdShowModule notes
 * ProviderNotInitialized for the entry and looks at the next.
 */
namespace Halcyra.Commerce;

/// <summary>A network that this build doesn't have: a placement that names it goes on to its next one.</summary>
public abstract class UnavailableAdProvider : AdProvider
{
    public override bool IsSdkAvailable() => false;

    protected override void InitializeInternal() { }
    protected override void InitializeSdkInternal(Action<InitializationResult> callback) => callback(InitializationResult.Failed);
    protected override bool CanShowAdInternal(AdPlacement placement) => false;
    protected override bool IsAdCachedInternal(AdPlacement placement) => false;
    protected override void CacheAdInternal(AdPlacement placement) { }
    protected override void ShowAdInternal(AdShowCommand command) { }
    protected override void BlockComingSessionInternal(AdPlacement placement) { }
    protected override void UnblockComingSessionInternal(AdPlacement placement) { }
}

/// <summary>
/// These differ in type alone and inherit all behaviour. A placement that lists nothing else ends
/// with ProvidersNotReady, once its restrictions have passed.
/// </summary>
public sealed class AppLovinAdProvider : UnavailableAdProvider;
public sealed class ImmersvAdProvider : UnavailableAdProvider;
public sealed class IronSourceAdProvider : UnavailableAdProvider;
public sealed class QuarnkitAdProvider : UnavailableAdProvider;
public sealed class WexaAdProvider : UnavailableAdProvider;
public sealed class EngineAdsProvider : UnavailableAdProvider;
public sealed class VungleAdProvider : UnavailableAdProvider;
