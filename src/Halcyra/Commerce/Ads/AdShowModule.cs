using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Commerce;

/// <summary>
/// The road of every ad: a request is looked at, which says who could show it or why nobody can, and then handed to that
/// provider. Nothing throws at the caller.
/// </summary>
public sealed class AdShowModule(AdManager manager)
{
    /// <summary>A network that has taken an ad has so many seconds until the player must see it.</summary>
    const double PatienceForPicture = 5;

    /// <summary>The last request that was opened at each placement: a reward may come long after its ad has closed.</summary>
    readonly Dictionary<AdPlacement, AdShowParameters> requests = [];

    /// <summary>The one that is being handed over.</summary>
    AdShowParameters? request;

    (AdPlacement Placement, AdProvider Provider)? shown;
    double openedAt;
    bool wasSeen;

    /// <summary>Hold for all placements together. Only the interval is counted.</summary>
    public AdPlacementRestrictions GlobalRestrictions { get; } = new();

    /// <summary>From "opened" to "closed", of which each ad has exactly one.</summary>
    public bool IsShowingInterstitial => shown is not null;
    public AdShowResult? LastAdShowResult { get; private set; }

    public AdShowCommand BuildShowCommand(AdShowParameters parameters)
    {
        var command = new AdShowCommand();
        BuildShowCommand(parameters, command);
        return command;
    }

    /// <summary>Fills a command that the caller keeps.</summary>
    public void BuildShowCommand(AdShowParameters parameters, AdShowCommand command)
    {
        command.Clear();
        command.AdShowParameters = parameters;
        try { command.Error = Prepare(command, parameters); }
        catch (Exception exception)
        {
            command.AdProvider = null;
            command.Error = Unexpected(exception, parameters.SuppressLogging, $"whilst building an ad show command for ad placement \"{command.AdPlacement.OrNull()?.Id ?? "<n/a>"}\"");
            if (!parameters.SuppressLogging) HcDebug.LogException(exception, command.AdPlacement);
        }
    }

    public AdShowResult ShowAd(AdShowParameters parameters) => ShowAd(BuildShowCommand(parameters));

    public AdShowResult ShowAd(AdShowCommand command)
    {
        var result = new AdShowResult();
        ShowAd(command, result);
        return result;
    }

    public void ShowAd(AdShowCommand showCommand, AdShowResult result)
    {
        ArgumentNullException.ThrowIfNull(showCommand);
        ArgumentNullException.ThrowIfNull(result);
        bool isSilent = showCommand.AdShowParameters?.SuppressLogging == true;
        (result.AdShowCommand, LastAdShowResult) = (showCommand, result);
        try { result.Error = HandOver(showCommand); }
        catch (Exception exception) { result.Error = Unexpected(exception, isSilent, "whilst trying to show an ad"); }
        result.WasSuccessful = result.Error.Type == AdErrorType.None;
        if (!isSilent) Report(result);
    }

    /// <summary>Looks at the screen, since a network may tell late or never that its ad has come or gone.</summary>
    internal void Update()
    {
        if (shown is not var (placement, provider)) return;
        bool isThere = provider.Exists() && provider.IsAdOnScreen(placement);
        if (wasSeen && !isThere) manager.Close(placement, provider);
        else if (!wasSeen && Clock.UnscaledTime - openedAt >= PatienceForPicture) Abandon();
        wasSeen |= isThere;
    }

    /// <summary>Ends the ad without asking the network. What that tells or shows later comes too late.</summary>
    internal void Abandon()
    {
        if (shown is not var (placement, provider)) return;
        HcDebug.Log(AdManager.Lc, $"Went on without ad \"{placement.Id}\" of provider \"{provider.Name}\".");
        provider.AbandonAd(placement);
        manager.Close(placement, provider);
    }

    internal void OnAdOpened(AdPlacement placement, AdProvider provider)
    {
        if (request is not null) requests[placement] = request;
        (shown, openedAt, wasSeen) = ((placement, provider), Clock.UnscaledTime, false);
        GlobalRestrictions.SetLastShowTime();
        requests.GetValueOrDefault(placement)?.FireOpened();
    }

    /// <summary>False for an ad that has closed already.</summary>
    internal bool OnAdClosed(AdPlacement placement, AdProvider provider)
    {
        if (shown != (placement, provider)) return false;
        shown = null;
        requests.GetValueOrDefault(placement)?.FireClosed();
        return true;
    }

    internal void OnAdRewarded(AdPlacement placement, AdRewardDescriptor descriptor) => requests.GetValueOrDefault(placement)?.FireRewarded(descriptor);

    AdError Prepare(AdShowCommand command, AdShowParameters parameters)
    {
        bool isSilent = parameters.SuppressLogging;
        var mask = parameters.AdRestrictionMask;
        if (parameters.AdPlacement.OrNull() is not { } placement) return new(AdErrorType.PlacementNotProvided);
        if (placement.AdProviders.Count == 0)
            return new(AdErrorType.NoProviders, isSilent ? "" : $"No ad providers are associated with ad placement \"{placement.Id}\".");
        if ((mask & AdRestrictionMask.AdBlocker) != 0 && !manager.AreAdsEnabled) return new(AdErrorType.AdBlocked);
        if (!GlobalRestrictions.Passes(mask, isSilent, out var error)) return isSilent ? error : error with { Message = $"[Global] {error.Message}" };
        if (!placement.Restrictions.Passes(mask, isSilent, out error)) return error;
        FilterProviders(command, placement, mask, isSilent);
        command.AdProvider = Choose(command.ReadyAdProviders, placement);
        return command.IsValid ? AdError.Empty : new(AdErrorType.ProvidersNotReady);
    }

    static void FilterProviders(AdShowCommand command, AdPlacement placement, AdRestrictionMask mask, bool isSilent)
    {
        foreach (var entry in placement.AdProviders)
        {
            var provider = entry.Provider.OrNull() ?? throw new InvalidOperationException($"An entry of ad placement \"{placement.Id}\" names no provider");
            var error = WhyNotReady(provider, entry, placement, mask, isSilent);
            command.AdProviderPreparationResults.Add(new(provider, error));
            if (error.Type == AdErrorType.None) command.ReadyAdProviders.Add(provider);
        }
    }

    static AdError WhyNotReady(AdProvider provider, AdProviderEntry entry, AdPlacement placement, AdRestrictionMask mask, bool isSilent)
    {
        if (!provider.InitializationResult.WasSuccessful) return new(AdErrorType.ProviderNotInitialized);
        if (!provider.CanShowAd(placement)) return new(AdErrorType.PlacementNotSupported);
        if (!entry.Restrictions.Passes(mask, isSilent, out var error)) return error;
        if (provider.IsAdCached(placement)) return AdError.Empty;
        if (!isSilent) HcDebug.Log(AdManager.Lc, Verbosity.Detailed, $"Ad provider \"{provider.Name}\" has not cached an ad yet. Caching ad...");
        provider.CacheAd(placement);
        return new(AdErrorType.PlacementNotCached);
    }

    /// <summary>By balance, if the placement shares its ads; otherwise the first one that is ready.</summary>
    static AdProvider? Choose(List<AdProvider> ready, AdPlacement placement)
    {
        if (ready.Count == 0) return null;
        return ready.Count > 1 && placement.HasProviderBalancing()
            && TryChooseByBalance(ready, placement, out var chosen) ? chosen : ready[0];
    }

    /// <summary>By itself, so that the common way leaves no garbage.</summary>
    static bool TryChooseByBalance(List<AdProvider> ready, AdPlacement placement, [MaybeNullWhen(false)] out AdProvider chosen) =>
        RandomTools.TryGetRandomWeightedItem(ready, provider => placement.GetAdProviderRestrictions(provider)?.GetBalanceNormalized() ?? 0, out chosen);

    AdError HandOver(AdShowCommand command)
    {
        if (command.AdShowParameters is not { } parameters || command.AdProvider.OrNull() is not { } provider) return new(AdErrorType.InvalidShowCommand);
        if (IsShowingInterstitial) return new(AdErrorType.AlreadyShowingAd);
        if (command.AdPlacement.OrNull() is not { } placement) return new(AdErrorType.PlacementNotProvided);
        request = parameters;
        try { return provider.ShowAd(command) ? AdError.Empty : new(AdErrorType.ProvidersNotReady, "The provider declined."); }
        finally { request = null; }
    }

    static AdError Unexpected(Exception exception, bool isSilent, string when) =>
        new(AdErrorType.Undefined, isSilent ? "" : $"An unexpected \"{exception.GetType().Name}\" occurred {when}. Details: {exception}");

    static void Report(AdShowResult result)
    {
        string id = result.AdShowCommand?.AdPlacement.OrNull()?.Id ?? "<n/a>";
        if (HcDebug.PassesVerbosity(Verbosity.Full, AdManager.Lc))
            HcDebug.Log(result.WasSuccessful ? LogMessageType.Log : LogMessageType.Warning, AdManager.Lc, result.ToString());
        else if (result.WasSuccessful) HcDebug.Log(AdManager.Lc, $"Showing ad placement \"{id}\" with ad provider \"{result.AdShowCommand!.AdProvider!.Name}\".");
        else HcDebug.Log(AdManager.Lc, $"Could not show ad placement \"{id}\" at this time. Use \"ad_log_lastshow\" or increase the log verbosity of category \"ads\" to view the full report.");
    }
}
