using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A message or a question over the other menus. A second one takes the place of the first.</summary>
public class MessageBox : Menu
{
    public enum MessageBoxOptions { None, Ok, YesNo, Cancel }

    /// <summary>Keeps clicks off the menus below. A click on its button goes back.</summary>
    public Rect BlockingPanel = null!;
    public Button? BlockingPanelButton;

    public Rect BoxRoot = null!, ContentRoot = null!, TitleBar = null!, MaxSizeRectangle = null!;
    public Rect? TitleTextBackground;

    /// <summary>Through it the content is seen, and scrolled if it is too long.</summary>
    public LayoutElement ContentWindow = null!;

    public SlidePanel SlidePanel = null!;

    /// <summary>Darkens everything behind the box as it slides in.</summary>
    public Image BackgroundFadeImage = null!;
    public Color BackgroundHiddenColor = Color.Black.WithAlpha(0), BackgroundShowingColor = Color.Black.WithAlpha(0.25f);

    public Label MessageText = null!;

    /// <summary>Every answer is a copy of it.</summary>
    public HcButton ButtonTemplate = null!;

    [Setting] bool closeAfterSelection = true;

    LayoutElement contentLayoutElement = null!;

    /// <summary>Callers add to them once the box is open.</summary>
    public Action? OnOkClicked, OnYesClicked, OnNoClicked, OnCancelClicked;

    /// <summary>The box closes before an answer has its effect, so that this can open the next one.</summary>
    public bool CloseAfterSelection { get => closeAfterSelection; set => closeAfterSelection = value; }

    public Rect ButtonsRoot { get; private set; } = null!;
    public List<HcButton> Buttons { get; } = [];
    public string Text { get => MessageText.Text; set => MessageText.Text = value; }
    public bool ShowTitle { get => TitleBar.Object.IsActive; set => TitleBar.Object.IsActive = value; }
    public bool BlocksMenuInput { get => BlockingPanel.Object.IsActive; set => BlockingPanel.Object.IsActive = value; }
    public Vector2 Size => BoxRoot.Size;

    /// <summary>The box is that wide, and up to that high.</summary>
    public Vector2 MaxSize { get => MaxSizeRectangle.Size; set => MaxSizeRectangle.Size = value; }

    public Vector2 MinSize
    {
        get => new(contentLayoutElement.MinWidth, contentLayoutElement.MinHeight);
        set => (contentLayoutElement.MinWidth, contentLayoutElement.MinHeight) = (value.X, value.Y);
    }

    /// <summary>Opens a box in the main window: none if there can't be one.</summary>
    public static MessageBox? Show() => Show(MenuManager.Instance.GetMainWindow());

    public static MessageBox? Show(string text, MessageBoxOptions options) => Show(null, text, options);

    public static MessageBox? Show(DialogMessage message, MessageBoxOptions options) => Show(message.HeaderText, message.BodyText, options);

    public static MessageBox? Show(string? title, string text, MessageBoxOptions options)
    {
        if (Show().OrNull() is not { } box) return null;
        box.SetOptions(options);
        box.Text = text;
        box.ShowTitle = title is not null;
        if (title is not null) box.SetTitle(title);
        return box;
    }

    public static MessageBox? Show(Window? window)
    {
        if (!window.Exists()) HcDebug.LogWarning("Could not activate the message box because the provided window is null.");
        else if (window.ActivateMenu<MessageBox>(includeInheritance: false).OrNull() is { } box) return box;
        else HcDebug.LogWarning("Could not activate the message box because no message box template was found.");
        return null;
    }

    /// <summary>A box with a content of its own, which then changes title and answers as it likes.</summary>
    public static T? Show<T>(T contentTemplate) where T : MessageBoxPanel => Show(contentTemplate, MenuManager.Instance.GetMainWindow());

    public static T? Show<T>(T contentTemplate, Window? window) where T : MessageBoxPanel => Show(window).OrNull()?.SetContent(contentTemplate);

    protected override void OnCreate()
    {
        base.OnCreate();
        HidePreviousMenu = false;
        BlocksMenuInput = true;
        if (BackButton.Exists()) BackButton.Object.IsActive = SupportsBackButton;
        contentLayoutElement = ContentRoot.Object.GetOrAdd<LayoutElement>();
        ButtonsRoot = ButtonTemplate.Transform.Parent!.Object.Get<Rect>()!;
        ButtonTemplate.Object.IsActive = false;
        SetTitle("Message");
        SetOptions(MessageBoxOptions.Ok);
        BlockingPanelButton.OrNull()?.OnClick.Add(_ => PressBack());
    }

    public T SetContent<T>(T template) where T : MessageBoxPanel
    {
        ClearContent();
        var panel = SceneObject.Instantiate(template, ContentRoot.Transform);
        panel.MessageBox = this;
        return panel;
    }

    public void ClearContent() => ContentRoot.Transform.DestroyChildren();

    /// <summary>Replaces the answers, and forgets what they were to do.</summary>
    public virtual void SetOptions(MessageBoxOptions options)
    {
        DestroyButtons();
        switch (options)
        {
            case MessageBoxOptions.None: break;
            case MessageBoxOptions.YesNo:
                AddButton("Yes", () => OnYesClicked?.Invoke());
                AddButton("No", () => OnNoClicked?.Invoke());
                break;
            case MessageBoxOptions.Cancel: AddButton("Cancel", () => OnCancelClicked?.Invoke()); break;
            default: AddButton("OK", () => OnOkClicked?.Invoke()); break;
        }
    }

    /// <summary>The last one is the safe answer: keys and gamepads begin there.</summary>
    public HcButton AddButton(string text, Action? callback)
    {
        var button = SceneObject.Instantiate(ButtonTemplate, ButtonsRoot.Transform);
        ButtonsRoot.Object.IsActive = button.Object.IsActive = true;
        if (button.Text.Exists()) button.Text.Text = text;
        BindButtonEvent(button, callback);
        foreach (var other in Buttons) other.FocusRank = FocusRank.Normal;
        button.FocusRank = FocusRank.First;
        Buttons.Add(button);
        return button;
    }

    public void DestroyButtons()
    {
        foreach (var button in Buttons) button.Object.Destroy();
        Buttons.Clear();
        ButtonsRoot.Object.IsActive = false;
        UnbindButtonEvents();
    }

    protected virtual void UnbindButtonEvents() => OnOkClicked = OnYesClicked = OnNoClicked = OnCancelClicked = null;

    public void BindButtonEvent(HcButton button, Action? callback) => button.OnClick.Add(_ => FireButtonEvent(callback));

    protected virtual void FireButtonEvent(Action? callback)
    {
        if (closeAfterSelection) Close();
        callback?.Invoke();
    }

    public override void SetTitle(string newTitle)
    {
        base.SetTitle(newTitle);
        if (TitleTextBackground.Exists()) TitleTextBackground.Object.IsActive = !string.IsNullOrEmpty(newTitle);
    }

    protected override void Tick()
    {
        base.Tick();
        FitContent();
        var wanted = Color.Lerp(BackgroundHiddenColor, BackgroundShowingColor, SlidePanel.SlideT);
        if (!wanted.Approximately(BackgroundFadeImage.Color)) BackgroundFadeImage.Color = wanted;
    }

    /// <summary>Title and answers always have their room.</summary>
    void FitContent()
    {
        float others = Size.Y - ContentWindow.Get<Rect>()!.Height;
        ContentWindow.PreferredHeight = Math.Clamp(ContentRoot.Height, 0, Math.Max(MaxSize.Y - others, 0));
    }

    public override void ShowSample()
    {
        Text = "There was a problem with the connection. Make sure that you are online, and try again in a minute or two.";
        SetTitle("That went wrong");
        SetOptions(MessageBoxOptions.YesNo);
    }

    protected override void OnStackedInternal() => View!.OnMenuActivationPending += MakeRoom;
    protected override void OnUnstackedInternal() => View!.OnMenuActivationPending -= MakeRoom;

    /// <summary>Whatever opens next, a box doesn't stay below it.</summary>
    void MakeRoom(Menu next) => Close();
}
