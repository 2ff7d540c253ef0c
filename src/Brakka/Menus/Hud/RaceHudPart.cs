/*
 * Polls the race each frame and passes on the local racer's lap to the label and his next
 * checkpoint to the minimap. Both steps remember what they showed last and do nothing until it
 * changes.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The lap that the player is in, and of how many. The map shows where he must go next.</summary>
public sealed class RaceHudPart : HudPart
{
    public Label LapText = null!;
    public string LapTextFormat = "Lap {0}/{1}", FinishedText = "Finished!";

    /// <summary>
    /// Neither a lap nor the 0 that stands for finished, so the first one is written.
    /// </summary>
    int shownLap = -1;
    Checkpoint? next;

    protected override void Tick()
    {
        if (RaceGameState.Instance.OrNull() is not { LocalPlayer: RacePlayerState racer } race || !racer.Exists()) return;
        ShowLap(race, racer.HasFinished ? 0 : race.GetLap(racer));
        // The remainder starts the round again: of 5 checkpoints, 7 passed gives index 2. An empty
        // list is caught first, as it would divide by zero.
        ShowWay(racer.HasFinished || race.Checkpoints.Count == 0 ? null : race.Checkpoints[racer.CheckpointsPassed % race.Checkpoints.Count]);
    }

    void ShowLap(RaceGameState race, int lap)
    {
        if (lap == shownLap) return;
        shownLap = lap;
        LapText.Text = lap == 0 ? FinishedText : string.Format(LapTextFormat, lap, race.Laps);
        Popping.Show(LapText.Object, float.PositiveInfinity);
    }

    void ShowWay(Checkpoint? checkpoint)
    {
        if (checkpoint == next) return;
        next = checkpoint;
        BrakkaHudPart.Instance.OrNull()?.Minimap.OrNull()?.MarkGoal(next.OrNull()?.Transform);
    }
}
