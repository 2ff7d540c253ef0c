using Halcyra.Controls;
using Halcyra.Sessions;

namespace Halcyra.World;

/// <summary>Stands for one player: holds what the player does, and steers one pawn at a time with it.</summary>
public class Controller : Component
{
    /// <summary>Where this player looks from; made if there is none.</summary>
    public PlayerCameraManager? PlayerCameraManager;

    PlayerState? player;

    /// <summary>The new pawn, then the one before.</summary>
    public event Action<Pawn?, Pawn?>? OnPossessionChanged;
    public event Action<PlayerState?>? OnPlayerSet;

    public Pawn? Pawn { get; private set; }
    public ControllerInput Input { get; set; } = null!;

    /// <summary>Off while the player may not act, as before a round. Cars and bots ask for it.</summary>
    public bool IsInputEnabled { get; set; } = true;

    /// <summary>Set once and for all.</summary>
    public PlayerState? Player
    {
        get => player;
        set
        {
            if (player.Exists()) return;
            player = value;
            OnPlayerSet.InvokeEach(value);
        }
    }

    /// <summary>Lets go of its pawn and takes another, or none.</summary>
    public virtual void Possess(Pawn? newPawn)
    {
        Pawn? oldPawn = Pawn;
        if (newPawn == oldPawn) return;
        if (oldPawn.Exists())
        {
            oldPawn.SetController(null);
            oldPawn.OnDeath -= OnPawnDeath;
        }
        Pawn = newPawn;
        if (newPawn.Exists())
        {
            newPawn.SetController(this);
            newPawn.OnDeath += OnPawnDeath;
        }
        OnPossessionChangedInternal(newPawn, oldPawn);
    }

    /// <summary>Once a frame, after the devices have written the input.</summary>
    public void LateUpdateInput() => Input.LateTick();

    public void ResetInput() => Input.Reset();

    protected override void OnCreate()
    {
        Input = new();
        ConfigurePlayerCameraManager();
    }

    protected virtual void ConfigurePlayerCameraManager()
    {
        if (!PlayerCameraManager.Exists())
            PlayerCameraManager = SceneObject.Create("PlayerCameraManager", Transform).Add<PlayerCameraManager>();
        PlayerCameraManager.SetController(this);
    }

    protected virtual void OnPossessionChangedInternal(Pawn? newPawn, Pawn? oldPawn) => OnPossessionChanged.InvokeEach(newPawn, oldPawn);

    /// <summary>What was held down ends with the pawn.</summary>
    protected virtual void OnPawnDeath(DamageEvent damageEvent) => ResetInput();
}
