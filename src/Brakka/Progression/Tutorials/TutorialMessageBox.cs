using System.Numerics;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Progression;

public enum TutorialMessageBoxOptions { None = 0, Ok = 1, YesNo = 2, Cancel = 3 }

/// <summary>What the guide says, with the player's answers. It lies over everything else.</summary>
[FindsParts]
public sealed class TutorialMessageBox : Component
{
    public Rect RaycastBlockingPanel = null!, ContentRoot = null!;
    public Rect? MaxSizeRectangle;
    public Label TitleText = null!, MessageText = null!;

    /// <summary>Every answer is a copy of it.</summary>
    public HcButton ButtonTemplate = null!;

    readonly List<HcButton> buttons = [];

    public event Action? OnYesClicked, OnNoClicked, OnOkClicked, OnCancelClicked, OnButtonClicked, OnClosed;

    public IReadOnlyList<HcButton> Buttons => buttons;

    /// <summary>Where it glides to.</summary>
    public Vector3 TargetPosition { get; set; }

    /// <summary>Any answer closes the box before it has its effect.</summary>
    public bool CloseAfterSelection { get; set; }

    /// <summary>The player can use nothing but the box, and what it points at.</summary>
    public bool BlockInput { get => RaycastBlockingPanel.Object.IsActive; set => RaycastBlockingPanel.Object.IsActive = value; }

    public void SetContent(string title, string message) => (TitleText.Text, MessageText.Text) = (title, message);

    public void ConfigureRectTransform(Vector2 anchor, Vector2 pivot, float maxWidth) { }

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
        var button = SceneObject.Instantiate(ButtonTemplate, ButtonTemplate.Transform.Parent);
        button.Text!.Text = text;
        button.OnClick.Add(_ => FireButtonEvent(callback));
        button.Object.IsActive = true;
        buttons.Add(button);
        return button;
    }

    public void RemoveButtons()
    {
        foreach (var button in buttons) button.Object.Destroy();
        buttons.Clear();
        OnYesClicked = OnNoClicked = OnOkClicked = OnCancelClicked = null;
    }

    public void Close() => Object.Destroy();

    void FireButtonEvent(Action? callback)
    {
        if (CloseAfterSelection) Close();
        callback?.Invoke();
        OnButtonClicked?.Invoke();
    }

    protected override void OnRemoved() => OnClosed?.Invoke();
}
