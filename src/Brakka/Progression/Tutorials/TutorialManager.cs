using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>
/// Runs the one guide who leads the player through the game: then nothing else may come between. Whoever would, asks
/// <see cref="IsTutorialInProgress"/>.
/// </summary>
[InitialisedAtStart]
public class TutorialManager : Manager<TutorialManager>
{
    public TutorialMessageBox? MessageBoxTemplate;

    static int stepIndex;

    readonly List<Tutorial> tutorials = [];
    readonly Dictionary<string, Tutorial> tutorialsById = [];

    public static event Action<Tutorial>? OnTutorialStarted, OnTutorialStopped;

    public static bool IsTutorialInProgress => Tutorial is not null;

    /// <summary>The running one.</summary>
    public static Tutorial? Tutorial { get; private set; }

    public static TutorialStep? Step { get; private set; }
    public static IReadOnlyList<TutorialStep> Steps => Tutorial?.Steps ?? [];
    public IReadOnlyList<Tutorial> Tutorials => tutorials;

    public void AddTutorial(Tutorial tutorial)
    {
        tutorials.Add(tutorial);
        tutorialsById[tutorial.Id] = tutorial;
    }

    public static Tutorial? GetTutorial(string id) => Instance.OrNull()?.tutorialsById.GetValueOrDefault(id);

    /// <summary>The running tutorial's.</summary>
    public static TutorialMessage? GetTutorialMessage(string id) => Tutorial?.GetMessage(id);

    /// <summary>False if it isn't known, has been completed, or another one runs.</summary>
    public static bool StartTutorial(string id, bool ignoreIfAlreadyCompleted = true) =>
        GetTutorial(id) is { } tutorial && StartTutorial(tutorial, ignoreIfAlreadyCompleted);

    public static bool StartTutorial(Tutorial tutorial, bool ignoreIfAlreadyCompleted = true)
    {
        if (IsTutorialInProgress || ignoreIfAlreadyCompleted && tutorial.HasBeenCompleted()) return false;
        Tutorial = tutorial;
        tutorial.OnStarted();
        stepIndex = -1;
        GoToNextStep();
        OnTutorialStarted.InvokeEach(tutorial);
        return true;
    }

    /// <summary>Also for good: a guide that was sent away isn't offered again.</summary>
    public static void StopTutorial()
    {
        if (Tutorial is not { } tutorial) return;
        tutorial.OnEnded(isCompleted: Step is not null && Step == Steps.LastOrDefault());
        SetStep(null, forceContext: false);
        Tutorial = null;
        OnTutorialStopped.InvokeEach(tutorial);
    }

    public static void GoToNextStep() => SetStep(stepIndex + 1, forceContext: false);

    public static void SetStep(TutorialStep? step, bool forceContext) => SetStep(step is null ? -1 : Steps.ToList().IndexOf(step), forceContext);

    public static void SetStep(int index, bool forceContext)
    {
        if (Tutorial is null) return;
        Step?.OnDeactivated();
        if (index < 0 || index >= Steps.Count) return;
        (stepIndex, Step) = (index, Steps[index]);
        Step.OnActivated();
        Step.Update();
    }

    // Pointers

    /// <summary>Frames something, and draws a line to it.</summary>
    public static TutorialPointer? PointToObject(Rect target, Rect origin) => null;

    public static IReadOnlyList<TutorialPointer?> PointToObjects(IEnumerable<Rect> targets, Rect origin) => [.. targets.Select(target => PointToObject(target, origin))];

    /// <summary>Made selectable, the button is the one thing beside the box that the player can press. None without a box.</summary>
    /// <param name="callback">Runs instead of the button's own click.</param>
    public static TutorialPointer? PointToButton(Button button, bool makeSelectable = false, Action? callback = null) => null;

    public static IReadOnlyList<TutorialPointer?> PointToButtons(IEnumerable<Button> buttons, bool makeSelectable = false) =>
        [.. buttons.Select(button => PointToButton(button, makeSelectable))];

    public static void DestroyPointers() { }
    public static void DestroyPointer(TutorialPointer pointer) { }
}
