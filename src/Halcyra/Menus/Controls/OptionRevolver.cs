/*
 * Steps through a list of texts without wrapping around. Buttons, arrows and callers all end in
 * the Index setter, which refuses what is out of range; an accepted index updates the display
 * first and then raises OnSelectionChanged.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Chooses one of several texts, step by step, by its two buttons or the arrows to the sides.</summary>
[FindsParts]
public class OptionRevolver : Selectable, IMove
{
    const float FadeSpeed = 15;

    public Button SelectPreviousButton = null!, SelectNextButton = null!;
    public Label Text = null!;

    string[] options = [];
    int index = -1;
    bool hasInitialized;

    /// <summary>Gets the new index.</summary>
    public event Action<int>? OnSelectionChanged;

    /// <summary>-1 without options. One that there isn't changes nothing.</summary>
    public int Index
    {
        get => index;
        set
        {
            if (value == index || value < 0 || value >= options.Length) return;
            index = value;
            OnSelectionChangedInternal();
        }
    }

    /// <summary>New ones begin with the first.</summary>
    public string[] Options { get => options; set => SetOptions(value); }

    protected override void OnCreate() => Initialize();

    /// <summary>
    /// Runs from OnCreate or an earlier SetOptions, whichever comes first. The flag keeps the
    /// clicks from being added twice, which would move two steps at a time.
    /// </summary>
    void Initialize()
    {
        if (hasInitialized) return;
        hasInitialized = true;
        SelectPreviousButton.OnClick.Add(_ => SelectPrevious());
        SelectNextButton.OnClick.Add(_ => SelectNext());
        UpdateDisplay();
    }

    public void SetOptions(string[]? newOptions)
    {
        Initialize();
        options = newOptions ?? [];
        // Without this, an index already at 0 would make the setter return early, leaving the old
        // text and raising no event. An empty list raises none either.
        index = -1;
        if (options.Length > 0) Index = 0;
        else UpdateDisplay();
    }

    public void ClearOptions() => SetOptions(null);

    public void SelectNext() => Index++;
    public void SelectPrevious() => Index--;

    public bool OnMove(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        int former = Index;
        (direction == Direction.Left ? SelectPreviousButton : SelectNextButton).Press();
        // False at either end, where the press changes nothing.
        return Index != former;
    }

    protected virtual void OnSelectionChangedInternal()
    {
        UpdateDisplay();
        OnSelectionChanged.InvokeEach(Index);
    }

    protected virtual void UpdateDisplay()
    {
        UiEffects.FadeButton(SelectPreviousButton, Index > 0, FadeSpeed);
        // Without options Index is -1 and the last index is -1 too, so both buttons fade out.
        UiEffects.FadeButton(SelectNextButton, Index < options.Length - 1, FadeSpeed);
        Text.Text = options.Length > 0 ? options[Index] : "";
    }
}
