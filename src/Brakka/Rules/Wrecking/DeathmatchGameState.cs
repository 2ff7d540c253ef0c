/*
 * Syncs the point values of a deathmatch, so that a peer can work out by itself what the local
 * player's hit was worth. The base decides which hits are rated; the two overrides only replace
 * its 0 points.
 */
using Halcyra.Sessions;

namespace Brakka.Rules;

public class DeathmatchGameState : DestructionGameState
{
    readonly IntSyncVar wreckScore = new("WreckScore"), scorePerDamage = new("ScorePerDamage");

    public static new DeathmatchGameState? Instance => GameState.Instance as DeathmatchGameState;

    public int WreckScore { get => wreckScore; set => wreckScore.Value = value; }
    public int ScorePerDamage { get => scorePerDamage; set => scorePerDamage.Value = value; }

    public override string Objective => "Wreck opponents to win!";

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVars(wreckScore, scorePerDamage);
    }

    /// <summary>
    /// A hit of 12 damage at 2 points each is shown as 24.
    /// </summary>
    protected override void ShowHitRating(HitRating rating, int damage) => RateHit(rating, damage * ScorePerDamage);
    protected override void ShowWreckedHitRating(DeathFlags flags) => RateHit(WreckedHitRating, WreckScore);
}
