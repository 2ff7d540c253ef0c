/*
 * Fills a sliding panel with the active dailies and keeps one of their boxes open at a time.
 * Events of RetentionManager just mark the list as outdated, and the next Tick rebuilds it
 * together with the cached boxes. Opening the drawer unfolds the first unfinished challenge among
 * these boxes. The first toggle also records in the profile that the drawer has been seen, which
 * puts out the "new" label.
 */
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Slides the dailies into the main menu.</summary>
// Before menus, so that the way back closes it and nothing else.
[TickPlace(-100)]
[FindsParts]
public sealed class DailyDrawer : Component
{
    const string NewLabelShownKey = "DAILY_DRAWER_NEW_SHOWN";

    public SlidePanel Panel = null!;
    public DailyList Dailies = null!;
    public Button ToggleButton = null!;

    /// <summary>Until it was opened for the first time.</summary>
    public SceneObject NewLabel = null!;

    readonly List<ExpandableBox> boxes = [];
    /// <summary>
    /// True from the start, so the first Tick fills the list.
    /// </summary>
    bool areDailiesInvalidated = true;

    protected override void OnCreate()
    {
        ToggleButton.OnClick.Add(_ => Toggle());
        UpdateNewLabel();
        RetentionManager.OnDailyActivated += Invalidate;
        RetentionManager.OnDailyDeactivated += Invalidate;
    }

    protected override void OnRemoved()
    {
        RetentionManager.OnDailyActivated -= Invalidate;
        RetentionManager.OnDailyDeactivated -= Invalidate;
    }

    protected override void Tick()
    {
        if (areDailiesInvalidated) UpdateUi();
        // Whether the panel is open is tested first, so a closed drawer doesn't take the back key
        // from others.
        if (Panel.Show && FocusKeys.TakeBack()) SetExpanded(false);
    }

    /// <summary>
    /// Without a profile the comparison is null == false, which is false, so the label stays
    /// hidden.
    /// </summary>
    public void UpdateNewLabel() =>
        NewLabel.IsActive = !TutorialManager.IsTutorialInProgress && BrakkaPlayerProfile.Instance?.Properties.GetBool(NewLabelShownKey, false) == false;

    /// <summary>It opens with what there is to do next.</summary>
    public void SetExpanded(bool isExpanded)
    {
        Panel.Show = isExpanded;
        CloseBoxes(except: null);
        // A box without a ChallengeBox gives null here, not false, and is passed over.
        if (isExpanded && boxes.Find(box => box.Get<ChallengeBox>().OrNull()?.Done.IsActive == false).OrNull() is { } next) next.IsExpanded = true;
    }

    void Toggle()
    {
        if (BrakkaPlayerProfile.Instance is { } profile && !profile.Properties.GetBool(NewLabelShownKey, false))
        {
            profile.Properties.SetBool(NewLabelShownKey, true);
            // Setting the property doesn't ask for a save here, so that is done separately.
            PlayerProfileManager.IsSavePending = true;
            NewLabel.IsActive = false;
        }
        SetExpanded(!Panel.Show);
    }

    void Invalidate(Daily daily) => areDailiesInvalidated = true;

    void UpdateUi()
    {
        areDailiesInvalidated = false;
        Dailies.SetItems(RetentionManager.Instance.ActiveDailies);
        boxes.Clear();
        Dailies.Object.GetAll(boxes);
        foreach (var box in boxes)
        {
            // Removing first keeps a box that survived the last rebuild from being subscribed
            // twice.
            box.OnToggled -= CloseBoxes; // That of freshness stays.
            box.OnToggled += CloseBoxes;
        }
    }

    /// <summary>
    /// Writes IsExpanded directly, which doesn't raise OnToggled, so closing the others can't call
    /// back into this method. As a handler it gets the toggled box itself as the exception.
    /// </summary>
    void CloseBoxes(ExpandableBox? except)
    {
        foreach (var box in boxes)
            if (box != except && box.Exists()) box.IsExpanded = false;
    }
}
