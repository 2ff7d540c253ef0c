/*
 * Starts each mission in turn and checks scene, mode and number of players, then checks that
 * mission results survive a restart. The second test writes slots into the profile, saves, begins
 * another run and reads them back through missions fetched anew.
 */
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Sessions;
using Halcyra.Storage;

namespace Tests;

public class MissionTests : RuntimeTest
{
    public MissionTests()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    [Fact]
    public void Each_can_be_played()
    {
        Assert.Equal(4, MissionManager.Instance.Missions.Count);
        foreach (var mission in MissionManager.Instance.Missions)
        {
            MissionManager.StartMission(mission);
            Pass(3);
            Assert.Equal((mission.Scene!.FileName, mission.GameMode!.Id), (Scenes.Active.Name, BrakkaGameMode.Instance!.Id));
            Assert.Equal(mission.MaxPlayers, BrakkaGameState.Instance!.Players.Count);
            // The match has to be gone before the next mission starts.
            NetplayManager.Disconnect();
            Pass(1);
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_was_reached_comes_back_and_no_place_is_no_place()
    {
        var (known, other) = (MissionManager.GetMission("RACE_RUSH_HOUR")!, MissionManager.GetMission("RACE_SUNDAY_DRIVE")!);
        var module = BrakkaPlayerProfile.Instance!.MissionModule;
        module.AddMissionSlot(new(known) { CompletionCount = 3, HighestRanking = 2 });
        module.AddMissionSlot(new(known) { HighestRanking = 1 }); // There is one already.
        module.AddMissionSlot(new(other));
        // Of the three slots only the second is refused. The first keeps its values, so the
        // ranking read back is 2 and not 1.
        Assert.Single(Complaints);
        PlayerProfile.Main!.Save();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
        (known, other) = (MissionManager.GetMission("RACE_RUSH_HOUR")!, MissionManager.GetMission("RACE_SUNDAY_DRIVE")!);
        Assert.Equal((3, 2, true), (known.GetMissionSlot()!.CompletionCount, known.GetHighestRanking(), known.HasFinishedInRankings()));
        // A ranking of 0 means that no place was reached; it must not pass for one better than
        // first.
        Assert.Equal((0, false), (other.GetHighestRanking(), other.HasFinishedInRankings()));
    }
}
