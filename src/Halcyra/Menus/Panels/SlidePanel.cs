using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>How a panel moves, over a time of 1.</summary>
public sealed class SlidePanelCurves
{
    public Curve MoveInCurve = new(new Curve.Key(0, 0, 0, 3), new Curve.Key(1, 1));
    public Curve MoveOutCurve = new(new Curve.Key(0, 1, 0, -3), new Curve.Key(1, 0));
}

/// <summary>Curves that several panels share.</summary>
public sealed class SlidePanelCurvePreset : DataAsset
{
    public SlidePanelCurves Curves = new();
}

/// <summary>
/// Slides its object in and out, in real time. Where to is worked out from the object's own place: one that is held at its
/// right side leaves to the right. Hidden or on its way out it can't be clicked.
/// </summary>
public class SlidePanel : Component
{
    public enum SlideStartState { None, Hidden, Visible }

    const float SameProgress = 0.001f;

    /// <summary>What moves, if not the object itself.</summary>
    public Rect? Root;

    public bool AutoConfigShowPosition = true, AutoConfigHidePosition = true;
    public Vector2 ShowPosition, HidePosition;

    /// <summary>How much further it goes than to the edge.</summary>
    public float HideOffset = 20;

    public SlidePanelCurves Curves = new();
    public SlidePanelCurvePreset? CurvePreset;

    /// <summary>Slides a second; the way out can have a speed of its own.</summary>
    public float SlideSpeed = 3;
    public float? SlideOutSpeed;

    public SlideStartState StartState;

    /// <summary>It fades as it slides.</summary>
    public bool Fade;

    /// <summary>Switch the object off when it is hidden.</summary>
    public bool Toggle;

    readonly OneTimeDelegate initDelegate;
    Image blockingPlane = null!;
    CanvasGroup canvasGroup = null!;
    bool show, hasCachedComponents;

    /// <summary>Where it has put its object, and how large that was. Anything else, and somebody has given it another place.</summary>
    (Vector2 Position, Vector2 Size) seen;

    public event Action<bool>? OnShowChanged;
    public event Action? OnShowFinished;
    public event Action? OnHideFinished;

    public SlidePanel() => initDelegate = new(InitializeInternal);

    public Rect RectTransform => Root.OrNull() ?? Get<Rect>()!;
    public bool IsAnimating { get; protected set; }

    /// <summary>0 hidden, 1 shown.</summary>
    public float SlideT { get; private set; }

    /// <summary>The direction in which it leaves, along each axis.</summary>
    protected Vector2 MovementSign { get; private set; }

    public bool Show { get => show; set => SetShow(value); }

    protected override void OnCreate() => CacheComponents();
    protected override void OnStart() => EnsureInitialized();

    public void EnsureInitialized() => initDelegate.Invoke();

    void CacheComponents()
    {
        if (hasCachedComponents) return;
        hasCachedComponents = true;
        canvasGroup = RectTransform.Object.GetOrAdd<CanvasGroup>();
        CreatePlane();
    }

    protected virtual void CreatePlane() => blockingPlane = CreateBlockingPlane(RectTransform);

    /// <summary>An invisible plane over a rectangle, which catches the pointer.</summary>
    public static Image CreateBlockingPlane(Rect rect)
    {
        var plane = SceneObject.Create("BlockingPlane", rect.Transform);
        plane.Add<Rect>().FullStretch();
        plane.Add<LayoutElement>().IgnoresLayout = true;
        var image = plane.Add<Image>();
        image.Color = Color.Clear;
        return image;
    }

    protected virtual void InitializeInternal()
    {
        CacheComponents();
        ConfigurePositions();
        bool wanted = show;
        if (StartState != SlideStartState.None)
        {
            SetShow(StartState == SlideStartState.Visible);
            SkipAnimation(forceFireAnimationFinished: true);
        }
        SetShow(wanted);
        UpdateBlockingPlane();
    }

    void ConfigurePositions()
    {
        var rect = RectTransform;
        seen = (rect.AnchoredPosition, rect.Size);
        if (AutoConfigShowPosition) ShowPosition = rect.AnchoredPosition;
        if (AutoConfigHidePosition)
        {
            MovementSign = new(SideOf(rect.Pivot.X), SideOf(rect.Pivot.Y));
            HidePosition = ShowPosition + (rect.Size + Vector2.Abs(rect.AnchoredPosition) + new Vector2(HideOffset)) * MovementSign;
        }
        OnPositionsConfigured();

        static float SideOf(float pivot) => Math.Abs(pivot - 0.5f) < SameProgress ? 0 : MathF.Sign(pivot - 0.5f);
    }

    protected virtual void OnPositionsConfigured() { }

    /// <summary>The screen was turned, for example: it leaves from its new place.</summary>
    void FollowObject()
    {
        var rect = RectTransform;
        if (seen == (rect.AnchoredPosition, rect.Size)) return;
        if (seen.Position == rect.AnchoredPosition) rect.AnchoredPosition = ShowPosition; // Only its size has changed.
        ConfigurePositions();
        UpdatePosition();
    }

    public void SetShow(bool newShow)
    {
        if (newShow == show) return;
        EnsureInitialized();
        show = newShow;
        OnShowChangedInternal();
    }

    protected virtual void OnShowChangedInternal()
    {
        RectTransform.Object.IsActive = true;
        IsAnimating = true;
        UpdateBlockingPlane();
        OnShowChanged.InvokeEach(show);
    }

    protected override void Tick()
    {
        FollowObject();
        if (IsAnimating) UpdateLerp();
    }

    protected float Step => Clock.UnscaledDelta * (show ? SlideSpeed : SlideOutSpeed ?? SlideSpeed);
    protected float DesiredSlideT => show ? 1 : 0;

    protected virtual void UpdateLerp()
    {
        if (Math.Abs(SlideT - DesiredSlideT) < SameProgress) Finish();
        else
        {
            SlideT = Maths.MoveTowards(SlideT, DesiredSlideT, Step);
            UpdatePosition();
        }
    }

    protected virtual void UpdatePosition()
    {
        RectTransform.AnchoredPosition = seen.Position = HidePosition + (ShowPosition - HidePosition) * GetMoveT(SlideT);
        if (Fade) canvasGroup.Alpha = SlideT;
    }

    /// <summary>How far it has come from its hidden place, by the curve of the present direction. It may go beyond 1.</summary>
    protected float GetMoveT(float slideT)
    {
        var curves = CurvePreset.OrNull()?.Curves ?? Curves;
        return show ? curves.MoveInCurve[slideT] : curves.MoveOutCurve[Math.Clamp(1 - slideT, 0, 1)];
    }

    /// <summary>Jumps to the end of the slide.</summary>
    public virtual void SkipAnimation(bool forceFireAnimationFinished = false)
    {
        FollowObject();
        SlideT = DesiredSlideT;
        UpdatePosition();
        if (IsAnimating || forceFireAnimationFinished) Finish();
    }

    protected void Finish()
    {
        IsAnimating = false;
        if (show) OnShowFinishedInternal();
        else OnHideFinishedInternal();
    }

    protected virtual void OnShowFinishedInternal() => OnShowFinished.InvokeEach();

    protected virtual void OnHideFinishedInternal()
    {
        if (Toggle) RectTransform.Object.IsActive = false;
        OnHideFinished.InvokeEach();
    }

    protected virtual void UpdateBlockingPlane() => blockingPlane.TakesHits = !show;
}
