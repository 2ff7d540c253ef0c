/*
 * Plays leagues without the arena: a league is generated from a template, its matches are
 * simulated or recorded by hand, and the tests look at standings, rewards, saved nodes and menus.
 * Prizes wait in the league's record and as cards in RewardStorage, and can be paid through
 * either. Profile, career and managers are shared static instances, so a restart within a test
 * replaces what the static properties return, while locals still hold objects of the earlier run.
 * The constructor starts the core before each test, and StartAgain does the same again after
 * ending a run.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Leagues;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Tests.Leagues;

/// <summary>Leagues from the calendar to the prize, without the arena.</summary>
public class SeasonTests : RuntimeTest
{
    /// <summary>
    /// These properties look the instance up at each use, so after StartAgain or a change of
    /// profile they give the current one. Keeping their results in a local across a restart would
    /// test the old objects.
    /// </summary>
    static Career Career => Career.Instance;
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static LeagueTemplate[] Leagues => ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates;
    static int Dollars => Profile.GetCurrencyAmount(CurrencyType.Soft);

    public SeasonTests()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    /// <summary>
    /// Pending writes have to be finished before the next run begins, because that run reads its
    /// profile from those files. A league fetched before this call belongs to the old run and must
    /// be fetched again through Career.
    /// </summary>
    void StartAgain()
    {
        Files.FinishWriting();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    [Fact]
    public void Ten_teams_play_each_other_once_and_the_season_ends_once_whoever_complains()
    {
        var league = League.Generate(Leagues[4]);
        Assert.Equal(10, league.Teams.Select(team => $"{team.Name}").Distinct().Count());
        Assert.Equal(9, league.Roster.Count);
        // Ten distinct teams in a week's matches mean that nobody sits out. With 9 weeks of 5
        // matches that makes the 45 matches counted next.
        foreach (var week in league.Roster) Assert.Equal(10, week.Matches.SelectMany(match => match.Teams).Distinct().Count());
        // The two ids are sorted before they are joined, so a match of 3 against 7 and one of 7
        // against 3 give the same key. Ten teams have 10 * 9 / 2 = 45 pairs, so 45 distinct keys
        // mean that no pair is missing.
        Assert.Equal(45, league.Matches.Select(match => string.Join('-', match.Teams.Select(team => team.NumId).Order())).Distinct().Count());

        int completed = 0;
        // This listener throws at each completed match. The season has to go on regardless, and
        // the exception may surface only among the Complaints, which are checked at the end.
        league.OnMatchCompleted += _ => throw new InvalidOperationException("Not with me.");
        league.OnCompleted += _ => completed++;
        while (!league.Record.HasBeenCompleted)
        {
            // One call of SimulateMatchCompletion plays on until the player's team is due again,
            // so nine calls are enough for all 45 matches.
            Assert.True(league.Record.NextMatch!.InvolvesPlayerTeam());
            league.SimulateMatchCompletion();
        }
        Assert.Equal((45, 1), (league.Record.MatchRecords.Count, completed));
        Assert.All(league.Record.Standings, team => Assert.Equal(9, team.TotalWins + team.TotalDraws + team.TotalLosses));
        Assert.Single(RewardStorage.Rewards.OfType<LeagueReward>());
        Assert.All(Complaints, complaint => Assert.Contains("Not with me.", complaint));
    }

    [Fact]
    public void A_prize_is_paid_once_through_whichever_door()
    {
        var league = League.Generate(Leagues[0]);
        league.Complete();
        // The sum has to be taken before anything is paid, since paying empties the pending lists
        // it is read from.
        int before = Dollars, prizes = league.Record.PendingMatchRewards.Sum(reward => reward.Prize.GetCurrencyReward(CurrencyType.Soft))
            + league.Record.PendingPrize!.Currency[0].Amount;
        // Three ways to the same money are mixed here: one match reward is consumed directly, the
        // record pays the league's prize, and RewardStorage pays the remaining cards. The repeated
        // calls must add nothing.
        league.Record.PendingMatchRewards[0].Consume();
        league.Record.ExtendPrizes();
        league.Record.ExtendPrizes();
        Assert.Equal(2, RewardStorage.Rewards.Count); // The cards of the other two matches.
        RewardStorage.ExtendRewards();
        RewardStorage.ExtendRewards();
        Assert.Equal(before + prizes, Dollars);
        Assert.Empty(league.Record.PendingMatchRewards);
        league.Close();
        // After Close the career's best position for this template has to match the place in the
        // record. Both the found flags and the positions are compared, so a league without a
        // ranking would have to be missing on both sides.
        Assert.Equal(league.Record.TryGetRankingPosition(Career.Team, out int position), Career.TryGetBestRankingPosition(Leagues[0], out int best));
        Assert.Equal(position, best);
    }

    /// <summary>In week 1, in mid-season, and after the end.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(9)]
    public void What_was_saved_comes_back_as_it_was(int played)
    {
        // Market drivers and a transfer that is still 30 minutes from its end are put into the
        // state as well, so the comparison covers more than the league.
        ChampionshipManager.Instance.GenerateMarketDrivers();
        var league = League.Generate(Leagues[4]);
        for (int i = 0; i < played; i++) league.SimulateMatchCompletion();
        DriverDatabase.Instance.MarketDrivers[0].StartTransfer(Career.Team, DateTimeTools.Now.AddMinutes(30));
        Profile.Save();
        string saved = Describe(Profile.ChampionshipModule.ModuleNode!);
        StartAgain();
        // Saving again after the restart makes the loaded objects write themselves, so a value
        // lost in reading shows up as a difference in the second description.
        Profile.Save();
        Assert.Equal(saved, Describe(Profile.ChampionshipModule.ModuleNode!));
        league = Career.GetActiveChampionship<League>()!;
        Assert.Equal((played == 9, played), (league.Record.HasBeenCompleted, league.Record.GetTeamRecord(Career.Team)!.PlayedMatches.Count));
        // No reward is consumed in this test, so each match the player's team has played leaves
        // one pending: 0, 4 or 9.
        Assert.Equal(played, league.Record.PendingMatchRewards.Count);
        Assert.Equal(played == 9, league.Record.PendingPrize is not null && league.Record.TryGetRankingPosition(Career.Team, out _));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Turns a node tree into comparable text: name, file content as hex, then the children in
    /// their order, by recursion. A node without a file contributes just its name, and a changed
    /// order of children counts as a difference.
    /// </summary>
    static string Describe(Node node)
    {
        using var written = new MemoryStream();
        node.File?.WriteInternal(new(written));
        return $"{node.Name} {Convert.ToHexString(written.ToArray())}\n{string.Concat(node.ChildNodes.Select(Describe))}";
    }

    /// <summary>
    /// Plays a league to its end with the player's team as the recorded winner, without simulation.
    /// The loop relies on OnMatchCompletedInternal to move NextMatch on and to leave it null after
    /// the last match. The league is not closed here, so it is still the active one for callers.
    /// </summary>
    static League Win(LeagueTemplate template)
    {
        var league = League.Generate(template);
        while (league.Record.NextMatch is { } next)
        {
            var won = new MatchRecord(next) { WinningTeam = Career.Team };
            foreach (var team in next.Teams) won.AddTeamMatchRecord(team, 0, 0);
            league.OnMatchCompletedInternal(won);
        }
        return league;
    }

    [Fact]
    public void A_league_opens_by_place_then_level_then_car()
    {
        // This car meets the class of Leagues[2] from the start, so winning the league before it
        // need not bring a car.
        Profile.Garage.AddCarSlot(CarManager.Instance.GetCars(Leagues[2].CarClass!)![0]);
        Assert.True(Leagues[0].IsUnlocked());
        Assert.Equal(LeagueUnlockRequirement.LeaguePosition, WhyLocked(Leagues[1]));
        // Each pass removes one obstacle at a time and checks which one is named next. Closing the
        // won league settles the place, SetLevel the level, and ExtendPrizes hands over the car.
        // Paying earlier would hide the CarClass answer.
        for (int next = 1; next < Leagues.Length; next++)
        {
            var won = Win(Leagues[next - 1]);
            won.Close();
            Assert.Equal(LeagueUnlockRequirement.PlayerLevel, WhyLocked(Leagues[next]));
            // The level is set to exactly the requirement, so the limit itself must be enough.
            Profile.SetLevel(Leagues[next].LevelRequirement, resetXp: true);
            if (won.Record.PrizeCar.Exists()) Assert.Equal(LeagueUnlockRequirement.CarClass, WhyLocked(Leagues[next]));
            won.Record.ExtendPrizes();
            Assert.True(Leagues[next].IsUnlocked());
        }

        static LeagueUnlockRequirement WhyLocked(LeagueTemplate league)
        {
            league.IsUnlocked(out var requirement);
            return requirement;
        }
    }

    /// <summary>The card pays. What comes after it still names the car, also on the next day.</summary>
    [Theory]
    [InlineData("nowhere", "Middle Cup: #1 and Skitter", "Skitter")]
    [InlineData("garage", "Middle Cup: #1", "")]
    [InlineData("box", "Middle Cup: #1", "")]
    public void A_car_that_one_has_is_no_prize(string where, string card, string named)
    {
        var car = Leagues[2].Prizes[0].Car!;
        if (where == "garage") Profile.Garage.AddCarSlot(car);
        if (where == "box")
        {
            // A car inside an item in the inventory counts as owned too, although the garage has
            // no slot for it.
            var box = (CarItem)Assets.Find<CarItem>("Items/CarInBox")!.CreateInstance();
            box.Car = car;
            BrakkaInventory.Instance!.AddItem(box, 1);
        }
        // The roadmap has to be read before the win, while an unowned car is still on offer.
        Assert.Equal(named, SeePrize(MenuManager.ActivateMenu<LeagueRoadmapMenu>()!));
        Win(Leagues[2]);
        var reward = RewardStorage.Rewards.OfType<LeagueReward>().Single();
        Assert.Equal(card, reward.Reason);
        RewardStorage.ExtendRewards();
        // Paying puts the car into the garage, so a reason worked out afresh would now leave it
        // out. The text has to stay as it was at the win.
        Assert.Equal(card, reward.Reason);
        // With "nowhere" the prize has just added the slot, and with "garage" it was there before.
        // With "box" the car stays in its item and no slot appears.
        Assert.Equal(where != "box", Profile.Garage.CarSlots.HasCarSlot(car));
        // The first pass runs in the same run as the payment, the second after a restart from the
        // saved profile. The menu and the league are therefore fetched anew in each pass.
        for (int day = 0; day < 2; day++)
        {
            var last = MenuManager.ActivateMenu<ChampionshipRewardMenu>()!;
            last.Championship = Career.GetActiveChampionship<League>();
            // The first two panels are passed over, and the texts of the rest are joined, so no
            // further panel gives an empty text.
            Assert.Equal(named, string.Concat(last.PrizeDisplay.Panels.Skip(2).Select(line => line.PrizeText.Text)));
            Assert.Equal("", SeePrize(MenuManager.ActivateMenu<LeagueRoadmapMenu>()!));
            Profile.Save();
            StartAgain();
        }
        Assert.Empty(Complaints);

        static string SeePrize(LeagueRoadmapMenu roadmap)
        {
            Pass(0.1);
            return roadmap.LeagueTemplateDisplay.Panels[2].RewardText.Text;
        }
    }

    [Fact]
    public void A_second_profile_leaves_nothing_of_the_first_behind()
    {
        League.Generate(Leagues[0]).Complete();
        Assert.NotEmpty(RewardStorage.Rewards);
        PlayerProfileManager.Instance.DeleteProfile(Profile);
        PlayerProfileManager.Instance.LoadMainProfile();
        Pass(0.1);
        Assert.Empty(RewardStorage.Rewards);
        Assert.Null(Career.GetActiveChampionship<League>());
        int told = 0;
        // The listener is added after the new profile is loaded, so it hears just the new league.
        ChampionshipManager.Instance.OnMatchCompleted += _ => told++;
        League.Generate(Leagues[0]).Complete();
        // The player has three matches in this league, which makes four teams and 4 * 3 / 2 = 6
        // matches, each reported once.
        Assert.Equal(6, told);
        Assert.Equal(4, Career.Team.ActiveDrivers.Count);
    }
}
