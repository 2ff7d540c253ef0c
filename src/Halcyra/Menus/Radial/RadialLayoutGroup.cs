using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The arc that panels share.</summary>
public sealed class RadialExpandSettings
{
    /// <summary>Its middle; up by itself.</summary>
    public Vector3 Axis = Vector3.UnitY;

    /// <summary>Degrees: how wide it is, and how far it is turned clockwise.</summary>
    public float MaxAngle = 360, AngleOffset;
    public RadialLayoutGroup.ExpandDistanceMethod DistanceMethod = RadialLayoutGroup.ExpandDistanceMethod.Inline;
    public float Distance = 50;
}

public sealed class RadialAnimationSettings
{
    public float AnimationDuration = 0.5f;
    public Curve AnimationCurve = Curve.EaseInOut(0, 0, 1, 1);
    public TimeSpace TimeSpace = TimeSpace.Unscaled;
    public Vector3 StartScale = Vector3.Zero, EndScale = Vector3.One;

    /// <summary>One panel after another, each in so many seconds.</summary>
    public bool ExpandGradually = true;
    public float PanelAnimationDuration = 0.25f;
}

/// <summary>Puts panels around a middle, from which they come and to which they go.</summary>
[FindsParts]
public class RadialLayoutGroup : Component
{
    /// <summary>A fixed distance, within the rectangle, or on its edge.</summary>
    public enum ExpandDistanceMethod { Manual, Inline, Outline }

    public readonly record struct Panel(Rect Transform, Vector3 Direction, Vector3 EndPosition);

    public Rect PanelRoot = null!;
    public RadialExpandSettings ExpandSettings = new();
    public RadialAnimationSettings AnimationSettings = new();
    public bool Expand = true;

    /// <summary>They face outwards.</summary>
    public bool RotatePanels = true;

    readonly List<Panel> panels = [];
    bool wasExpanded;

    /// <summary>How far the panels are out, 0 to 1.</summary>
    float animationT;

    public event Action<bool>? OnExpandChanged;
    public event Action? OnAnimationStarted, OnAnimationEnded;

    public Rect RectTransform => Get<Rect>()!;
    public IReadOnlyList<Panel> Panels => panels;
    public bool IsAnimating { get; private set; }

    protected override void OnStart() => InvalidatePanels();

    /// <summary>Looks again which panels there are. For those who add, hide or remove some.</summary>
    public void InvalidatePanels()
    {
        panels.Clear();
        var shown = PanelRoot.Transform.Children.Where(child => child.Object.IsActive && child.Object.Get<LayoutElement>().OrNull() is not { IgnoresLayout: true })
            .Select(child => child.Object.Get<Rect>()).OfType<Rect>().ToList();
        for (int i = 0; i < shown.Count; i++) panels.Add(Place(shown[i], ExpandSettings.MaxAngle * ((i + 0.5f) / shown.Count - 0.5f)));
        animationT = Expand ? 0 : 1;
        Begin();
        UpdateAnimationFrame();
    }

    Panel Place(Rect panel, float angle)
    {
        var direction = GetExpandDirection(angle);
        if (RotatePanels) panel.Transform.LocalAngles = new(0, 0, -float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Y)));
        return new(panel, direction, direction * GetExpandDistance(panel.Size));
    }

    /// <summary>Clockwise from the axis.</summary>
    protected virtual Vector3 GetExpandDirection(float angle)
    {
        var axis = ExpandSettings.Axis.Length() > 1 ? Vector3.Normalize(ExpandSettings.Axis) : ExpandSettings.Axis;
        return Vector3.Transform(axis, Maths.Rotation(0, 0, -ExpandSettings.AngleOffset - angle));
    }

    Vector3 GetExpandDistance(Vector2 panelSize)
    {
        var extents = RectTransform.GetMaxExtents();
        return ExpandSettings.DistanceMethod switch
        {
            ExpandDistanceMethod.Manual => new(ExpandSettings.Distance, ExpandSettings.Distance, 0),
            ExpandDistanceMethod.Inline => new(extents.Y - panelSize.Y, extents.Y - panelSize.Y, 0),
            _ => new(extents, 0),
        };
    }

    protected override void Tick()
    {
        if (Expand != wasExpanded) Begin();
        if (!IsAnimating) return;
        animationT = Maths.MoveTowards(animationT, Expand ? 1 : 0, TimeTools.GetDeltaTime(AnimationSettings.TimeSpace) / Math.Max(AnimationSettings.AnimationDuration, 0.001f));
        UpdateAnimationFrame();
        if (animationT == (Expand ? 1 : 0)) End();
    }

    /// <summary>Turned round halfway, it is still the same animation.</summary>
    void Begin()
    {
        wasExpanded = Expand;
        if (!IsAnimating)
        {
            IsAnimating = true;
            OnAnimationStarted.InvokeEach();
        }
        OnExpandChanged.InvokeEach(Expand);
    }

    void End()
    {
        IsAnimating = false;
        OnAnimationEnded.InvokeEach();
    }

    public void FinishAnimation()
    {
        if (!IsAnimating) return;
        animationT = Expand ? 1 : 0;
        UpdateAnimationFrame();
        End();
    }

    /// <summary>The first panel starts at 0, and the last one ends at 1.</summary>
    void UpdateAnimationFrame()
    {
        var settings = AnimationSettings;
        float length = settings.ExpandGradually && panels.Count > 1 ? Math.Clamp(settings.PanelAnimationDuration / settings.AnimationDuration, 0.001f, 1) : 1;
        for (int i = 0; i < panels.Count; i++)
        {
            float start = length < 1 ? (1 - length) * i / (panels.Count - 1) : 0;
            UpdatePanelAnimation(panels[i], Math.Clamp((animationT - start) / length, 0, 1));
        }
    }

    protected virtual void UpdatePanelAnimation(Panel panel, float progress)
    {
        if (!panel.Transform.Exists()) return;
        float share = AnimationSettings.AnimationCurve[progress];
        panel.Transform.Transform.LocalPosition = panel.EndPosition * share;
        panel.Transform.Transform.LocalScale = Vector3.Lerp(AnimationSettings.StartScale, AnimationSettings.EndScale, share);
    }
}
