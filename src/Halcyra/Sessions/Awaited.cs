using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

// Only as much as pawns need to build. Whoever lands the real class takes its lines out.

public class PlayerState : NetworkBehaviour
{
    public bool IsLocallyControlled { get; protected set; }
}

public class GameMode : Component
{
    public static GameMode? Instance { get; protected set; }

    public virtual void ModifyDamage(DamageEvent damageEvent) { }
}

public abstract class GameModeWorldSettings : Component;

public abstract class GameState : HcNetworkBehaviour
{
    public static GameState? Instance { get; protected set; }

    public void RegisterPawn(Pawn pawn) { }
    public void UnregisterPawn(Pawn pawn) { }
}

public class NetplayManager : Manager<NetplayManager>
{
    public static double Time { get; set; }
    public int Tickrate => 20;
}
