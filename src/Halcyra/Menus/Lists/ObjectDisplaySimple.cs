using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows a thing so many times: stars, hearts, places in a row. What isn't seen waits to be shown again.</summary>
[FindsParts]
public class ObjectDisplaySimple<TPanel> : Component where TPanel : Component
{
    public TPanel PanelTemplate = null!;

    /// <summary>Where the copies are put; its own object if none is named.</summary>
    public Transform? PanelRoot;

    [Setting] int panelCount;
    readonly List<TPanel> panels = [];

    public Rect RectTransform => Get<Rect>()!;

    /// <summary>All copies, of which the first <see cref="PanelCount"/> are seen.</summary>
    public IReadOnlyList<TPanel> Panels => panels;

    public int PanelCount { get => panelCount; set => SetPanelCount(value); }

    public void SetPanelCount(int newPanelCount)
    {
        panelCount = Math.Max(newPanelCount, 0);
        while (panels.Count < panelCount) panels.Add(CreatePanel());
        for (int i = 0; i < panels.Count; i++) panels[i].Object.IsActive = i < panelCount;
        UpdateUi();
    }

    /// <summary>Shows one more.</summary>
    public TPanel AddPanel()
    {
        PanelCount++;
        return panels[PanelCount - 1];
    }

    public void RemovePanels() => PanelCount = 0;

    /// <summary>Destroys those that aren't seen.</summary>
    public void TrimCache()
    {
        if (panels.Count <= panelCount) return;
        for (int i = panels.Count - 1; i >= panelCount; i--) panels[i].Object.Destroy();
        panels.RemoveRange(panelCount, panels.Count - panelCount);
    }

    protected override void OnCreate()
    {
        if (!PanelTemplate.IsAsset()) PanelTemplate.Object.IsActive = false;
    }

    protected override void OnStart() => SetPanelCount(panelCount);

    protected virtual TPanel CreatePanel() => SceneObject.Instantiate(PanelTemplate, PanelRoot.OrNull() ?? Transform);

    /// <summary>Draws the copies; runs whenever their number is set.</summary>
    protected virtual void UpdateUi() { }
}
