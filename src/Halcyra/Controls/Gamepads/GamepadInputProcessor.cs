using System.Text;
using Halcyra.Sessions;
using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>Gives each gamepad that is plugged in to a player, and runs the commands bound to the first player's buttons.</summary>
public sealed class GamepadInputProcessor() : InputProcessor(new GamepadProfileManager(), new GamepadActionMapper())
{
    readonly string[] connectedNames = [.. Enumerable.Repeat("", Pad.Places)];
    readonly List<GamepadButtonBinding> bindings = [];

    public Gamepad? GetGamepadByConnection(int index) => Devices.Find(device => ((Gamepad)device).ConnectionIndex == index) as Gamepad;

    public override void Update()
    {
        for (int i = 0; i < connectedNames.Length; i++)
            if (connectedNames[i] != Input.Pads[i].Name) ChangeConnection(i, Input.Pads[i].Name);
        base.Update();
        if (GameState.Instance.OrNull()?.LocalPlayers is not { Count: > 1 }) TakeTouchedPad();
        for (int i = 0; i < bindings.Count; i++) bindings[i].Update(); // In menus too: the button that has opened one closes it.
    }

    /// <summary>For the first player. A button may have several, and each of them runs.</summary>
    public override void AddBinding(string buttonName, ConCommandBase command, ConCommandBase? toggleOffCommand)
    {
        if (TryParseGamepadButton(buttonName, out var button)) bindings.Add(new(this, button, command, toggleOffCommand));
    }

    public override ButtonBinding? GetBinding(string buttonName) =>
        TryParseGamepadButton(buttonName, out var button) ? bindings.Find(binding => binding.Button == button) : null;

    public override bool Unbind(string buttonName) => GetBinding(buttonName) is GamepadButtonBinding binding && bindings.Remove(binding);

    public override void UnbindAll() => bindings.Clear();

    public static bool TryParseGamepadButton(string name, out GamepadButton button)
    {
        if (Find(name) is { } found)
        {
            button = found;
            return true;
        }
        button = default;
        HcDebug.LogWarning(InputManager.LogCategory, $"Unknown gamepad button \"{name}\".");
        return false;
    }

    /// <summary>A button by its name in any letter case, but not by its number.</summary>
    internal static GamepadButton? Find(string name) =>
        Enum.TryParse<GamepadButton>(name, ignoreCase: true, out var button) && button != GamepadButton.None && name.All(char.IsLetterOrDigit)
        && !char.IsDigit(name[0]) ? button : null;

    public void AppendDebugText(StringBuilder text)
    {
        if (GetDeviceByPlayer(0) is Gamepad gamepad)
        {
            gamepad.AppendDebugText(text);
            text.AppendLine();
        }
        text.AppendLine("Connected gamepads:");
        for (int i = 0; i < connectedNames.Length; i++) text.AppendLine($"{i} {connectedNames[i]}");
    }

    void ChangeConnection(int index, string name)
    {
        if (GetGamepadByConnection(index) is { } gone)
        {
            gone.ConnectionIndex = -1;
            if (gone.IsConnected) DisconnectDevice(gone);
        }
        connectedNames[index] = name;
        if (name != "") Connect(index, name);
    }

    /// <summary>It takes the place of the first one that is gone, or that nobody could use.</summary>
    void Connect(int index, string name)
    {
        var free = Devices.Find(static device => !device.IsConnected) as Gamepad;
        var gamepad = free ?? new(this);
        gamepad.ConnectionIndex = index;
        if (free is null) AddDevice(gamepad, name, Devices.Count);
        else ReconnectDevice(gamepad, name);
        if (gamepad.IsConnected)
            HcDebug.Log(InputManager.LogCategory, $"{(free is null ? "New" : "Reconnected")} gamepad \"{name}\" has been assigned to player {gamepad.PlayerIndex + 1}.");
    }

    /// <summary>A player who is alone holds the pad that was touched last; it changes places with the one before.</summary>
    void TakeTouchedPad()
    {
        foreach (var device in Devices)
        {
            if (device.PlayerIndex == 0 || !((Gamepad)device).IsTouched) continue;
            int place = device.PlayerIndex;
            var before = GetDeviceByPlayer(0);
            SetDevicePlayerIndex(device, 0);
            if (before is not null) SetDevicePlayerIndex(before, place);
        }
    }
}
