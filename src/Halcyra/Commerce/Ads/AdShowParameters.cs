/*
 * Carries a request from the caller to the provider, and the ad's events back to the caller.
 * Placement and restriction mask are fixed at construction, while extra values can be added later.
 * AdShowModule keeps the object by placement once the ad opens, and fires its events from there.
 * Handlers belong on it before the ad is shown, since a provider may report the end within the
 * show call.
 */
namespace Halcyra.Commerce;

/// <summary>One request for an ad.</summary>
public sealed class AdShowParameters
{
    Dictionary<string, object?>? parameters;

    public AdShowParameters(InterstitialAdPlacement? placement, AdRestrictionMask mask)
    {
        (AdPlacement, AdRestrictionMask) = (placement, mask);
        if (placement.Exists()) Parameters["placement_value"] = placement.PlacementName;
    }

    public event Action? OnOpened, OnClosed;
    public event Action<AdRewardDescriptor>? OnRewarded;

    public InterstitialAdPlacement? AdPlacement { get; }
    public AdRestrictionMask AdRestrictionMask { get; }

    /// <summary>More for the network.</summary>
    public Dictionary<string, object?> Parameters => parameters ??= [];

    /// <summary>Nothing is logged, and errors come without a text.</summary>
    public bool SuppressLogging { get; set; }

    /// <summary>Changes a value that is there; otherwise tells that it isn't.</summary>
    public void SetParameter(string key, object? value, Action<bool>? onDone = null)
    {
        // Reads the field, not the property, so that a miss doesn't create the dictionary.
        bool isThere = parameters?.ContainsKey(key) == true;
        if (isThere) Parameters[key] = value;
        onDone?.Invoke(isThere);
    }

    /// <summary>
    /// Throws if the key is there already, as "placement_value" is for an existing placement;
    /// SetParameter changes such a value.
    /// </summary>
    public void AddParameter(string key, object? value) => Parameters.Add(key, value);

    public void FireOpened() => OnOpened.SafeInvoke();
    public void FireClosed() => OnClosed.SafeInvoke();
    public void FireRewarded(AdRewardDescriptor descriptor) => OnRewarded.SafeInvoke(descriptor);

    public override string ToString() => $"Ad placement: {AdPlacement.OrNull()?.Id ?? "<n/a>"}, restrictions: {AdRestrictionMask}";
}
