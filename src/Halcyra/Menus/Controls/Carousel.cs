using System.Globalization;
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Turns the pages of something: a row of dots, of which that of the open page glides to the middle. What a page is only its
/// owner knows.
/// </summary>
[FindsParts]
public class Carousel : Selectable, IMove
{
    public enum CarouselScrollDirection { Horizontal, Vertical }

    /// <summary>Below this many pages from its goal the row stands still.</summary>
    const float Rest = 0.001f;

    public CarouselScrollDirection ScrollDirection;

    /// <summary>The buttons hide at the ends.</summary>
    public bool AutoHideButtons = true;
    public float ButtonFadeSpeed = 15;

    /// <summary>Dots fade in the outer part of each half.</summary>
    public bool FadeNodes = true;
    public float FadeZoneSize = 0.4f;

    /// <summary>The row is as long as this for each of its dots.</summary>
    public float Spacing = 50;
    public float ScrollSpeed = 8;

    /// <summary>The number of the page, and how many there are.</summary>
    public string IndexTextFormat = "{0}/{1}";

    public Sprite? ActiveNodeSprite, InactiveNodeSprite;
    public Button? PreviousButton, NextButton;
    public Label? IndexText;
    public CarouselNode NodeTemplate = null!;

    readonly List<CarouselNode> nodes = [];

    /// <summary>The place in the row that is in the middle now.</summary>
    float scroll;

    public event Action<int>? OnSelectionChanged;

    public IReadOnlyList<CarouselNode> Nodes => nodes;
    public int SelectedNodeIndex { get; private set; }
    public CarouselNode? SelectedNode => SelectedNodeIndex < nodes.Count ? nodes[SelectedNodeIndex] : null;

    /// <summary>How many pages there are. Setting it opens the first one.</summary>
    public int Capacity { get => nodes.Count; set => SetCapacity(value); }

    int Axis => ScrollDirection == CarouselScrollDirection.Horizontal ? 0 : 1;

    public void SetCapacity(int count, int startIndex = 0)
    {
        foreach (var node in nodes) node.Object.Destroy();
        nodes.Clear();
        for (int i = 0; i < count; i++) nodes.Add(CreateNode());
        if (count > 0) SetSelectedNode(Math.Clamp(startIndex, 0, count - 1), force: true);
        else ShowPlace();
        SkipLerping();
    }

    /// <summary>Does nothing for a page that there isn't, and for the open one unless it is forced.</summary>
    public void SetSelectedNode(int index, bool force = false)
    {
        if (index < 0 || index >= nodes.Count || index == SelectedNodeIndex && !force) return;
        if (SelectedNode.OrNull() is { } previous) previous.Image.Sprite = InactiveNodeSprite;
        SelectedNodeIndex = index;
        nodes[index].Image.Sprite = ActiveNodeSprite;
        ShowPlace();
        OnSelectionChanged.InvokeEach(index);
    }

    public void SelectPreviousNode() => SetSelectedNode(SelectedNodeIndex - 1);
    public void SelectNextNode() => SetSelectedNode(SelectedNodeIndex + 1);

    /// <summary>The row is where it is going at once.</summary>
    public void SkipLerping()
    {
        scroll = SelectedNodeIndex;
        PlaceNodes();
    }

    public bool OnMove(Direction direction)
    {
        var (back, on) = Axis == 0 ? (Direction.Left, Direction.Right) : (Direction.Up, Direction.Down);
        if (direction != back && direction != on) return false;
        int former = SelectedNodeIndex;
        if (direction == back) SelectPreviousNode();
        else SelectNextNode();
        return SelectedNodeIndex != former;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        NodeTemplate.Object.IsActive = false;
        PreviousButton.OrNull()?.OnClick.Add(_ => SelectPreviousNode());
        NextButton.OrNull()?.OnClick.Add(_ => SelectNextNode());
    }

    protected override void Tick()
    {
        base.Tick();
        if (nodes.Count == 0 || MathF.Abs(scroll - SelectedNodeIndex) < Rest) return;
        scroll = Maths.Lerp(scroll, SelectedNodeIndex, Math.Min(Clock.UnscaledDelta * ScrollSpeed, 1));
        PlaceNodes();
    }

    CarouselNode CreateNode()
    {
        var node = SceneObject.Instantiate(NodeTemplate, NodeTemplate.Transform.Parent!);
        node.Object.IsActive = true;
        node.Image.Sprite = InactiveNodeSprite;
        node.Button.OnClick.Add(_ => SetSelectedNode(nodes.IndexOf(node)));
        return node;
    }

    void PlaceNodes()
    {
        float step = nodes.Count > 1 ? Spacing * nodes.Count / (nodes.Count - 1) : 0;
        var direction = Axis == 0 ? Vector2.UnitX : -Vector2.UnitY;
        for (int i = 0; i < nodes.Count; i++)
        {
            float place = (i - scroll) * step, fade = FadeNodes ? GetNodeFadeT(place) : 0;
            nodes[i].Get<Rect>()!.AnchoredPosition = place * direction;
            nodes[i].Image.Color = nodes[i].Image.Color.WithAlpha(1 - fade);
            nodes[i].Button.Interactable = fade < 1;
        }
    }

    /// <summary>How far a dot so far from the middle has faded, 0 to 1.</summary>
    float GetNodeFadeT(float place)
    {
        float half = Get<Rect>()!.Size[Axis] / 2, inner = half * (1 - FadeZoneSize);
        return half > inner ? Math.Clamp((MathF.Abs(place) - inner) / (half - inner), 0, 1) : 0;
    }

    void ShowPlace()
    {
        if (IndexText.Exists()) IndexText.Text = nodes.Count == 0 ? "" : string.Format(CultureInfo.InvariantCulture, IndexTextFormat, SelectedNodeIndex + 1, nodes.Count);
        if (!AutoHideButtons) return;
        if (PreviousButton.Exists()) UiEffects.FadeButton(PreviousButton, SelectedNodeIndex > 0, ButtonFadeSpeed);
        if (NextButton.Exists()) UiEffects.FadeButton(NextButton, SelectedNodeIndex < nodes.Count - 1, ButtonFadeSpeed);
    }
}

/// <summary>The dot of one page.</summary>
[FindsParts]
public sealed class CarouselNode : Component
{
    public Image Image = null!;
    public Button Button = null!;
}
