using Brakka.Storage;
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>The game's rules for ads: who paid for none gets none in his way, and some time passes between two.</summary>
[InitialisedAtStart]
public sealed class BrakkaAdManager : AdManager
{
    static readonly ConCommand removed = new("ad_removed", SetRemoved, "", "", ConFlags.Development);

    public BrakkaDefaultAdPlacements DefaultAdPlacements = new();

    /// <summary>With the new state.</summary>
    public static event Action<bool>? OnAdsRemovedChanged;

    public static new BrakkaAdManager Instance => (BrakkaAdManager)AdManager.Instance;

    /// <summary>The player paid for no ads. It is part of his profile; whoever sets it sees to the save.</summary>
    public static bool AreAdsRemoved
    {
        get => BrakkaPlayerProfile.Instance?.HasRemovedAds == true;
        set
        {
            if (BrakkaPlayerProfile.Instance is not { } profile || profile.HasRemovedAds == value) return;
            profile.HasRemovedAds = value;
            OnAdsRemovedChanged.InvokeEach(value);
        }
    }

    public override bool AreAdsEnabled => !AreAdsRemoved;

    static void SetRemoved(string[] arguments)
    {
        if (arguments.Length == 0) HcDebug.Log(AreAdsRemoved.ToString());
        else if (arguments.Length <= 2 && int.TryParse(arguments[0], out int value)) AreAdsRemoved = value > 0;
        else removed.PrintSyntaxError();
    }
}

/// <summary>What the game shows where. Each may be missing.</summary>
public sealed class BrakkaDefaultAdPlacements
{
    public InterstitialAdPlacement? Main, MoreGames, AppOpen, Adverty;
    public RewardedAdPlacement? MatchReward;
}
