/*
 * Turns a touch into a pull along two axes. The stick receives the pointer events, places the
 * field and hands the pointer on; the field moves the knob and works out the input. LateTick then
 * copies the field's state into the stick, where the registered axes read it. After release the
 * field's own Tick brings the knob back and, with AutoHide, hides the field.
 */
using System.Numerics;
using Halcyra.Controls;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Where a finger steers. Its field, with the knob, appears below the finger or waits in the middle. The controls know its two
/// axes by their names.
/// </summary>
[FindsParts]
public class VirtualAnalogStick : Component, IUiInputComponent, IPointerDown, IPointerUp, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The field stays in the middle, or jumps to where the touch begins.</summary>
    public enum PositioningMode { Static, Adaptive }

    public sealed class InputRegistrationSettings
    {
        public bool RegisterAxes = true;
        public string HorizontalAxisId = "Horizontal", VerticalAxisId = "Vertical";
    }

    public VirtualAnalogStickField StickField = null!;

    /// <summary>The field goes some seconds after it was let go.</summary>
    public bool AutoHide = true;
    public float StickStayTime = 1;
    public bool ShowOnStart = true;
    public float StickFadeSpeed = 20, StickReturnSpeed = 20;
    public PositioningMode Mode = PositioningMode.Adaptive;

    /// <summary>The part of the field's half width that the knob keeps free.</summary>
    public float StickMargin = 0.45f;

    /// <summary>Less than this along an axis doesn't count.</summary>
    public float StickDeadzone = 0.05f;
    public Curve SensitivityCurve = Curve.Linear(0, 0, 1, 1);
    public InputRegistrationSettings RegistrationSettings = new();

    bool wasDown;

    public Rect RectTransform => Get<Rect>()!;

    /// <summary>-1 to 1 along both axes.</summary>
    public Vector2 Input { get; private set; }
    public bool IsDown { get; private set; }
    public bool IsDownFrame { get; private set; }
    public bool IsUpFrame { get; private set; }

    public string GetName() => Name;
    public float GetValue() => 0;

    protected override void OnCreate()
    {
        if (!Get<Image>().Exists()) Object.Add<Image>().Color = Color.Clear;
        // The field takes its margin, dead zone, curve and speeds from Owner, so this has to be
        // set before the field's OnStart or Tick.
        StickField.Owner = this;
        if (RegistrationSettings.RegisterAxes) RegisterAxes();
    }

    public void RegisterAxes()
    {
        Register(RegistrationSettings.HorizontalAxisId, () => Input.X);
        Register(RegistrationSettings.VerticalAxisId, () => Input.Y);

        // An empty id leaves its axis out. The delegate reads Input at each call, so it gives the
        // value of the last UpdateInput.
        void Register(string id, Func<float> getValue)
        {
            if (id != "") InputManager.Instance.UiInputProcessor.AddComponent(new UiSplitBehaviour(this, id, getValue));
        }
    }

    /// <summary>Its axes are read in the next frame.</summary>
    protected override void LateTick() => UpdateInput();

    /// <summary>
    /// The two frame flags come from comparing with the previous call and last until the next one.
    /// A second call in the same frame would therefore clear them early.
    /// </summary>
    public void UpdateInput()
    {
        Input = StickField.Input;
        IsDown = StickField.IsDragging;
        (IsDownFrame, IsUpFrame) = (IsDown && !wasDown, !IsDown && wasDown);
        wasDown = IsDown;
    }

    /// <summary>
    /// The order matters: the field is centred, moved below the finger, and only then is the pull
    /// measured from its new middle.
    /// </summary>
    public void OnPointerDown(PointerEvent? pointer)
    {
        ResetFieldPosition();
        if (Mode == PositioningMode.Adaptive) SetFieldPosition(pointer);
        StickField.Hold();
        StickField.SetStickPosition(pointer);
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        // Lets the knob follow small movements too, without a distance to cross first.
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnBeginDrag(PointerEvent? pointer) => StickField.SetStickPosition(pointer);
    public void OnDrag(PointerEvent? pointer) => StickField.SetStickPosition(pointer);
    public void OnEndDrag(PointerEvent? pointer) => StickField.SetStickPosition(pointer);
    public void OnPointerUp(PointerEvent? pointer) => StickField.Release();

    protected virtual void SetFieldPosition(PointerEvent? pointer)
    {
        // The point is measured from the field, so it is an offset from the middle only because
        // ResetFieldPosition ran before. If it can't be found, the field stays centred.
        if (pointer is null || !StickField.RectTransform.FromScreen(pointer.PressPosition, pointer.PressCamera, out var point)) return;
        var reach = RectTransform.Size / 2;
        // Keeps the field's middle inside the stick's area: with a size of 400 by 200, a touch at
        // (250, 30) puts it at (200, 30).
        StickField.RectTransform.AnchoredPosition = Vector2.Clamp(point, -reach, reach);
    }

    public void ResetFieldPosition()
    {
        var field = StickField.RectTransform;
        field.AnchorMin = field.AnchorMax = field.Pivot = new(0.5f);
        field.AnchoredPosition = default;
    }

    /// <summary>
    /// Release alone leaves the last pull in place, as the knob returns only over later ticks.
    /// ResetStick zeroes it at once, and UpdateInput brings that zero to the axes.
    /// </summary>
    protected override void OnDeactivated()
    {
        if (!StickField.Exists() || !StickField.IsDragging) return;
        StickField.Release();
        StickField.ResetStick();
        UpdateInput();
    }
}

/// <summary>The round ground of the stick, in which the knob follows the finger.</summary>
[FindsParts]
public class VirtualAnalogStickField : Component
{
    const float SmallestFade = 0.001f;

    /// <summary>The knob.</summary>
    public Rect Stick = null!;

    double? releaseTime;

    public VirtualAnalogStick Owner { get; internal set; } = null!;
    public Rect RectTransform => Get<Rect>()!;
    public CanvasGroup CanvasGroup => Object.GetOrAdd<CanvasGroup>();

    /// <summary>How far the knob is pulled, and what that counts.</summary>
    public Vector2 RawInput { get; private set; }
    public Vector2 Input { get; private set; }

    public bool IsDragging { get; private set; }
    public bool IsVisible { get; private set; }

    /// <summary>
    /// Clearing releaseTime cancels a pending hide, so a new touch during the stay time keeps the
    /// field.
    /// </summary>
    public void SetVisible(bool visible, bool skipFading = false)
    {
        (IsVisible, releaseTime) = (visible, null);
        if (skipFading) CanvasGroup.Alpha = visible ? 1 : 0;
    }

    internal void Hold()
    {
        IsDragging = true;
        SetVisible(true);
    }

    internal void Release() => (IsDragging, releaseTime) = (false, Clock.UnscaledTime);

    public void ResetStick()
    {
        Stick.AnchorMin = Stick.AnchorMax = new(0.5f);
        SetStickPosition(default(Vector2));
    }

    public void SetStickPosition(PointerEvent? pointer)
    {
        // No pointer centres the knob; a pointer that can't be placed on the field leaves it where
        // it is.
        if (pointer is null) SetStickPosition(default(Vector2));
        else if (RectTransform.FromScreen(pointer.Position, pointer.PressCamera, out var point)) SetStickPosition(point);
    }

    /// <summary>A point from the middle of the field.</summary>
    public void SetStickPosition(Vector2 position)
    {
        // A field 200 wide with margin 0.45 gives a reach of 55. A finger at 110 to the right is
        // cut to share 1, with the knob at 55.
        float distance = position.Length(), reach = RectTransform.Width / 2 * (1 - Owner.StickMargin);
        // The middle has no direction, and dividing by its zero length would give NaN.
        var direction = distance > 0 ? position / distance : default;
        float share = reach > 0 ? Math.Min(distance / reach, 1) : 0;
        Stick.AnchoredPosition = direction * share * Math.Max(reach, 0);
        RawInput = direction * share;
        // The curve bends the strength of the pull, not its direction.
        var input = direction * Owner.SensitivityCurve[share];
        // The dead zone tests each axis before the curve. At (27.5, 2) with reach 55 the raw pull
        // is (0.5, 0.036), so Y counts as 0 while X stays.
        Input = new(MathF.Abs(RawInput.X) < Owner.StickDeadzone ? 0 : input.X, MathF.Abs(RawInput.Y) < Owner.StickDeadzone ? 0 : input.Y);
    }

    protected override void OnCreate() => CanvasGroup.Alpha = 0;

    protected override void OnStart()
    {
        ResetStick();
        SetVisible(Owner.ShowOnStart);
    }

    protected override void Tick()
    {
        float alpha = CanvasGroup.Alpha, goal = IsVisible ? 1 : 0;
        if (MathF.Abs(goal - alpha) >= SmallestFade) CanvasGroup.Alpha = Maths.Lerp(alpha, goal, Owner.StickFadeSpeed * Clock.UnscaledDelta);
        // Going through SetStickPosition lets Input fade with the knob. At speed 20 a frame of 0.1
        // seconds would give 2 and throw the knob past the middle, hence the limit of 1.
        if (!IsDragging) SetStickPosition(Vector2.Lerp(Stick.AnchoredPosition, default, Math.Min(Owner.StickReturnSpeed * Clock.UnscaledDelta, 1)));
        // Comparing with a null releaseTime is false, so the field doesn't hide while held or
        // before the first release.
        if (Owner.AutoHide && Clock.UnscaledTime - releaseTime >= Owner.StickStayTime) SetVisible(false);
    }
}
