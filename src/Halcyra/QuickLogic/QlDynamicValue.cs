using System.Numerics;

namespace Halcyra.QuickLogic;

/// <summary>
/// A value that tells its listeners of each change, depth first, and asks its sender before it is read. Files set where it
/// starts: <c>In1.Value="1"</c>.
/// </summary>
public abstract class QlDynamicValue<T> : QlValue
{
    [Setting] T? value;

    readonly List<QlDynamicValue<T>> listeners = [];
    QlDynamicValue<T>? sender;

    /// <summary>Something runs over this link already: nothing else does until it has ended.</summary>
    bool isLocked;

    /// <summary>Everybody who listens has heard of the change.</summary>
    public event Action<T?>? OnValueChanged;

    /// <summary>Read outside of its device's own work, it asks for what is so now.</summary>
    public T? Value
    {
        get
        {
            if (Device.OrNull() is { HasUpdatedInputs: false })
                using (Device.BeginWave()) RequestOutput();
            return value;
        }
        set => SendToListeners(value);
    }

    public override int GetListenerCount() => listeners.Count;
    public override Device? GetListenerDevice(int index) => index >= 0 && index < listeners.Count ? listeners[index].Device : null;
    public override Device? GetSenderDevice() => sender?.Device;

    public override void SetSender(QlValue newSender)
    {
        sender?.listeners.Remove(this);
        sender = (QlDynamicValue<T>)newSender;
        sender.listeners.Add(this);
    }

    public override void RequestOutput()
    {
        if (isLocked || sender is null) return;
        isLocked = true;
        try
        {
            sender.Device.OrNull()?.AnswerRequest();
            if (sender is not null && !AreEqual(value, sender.value)) Receive(sender.value);
        }
        finally { isLocked = false; }
    }

    public override string ToString() => $"({Device.OrNull()?.Name ?? "NULL"}) {GetType().Name}: {value}";

    internal override void Unlink()
    {
        sender?.listeners.Remove(this);
        sender = null;
        foreach (var listener in listeners) listener.sender = null;
        listeners.Clear();
    }

    protected virtual bool AreEqual(T? one, T? other) => EqualityComparer<T?>.Default.Equals(one, other);

    void SendToListeners(T? newValue)
    {
        if (AreEqual(value, newValue)) return;
        value = newValue;
        using (Device.BeginWave())
            for (int i = 0; i < listeners.Count; i++) listeners[i].Receive(value);
        OnValueChanged.InvokeEach(value);
    }

    void Receive(T? output)
    {
        if (AreEqual(value, output)) return;
        value = output;
        Device.OrNull()?.OnInputChanged();
        if (!isLocked)
        {
            isLocked = true;
            try { Device.OrNull()?.UpdateInputs(exclude: this); }
            finally { isLocked = false; }
        }
        OnValueChanged.InvokeEach(value);
    }
}

/// <summary>Numbers, and whatever is so or not: 1 or 0.</summary>
public sealed class QlFloat : QlDynamicValue<float>;
public sealed class QlString : QlDynamicValue<string>;
public sealed class QlVector3 : QlDynamicValue<Vector3>;
public sealed class QlQuaternion : QlDynamicValue<Quaternion>;

/// <summary>A component that was destroyed counts as none.</summary>
public sealed class QlComponent : QlDynamicValue<Component>
{
    protected override bool AreEqual(Component? one, Component? other) => one.OrNull() == other.OrNull();
}
