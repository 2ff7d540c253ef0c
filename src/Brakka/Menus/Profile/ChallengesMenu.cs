using Brakka.Progression;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>All challenges, how often the player has done each, and what one of them takes.</summary>
public sealed class ChallengesMenu : Menu
{
    public ChallengeList Challenges = null!;

    /// <summary>The chosen one, larger.</summary>
    public ChallengeRibbon Detail = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        Challenges.OnPanelSelected += ribbon => SetDetailedChallenge(ribbon.Item!, animate: ribbon.Item != Detail.Item);
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        SetDetailedChallenge(ChallengeManager.Instance.Challenges[0], animate: false);
        Challenges.SetItems(ChallengeManager.Instance.Challenges); // The first one is chosen.
    }

    void SetDetailedChallenge(Challenge challenge, bool animate)
    {
        Detail.Item = challenge;
        if (animate) UiEffects.FadeIn(Detail.RibbonImage, 0.2f, new(1.5f));
    }
}
