using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows a tree as rows.</summary>
public sealed class HierarchyPanel : Component
{
    public float SpacingPerIndentationLevel = 15;
}

/// <summary>One node of it: the deeper it lies, the further it is moved in.</summary>
[FindsParts]
public sealed class NodeRow : Component
{
    public HorizontalGroup LayoutGroup = null!;
    public Button Button = null!;

    public event Action<NodeRow>? OnClicked;

    public HierarchyPanel Owner { get; set; } = null!;

    public int IndentationLevel
    {
        get;
        set
        {
            field = value;
            LayoutGroup.Padding = LayoutGroup.Padding with { Left = MathF.Round(Owner.SpacingPerIndentationLevel * value) };
        }
    }

    protected override void OnCreate() => Button.OnClick.Add(_ => OnClicked.InvokeEach(this));
}
