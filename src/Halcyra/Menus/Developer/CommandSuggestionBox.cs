/*
 * Shows the console commands that match the typed text, as a window of at most MaxSuggestions rows
 * sliding over the whole list. ShowSuggestions takes a new list and drops the choice,
 * SetSelectionIndex moves the choice and the window, and both end in UpdateUi, which alone draws
 * the rows. Rows are made from the template when needed and reused afterwards, so a row isn't tied
 * to one suggestion. A selectionIndex of -1 means that nothing is chosen yet.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The commands whose names have the typed letters in them; as many as fit are seen at a time.</summary>
[FindsParts]
public sealed class CommandSuggestionBox : Component
{
    public Transform EntryRoot = null!;
    public CommandSuggestionEntry EntryTemplate = null!;

    /// <summary>Shown when there is more above or below.</summary>
    public SceneObject? PreviousLimiter, NextLimiter;

    public int MaxSuggestions = 6;

    readonly List<CommandSuggestionEntry> entries = [];
    List<CommandSuggestion> suggestions = [];
    int scrollIndex, selectionIndex = -1;

    public bool IsShowingSuggestions { get; private set; }

    /// <summary>
    /// Inclusive, and -1 for an empty list, so that UpdateUi counts 0 rows. With scrollIndex 2, 6
    /// places and 10 suggestions it is min(8, 10) - 1 = 7.
    /// </summary>
    int LastVisible => Math.Min(scrollIndex + MaxSuggestions, suggestions.Count) - 1;

    protected override void OnCreate()
    {
        EntryTemplate.Object.IsActive = false;
        UpdateUi();
    }

    /// <summary>None for an empty line, for one with a blank, and when all that is found is typed already.</summary>
    public void ShowSuggestions(string text)
    {
        var found = text == "" || text.Contains(' ') ? [] : Console.FindCommandSuggestions(text);
        ShowSuggestions(found is [{ IsFullMatch: true }] ? [] : found);
    }

    /// <summary>
    /// Keeps the given list itself, not a copy: a later change to it isn't drawn before the next
    /// UpdateUi.
    /// </summary>
    public void ShowSuggestions(List<CommandSuggestion> list)
    {
        (suggestions, scrollIndex, selectionIndex) = (list, 0, -1);
        UpdateUi();
    }

    public bool TryGetSelectedSuggestion(out CommandSuggestion suggestion)
    {
        bool isSelected = selectionIndex >= 0 && selectionIndex < suggestions.Count;
        suggestion = isSelected ? suggestions[selectionIndex] : default;
        return isSelected;
    }

    /// <summary>A positive direction leads up the list.</summary>
    public void ChangeSelection(int direction) => SetSelectionIndex(selectionIndex < 0 ? 0 : selectionIndex - Math.Sign(direction));

    public void SetSelectionIndex(int index)
    {
        // The inner Max keeps the upper bound at 0 for an empty list, as Clamp throws when it is
        // below the lower one. The index is then 0 with nothing behind it, hence the count check
        // in TryGetSelectedSuggestion.
        selectionIndex = Math.Clamp(index, 0, Math.Max(suggestions.Count - 1, 0));
        // The window follows by one row a call, to suit the single steps of ChangeSelection. With
        // 6 places and 10 suggestions, going from 5 to 6 passes LastVisible 5, and scrollIndex
        // becomes 1.
        int scroll = selectionIndex > LastVisible ? 1 : selectionIndex < scrollIndex ? -1 : 0;
        scrollIndex = Math.Clamp(scrollIndex + scroll, 0, Math.Max(suggestions.Count - MaxSuggestions, 0));
        UpdateUi();
    }

    void UpdateUi()
    {
        int visible = LastVisible - scrollIndex + 1;
        Object.IsActive = IsShowingSuggestions = visible > 0;
        while (entries.Count < visible) entries.Add(SceneObject.Instantiate(EntryTemplate, EntryRoot));
        // Goes over spare rows too, so that those left from a longer list are hidden.
        for (int i = 0; i < entries.Count; i++)
        {
            entries[i].Object.IsActive = i < visible;
            if (i < visible) entries[i].Show(suggestions[scrollIndex + i], isHighlighted: scrollIndex + i == selectionIndex);
        }
        if (PreviousLimiter.Exists()) PreviousLimiter.IsActive = scrollIndex > 0;
        if (!NextLimiter.Exists()) return;
        NextLimiter.IsActive = LastVisible < suggestions.Count - 1;
        NextLimiter.Transform.SiblingIndex = int.MaxValue;
    }
}

/// <summary>A command in the list, with the typed letters in another colour and, for a setting, its value.</summary>
[FindsParts]
public sealed class CommandSuggestionEntry : Component
{
    public Label CommandNameText = null!;
    public HcButton Button = null!;
    public Image HighlightImage = null!;
    public Color SearchMatchColor = new(1, 0.64705884f, 0, 1), ConVarValueColor = new(0, 1, 0, 1);

    public CommandSuggestion Suggestion { get; private set; }

    /// <summary>
    /// Reads Suggestion at the click, so a reused row logs the command it shows by then.
    /// </summary>
    protected override void OnCreate() => Button.OnClick.Add(_ => HcDebug.Log($"Clicked: {Suggestion.Command.Name}"));

    public void Show(CommandSuggestion suggestion, bool isHighlighted)
    {
        Suggestion = suggestion;
        HighlightImage.Object.IsActive = isHighlighted;
        var (command, start, end) = (suggestion.Command, suggestion.StartIndex, suggestion.StartIndex + suggestion.Length);
        // The match must lie within the name, or the slices throw. For "settime" with start 3 and
        // length 4, "set" stays plain and "time" is coloured.
        string name = $"{command.Name[..start]}<color={SearchMatchColor.ToHex()}><b>{command.Name[start..end]}</b></color>{command.Name[end..]}";
        CommandNameText.Text = command is ConVar variable ? $"{name} <color={ConVarValueColor.ToHex()}>{RichText.Neutralise(variable.GetString())}</color>" : name;
    }
}
