using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>The first fight of a new player, against one weak bot. The first wreck ends it.</summary>
public sealed class TutorialGameMode : DeathmatchGameMode
{
    /// <summary>The arena that was built for it: it has room to learn, and no wall or pit to lose to.</summary>
    public const string Arena = "ParkingLot1-Day";

    const string OpponentName = "Tutorial Opponent";

    /// <summary>Its car is weaker than any garage could make it.</summary>
    public int BotHealth = 15;
    public float AttackDamageMultiplier = 0.25f;

    public static new TutorialGameMode? Instance => GameMode.Instance as TutorialGameMode;

    public PlayerState? TutorialBot { get; private set; }

    /// <summary>Once; it drives at once.</summary>
    public void AddTutorialBot()
    {
        if (TutorialBot.Exists()) return;
        TutorialBot = AddBot(OpponentName, increaseBotQuota: true);
        RespawnPlayer(TutorialBot, keepCurrentPawn: false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AreContactTimersEnabled = RoundManager.HasTimeLimit = RoundManager.HasCountdown = false;
        BotQuota = 0;
        AllowPlayingAlone = true;
    }

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        var pawn = base.CreatePlayerPawn(player);
        if (player.IsBot && pawn is BrakkaCar car && car.Tuner.Exists()) car.Tuner.OnTuned += () => Weaken(car);
        return pawn;
    }

    void Weaken(BrakkaCar car)
    {
        (car.MaxHealth, car.AttackDamageMultiplier) = (BotHealth, AttackDamageMultiplier);
        car.ResetHealth();
    }

    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        base.OnPlayerKilled(receiver, instigator, flags);
        RoundManager.EndRound();
    }

    protected override void StartNextMatch(float delay) { }

    /// <summary>Nobody learns to drive twice: a practice match follows, with all that the arena offers.</summary>
    public override ServerSettings GetNextSettings()
    {
        var next = Server.Settings;
        next.GameRules ??= BrakkaGameTypeManager.Instance.GetGameRules();
        next.GameMode = SceneManager.Instance.GetSceneInfo(next.Scene).OrNull()?.SupportedGameModes.FirstOrDefault().OrNull() ?? next.GameMode;
        return GetNextSettings(next);
    }
}

public sealed class TutorialGameState : DeathmatchGameState
{
    public static new TutorialGameState? Instance => GameState.Instance as TutorialGameState;

    /// <summary>The tutorial itself says what to do.</summary>
    public override string Objective => "";
}
