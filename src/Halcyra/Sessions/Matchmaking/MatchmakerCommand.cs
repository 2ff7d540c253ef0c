/*
 * Runs a request as a routine on the network manager: Run calls StartAttempt, waits for the answer
 * and repeats until one succeeds or MaxAttempts have failed. Then OnSuccess or OnFailed of the
 * subclass is called, and OnStopped raised. The pending request is kept in a field so that Stop
 * can still deal with an answer that comes too late.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>A request to the match service, asked again if it fails.</summary>
public abstract class MatchmakerCommand<T>
{
    const int DefaultAttempts = 3;

    Routine? mainRoutine;
    Task<Answer<T>>? request;

    public string LastResponseExtendedInfo { get; private set; } = "";

    /// <summary>Failed ones of the present run.</summary>
    public int CurrentAttempts { get; private set; }

    public int MaxAttempts { get; set => field = Math.Max(value, 1); } = DefaultAttempts;
    public bool IsRunning => mainRoutine is { IsDone: false };

    protected static int RequestDomain => NetplayManager.Instance.MatchmakingRequestDomain;

    public event Action? OnStarted;
    public event Action? OnStopped;

    protected abstract Task<Answer<T>> StartAttempt();
    protected abstract void OnSuccess(T data);
    protected abstract void OnFailed();

    public void Start()
    {
        if (IsRunning)
        {
            Log.Warning($"Tried to start matchmaker command \"{GetType().Name}\" but it's already running. Ignoring.");
            return;
        }
        mainRoutine = NetplayManager.Instance.NetworkManager.StartRoutine(Run());
    }

    /// <summary>Nobody hears of the outcome any more, and what it leaves at the service is taken back.</summary>
    public void Stop()
    {
        mainRoutine?.Stop();
        // Stopping the routine doesn't cancel the request, so a late success is passed to
        // TakeBack. CreateMatchCommand, for one, destroys the match that nobody waits for any
        // more.
        request?.ContinueWith(late =>
        {
            if (late.Result.IsSuccess) TakeBack(late.Result.Data!);
        }, TaskContinuationOptions.ExecuteSynchronously);
        request = null;
    }

    /// <summary>
    /// Does nothing by default; override it where a successful request leaves something at the
    /// service.
    /// </summary>
    protected virtual void TakeBack(T data) { }

    public void Restart()
    {
        Stop();
        Start();
    }

    IEnumerator<Wait> Run()
    {
        OnStarted.InvokeEach();
        CurrentAttempts = 0;
        Answer<T> answer;
        do
        {
            request = StartAttempt();
            yield return Wait.For(request);
            answer = request.Result;
            // Cleared before OnSuccess hands the result out, or a later Stop would take back what
            // is already in use.
            request = null;
            // Set before the outcome is reported, because subclasses pass it on in OnFailed.
            LastResponseExtendedInfo = answer.Text;
            if (!answer.IsSuccess) CurrentAttempts++;
        }
        while (!answer.IsSuccess && CurrentAttempts < MaxAttempts);
        if (answer.IsSuccess) OnSuccess(answer.Data!);
        else
        {
            Log.Warning($"Matchmaker command failed: {answer.Text}");
            OnFailed();
        }
        OnStopped.InvokeEach();
    }
}
