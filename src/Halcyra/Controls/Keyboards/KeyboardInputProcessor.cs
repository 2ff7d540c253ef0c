using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>One keyboard, for the first player, and the commands that are bound to its keys.</summary>
public sealed class KeyboardInputProcessor : InputProcessor
{
    /// <summary>Within so many seconds a command brings up the field that is typed into, if it does.</summary>
    const double OpeningTime = 0.2;

    /// <summary>Replaced when one is added or removed, since commands do that while they are being run.</summary>
    KeyBinding[] bindings = [];

    Key lastKey;
    double lastTime;

    public KeyboardInputProcessor() : base(new KeyboardProfileManager(), new KeyboardActionMapper()) => AddDevice(Keyboard = new(this));

    public Keyboard Keyboard { get; }

    /// <summary>In the order in which they were made.</summary>
    public IReadOnlyList<KeyBinding> Bindings => bindings;

    public override void Update()
    {
        base.Update();
        bool isTyping = Input.Keyboard.IsTyping;
        if (!isTyping && Clock.UnscaledTime > lastTime + OpeningTime) lastKey = Key.None;
        foreach (var binding in bindings)
        {
            binding.Update();
            if (!isTyping && Input.Keyboard.IsDown(binding.Key)) (lastKey, lastTime) = (binding.Key, Clock.UnscaledTime);
        }
    }

    /// <summary>Keys that write run no commands, but for the one that brought up the field: it closes the console again.</summary>
    internal bool RunsCommands(Key key) => key == lastKey || !Input.Keyboard.IsWriting(key);

    public override void AddBinding(string keyName, ConCommandBase command, ConCommandBase? toggleOffCommand)
    {
        if (KeyboardState.Find(keyName) is not { } key)
        {
            HcDebug.LogWarning(InputManager.LogCategory, $"Failed to bind \"{keyName}\" because no such key exists.");
            return;
        }
        Unbind(key);
        bindings = [.. bindings, new(this, key, command, toggleOffCommand)];
    }

    public override ButtonBinding? GetBinding(string keyName) => Array.Find(bindings, binding => binding.Key == KeyboardState.Find(keyName));

    public override bool Unbind(string keyName)
    {
        if (KeyboardState.Find(keyName) is { } key) return Unbind(key);
        HcDebug.LogWarning(InputManager.LogCategory, $"Failed to unbind \"{keyName}\" because no such key exists.");
        return false;
    }

    public bool Unbind(Key key)
    {
        int before = bindings.Length;
        bindings = Array.FindAll(bindings, binding => binding.Key != key);
        return bindings.Length < before;
    }

    public override void UnbindAll() => bindings = [];
}
