using Brakka.Commerce;
using Brakka.Progression;
using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.World;

namespace Brakka.Menus;

/// <summary>A break in the game: an ad, an offer or nothing. Made for one break, which ends once.</summary>
public sealed class AdDisplay
{
    /// <summary>The break is over: at once when there is nothing to show.</summary>
    public event Action? OnContinue;

    public void Show()
    {
        if (!TryShow()) Continue();
    }

    public void Continue() => HalcyraCore.Instance.StartRoutine(ContinueInScene());

    /// <summary>A new scene takes the ad away. What follows it opens there, not on the way.</summary>
    IEnumerator<Wait> ContinueInScene()
    {
        while (SceneManager.Instance.IsChangingScene) yield return Wait.Frame;
        var listeners = OnContinue;
        OnContinue = null;
        listeners.InvokeEach();
    }

    /// <summary>Tries one after another, by chance, until something is on the screen.</summary>
    bool TryShow()
    {
        if (TutorialManager.IsTutorialInProgress || AdManager.AreAdsLeftOut) return false;
        float ratio = Math.Clamp(BrakkaManager.InterstitialOfferAdRatio, 0, 1);
        List<PendingAd> candidates = [new PendingInterstitial(BrakkaAdManager.Instance.DefaultAdPlacements.Main, ratio), new PendingOffer(1 - ratio)];
        candidates.RemoveAll(candidate => !candidate.CanShow());
        while (candidates.Count > 0)
        {
            var next = Pick(candidates);
            if (next.Show(Continue)) return true;
            candidates.Remove(next);
        }
        return false;
    }

    /// <summary>The last one left is taken whatever its weight.</summary>
    static PendingAd Pick(List<PendingAd> candidates)
    {
        float left = Random.Shared.NextSingle() * candidates.Sum(candidate => candidate.ShowChanceWeight);
        return candidates.Find(candidate => (left -= candidate.ShowChanceWeight) <= 0) ?? candidates[^1];
    }

    abstract class PendingAd(float weight)
    {
        public float ShowChanceWeight => weight;

        public abstract bool CanShow();

        /// <summary>False if nothing is on the screen now, and nothing will be.</summary>
        public abstract bool Show(Action onClosed);
    }

    sealed class PendingInterstitial(InterstitialAdPlacement? placement, float weight) : PendingAd(weight)
    {
        public override bool CanShow() => placement.Exists() && placement.CanShow();

        public override bool Show(Action onClosed)
        {
            var request = new AdShowParameters(placement, AdRestrictionMask.All);
            request.OnClosed += onClosed;
            if (AdManager.Instance.ShowAd(request).WasSuccessful) return true;
            request.OnClosed -= onClosed;
            return false;
        }
    }

    sealed class PendingOffer(float weight) : PendingAd(weight)
    {
        public override bool CanShow() => OfferModule.Instance?.AreOffersOnCooldown() == false;

        public override bool Show(Action onClosed)
        {
            if (OfferModule.Instance?.TryCreateOffer(out var offer) != true || MenuManager.ActivateMenu<OfferMenu>().OrNull() is not { } menu) return false;
            menu.Offer = offer;
            menu.OnClosed += _ => onClosed();
            return true;
        }
    }
}
