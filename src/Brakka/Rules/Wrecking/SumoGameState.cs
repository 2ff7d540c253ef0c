/*
 * Shares the score for an edge wreck as a sync var, which SumoGameMode fills in its own OnCreate,
 * and shows it in place of the usual wreck rating when the flags contain Suicide.
 */
using Halcyra.Sessions;

namespace Brakka.Rules;

public sealed class SumoGameState : DeathmatchGameState
{
    /// <summary>
    /// Chosen by the Suicide flag alone, so the required damage of int.MaxValue is not compared
    /// with anything here.
    /// </summary>
    static readonly HitRating edgeWreckedHitRating = new(int.MaxValue, 5, "EDGE WRECKED!");

    readonly IntSyncVar edgeWreckScore = new("Edge wreck score");

    public static new SumoGameState? Instance => GameState.Instance as SumoGameState;

    public int EdgeWreckScore { get => edgeWreckScore; set => edgeWreckScore.Value = value; }

    public override string Objective => "Push opponents off the edge to win!";

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVar(edgeWreckScore);
    }

    protected override void ShowWreckedHitRating(DeathFlags flags)
    {
        if (flags.HasFlag(DeathFlags.Suicide)) RateHit(edgeWreckedHitRating, EdgeWreckScore);
        else base.ShowWreckedHitRating(flags);
    }
}
