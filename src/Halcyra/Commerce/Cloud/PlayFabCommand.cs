namespace Halcyra.Commerce;

/// <summary>A request to the cloud as the processor sees it.</summary>
public interface IPlayFabCommand
{
    event Action? OnSucceeded;
    event Action<CloudError>? OnFailed;

    void Start();

    /// <summary>Once a frame, while it runs: its time may be over.</summary>
    void Update();
}

/// <summary>
/// One request to the cloud with its repeats. It tells its outcome exactly once: an answer that comes late, or a second
/// time, is nobody's.
/// </summary>
public abstract class PlayFabCommand<T> : IPlayFabCommand
{
    const int DefaultAttempts = 3, MostAttempts = 10;

    int attempts;
    double end;
    bool hasStarted, isDone;

    public CloudError? LastError { get; private set; }
    public T? LastResult { get; private set; }
    public int MaxAttempts { get; set => field = Math.Clamp(value, 1, MostAttempts); } = DefaultAttempts;

    /// <summary>With what was asked for; comes before <see cref="OnSucceeded"/>, by which the next command starts.</summary>
    public event Action<T>? OnAnswered;
    public event Action? OnSucceeded;
    public event Action<CloudError>? OnFailed;

    /// <summary>With the number of the attempt.</summary>
    public event Action<int, CloudError>? OnAttemptFailed;

    public void Start()
    {
        if (hasStarted) return;
        hasStarted = true;
        end = Clock.RealTime + CloudRoad.Patience;
        Attempt();
    }

    public bool WasSuccessful { get; private set; }

    /// <summary>Starts it if need be, and keeps it going: for who waits for one command with steps of his own.</summary>
    public bool IsRunning()
    {
        Start();
        Update();
        return !isDone;
    }

    public void Update()
    {
        if (hasStarted && !isDone && Clock.RealTime >= end) Fail(LastError ?? new("There was no answer."));
    }

    /// <summary>Sends the request.</summary>
    protected abstract void StartAttempt(Action<T> succeeded, Action<CloudError> failed);

    void Attempt()
    {
        int number = ++attempts;
        StartAttempt(result =>
        {
            if (!isDone && number == attempts) Succeed(result);
        }, error =>
        {
            if (!isDone && number == attempts) TryAgain(error);
        });
    }

    void TryAgain(CloudError error)
    {
        LastError = error;
        OnAttemptFailed.InvokeEach(attempts, error);
        if (attempts < MaxAttempts && Clock.RealTime < end) Attempt();
        else Fail(error);
    }

    void Succeed(T result)
    {
        isDone = WasSuccessful = true;
        LastResult = result;
        OnAnswered.InvokeEach(result);
        OnSucceeded.InvokeEach();
    }

    void Fail(CloudError error)
    {
        isDone = true;
        LastError = error;
        OnFailed.InvokeEach(error);
    }
}
