using Halcyra.World;

namespace Halcyra.Controls;

/// <summary>
/// Serves the devices of one kind: gives them to players, writes what those do with them, and runs the commands that are
/// bound to their buttons.
/// </summary>
public abstract class InputProcessor
{
    const int MaxPlayers = 10;

    readonly InputDevice?[] devicesByPlayerIndex = new InputDevice?[MaxPlayers];

    protected InputProcessor(InputProfileManager profileManager, ActionMapper actionMapper)
    {
        (ProfileManager, ActionMapper) = (profileManager, actionMapper);
        profileManager.LoadProfiles();
    }

    public event Action<InputDevice>? OnDeviceAdded, OnDeviceConnected, OnDeviceDisconnected;

    public InputProfileManager ProfileManager { get; }
    public ActionMapper ActionMapper { get; }

    /// <summary>Switched off, its devices move no car.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>All that were ever connected, in their order.</summary>
    public List<InputDevice> Devices { get; } = [];

    public InputDevice? GetDeviceByPlayer(int playerIndex) => (uint)playerIndex < MaxPlayers ? devicesByPlayerIndex[playerIndex] : null;

    /// <summary>Once a frame, whether or not anybody plays.</summary>
    public virtual void Update()
    {
        foreach (var device in Devices) device.Update();
    }

    /// <summary>Once a frame for each local player.</summary>
    public virtual void UpdateControllerInput(Controller controller, int playerIndex)
    {
        if (IsEnabled && controller.IsInputEnabled) GetDeviceByPlayer(playerIndex)?.Apply(controller.Input);
    }

    public virtual void OnSceneChanged() { }

    /// <summary>What "bind" and its like do: show the command of an input, or give it one.</summary>
    public void Bind(string[] arguments)
    {
        if (arguments is not [var input, var command])
        {
            Console.Print(GetBinding(arguments[0])?.Command.GetInvocationString() ?? "Not bound.");
            return;
        }
        bool hasRelease = command is ['+', ..] && !command.Contains(' ');
        AddBinding(input, new ConAlias("", command), hasRelease ? new ConAlias("", $"-{command[1..]}") : null);
    }

    /// <param name="toggleOffCommand">Runs when it is let go.</param>
    public virtual void AddBinding(string inputName, ConCommandBase command, ConCommandBase? toggleOffCommand) { }

    public virtual ButtonBinding? GetBinding(string inputName) => null;

    /// <summary>False if there was nothing to undo.</summary>
    public virtual bool Unbind(string inputName) => false;

    public virtual void UnbindAll() { }

    protected void AddDevice(InputDevice device, string profileName = "default", int playerIndex = 0)
    {
        device.LoadProfile(profileName);
        Devices.Add(device);
        SetDevicePlayerIndex(device, playerIndex);
        OnDeviceAdded.InvokeEach(device);
        OnDeviceConnected.InvokeEach(device);
    }

    protected void SetDevicePlayerIndex(InputDevice device, int playerIndex)
    {
        if ((uint)playerIndex >= MaxPlayers) return;
        if (GetDeviceByPlayer(device.PlayerIndex) == device) devicesByPlayerIndex[device.PlayerIndex] = null;
        device.PlayerIndex = playerIndex;
        devicesByPlayerIndex[playerIndex] = device;
    }

    protected void DisconnectDevice(InputDevice device)
    {
        device.SetProfile(null);
        OnDeviceDisconnected.InvokeEach(device);
    }

    protected void ReconnectDevice(InputDevice device, string profileName)
    {
        device.LoadProfile(profileName);
        OnDeviceConnected.InvokeEach(device);
    }
}
