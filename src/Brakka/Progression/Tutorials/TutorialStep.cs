using System.Numerics;
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>
/// One thing that the guide says or shows, as soon as its place in the game is reached: a menu, or whatever
/// <see cref="EvaluateContext"/> asks for. It can be entered and left many times before the player goes on.
/// </summary>
public abstract class TutorialStep(string id, Type? menuType)
{
    const float DefaultMaxWidth = 900;
    const string DefaultTitle = "Tutorial";

    static readonly Vector2 middle = new(0.5f);
    static TutorialMessageBox? messageBox;

    public string Id => id;
    public Type? MenuType => menuType;
    public bool IsInCorrectContext { get; private set; }

    /// <summary>All steps share it; none while the guide is silent.</summary>
    public static TutorialMessageBox? MessageBox => messageBox.Exists() && !messageBox.Object.IsLeaving ? messageBox : null;

    public static void CloseMessageBox() => messageBox.OrNull()?.Close();

    /// <summary>Once a frame while the step is the current one.</summary>
    protected internal virtual void Update() => UpdateContext();

    protected internal virtual bool EvaluateContext() => MenuType is null || GetMenu<Menu>().Exists();

    /// <summary>Leads the player there, for developers who jump to a step.</summary>
    protected internal virtual void ForceContext()
    {
        if (MenuType is null || MenuManager.MainWindow.OrNull()?.ActiveMenu.OrNull()?.GetType() == MenuType) return;
        MenuManager.ActivateMenu(MenuManager.GetMenuTemplate(MenuType, includeInheritance: false));
    }

    protected internal virtual bool IsContextMenu(Menu menu) => MenuType is not null && menu.GetType().IsAssignableTo(MenuType);

    /// <summary>The menu of this step, also while a question lies over it.</summary>
    protected T? GetMenu<T>() where T : Menu
    {
        if (MenuManager.MainWindow.OrNull()?.View.OrNull()?.MenuStack is not [.., var top] stack || !top.Exists()) return null;
        if (top.GetType() == typeof(MessageBox)) top = stack.Count > 1 ? stack[^2] : null;
        return top.Exists() && IsContextMenu(top) ? top as T : null;
    }

    /// <summary>The step has become the current one.</summary>
    protected internal virtual void OnActivated() => IsInCorrectContext = false;

    /// <summary>Another step takes its place, or the tutorial is over. It may hear of it twice.</summary>
    protected internal virtual void OnDeactivated() { }

    protected virtual void OnEnteredContext() { }
    protected virtual void OnLeftContext() { }

    void UpdateContext()
    {
        bool isThere = EvaluateContext();
        if (isThere == IsInCorrectContext) return;
        if (!isThere) LeaveContext();
        else
        {
            IsInCorrectContext = true;
            OnEnteredContext();
        }
    }

    /// <summary>What it points at is shown anew when it comes back.</summary>
    internal void LeaveContext()
    {
        IsInCorrectContext = false;
        TutorialManager.DestroyPointers();
        OnLeftContext();
    }

    protected static void GoToNextStep() => TutorialManager.GoToNextStep();
    protected static void LeaveOut() => TutorialManager.LeaveOut();
    protected static void GoToStep(TutorialStep step) => TutorialManager.SetStep(step, forceContext: false);

    // What the guide says

    protected string GetText() => GetText(Id);
    protected static string GetText(string messageId) => TutorialManager.GetTutorialMessage(messageId)?.Text ?? "";

    /// <summary>The message of this step. A step without one has nothing to say: then it is left out, and this returns none.</summary>
    protected TutorialMessageBox? ShowMessage()
    {
        if (TutorialManager.GetTutorialMessage(Id) is { } message) return ShowMessage(message);
        Log.Warning($"Could not find a message for tutorial step \"{Id}\".");
        TutorialManager.LeaveOut();
        return null;
    }

    /// <summary>The same, with the player's name in it.</summary>
    protected TutorialMessageBox? ShowGreeting()
    {
        var box = ShowMessage();
        if (box.Exists()) box.MessageText.Text = string.Format(box.MessageText.Text, TextTools.NameToRichText(PlayerProfile.Main?.PlayerName ?? PlayerProfile.DefaultPlayerName));
        return box;
    }

    protected TutorialMessageBox? ShowMessage(TutorialMessage? message)
    {
        if (message is not null) return ShowMessage(message.Text, message.Anchor, message.Pivot, message.Position, message.MaxWidth);
        Log.Warning("The supplied tutorial message is null.");
        return null;
    }

    protected TutorialMessageBox? ShowMessage(string text) => ShowMessage(text, middle, default, DefaultMaxWidth);
    protected TutorialMessageBox? ShowMessage(string text, Vector2 pivot, Vector2 position, float maxWidth) => ShowMessage(text, pivot, pivot, position, maxWidth);
    protected TutorialMessageBox? ShowMessage(Vector2 pivot, Vector2 position, float maxWidth) => ShowMessage(GetText(), pivot, pivot, position, maxWidth);
    protected TutorialMessageBox? ShowMessage(Vector2 anchor, Vector2 pivot, Vector2 position, float maxWidth) => ShowMessage(GetText(), anchor, pivot, position, maxWidth);
    protected TutorialMessageBox? ShowMessage(string text, Vector2 anchor, Vector2 pivot, Vector2 position, float maxWidth) => ShowMessage(DefaultTitle, text, anchor, pivot, position, maxWidth);

    protected TutorialMessageBox? ShowMessage(string title, string text, Vector2 anchor, Vector2 pivot, Vector2 position, float maxWidth)
    {
        if (!messageBox.Exists() || messageBox.Object.IsLeaving) messageBox = SceneObject.Instantiate(TutorialManager.Instance.MessageBoxTemplate);
        messageBox.SetContent(title, text);
        messageBox.ConfigureRectTransform(anchor, pivot, maxWidth > 0 ? maxWidth : DefaultMaxWidth);
        messageBox.TargetPosition = position;
        return messageBox;
    }
}
