using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A title that opens what is written below it. Of those in one list, one is open at a time.</summary>
[FindsParts]
public class ExpandableBox : Component
{
    public Button ToggleButton = null!;

    /// <summary>Its height changes with its box.</summary>
    public Rect Description = null!;

    /// <summary>The text in it, which says how high it gets.</summary>
    public Label DescriptionText = null!;

    /// <summary>How much of the way it opens in a second.</summary>
    public float ExpandSpeed = 15;

    LayoutElement layout = null!;

    public bool IsExpanded { get; set; }

    public event Action<ExpandableBox>? OnToggled;

    protected override void OnCreate()
    {
        layout = Description.Object.GetOrAdd<LayoutElement>();
        layout.PreferredHeight = layout.MinHeight = 0;
        ToggleButton.OnClick.Add(_ => Toggle());
    }

    protected override void Tick()
    {
        float wanted = IsExpanded ? DescriptionText.PreferredHeight : 0, missing = wanted - layout.PreferredHeight;
        if (missing == 0) return;
        layout.PreferredHeight = layout.MinHeight = Math.Abs(missing) < 0.5f ? wanted : layout.PreferredHeight + missing * Math.Min(1, Clock.UnscaledDelta * ExpandSpeed);
    }

    void Toggle()
    {
        IsExpanded = !IsExpanded;
        OnToggled.InvokeEach(this);
    }
}
