using Brakka.Menus;
using Halcyra.Menus;

namespace Brakka.Progression;

/// <summary>
/// Runs the one guide who leads the player through the game: then nothing else may come between. Whoever would, asks
/// <see cref="IsTutorialInProgress"/>.
/// </summary>
[InitialisedAtStart]
[TickPlace(-10)] // Before the menu manager, which gives the keys to whoever is on top.
public partial class TutorialManager : Manager<TutorialManager>
{
    static readonly ConCommand startTutorial = new("tutorial_start", Start, "(<tutorial ID>)", "Starts the tutorial.", ConFlags.NotConnected);
    static readonly ConCommand goToStep = new("tutorial_step", GoToStep, "<step ID>", "");
    static readonly ConCommand reloadStep = new("tutorial_reloadstep", ReloadStep);

    readonly List<Tutorial> tutorials = [];
    readonly Dictionary<string, Tutorial> tutorialsById = [];

    static int stepIndex;

    // What is asked for while a step begins or ends waits until it has.
    static bool isChanging, mustBegin, mustStop;
    static (int Index, bool ForceContext)? nextStep;

    public static event Action<Tutorial>? OnTutorialStarted, OnTutorialStopped;

    public static bool IsTutorialInProgress => Tutorial is not null;

    /// <summary>The running one.</summary>
    public static Tutorial? Tutorial { get; private set; }

    public static TutorialStep? Step { get; private set; }
    public static IReadOnlyList<TutorialStep> Steps => Tutorial?.Steps ?? [];
    public IReadOnlyList<Tutorial> Tutorials => tutorials;

    /// <summary>The first one is what the console starts without a name.</summary>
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
        (Tutorial, mustBegin) = (tutorial, true);
        Proceed();
        return true;
    }

    /// <summary>For good, whether it has come to its end or not: a guide that was sent away isn't offered again.</summary>
    public static void StopTutorial()
    {
        if (!IsTutorialInProgress) return;
        mustStop = true;
        Proceed();
    }

    public static void GoToNextStep() => SetStep(stepIndex + 1, forceContext: false);

    public static void SetStep(TutorialStep? step, bool forceContext) => SetStep(IndexOf(step), forceContext);

    /// <param name="forceContext">Leads the player to where the step is.</param>
    public static void SetStep(int index, bool forceContext)
    {
        if (!IsTutorialInProgress) return;
        nextStep = (index, forceContext);
        Proceed();
    }

    protected override void Tick()
    {
        if (!IsTutorialInProgress) return;
        isChanging = true;
        Run(static step => step.Update());
        Tutorial!.Update();
        isChanging = false;
        Proceed();
    }

    protected override void LateTick()
    {
        UpdatePointers();
        TutorialLayer.Update(Step);
        if (IsTutorialInProgress) MenuManager.UseHardwareBackButton = !Holds(MenuManager.TopMenu);
    }

    /// <summary>A menu that the running tutorial leads through has no way back: the guide says where it goes on. All others have.</summary>
    public static bool Holds(Menu? menu)
    {
        if (!menu.Exists()) return false;
        for (int i = 0; i < Steps.Count; i++)
            if (Steps[i].IsContextMenu(menu)) return true;
        return false;
    }

    /// <summary>Does what is asked for, and what that asks for. The last step that was named counts.</summary>
    static void Proceed()
    {
        if (isChanging) return;
        isChanging = true;
        while (mustBegin || mustStop || nextStep is not null)
        {
            if (mustBegin) Begin();
            else if (mustStop) End();
            else ChangeStep();
        }
        isChanging = false;
    }

    static void Begin()
    {
        mustBegin = false;
        ActionExtensions.SafeInvoke(Tutorial!.OnStarted);
        Log($"Started tutorial \"{Tutorial.Id}\".");
        nextStep = (0, false);
        ChangeStep();
        OnTutorialStarted.InvokeEach(Tutorial);
    }

    static void End()
    {
        var tutorial = Tutorial!;
        bool isCompleted = Step is not null && Step == tutorial.Steps[^1];
        TutorialStep.CloseMessageBox();
        ActionExtensions.SafeInvoke(() => tutorial.OnEnded(isCompleted));
        MenuManager.UseHardwareBackButton = true;
        LeaveStep();
        (Tutorial, Step, mustStop, nextStep) = (null, null, false, null);
        OnTutorialStopped.InvokeEach(tutorial);
        Log($"Stopped tutorial \"{tutorial.Id}\" (has been completed: {isCompleted}).");
    }

    static void ChangeStep()
    {
        var (index, mustForce) = nextStep!.Value;
        nextStep = null;
        LeaveStep();
        if (index < 0 || index >= Steps.Count) return;
        (stepIndex, Step) = (index, Steps[index]);
        Run(static step => step.OnActivated());
        if (!mustStop && nextStep is null) Run(static step => step.Update());
        if (mustForce) Run(static step => step.ForceContext());
    }

    static void LeaveStep()
    {
        if (Step is { IsInCorrectContext: true }) Run(static step => step.LeaveContext());
        Run(static step => step.OnDeactivated());
        DestroyPointers();
    }

    /// <summary>A step that fails is left out, or the player would stand before it for ever.</summary>
    static void Run(Action<TutorialStep> call)
    {
        if (Step is null) return;
        try { call(Step); }
        catch (Exception exception)
        {
            Runtime.Log.Exception(exception);
            LeaveOut();
        }
    }

    /// <summary>Goes on without the present step. Without the last one it is over.</summary>
    public static void LeaveOut()
    {
        if (stepIndex == Steps.Count - 1) StopTutorial();
        else GoToNextStep();
    }

    static int IndexOf(TutorialStep? step)
    {
        for (int i = 0; i < Steps.Count; i++)
            if (Steps[i] == step) return i;
        return -1;
    }

    // For developers

    static void Start(string[] arguments)
    {
        StopTutorial();
        var tutorial = arguments is [var id, ..] ? GetTutorial(id) : Instance.tutorials.FirstOrDefault();
        if (tutorial is null) LogWarning("Could not find tutorial.");
        else StartTutorial(tutorial, ignoreIfAlreadyCompleted: false);
    }

    static void GoToStep(string[] arguments)
    {
        if (Tutorial is null) LogWarning("No tutorial active.");
        else if (arguments is not [var id]) goToStep.PrintSyntaxError();
        else if (Tutorial.GetStep(id) is not { } step) Console.Print(LogMessageType.Warning, $"Could not find step \"{id}\".");
        else
        {
            TutorialStep.CloseMessageBox();
            SetStep(step, forceContext: true);
        }
    }

    /// <summary>With the texts as they are now.</summary>
    static void ReloadStep()
    {
        Tutorial?.ReloadMessages();
        SetStep(stepIndex, forceContext: false);
    }
}
