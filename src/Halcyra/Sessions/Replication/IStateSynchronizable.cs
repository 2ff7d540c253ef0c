using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>A component whose state changes all the time, carried by the <see cref="StateSynchronizer"/> beside it.</summary>
public interface IStateSynchronizable<T> where T : BufferedState
{
    /// <summary>True on the peer that decides about it; the others follow.</summary>
    bool HasAuthority();

    void Serialize(MessageWriter writer);

    /// <summary>Fills the record and returns it.</summary>
    T Deserialize(T state, MessageReader reader);

    /// <summary>Come closer to the newest state: called in each physics step, with the same one until the next arrives.</summary>
    void Interpolate(T state);

    /// <summary>Go on from a state. The initial one is where a new copy begins.</summary>
    void Extrapolate(T lastState, bool isInitialState);
}
