using Runtime.Networking;

namespace Halcyra.Sessions;

public abstract class SyncVar<T>(string name, T defaultValue) : ISyncVar
{
    T value = defaultValue;

    public string Name => name;
    public uint BitMask { get; private set; }

    /// <summary>Then every assignment counts as a change, also one of an equal value.</summary>
    public bool IgnoreDirtyCheck { get; set; }

    public T Value
    {
        get => value;
        set => SetValue(value, isReplication: false);
    }

    /// <summary>The new value and the one before, on the peer that sets it and on all that receive it.</summary>
    public event Action<T, T>? OnValueChanged;

    public event Action<T>? OnValueChangedShort;
    public event Action<ISyncVar>? OnDirty;

    /// <param name="isReplication">It came from the network, so nobody needs to be told.</param>
    public void SetValue(T newValue, bool isReplication)
    {
        if (!IgnoreDirtyCheck && EqualityComparer<T>.Default.Equals(value, newValue)) return;
        T previous = value;
        value = newValue;
        if (!isReplication) SetDirty();
        OnValueChanged.InvokeEach(newValue, previous);
        OnValueChangedShort.InvokeEach(newValue);
    }

    public void AddListener(Action<T> listener) => OnValueChangedShort += listener;
    public void AddListener(Action<T, T> listener) => OnValueChanged += listener;

    public virtual void SetDirty() => OnDirty?.Invoke(this);

    public abstract void Serialize(MessageWriter writer);
    public abstract void Deserialize(MessageReader reader);

    public virtual void OnRegistered(SyncVarReplicator replicator, uint bitMask) => BitMask = bitMask;

    public static implicit operator T(SyncVar<T> variable) => variable.Value;

    protected void Receive(T received) => SetValue(received, isReplication: true);
}
