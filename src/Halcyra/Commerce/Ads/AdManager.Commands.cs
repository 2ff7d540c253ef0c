/*
 * Gives the console four commands that list, cache and show ads and print the last result. Each
 * works on the manager's Instance, which is looked up only when the command runs. Cache and Show
 * take exactly one placement ID, and otherwise print the syntax.
 */
namespace Halcyra.Commerce;

public partial class AdManager
{
    const string Syntax = "<ad placement ID>";

    static readonly ConCommand list = new("ad_list", () => Instance.placements.ForEach(placement => Console.Print(placement.Id)), "Lists all ads.");
    static readonly ConCommand cache = new("ad_cache", Cache, Syntax, "Caches the ad.");
    static readonly ConCommand show = new("ad_show", Show, Syntax, "Shows the ad if possible.");
    static readonly ConCommand logLastShow = new("ad_log_lastshow",
        () => Console.Print(Instance.AdShowModule.LastAdShowResult?.ToString() ?? "No ad show result available."), "Logs the result of the last ad showing.");

    static void Cache(string[] arguments)
    {
        if (arguments is not [var id]) cache.PrintSyntaxError();
        else if (!Instance.TryGetAdPlacement(id, out var placement)) HcDebug.LogWarning(Lc, $"Could not find ad placement \"{id}\".");
        else ForEachProvider(placement, provider => provider.CacheAd(placement));
    }

    /// <summary>
    /// ShowAd applies AdRestrictionMask.All to an interstitial, so the command forces no ad that a
    /// restriction holds back.
    /// </summary>
    static void Show(string[] arguments)
    {
        if (arguments is not [var id]) show.PrintSyntaxError();
        else if (!Instance.TryGetAdPlacement(id, out var placement)) HcDebug.LogWarning(Lc, $"Could not find an ad placement with ID \"{id}\".");
        else if (placement is not InterstitialAdPlacement interstitial)
            HcDebug.LogWarning(Lc, $"Could not show ad placement \"{id}\" because the ad placement is not an interstitial.");
        else Instance.ShowAd(interstitial);
    }
}
