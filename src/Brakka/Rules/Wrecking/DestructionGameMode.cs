/*
 * Keeps one contact timer per player and wrecks the pawn of whoever lets it run out. A timer is
 * added, switched off, when the player state spawns, and is started or refilled by
 * ResetContactTimer after a respawn, a contact with an opponent or a wreck he caused. Tick checks
 * the timers only while they are enabled and the round has its GO. Each reset also sends the new
 * expiry time to the player, whose game state shows his own copy.
 */
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>A mode in which one has to hit others: whoever touches nobody for too long is wrecked.</summary>
[InitialisedAtStart]
public abstract class DestructionGameMode : BrakkaGameMode
{
    /// <summary>
    /// A negative time is refused and the value before it stays. Zero is accepted.
    /// </summary>
    static readonly FloatConVar maxContactTime = new("sv_maxcontacttime", 40, "Sets the maximum time in between vehicle contacts.", ConFlags.ServerOnly,
        verify: (time, before) => time >= 0 ? time : before);

    readonly List<ContactTimer> contactTimers = [];

    public static new DestructionGameMode? Instance => GameMode.Instance as DestructionGameMode;

    public DestructionGameState DestructionGameState => (DestructionGameState)GameState;
    public IReadOnlyList<ContactTimer> ContactTimers => contactTimers;

    public bool AreContactTimersEnabled
    {
        get => DestructionGameState.AreContactTimersEnabled;
        set
        {
            DestructionGameState.AreContactTimersEnabled = value;
            // Sends everybody the expiry time that his timer has now; it doesn't refill any timer.
            if (value) contactTimers.ForEach(SendContactTimer);
        }
    }

    public ContactTimer? GetContactTimer(PlayerState player)
    {
        foreach (var timer in contactTimers)
            if (timer.Player == player) return timer;
        return null;
    }

    /// <summary>The player has all his time again. It begins to run at GO.</summary>
    public void ResetContactTimer(PlayerState? player)
    {
        // Callers may pass null, as OnPlayerKilled does for a wreck without an instigator.
        if (!player.Exists() || GetContactTimer(player) is not { } timer) return;
        // The rest of the countdown is added on top: with 2 seconds to GO and a limit of 40, the
        // timer expires in 42. RemainingTime is clamped, so it shows 40 until GO.
        timer.Reset(RoundManager.IsCountdownInProgress ? Math.Max(RoundManager.CountdownEndTime - (float)NetplayManager.Time, 0) : 0);
        timer.Enabled = true;
        SendContactTimer(timer);
    }

    protected override void Tick()
    {
        base.Tick();
        // Peers get a changed limit from here. Timers that already exist keep the interval they
        // were made with.
        DestructionGameState.MaxContactTime = maxContactTime.Value;
        if (AreContactTimersEnabled && RoundManager.HasGo) UpdateContactTimers();
    }

    protected override void OnPlayerStateSpawned(PlayerState player)
    {
        // Added before the base runs, so that the timer can already be found during that call. It
        // is off until the first reset.
        contactTimers.Add(new(player, maxContactTime.Value) { Enabled = false });
        base.OnPlayerStateSpawned(player);
    }

    protected override void OnPlayerLeft(PlayerInfo player)
    {
        contactTimers.RemoveAll(timer => timer.Player == player.PlayerState);
        base.OnPlayerLeft(player);
    }

    protected override void OnPawnCreatedInternal(Pawn pawn)
    {
        base.OnPawnCreatedInternal(pawn);
        if (pawn is BrakkaCar car) car.OnServerVehicleCollision += (one, other, _, _) => OnContact((BrakkaCar)one, (BrakkaCar)other);
    }

    public override Pawn? RespawnPlayer(PlayerState? player, bool keepCurrentPawn)
    {
        var pawn = base.RespawnPlayer(player, keepCurrentPawn);
        ResetContactTimer(player);
        return pawn;
    }

    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        base.OnPlayerKilled(receiver, instigator, flags);
        // Causing a wreck refills the timer of the instigator, even if the two cars didn't touch.
        ResetContactTimer(instigator);
    }

    protected override void ModifyDeathFlags(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, ref DeathFlags flags)
    {
        base.ModifyDeathFlags(receiver, instigator, ref flags);
        // Works only while the expired timer is still enabled, because a disabled one reports its
        // full time and so never counts as expired.
        if (!instigator.Exists() && GetContactTimer(receiver) is { HasExpired: true }) flags |= DeathFlags.ContactTimer;
    }

    protected virtual void OnContactTimerExpired(PlayerState player) => (player.Controller.OrNull()?.Pawn).OrNull()?.Die();

    /// <summary>Any contact between opponents counts, however soft.</summary>
    protected virtual void OnContact(BrakkaCar one, BrakkaCar other)
    {
        // The countdown is part of the round, so contacts count before GO too.
        if (!RoundManager.IsRoundInProgress || !one.IsAlive || !other.IsAlive || AreTeamMates(one.Player, other.Player)) return;
        ResetContactTimer(one.Player);
        ResetContactTimer(other.Player);
    }

    void UpdateContactTimers()
    {
        // Goes by index because the expiry call wrecks a pawn, and a foreach would throw if that
        // led to a change of the list.
        for (int i = 0; i < contactTimers.Count; i++)
        {
            var timer = contactTimers[i];
            if (!timer.Enabled || !timer.HasExpired) continue;
            OnContactTimerExpired(timer.Player);
            // Comes after the call, since ModifyDeathFlags has to find the timer expired to mark
            // the death. Switched off, it doesn't fire again in the next tick.
            timer.Enabled = false;
        }
    }

    /// <summary>A bot's driver looks at the timer itself. What bots are sent is heard by the player on the host, who would take it for his own.</summary>
    void SendContactTimer(ContactTimer timer)
    {
        if (!timer.Player.IsBot) timer.Player.ClientInfo?.Send(MatchMessage.ContactTimerSync, new ContactTimerSyncMessage { NextExpireTime = timer.ExpireTime });
    }
}
