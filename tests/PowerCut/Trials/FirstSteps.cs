using Brakka.Garage;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Devices;

namespace PowerCut.Trials;

/// <summary>
/// A new player follows the guide: what is there after a cut has been so at some moment before, and the guide is still there
/// until he has said goodbye.
/// </summary>
public sealed class FirstSteps : Trial
{
    string last = "";

    public override string[] Arguments => ["-no-ads"];
    public override double Seconds => 20;

    static string Belongings
    {
        get
        {
            var profile = BrakkaPlayerProfile.Instance!;
            var car = GarageModule.Instance?.SelectedCarSlot;
            var exhaust = GarageManager.Instance.GetModificationTemplate("EXHAUST_002")!;
            return $"{profile.GetCurrencyAmount(CurrencyType.Soft)} dollars, {profile.GetCurrencyAmount(CurrencyType.Hard)} gears, {car?.Id ?? "no car"}{(car?.HasModification(exhaust) == true ? " with trumpets" : "")}";
        }
    }

    public override string Compare()
    {
        Demand(Notes.Length == 0 || Notes.Contains(Belongings), $"He has {Belongings}, which he never had before.");
        bool hasSaidGoodbye = Notes.Contains("goodbye"), isOver = TutorialManager.GetTutorial("MAIN")!.HasBeenCompleted();
        Demand(!isOver || hasSaidGoodbye, "The guide is gone, though nobody has sent him away.");
        return Belongings;
    }

    public override IEnumerator<Wait> Prepare()
    {
        Input.Pads[0].Connect("Pad");
        TutorialManager.OnTutorialStopped += tutorial => { if (tutorial.Id == "MAIN") Note("goodbye"); };
        yield break;
    }

    /// <summary>A short fight, and everything else by the one button.</summary>
    public override IEnumerator<Wait> Play()
    {
        Remember();
        bool isFighting = BrakkaGameState.Instance.OrNull()?.RoundManager.IsRoundInProgress == true && !MenuManager.TopMenu.Exists() && !TutorialStep.MessageBox.Exists();
        if (isFighting) Console.Submit("sv_round_end");
        for (int frame = 0; frame < 5; frame++)
        {
            if (frame == 0) Input.Pads[0].Buttons.Press(0);
            if (frame == 2) Input.Pads[0].Buttons.Release(0);
            yield return Wait.Frame;
            Remember();
        }
    }

    void Remember()
    {
        if (last == Belongings) return;
        last = Belongings;
        Note(last);
    }
}
