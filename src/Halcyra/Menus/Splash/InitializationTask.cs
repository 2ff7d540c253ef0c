namespace Halcyra.Menus;

/// <summary>Something that the game waits for before its first menu.</summary>
/// <param name="weight">Its share of the bar, compared to the others.</param>
public abstract class InitializationTask(string name, float weight)
{
    public string Name => name;
    public float Weight => weight;
    public bool HasStarted { get; private set; }
    public bool HasFinished { get; private set; }

    /// <summary>As it was at the last look, 0 to 1.</summary>
    public float Progress { get; private set; }

    public event Action? OnStarted;
    public event Action? OnFinished;

    public void Start()
    {
        if (HasStarted) return;
        HasStarted = true;
        StartInternal();
        OnStarted.InvokeEach();
    }

    public void Update()
    {
        if (HasFinished) return;
        Progress = GetProgress();
        if (Progress >= 1) Finish();
    }

    public void Finish()
    {
        HasFinished = true;
        FinishInternal();
        OnFinished.InvokeEach();
    }

    protected virtual void StartInternal() { }
    protected virtual void FinishInternal() { }

    public abstract float GetProgress();
}
