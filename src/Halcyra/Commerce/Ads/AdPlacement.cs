namespace Halcyra.Commerce;

public enum AdType { Interstitial, Banner, Native, AppOpenAd, Adverty }

/// <summary>A place in the game where an ad may appear: a file.</summary>
public abstract class AdPlacement : DataAsset
{
    [Setting] string placementName = "";

    /// <summary>How the console, the networks' settings and the log know it.</summary>
    public new string Id = "";

    public AdType Type;
    public AdPlacementRestrictions Restrictions = new();

    /// <summary>Who may fill it. The first one that is ready does, unless they share it by balance.</summary>
    public List<AdProviderEntry> AdProviders = [];

    /// <summary>In small letters and without blanks, as networks want it.</summary>
    public string PlacementName => field ??= placementName.Replace(' ', '_').ToLowerInvariant();

    /// <summary>The player gets something for watching.</summary>
    public virtual bool IsRewarded => false;

    /// <summary>Whether an ad could be shown now. Cheap enough to ask in every frame.</summary>
    public abstract bool CanShow();

    /// <summary>None if the provider isn't listed here.</summary>
    public AdPlacementRestrictions? GetAdProviderRestrictions(AdProvider provider)
    {
        foreach (var entry in AdProviders)
            if (entry.Provider == provider) return entry.Restrictions;
        return null;
    }

    public bool HasProviderBalancing()
    {
        foreach (var entry in AdProviders)
            if (entry.Restrictions.BalanceSettings.HasBalance) return true;
        return false;
    }

    /// <summary>Forgets what was shown.</summary>
    public void Initialize()
    {
        Restrictions.ResetState();
        foreach (var entry in AdProviders) entry.Restrictions.ResetState();
    }
}

/// <summary>A provider that may fill a placement.</summary>
public sealed class AdProviderEntry
{
    /// <summary>Its template, or one that lives already.</summary>
    public AdProvider? AdProvider;

    public AdPlacementRestrictions Restrictions = new();

    /// <summary>The one that lives, of which there is one whatever names it.</summary>
    public AdProvider? Provider { get; internal set; }
}

/// <summary>A placement that is shown on request, over everything else.</summary>
public class InterstitialAdPlacement : AdPlacement
{
    /// <summary>Kept, so that asking leaves no garbage.</summary>
    readonly AdShowCommand command = new();
    AdShowParameters? parameters;

    protected virtual AdRestrictionMask CanShowMask => AdRestrictionMask.All;

    public override bool CanShow()
    {
        if (AdManager.Instance.OrNull() is not { IsShowingInterstitial: false } manager) return false;
        parameters ??= new(this, CanShowMask) { SuppressLogging = true };
        manager.AdShowModule.BuildShowCommand(parameters, command);
        return command.IsValid;
    }
}

/// <summary>Shown when the player comes back to the program.</summary>
public class AppOpenAdPlacement : InterstitialAdPlacement;

/// <summary>An ad that the player asks for, and is paid for: nothing holds it back.</summary>
public class RewardedAdPlacement : InterstitialAdPlacement
{
    public AdReward? Reward;

    public override bool IsRewarded => true;

    protected override AdRestrictionMask CanShowMask => AdRestrictionMask.None;
}

/// <summary>Boards that stand in the arenas.</summary>
public class AdvertyAdPlacement : InterstitialAdPlacement
{
    protected override AdRestrictionMask CanShowMask => AdRestrictionMask.None;
}

/// <summary>The placements of the game.</summary>
public sealed class AdPlacementDatabase : DataAsset
{
    public List<AdPlacement> Placements = [];
}
