/*
 * Runs the developer's console by tying the input line to the suggestions, to earlier input and to
 * command execution. A changed text refreshes the suggestion box, and a submit either fills in the
 * chosen suggestion or hands the line to Console. Keys and mouse wheel are polled whenever the
 * field updates, and steer the suggestions while these are shown.
 */
using Runtime.Devices;

namespace Halcyra.Menus;

/// <summary>The developer's console: what was logged, a line for commands, and what could be meant by it.</summary>
public sealed class ConsoleMenu : Menu
{
    public HcInputField InputField = null!;
    public HcButton? SubmitButton;
    public CommandSuggestionBox CommandSuggestionBox = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        InputField.SelectAllOnFocus = false;
        InputField.OnSubmitted.Add(text => OnInputSubmitted((string)text!));
        InputField.OnUpdate.Add(_ => OnInputFieldUpdate());
        InputField.OnChanged.Add(text => CommandSuggestionBox.ShowSuggestions((string)text!));
        SubmitButton.OrNull()?.OnClick.Add(_ => Submit(InputField.Text));
        MenuManager.OnWindowCreated += StayOnTop;
    }

    /// <summary>
    /// Pairs with OnCreate: the event belongs to MenuManager and would go on calling a removed
    /// menu.
    /// </summary>
    protected override void OnRemoved() => MenuManager.OnWindowCreated -= StayOnTop;

    void StayOnTop(Window opened)
    {
        if (View.Exists()) View.Window.Transform.SiblingIndex = int.MaxValue;
    }

    public override void ShowSample()
    {
        // Every sixth x in a run becomes a blank, which gives the long samples places to wrap.
        for (int i = 0; i < 60; i++) Console.Print(i % 9 == 0 ? LogMessageType.Warning : LogMessageType.Log, $"{i}: {new string('x', i * 4 % 170).Replace("xxxxxx", "xxxxx ")}");
    }

    protected override void OnStackedInternal() => ClearInput();

    public void ClearInput() => SetInput("");

    public void SetInput(string text)
    {
        InputField.Text = text;
        InputField.Focus();
        InputField.MoveToEnd();
    }

    public void Submit(string text)
    {
        // Cleared before the command runs, so that text which a command puts into the line stays
        // there.
        ClearInput();
        Console.SubmitUserInput(text);
    }

    /// <summary>First completes a chosen suggestion.</summary>
    void OnInputSubmitted(string text)
    {
        // Only fills in the name; this submit runs nothing.
        if (CommandSuggestionBox.IsShowingSuggestions && CommandSuggestionBox.TryGetSelectedSuggestion(out var suggestion)) SetInput(suggestion.Command.Name);
        else Submit(text);
    }

    /// <summary>Up and down go through the suggestions, or else through what was typed before.</summary>
    void OnInputFieldUpdate()
    {
        // Up is tested first and wins when both directions are held.
        int direction = Input.Keyboard.IsDown(Key.UpArrow) || Input.Mouse.Wheel.Y > 0 ? 1 : Input.Keyboard.IsDown(Key.DownArrow) || Input.Mouse.Wheel.Y < 0 ? -1 : 0;
        // Without this the caret would jump to the end on every update.
        if (direction == 0) return;
        if (CommandSuggestionBox.IsShowingSuggestions) CommandSuggestionBox.ChangeSelection(direction);
        else if (Console.CycleUserInput(direction) is { } line) SetInput(line);
        InputField.MoveToEnd();
    }
}
