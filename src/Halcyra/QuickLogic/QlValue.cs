namespace Halcyra.QuickLogic;

/// <summary>On a value of a device: others may feed it, or listen to it, under this name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class QlValueAttribute(string name) : Attribute
{
    public string Name => name;
}

public sealed class QlInput(string name) : QlValueAttribute(name);
public sealed class QlOutput(string name) : QlValueAttribute(name);

/// <summary>What lies in a port of a device. It keeps to its class: a text never feeds a number.</summary>
public abstract class QlValue
{
    /// <summary>Whose port it is.</summary>
    public Device? Device { get; internal set; }

    public abstract int GetListenerCount();

    /// <summary>None for an index that there isn't.</summary>
    public abstract Device? GetListenerDevice(int index);
    public abstract Device? GetSenderDevice();

    /// <summary>Listens to another value of the same class, and no longer to the one before.</summary>
    public abstract void SetSender(QlValue sender);

    /// <summary>Asks the sender for what is so now.</summary>
    public abstract void RequestOutput();

    /// <summary>Leaves its sender and its listeners.</summary>
    internal abstract void Unlink();
}
