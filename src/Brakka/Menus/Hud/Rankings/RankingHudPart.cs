/*
 * Polls the game state each tick and rewrites the label, with a pop, only when the player's place
 * or the number of ranked players has changed.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The player's place, and of how many.</summary>
public sealed class RankingHudPart : HudPart
{
    const float PopTime = 0.3f, PopScale = 3;

    public Label RankingPositionText = null!;

    int prevLocalPlayerRanking, prevTotalPlayers;

    protected override void OnCreate()
    {
        base.OnCreate();
        RankingPositionText.Text = "-/-";
    }

    protected override void Tick()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } state) return;
        // Both remembered values start at 0, so "-/-" stays until the place or the count is
        // something other than 0.
        if (state.LocalPlayerRanking == prevLocalPlayerRanking && state.Rankings.Count == prevTotalPlayers) return;
        (prevLocalPlayerRanking, prevTotalPlayers) = (state.LocalPlayerRanking, state.Rankings.Count);
        RankingPositionText.Text = NumberText.OfPlace(prevLocalPlayerRanking, prevTotalPlayers);
        Popping.Show(RankingPositionText.Object, float.PositiveInfinity, PopTime, PopScale);
    }
}
