using Halcyra.Controls;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>An actor that a player steers. The owner's input travels to the server, so that it drives there too.</summary>
[Needs(typeof(StateSynchronizer))]
public class Pawn : Actor, IStateSynchronizable<InputState>
{
    /// <summary>The actions that it reads. Without one it neither sends nor receives input.</summary>
    public InputSetup? InputSetup;

    readonly List<CameraController> cameraControllers = [];

    /// <summary>The new controller, then the one before.</summary>
    public event Action<Controller?, Controller?>? OnPossessionChanged;

    public Controller? Controller { get; private set; }
    public PlayerState? Player { get; private set; }

    /// <summary>Its own copy of what the controller does, from the last physics step.</summary>
    public ControllerInput ControllerInput { get; private set; } = null!;

    public IReadOnlyList<CameraController> CameraControllers => cameraControllers;

    public bool IsLocallyControlled => Player.Exists() && Player.IsLocallyControlled;

    /// <summary>The axis of its controller that an action stands for.</summary>
    public InputAxis? GetInputAxis(Controls.Action action) =>
        InputSetup.Exists() && Controller.Exists() ? Controller.Input.GetAxis(InputSetup.Category, action) : null;

    public float GetInput(Controls.Action action) => GetInputAxis(action)?.Value ?? 0;

    public virtual void Possess(Controller controller) => controller.Possess(this);

    /// <summary>For <see cref="Controller.Possess"/> only.</summary>
    internal void SetController(Controller? newController)
    {
        Controller? previous = Controller;
        Controller = newController;
        Player = newController.OrNull()?.Player;
        OnPossessionChangedInternal(newController, previous);
    }

    public virtual void AddCameraController(CameraController cameraController) => cameraControllers.Add(cameraController);

    public void SetControllerInput(InputState state)
    {
        state.Apply(ControllerInput);
        if (Controller.Exists()) state.Apply(Controller.Input);
    }

    public virtual void Serialize(MessageWriter writer)
    {
        if (InputSetup.Exists()) ControllerInput.Serialize(writer, InputSetup);
    }

    public virtual InputState Deserialize(InputState state, MessageReader reader)
    {
        if (InputSetup.Exists()) state.Deserialize(reader, InputSetup);
        return state;
    }

    public virtual void Interpolate(InputState state) => SetControllerInput(state);
    public virtual void Extrapolate(InputState lastState, bool isInitialState) => SetControllerInput(lastState);

    protected override void OnCreate()
    {
        base.OnCreate();
        ControllerInput = new();
        Object.GetOrAdd<StateSynchronizer>().Subscribe(this);
        GameState.Instance.OrNull()?.RegisterPawn(this);
    }

    protected override void PhysicsTick()
    {
        if (Controller.Exists()) Controller.Input.CopyTo(ControllerInput);
        UpdateControl(ControllerInput);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        GameState.Instance.OrNull()?.UnregisterPawn(this);
    }

    /// <summary>Does what the player wants, on every peer and in every physics step.</summary>
    protected virtual void UpdateControl(ControllerInput input) { }

    protected virtual void OnPossessionChangedInternal(Controller? newController, Controller? previousController) =>
        OnPossessionChanged.InvokeEach(newController, previousController);
}
