using Halcyra.Sessions;
using Runtime.Devices;

namespace Halcyra.Controls;

[Flags]
public enum InputDeviceType { Keyboard = 1, Mouse = 2, Touch = 4, Gamepad = 8 }

/// <summary>
/// Turns what the devices say into what the players do, once a frame and before anybody reads it. Lines of configs say
/// which key does what: see "Cfg/Controls".
/// </summary>
[InitialisedAtStart]
[TickPlace(-900)]
public class InputManager : Manager<InputManager>
{
    public const int MaxButtonCount = 16, MaxAnalogAxisCount = 10;

    public static readonly LogCategory LogCategory = new("input", "Input");

    static readonly ConCommand bind = new("bind", arguments => Bind(Instance.KeyboardInputProcessor, bind!, arguments), "<key> <command>", "Binds a key.");
    static readonly ConCommand unbind = new("unbind", arguments => Unbind(Instance.KeyboardInputProcessor, unbind!, arguments), "<key>", "Unbinds a key.");
    static readonly ConCommand touchBind = new("touchbind", arguments => Bind(Instance.UiInputProcessor, touchBind!, arguments), "<key> <command>", "Binds a touch button.");
    static readonly ConCommand touchUnbind = new("touchunbind", arguments => Unbind(Instance.UiInputProcessor, touchUnbind!, arguments), "<key>", "Unbinds a touch button.");
    static readonly ConCommand gamepadBind = new("bind_gamepad", arguments => Bind(Instance.GamepadInputProcessor, gamepadBind!, arguments), "<button name> <command>", "Binds a gamepad button.");
    static readonly ConCommand unbindAll = new("unbindall", () => Instance.UnbindAll(), "Unbinds all keys.");
    static readonly FloatConVar sensitivity = new("sensitivity", 3, "The mouse sensitivity.");

    static bool processPlayerInput = true;

    readonly Dictionary<string, InputCategory> inputCategoriesById = [];
    readonly List<InputSetup> inputSetups = [];
    InputProcessor[] processors = [];
    bool processInput = true;

    /// <summary>For pawns and players that name none.</summary>
    public InputCategory? DefaultInputCategory;

    /// <summary>A device came, or went, after the start.</summary>
    public static event Action<InputDevice>? OnDeviceConnected, OnDeviceDisconnected;

    public KeyboardInputProcessor KeyboardInputProcessor { get; private set; } = null!;
    public GamepadInputProcessor GamepadInputProcessor { get; private set; } = null!;
    public MouseInputProcessor MouseInputProcessor { get; private set; } = null!;
    public UiInputProcessor UiInputProcessor { get; private set; } = null!;
    public AccelerometerInputProcessor AccelerometerInputProcessor { get; private set; } = null!;

    /// <summary>What the player has used last, in a match or in a menu. Mouse and keys are one.</summary>
    public InputDeviceType DeviceInHand { get; private set; } = InputDeviceType.Keyboard;

    /// <summary>In the order in which they write. The last one that says anything about an axis counts.</summary>
    public IReadOnlyList<InputProcessor> InputProcessors => processors;

    /// <summary>Off, neither cars nor commands hear of any device.</summary>
    public static bool ProcessInput { get => Instance.processInput; set => Instance.SetProcessInput(value); }

    /// <summary>Off, no device reaches a player, and what was held down is let go.</summary>
    public static bool ProcessPlayerInput { get => processPlayerInput; set => Instance.SetProcessPlayerInput(value); }

    /// <summary>Of the mouse, for whoever looks around with it.</summary>
    public static float Sensitivity { get => sensitivity.Value; set => sensitivity.Value = value; }

    /// <summary>
    /// Whether the player can use one of these. Touch counts from the first finger on the screen: what is shown for fingers
    /// covers the picture of all others. Keys and a mouse are everywhere but in the hands of somebody who has used his fingers.
    /// </summary>
    public bool SupportsInputDevice(InputDeviceType type) => Input.Touches.HaveBeenUsed && (type & InputDeviceType.Touch) != 0
        || DeviceInHand != InputDeviceType.Touch && (type & (InputDeviceType.Keyboard | InputDeviceType.Mouse)) != 0
        || DeviceInHand == InputDeviceType.Gamepad && (type & InputDeviceType.Gamepad) != 0;

    public InputCategory? GetCategory(string id) => inputCategoriesById.GetValueOrDefault(id);

    public void UnbindAll()
    {
        foreach (var processor in processors) processor.UnbindAll();
    }

    public virtual void AddCategory(InputCategory category)
    {
        if (inputCategoriesById.TryAdd(category.Id, category)) category.Initialize();
    }

    public void AddSetup(InputSetup setup)
    {
        if (inputSetups.Contains(setup)) return;
        setup.Initialize();
        inputSetups.Add(setup);
    }

    protected override void AwakeManager()
    {
        processors =
        [
            KeyboardInputProcessor = new(), GamepadInputProcessor = new(), MouseInputProcessor = new(), UiInputProcessor = new(),
            AccelerometerInputProcessor = new(),
        ];
        foreach (var processor in processors)
        {
            processor.OnDeviceConnected += OnDeviceConnectedInternal;
            processor.OnDeviceDisconnected += OnDeviceDisconnectedInternal;
        }
        Restraint.Driving.OnChanged += OnDrivingRestrained;
        LoadCategories();
        LoadSetups();
    }

    protected override void OnSceneChanged() => OnDrivingRestrained(Restraint.Driving.Value);

    protected override void OnRemoved()
    {
        Restraint.Driving.OnChanged -= OnDrivingRestrained;
        base.OnRemoved();
    }

    protected override void Tick()
    {
        if (!processInput) return;
        foreach (var processor in processors) processor.Update();
        UpdateDeviceInHand();
        if (!processPlayerInput || GameState.Instance.OrNull() is not { } gameState) return;
        for (int i = 0; i < gameState.LocalPlayers.Count; i++)
        {
            if (gameState.LocalPlayers[i].Controller.OrNull() is not { } controller) continue;
            foreach (var processor in processors) processor.UpdateControllerInput(controller, i);
            controller.LateUpdateInput();
        }
    }

    void UpdateDeviceInHand()
    {
        if (Input.Touches.Fingers.Count > 0) DeviceInHand = InputDeviceType.Touch;
        else if (GamepadInputProcessor.Devices.Exists(static device => ((Gamepad)device).IsTouched)) DeviceInHand = InputDeviceType.Gamepad;
        else if (Input.Keyboard.Strokes.Count > 0 || Input.Mouse.Movement != default) DeviceInHand = InputDeviceType.Keyboard;
    }

    protected virtual void SetProcessInput(bool isOn) => processInput = isOn;

    protected virtual void SetProcessPlayerInput(bool isOn)
    {
        if (isOn == processPlayerInput) return; // Whoever drives instead of the player isn't held up.
        processPlayerInput = isOn;
        if (isOn || GameState.Instance.OrNull() is not { } gameState) return;
        foreach (var player in gameState.LocalPlayers) player.Controller.OrNull()?.ResetInput();
    }

    protected virtual void LoadCategories()
    {
        foreach (var category in ResourcesManager.LoadAll<InputCategory>("Input/Categories")) AddCategory(category);
    }

    protected virtual void LoadSetups()
    {
        foreach (var setup in ResourcesManager.LoadAll<InputSetup>("Input/Setups")) AddSetup(setup);
    }

    protected virtual void OnDeviceConnectedInternal(InputDevice device) => OnDeviceConnected.InvokeEach(device);
    protected virtual void OnDeviceDisconnectedInternal(InputDevice device) => OnDeviceDisconnected.InvokeEach(device);

    void OnDrivingRestrained(float value) => SetProcessPlayerInput(value > 0);

    static void Bind(InputProcessor processor, ConCommand command, string[] arguments)
    {
        if (arguments.Length is 1 or 2) processor.Bind(arguments);
        else command.PrintSyntaxError();
    }

    static void Unbind(InputProcessor processor, ConCommand command, string[] arguments)
    {
        if (arguments is [var name]) processor.Unbind(name);
        else command.PrintSyntaxError();
    }
}
