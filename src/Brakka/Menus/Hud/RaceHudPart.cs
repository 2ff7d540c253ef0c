using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The lap that the player is in, and of how many.</summary>
public sealed class RaceHudPart : HudPart
{
    public Label LapText = null!;
    public string LapTextFormat = "Lap {0}/{1}", FinishedText = "Finished!";

    int shownLap = -1;

    protected override void Tick()
    {
        if (RaceGameState.Instance.OrNull() is not { LocalPlayer: RacePlayerState racer } race || !racer.Exists()) return;
        int lap = racer.HasFinished ? 0 : race.GetLap(racer);
        if (lap == shownLap) return;
        shownLap = lap;
        LapText.Text = lap == 0 ? FinishedText : string.Format(LapTextFormat, lap, race.Laps);
        Popping.Show(LapText.Object, float.PositiveInfinity);
    }
}
