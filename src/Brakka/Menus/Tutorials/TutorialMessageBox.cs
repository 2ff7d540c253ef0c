using System.Numerics;
using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

public enum TutorialMessageBoxOptions { None = 0, Ok = 1, YesNo = 2, Cancel = 3 }

/// <summary>What the guide says, with the player's answers. It lies over everything else, and glides from place to place.</summary>
[FindsParts]
public sealed class TutorialMessageBox : Component
{
    /// <summary>The part of the way to its place that it makes in a second.</summary>
    const float MovementSpeed = 10;

    /// <summary>How far below the screen it begins.</summary>
    const float StartDepth = 2000;

    public Rect RaycastBlockingPanel = null!, ContentRoot = null!;
    public Label TitleText = null!, MessageText = null!;

    /// <summary>The answer that leads on, and the others. Every answer is a copy of one of them.</summary>
    public HcButton ButtonTemplate = null!, OtherButtonTemplate = null!;

    readonly List<HcButton> buttons = [];
    TutorialLayer layer = null!;

    /// <summary>What the answers do. New ones forget this.</summary>
    public event Action? OnYesClicked, OnNoClicked, OnOkClicked, OnCancelClicked;

    /// <summary>Any answer, after its own event. A new message forgets this.</summary>
    public event Action? OnButtonClicked;

    public event Action? OnClosed;

    public IReadOnlyList<HcButton> Buttons => buttons;
    public Rect RectTransform => Get<Rect>()!;

    /// <summary>Where it glides to, unless it would cover there what it points at.</summary>
    public Vector2 TargetPosition { get; set; }

    /// <summary>Any answer closes the box before it has its effect.</summary>
    public bool CloseAfterSelection { get; set; }

    /// <summary>The player can use nothing but the box, and what it points at. Off, he can drive.</summary>
    public bool BlockInput { get => RaycastBlockingPanel.Object.IsActive; set => RaycastBlockingPanel.Object.IsActive = value; }

    protected override void OnCreate()
    {
        layer = TutorialLayer.Current;
        ButtonTemplate.Object.IsActive = OtherButtonTemplate.Object.IsActive = false;
        RaycastBlockingPanel.Transform.SetParent(layer.Transform);
        RaycastBlockingPanel.Transform.SiblingIndex = 0;
        Transform.SetParent(layer.Transform);
        Transform.SiblingIndex = int.MaxValue;
        RectTransform.AnchoredPosition = new(0, -StartDepth);
        SetOptions(TutorialMessageBoxOptions.Ok);
    }

    public void SetContent(string title, string message)
    {
        (TitleText.Text, MessageText.Text) = (title, message);
        OnButtonClicked = null;
    }

    /// <summary>Its middle stays where it is on the screen: the box glides to its new place from there.</summary>
    public void ConfigureRectTransform(Vector2 anchor, Vector2 pivot, float maxWidth)
    {
        var rect = RectTransform;
        var before = layer.PlaceOf(rect).Middle;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (anchor, anchor, pivot);
        rect.Width = Math.Min(maxWidth, layer.Rect.Width - 2 * TutorialBoxPlace.Margin);
        rect.AnchoredPosition += before - layer.PlaceOf(rect).Middle;
    }

    protected override void Tick()
    {
        var rect = RectTransform;
        var wanted = TutorialBoxPlace.Find(layer, rect, TargetPosition, TutorialManager.Pointers);
        var way = wanted - rect.AnchoredPosition;
        if (way.LengthSquared() > 0.01f) rect.AnchoredPosition += way * Math.Min(Clock.UnscaledDelta * MovementSpeed, 1);
    }

    /// <summary>Replaces the answers, and forgets what they were to do.</summary>
    public void SetOptions(TutorialMessageBoxOptions options)
    {
        RemoveButtons();
        switch (options)
        {
            case TutorialMessageBoxOptions.Ok: AddButton("Next", () => OnOkClicked?.Invoke()); break;
            case TutorialMessageBoxOptions.YesNo:
                AddButton("Yes", () => OnYesClicked?.Invoke());
                AddButton("No", () => OnNoClicked?.Invoke());
                break;
            case TutorialMessageBoxOptions.Cancel: AddButton("Cancel", () => OnCancelClicked?.Invoke()); break;
        }
    }

    public HcButton AddButton(string text, Action? callback)
    {
        var template = buttons.Count == 0 ? ButtonTemplate : OtherButtonTemplate;
        var button = SceneObject.Instantiate(template, template.Transform.Parent);
        button.Text!.Text = text;
        button.OnClick.Add(_ => FireButtonEvent(callback));
        button.Object.IsActive = button.Transform.Parent!.Object.IsActive = true;
        buttons.Add(button);
        if (buttons.Count == 1) layer.Focus(button);
        return button;
    }

    public void RemoveButtons()
    {
        foreach (var button in buttons) button.Object.Destroy();
        buttons.Clear();
        ButtonTemplate.Transform.Parent!.Object.IsActive = false;
        OnYesClicked = OnNoClicked = OnOkClicked = OnCancelClicked = null;
    }

    /// <summary>Draws the eye to the answer that leads on.</summary>
    public void PulsateButton() => UiEffects.Pulsate(buttons[0].Face!, timePerWave: 1, float.PositiveInfinity, new(1.1f, 1.1f, 1));

    public void Close() => Object.Destroy();

    /// <summary>What listens to any answer is asked first: the answer may bring the next step, whose listeners it isn't for.</summary>
    void FireButtonEvent(Action? callback)
    {
        var listeners = OnButtonClicked;
        if (CloseAfterSelection) Close();
        callback.SafeInvoke();
        listeners.SafeInvoke();
    }

    protected override void OnRemoved()
    {
        RaycastBlockingPanel.OrNull()?.Object.Destroy();
        OnClosed.InvokeEach();
    }
}
