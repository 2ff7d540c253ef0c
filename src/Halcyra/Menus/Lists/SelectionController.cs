namespace Halcyra.Menus;

/// <summary>What can be the chosen one of a list.</summary>
public interface ISelectable<T>
{
    /// <summary>Asks its list for the selection, or gives it up.</summary>
    void Select();
    void Deselect();

    /// <summary>It has just got or lost the selection.</summary>
    void OnSelected();
    void OnDeselected();
}

/// <summary>Holds the one panel that is chosen in a list, or in several that share it.</summary>
public class SelectionController<TPanel> where TPanel : Component, ISelectable<TPanel>
{
    public event Action<TPanel>? OnPanelSelected;
    public event Action<TPanel>? OnPanelDeselected;

    public TPanel? SelectedPanel { get; private set; }

    /// <summary>On its way from one list to another: it keeps the selection when it leaves the first.</summary>
    public TPanel? SwappingPanel { get; set; }

    public void SelectPanel(TPanel panel, bool allowReselecting = false)
    {
        if (panel == SelectedPanel && !allowReselecting) return;
        DeselectPanel();
        SelectedPanel = panel;
        SelectInternal(panel);
    }

    public void DeselectPanel()
    {
        var panel = SelectedPanel;
        SelectedPanel = null;
        if ((object?)panel is not null) DeselectInternal(panel);
    }

    protected virtual void SelectInternal(TPanel panel)
    {
        panel.OnSelected();
        OnPanelSelected.InvokeEach(panel);
    }

    protected virtual void DeselectInternal(TPanel panel)
    {
        panel.OnDeselected();
        OnPanelDeselected.InvokeEach(panel);
    }

    /// <summary>A list has let a panel go.</summary>
    public virtual void OnPanelRemoved(TPanel panel)
    {
        if (panel == SelectedPanel && panel != SwappingPanel) DeselectPanel();
    }
}
