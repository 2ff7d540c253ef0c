using System.Reflection;

namespace Halcyra.QuickLogic;

/// <summary>A low input may leave alone what a high one has begun, or stop it.</summary>
public enum PlaybackBehaviour { ContinueOnInputLoss, StopOnInputLoss }

/// <summary>
/// A part of a level that is wired to others in its file. It works whenever one of its inputs changes, when somebody reads an
/// output, and once in its first frame: devices at rest cost nothing.
/// </summary>
public abstract class Device : Component
{
    /// <summary>An input counts as high from here on.</summary>
    protected const float High = 1;

    static readonly LogCategory lc = new("quicklogic", "Quick Logic");
    static readonly Dictionary<Type, (QlValueAttribute Port, FieldInfo Field)[]> portsByClass = [];

    // Everything that one change, or one question from outside, sets off is a wave. Within it a device works again only if
    // one of its inputs has changed since: otherwise a row of devices that hear each other twice would never come to an end.
    static int wave, depth;

    /// <summary>What feeds its inputs.</summary>
    public List<BindingIssue> BindingIssues = [];

    readonly List<QlFieldInfo> ports = [];
    readonly Dictionary<string, QlFieldInfo> portsByName = [];
    int lastWave = -1;
    bool hasNews = true, hasFoundPorts;

    /// <summary>It works at the moment, with what its inputs hold: they don't ask again.</summary>
    internal bool HasUpdatedInputs { get; private set; }

    public IEnumerable<QlFieldInfo> Inputs => FindPorts().Where(port => port.IsInput);
    public IEnumerable<QlFieldInfo> Outputs => FindPorts().Where(port => !port.IsInput);

    /// <summary>Of two inputs of one name, the later one.</summary>
    public QlFieldInfo? FindInput(string name) => FindPort(name) is { IsInput: true } port ? port : null;
    public QlFieldInfo? FindOutput(string name) => FindPort(name) is { IsInput: false } port ? port : null;

    public void AddBinding(string outputName, string inputName, Device sender) =>
        AddBinding(new() { Sender = sender, OutputName = outputName, InputName = inputName });

    /// <summary>Lets an output of another device feed an input of this one, in the place of what has fed it.</summary>
    public void AddBinding(BindingIssue wire)
    {
        if (!wire.Sender.Exists()) Warn($"Invalid binding on device \"{Name}\": no sender device available.");
        else if (FindOutput(wire.Sender, wire.OutputName) is not { } output) Warn($"Could not find output field \"{wire.OutputName}\" on {wire.Sender.Name}.");
        else if (FindInput(wire.InputName) is not { } input) Warn($"Could not find input field \"{wire.InputName}\" on {Name}.");
        else if (input.Value.GetType() != output.Value.GetType())
            Warn($"Type mismatch on device \"{Name}\": input field \"{input.Name}\" does not match the type of output field \"{output.Name}\".");
        else input.Value.SetSender(output.Value);
    }

    /// <summary>Works now, with what its inputs say now.</summary>
    public void UpdateLogic()
    {
        using (BeginWave()) UpdateInputs(exclude: null);
    }

    /// <summary>What the device does with its inputs.</summary>
    protected virtual void UpdateLogicInternal() { }

    /// <summary>Ports beside those of its fields, for devices whose ports stand in a list.</summary>
    protected virtual IEnumerable<QlFieldInfo> FindListedPorts() => [];

    protected override void OnCreate() => FindPorts();

    /// <summary>By now all devices of the level are there. What somebody asked before didn't count: it had no wires yet.</summary>
    protected override void OnStart()
    {
        foreach (var wire in BindingIssues) AddBinding(wire);
        lastWave = -1;
    }

    protected override void Tick()
    {
        if (lastWave < 0) UpdateLogic();
    }

    protected override void OnRemoved()
    {
        foreach (var port in ports) port.Value.Unlink();
    }

    protected void Warn(string message) => HcDebug.LogWarning(lc, message);

    internal void OnInputChanged() => hasNews = true;

    /// <summary>Somebody wants to know an output.</summary>
    internal void AnswerRequest()
    {
        if (lastWave != wave || hasNews) UpdateInputs(exclude: null);
    }

    /// <param name="exclude">The input whose change is the reason.</param>
    internal void UpdateInputs(QlValue? exclude)
    {
        for (int i = 0; i < ports.Count; i++)
            if (ports[i].IsInput && ports[i].Value != exclude) ports[i].Value.RequestOutput();
        (lastWave, hasNews) = (wave, false);
        bool wasWorking = HasUpdatedInputs;
        HasUpdatedInputs = true;
        try { UpdateLogicInternal(); }
        finally { HasUpdatedInputs = wasWorking; }
    }

    internal static Wave BeginWave()
    {
        if (depth++ == 0) wave++;
        return default;
    }

    /// <summary>Files name objects, and one may carry several devices.</summary>
    static QlFieldInfo? FindOutput(Device sender, string name)
    {
        var besides = new List<Device>();
        sender.Object.GetOwn(besides);
        return besides.Prepend(sender).Select(device => device.FindOutput(name)).FirstOrDefault(found => found is not null);
    }

    QlFieldInfo? FindPort(string name)
    {
        FindPorts();
        return portsByName.GetValueOrDefault(name);
    }

    /// <summary>Others may ask before the device is created.</summary>
    List<QlFieldInfo> FindPorts()
    {
        if (hasFoundPorts) return ports;
        hasFoundPorts = true;
        foreach (var (port, field) in PortsOf(GetType())) ports.Add(new(port.Name, port is QlInput, (QlValue)field.GetValue(this)!));
        ports.AddRange(FindListedPorts());
        foreach (var port in ports) (port.Value.Device, portsByName[port.Name]) = (this, port);
        return ports;
    }

    static (QlValueAttribute, FieldInfo)[] PortsOf(Type type) => portsByClass.GetValueOrDefault(type) ?? (portsByClass[type] =
        [.. from field in type.GetFields() let port = field.GetCustomAttribute<QlValueAttribute>() where port is not null select (port, field)]);

    /// <summary>Ends with what has begun it.</summary>
    internal readonly struct Wave : IDisposable
    {
        public void Dispose() => depth--;
    }
}

/// <summary>A port: others find it by its name.</summary>
public sealed record QlFieldInfo(string Name, bool IsInput, QlValue Value);
