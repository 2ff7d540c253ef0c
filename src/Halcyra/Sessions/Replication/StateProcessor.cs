using Runtime.Networking;

namespace Halcyra.Sessions;

public interface IStateProcessor
{
    void Update();
    void ReadState(MessageReader reader, float stateTime, bool isInitialState, bool discardState);
    void WriteState(MessageWriter writer);
}

/// <summary>Keeps the last states of one component and leads it to the newest.</summary>
public sealed class StateProcessor<T>(IStateSynchronizable<T> owner, StateSynchronizer stateSynchronizer) : IStateProcessor where T : BufferedState, new()
{
    const int Capacity = 10;

    readonly Queue<T> statePool = [];
    float targetPauseTime, currentPauseTime;

    public IStateSynchronizable<T> Owner => owner;
    public StateSynchronizer StateSynchronizer => stateSynchronizer;

    /// <summary>Those received, the newest at the head.</summary>
    public CircularBuffer<T> OldStates { get; } = new(Capacity, allowOverflow: false);

    public bool IsPaused { get; private set; }

    /// <summary>For so many seconds the owner follows nobody: what is received is dropped, and what was is forgotten.</summary>
    public void Pause(float duration)
    {
        (IsPaused, currentPauseTime, targetPauseTime) = (true, 0, duration);
        Forget();
    }

    public void UnPause() => (IsPaused, currentPauseTime) = (false, 0);

    public void Update()
    {
        if (IsPaused)
        {
            currentPauseTime += Clock.Delta;
            if (currentPauseTime > targetPauseTime) UnPause();
        }
        if (OldStates.Count == 0) return;
        if (owner.HasAuthority()) Forget();
        else owner.Interpolate(OldStates.GetHead());
    }

    public void WriteState(MessageWriter writer) => owner.Serialize(writer);

    /// <summary>Reads it in any case, since others may follow in the same message.</summary>
    public void ReadState(MessageReader reader, float stateTime, bool isInitialState, bool discardState)
    {
        if (statePool.TryDequeue(out T? state)) state.Clear();
        else state = new();
        state = owner.Deserialize(state, reader);
        state.Time = stateTime;
        if (discardState || IsPaused) statePool.Enqueue(state);
        else AddState(state, isInitialState);
    }

    /// <summary>When this peer has to follow again, what it once received is out of date.</summary>
    void Forget()
    {
        while (OldStates.Count > 0) statePool.Enqueue(OldStates.RemoveFromTail()!);
    }

    void AddState(T state, bool isInitialState)
    {
        if (isInitialState) owner.Extrapolate(state, true);
        if (OldStates.Count == Capacity) statePool.Enqueue(OldStates.RemoveFromTail()!);
        OldStates.Add(state);
    }
}
