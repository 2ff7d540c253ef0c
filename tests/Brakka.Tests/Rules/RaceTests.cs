/*
 * Builds a small plate with three checkpoints, starts a race of two laps against one stopped bot,
 * and puts the player's car into the gates by hand. The constructor does this for each test, so
 * each begins at go with no gate passed. DriveThrough is the one way in which the tests pass a
 * gate.
 */
using System.Numerics;
using Brakka.Rules;

namespace Tests;

public class RaceTests : MatchTest
{
    static readonly Vector3[] gates = [new(20, 0, 10), new(0, 0, 25), new(-20, 0, 10)];

    static RacePlayerState Racer => (RacePlayerState)Me;

    public RaceTests()
    {
        string checkpoints = string.Concat(gates.Select(gate =>
            $"""<Object position="{gate.X} {gate.Y} {gate.Z}"> <Checkpoint /> <BoxCollider Center="0 2 0" Size="6 4 2" /> </Object>"""));
        MountPlate($"""<Object> <RaceWorldSettings CheckpointsRoot="#Gates" /> <Object name="Gates">{checkpoints}</Object> </Object>""");
        Start("Race", 1, "Plate");
        PassUntilGo();
        StopDrivers();
        // The score then consists of gates and finish alone: six gates at 20 and 250 for the win
        // make 370.
        Mode.ChallengesAddScore = false;
    }

    [Fact]
    public void Two_laps_of_all_checkpoints_in_their_order_make_a_race()
    {
        DriveThrough(1);
        Assert.Equal(0, Racer.CheckpointsPassed);
        DriveThrough(0);
        DriveThrough(1);
        Pass(0.6);
        Assert.Equal(2, Racer.CheckpointsPassed);
        Assert.Equal(40, Me.Score);
        // These are the third to fifth gates passed. Gate 2 closes the first lap, so the racer is
        // in lap 2 after them and one gate short of the finish.
        foreach (int gate in new[] { 2, 0, 1 }) DriveThrough(gate);
        Assert.Equal(2, RaceGameState.Instance!.GetLap(Racer));
        Bots[0].Score = 2000; // Points decide nothing here.
        DriveThrough(2);
        Assert.Equal((1, 6 * 20 + 250), (Racer.FinishPosition, Me.Score));
        Assert.True(Round.HasRoundEnded); // All humans are there.
        Assert.Equal(Me.Name, State.Winners[0].Name);
    }

    [Fact]
    public void A_wreck_goes_on_at_the_last_checkpoint()
    {
        DriveThrough(0);
        Wreck(Me.Car!, null);
        Pass(5.5);
        Assert.True(Vector3.Distance(Me.Car!.Transform.Position, gates[0]) < 4);
        Assert.Equal(1, Racer.CheckpointsPassed);
    }

    /// <summary>
    /// The car stays in the gate for 0.1 seconds, so that physics can notice it, and is then set
    /// down outside all gates. Without that it might not enter the next one afresh.
    /// </summary>
    static void DriveThrough(int gate)
    {
        Me.Car!.Move(gates[gate], Quaternion.Identity);
        Pass(0.1);
        Me.Car.Move(new(0, 0, -5), Quaternion.Identity);
        Pass(0.1);
    }
}
