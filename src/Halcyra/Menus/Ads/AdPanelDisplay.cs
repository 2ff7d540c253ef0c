using Halcyra.Commerce;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What an <see cref="AdPanelDisplay"/> may choose from.</summary>
public sealed class AdDisplayParameters
{
    public List<WeightedAdPlacement> AdPlacements { get; } = [];

    public readonly record struct WeightedAdPlacement(AdPlacement AdPlacement, float Weight);
}

/// <summary>Shows one of several placements, each in a panel that knows its kind.</summary>
public class AdPanelDisplay : Component
{
    public AdPanel[] AdPanelTemplates = [];
    public Rect AdPanelRoot = null!;

    AdPanel? active;

    public event Action<AdPanel, AdPanelCloseArguments>? OnAdPanelClosed;

    public bool IsShowingAd => active.Exists() && !active.IsClosed;

    public virtual bool CanShowAdPlacement(AdPlacement placement) => Array.Exists(AdPanelTemplates, template => template.CanShowAdPlacement(placement));

    /// <summary>False if nothing can be shown.</summary>
    public bool ShowAd(AdDisplayParameters parameters)
    {
        var candidates = parameters.AdPlacements.FindAll(candidate => candidate.AdPlacement.CanShow() && CanShowAdPlacement(candidate.AdPlacement));
        if (!RandomTools.TryGetRandomWeightedItem(candidates, candidate => candidate.Weight, out var chosen)) return false;
        OpenPanel(chosen.AdPlacement);
        return true;
    }

    /// <summary>Shows one placement, in any of the panels that know its kind.</summary>
    public void OpenPanel(AdPlacement placement)
    {
        var template = Chance.Pick(Array.FindAll(AdPanelTemplates, known => known.CanShowAdPlacement(placement)));
        CloseAd();
        active.OrNull()?.Object.Destroy();
        var panel = active = SceneObject.Instantiate(template, AdPanelRoot.Transform);
        panel.OnClose += arguments => OnAdPanelClosed.InvokeEach(panel, arguments);
        panel.ShowAd(placement);
    }

    public void CloseAd()
    {
        if (IsShowingAd) active!.Close(default);
    }
}

/// <summary>A menu for nothing but an ad panel.</summary>
[NameInFiles("AdPanelMenu")]
public class AdMenu : Menu
{
    public AdPanelDisplay AdDisplay = null!;

    public void ShowAd(AdDisplayParameters parameters)
    {
        if (!AdDisplay.ShowAd(parameters)) Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AdDisplay.OnAdPanelClosed += (_, _) => Close();
    }
}

/// <summary>Covers the other menus while an ad plays.</summary>
public class AdIntermissionMenu : Menu
{
    double closeAt = double.PositiveInfinity;

    /// <param name="timeout">Seconds after which it goes in any case; below 0 it waits for the ad.</param>
    /// <returns>Whether a network took the ad.</returns>
    public bool ShowAd(AdShowParameters parameters, float timeout)
    {
        if (timeout >= 0) closeAt = Clock.UnscaledTime + timeout;
        parameters.OnClosed += Close;
        if (AdManager.Instance.ShowAd(parameters).WasSuccessful) return true;
        Close();
        return false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = ClearMenuStack = false;
        HidePreviousMenu = true;
    }

    protected override void Tick()
    {
        base.Tick();
        if (IsStacked && Clock.UnscaledTime >= closeAt) Close();
    }
}
