/*
 * Shows one league template on the roadmap and begins its season. UpdateUi asks the template
 * whether it is unlocked and derives from that the buttons, the lock and the reason for it. Both
 * buttons lead to OnPlayButtonClicked, which asks first if a league is active, and then to
 * PlayImmediate, which resets or generates the league and reports it through the display.
 */
using Brakka.Leagues;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A league on the roadmap: what its winner gets, the player's best place, and how to begin, or what is still missing for that.</summary>
public sealed class LeagueTemplatePanel : ObjectDisplayPanel<LeagueTemplate, LeagueTemplatePanel, LeagueTemplateDisplay>
{
    public Image BackgroundImage = null!, RewardImage = null!;

    /// <summary>The first is that of the highest league that the player may enter.</summary>
    public HcButton PlayButton = null!, ReplayButton = null!;
    public Label LeagueNameText = null!, LeagueNumberText = null!, TeamsText = null!, RewardText = null!, PositionText = null!;
    public CurrencyBox SoftReward = null!, HardReward = null!;
    public SceneObject PositionBox = null!, LockOverlay = null!;

    /// <summary>One of them says why the league is locked.</summary>
    public SceneObject PositionRequirement = null!, LevelRequirement = null!, CarClassRequirement = null!;
    public Label RequiredPositionText = null!, RequiredCarClassText = null!;
    public RankBadgeDisplay RequiredRank = null!;

    static League? ActiveLeague => Career.Instance.GetActiveChampionship<League>();

    /// <summary>
    /// Worked out anew at each reading, so the answer changes as soon as another league becomes
    /// active.
    /// </summary>
    bool IsInProgress => ActiveLeague?.Template == Item;

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        PlayButton.OnClick.Add(_ => OnPlayButtonClicked());
        ReplayButton.OnClick.Add(_ => OnPlayButtonClicked());
    }

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        (BackgroundImage.Sprite, LeagueNameText.Text, LeagueNumberText.Text) = (Item.RoadmapSprite, Item.Name, $"#{Item.NumId}");
        // Reads like "8 teams", or "8 teams, Buggy cars" if the league asks for a class.
        TeamsText.Text = $"{Item.TotalTeams} teams{(Item.CarClass.Exists() ? $", {Item.CarClass.Name} cars" : "")}";
        bool isUnlocked = Item.IsUnlocked(out var requirement);
        // An unlocked league shows exactly one of the two buttons, a locked one neither. If
        // leagues 1 to 3 are open and 3 is in progress, 3 offers "Restart" on the replay button, 1
        // and 2 offer "Play" on theirs, and the play button appears nowhere.
        PlayButton.Object.IsActive = isUnlocked && !IsInProgress && Item == Display!.HighestUnlocked;
        ReplayButton.Object.IsActive = isUnlocked && !PlayButton.Object.IsActive;
        ReplayButton.Text!.Text = IsInProgress ? "Restart" : "Play";
        LockOverlay.IsActive = !isUnlocked;
        ShowRequirement(Item, requirement);
        ShowPrize(Item.GetPrize(0));
        // Without a best place the box is hidden, so the text written next is not seen.
        PositionBox.IsActive = Career.Instance.TryGetBestRankingPosition(Item, out int position);
        PositionText.Text = $"#{position}";
    }

    void ShowRequirement(LeagueTemplate league, LeagueUnlockRequirement requirement)
    {
        // Each mark is compared with a different value, so at most one is seen. The texts are
        // filled in any case.
        PositionRequirement.IsActive = requirement == LeagueUnlockRequirement.LeaguePosition;
        LevelRequirement.IsActive = requirement == LeagueUnlockRequirement.PlayerLevel;
        CarClassRequirement.IsActive = requirement == LeagueUnlockRequirement.CarClass;
        RequiredPositionText.Text = $"Finish #{league.MinPrecedingLeaguePosition} or better in the {league.PrecedingLeague.OrNull()?.Name}";
        RequiredRank.Rank = BrakkaPlayerProfileManager.Instance.GetRank(league.LevelRequirement);
        RequiredCarClassText.Text = $"Bring a {league.CarClass.OrNull()?.Name} car";
    }

    void ShowPrize(ChampionshipPrize prize)
    {
        RewardImage.Sprite = prize.GetIcon();
        RewardText.Text = prize.NewCar.OrNull()?.Name ?? "";
        // Takes the first entry of the currency; further ones of the same kind are not added up.
        SoftReward.SetAmount(prize.Currency.FirstOrDefault(amount => amount.CurrencyType == CurrencyType.Soft).Amount, CurrencyType.Soft);
        HardReward.SetAmount(prize.Currency.FirstOrDefault(amount => amount.CurrencyType == CurrencyType.Hard).Amount, CurrencyType.Hard);
    }

    /// <summary>Whoever has begun something is asked first.</summary>
    void OnPlayButtonClicked()
    {
        // Without an active league nothing can be lost, so no question is needed. Otherwise only a
        // yes goes on; if no message box comes up, nothing happens.
        if (ActiveLeague is null) PlayImmediate();
        else if (MessageBox.Show("Confirmation", IsInProgress ? Display!.RestartConfirmationText : Display!.StartLeagueConfirmationText, MessageBox.MessageBoxOptions.YesNo)
                     .OrNull() is { } question) question.OnYesClicked += PlayImmediate;
    }

    void PlayImmediate()
    {
        // Looked up now and not when the button was pressed, because an answer to the question may
        // lie between.
        var league = ActiveLeague;
        // A restart keeps the same league object and clears its progress. Another template first
        // makes the active league inactive, if there is one, and then generates a new one.
        if (IsInProgress) league!.ResetProgress();
        else
        {
            if (league is not null) Career.Instance.SetChampionshipActive(league, false);
            league = League.Generate(Item!);
        }
        // Leads to LeagueRoadmapMenu, which requests the save and closes.
        Display!.Start(league!);
    }
}
