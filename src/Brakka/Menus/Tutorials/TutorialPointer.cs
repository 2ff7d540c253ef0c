using System.Numerics;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// A frame around something on the screen, and a line to it from the guide's box. Over a button it can lay another one, clear
/// as air, which is the one thing beside the box that the player can press. All follow the target wherever it goes.
/// </summary>
public sealed class TutorialPointer
{
    const float DefaultPadding = 5, PulseTime = 1;

    static readonly Vector3 pulseScale = new(1.1f, 1.1f, 1);

    readonly TutorialLayer layer = TutorialLayer.Current;
    readonly int creationFrame = Clock.Frame;
    Vector2 paddingMin = new(DefaultPadding), paddingMax = new(DefaultPadding);

    internal TutorialPointer(Rect origin, Rect target, TutorialLineRenderer lineTemplate, Shape frameTemplate)
    {
        (Origin, Target) = (origin, target);
        LineRenderer = SceneObject.Instantiate(lineTemplate, layer.Transform);
        LineRenderer.Transform.SiblingIndex = 1; // On the plane that keeps clicks off, and below the box.
        LineRenderer.Object.IsActive = false;
        Image = SceneObject.Instantiate(frameTemplate, layer.Transform);
        if ((target.Get<Selectable>().OrNull()?.Face as Shape).OrNull() is { } face) (Image.Corners, Image.Slant) = (face.Corners, face.Slant);
        Update();
    }

    /// <summary>Where the line begins, and what is pointed at.</summary>
    public Rect Origin { get; }
    public Rect Target { get; }

    public TutorialLineRenderer LineRenderer { get; }

    /// <summary>The frame.</summary>
    public Shape Image { get; }

    /// <summary>The button that is pointed at, and the one that lies over it; none where the player can't press it.</summary>
    public Button? Button { get; private set; }
    public Button? OverlayButton { get; private set; }

    /// <summary>Off, only the frame is seen.</summary>
    public bool ShowLine { get; set; } = true;

    /// <summary>The frame, measured from the lower left corner of the layer.</summary>
    internal Area Place { get; private set; }

    /// <summary>How far the frame stands off.</summary>
    public void SetSelectionFramePadding(float padding) => SetSelectionFramePadding(new(padding), new(padding));

    public void SetSelectionFramePadding(Vector2 min, Vector2 max)
    {
        (paddingMin, paddingMax) = (min, max);
        Update();
    }

    /// <param name="callback">Runs instead of the button's own click.</param>
    internal void MakeSelectable(Button button, Action? callback)
    {
        Button = button;
        var overlay = SceneObject.Create("OverlayButton", layer.Transform);
        overlay.Add<Rect>();
        overlay.Add<Image>().Color = Color.Clear;
        OverlayButton = overlay.Add<Button>();
        OverlayButton.OnClick.Add(_ => (callback ?? button.Press)());
        Update();
        layer.Focus(OverlayButton);
        var transform = button.Transform;
        UiManager.StartUiRoutine(UiEffects.Pulsate(PulseTime, float.PositiveInfinity, pulseScale, scale => transform.LocalScale = scale), Origin.Object);
    }

    /// <summary>False when one of its ends is gone.</summary>
    internal bool Update()
    {
        if (!Origin.Exists() || !Target.Exists()) return false;
        var target = layer.PlaceOf(Target);
        Place = new(target.Min - paddingMin, target.Size + paddingMin + paddingMax);
        TutorialLayer.Put(Image.Rect, Place.Min, Place.Max);
        if (OverlayButton.Exists()) TutorialLayer.Put(OverlayButton.Get<Rect>()!, target.Min, target.Max);
        if (ShowLine && Clock.Frame > creationFrame) LineRenderer.Object.IsActive = true; // By now the box has its size.
        if (LineRenderer.Object.IsActive) LineRenderer.Draw(layer.PlaceOf(Origin), Place);
        return true;
    }

    public void StopPulsate()
    {
        if (!Button.Exists()) return;
        if (Origin.Exists()) UiManager.StopUiRoutines(Origin.Object);
        Button.Transform.LocalScale = Vector3.One;
    }

    public void Destroy()
    {
        StopPulsate();
        if (LineRenderer.Exists()) LineRenderer.Object.Destroy();
        if (Image.Exists()) Image.Object.Destroy();
        if (OverlayButton.Exists()) OverlayButton.Object.Destroy();
    }
}
