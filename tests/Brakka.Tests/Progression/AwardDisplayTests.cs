/*
 * Covers the reward cards after a match and the drawer of dailies in the main menu. ShowCards
 * builds a display with one card for each amount, and the tests listen to its events while they
 * pause it or hurry it on. The drawer test sends real key presses and looks at which layer of the
 * menu answers.
 */
using Brakka.Menus;
using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Devices;

namespace Tests;

public class AwardDisplayTests : RuntimeTest
{
    public AwardDisplayTests() => HalcyraCore.KickStart();

    /// <summary>The way to the middle is a part of the time of a card, and all clocks stand still while a new level is celebrated.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Three_cards_take_their_time_and_a_new_level_adds_only_its_own(double levelUp)
    {
        var display = ShowCards(30, 0, 50);
        // If the end is never announced, end stays 0 and the time check fails.
        var (counted, start, end) = (new List<int>(), Clock.Time, 0.0);
        display.OnXpCountStarted += (_, xp) => counted.Add(xp);
        display.OnAnimationEnded += () => end = Clock.Time;
        display.StartCycleAnimation();
        Pass(2);
        display.SetAnimationsEnabled(levelUp == 0);
        Pass(levelUp);
        display.SetAnimationsEnabled(true);
        Pass(6);
        // Three cards take 5.6 seconds undisturbed; with a pause of 2 seconds the end must come at
        // 7.6.
        Assert.Equal(5.6 + levelUp, end - start, 0.15);
        // The card worth 0 is shown but starts no count.
        Assert.Equal([30, 50], counted);
    }

    [Fact]
    public void Whoever_hurries_on_misses_no_xp()
    {
        var display = ShowCards(30, 0, 50);
        var (counted, hasEnded) = (new List<int>(), false);
        display.OnXpCountStarted += (_, xp) => counted.Add(xp);
        display.OnAnimationEnded += () => hasEnded = true;
        display.StartCycleAnimation();
        // Thirty presses take 3 seconds, less than the 5.6 of an undisturbed run, so the end can
        // only be reached by hurrying.
        for (int i = 0; i < 30; i++)
        {
            display.HurryOn();
            Pass(0.1);
        }
        Assert.True(hasEnded);
        Assert.Equal([30, 50], counted);
    }

    static RewardDisplay ShowCards(params int[] amounts)
    {
        var display = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/RewardDisplay")!, UiManager.Instance.UiRoot.MenuRoot.Transform).Get<RewardDisplay>()!;
        foreach (int xp in amounts)
        {
            // There is a single FreshnessReward in the list; without a copy the cards would share
            // one amount and the manager's own reward would be changed.
            var reward = RewardManager.Instance.Rewards.OfType<FreshnessReward>().Single().Copy();
            reward.FreshnessXp = xp;
            display.AddItem(reward);
        }
        return display;
    }

    [Fact]
    public void Escape_closes_the_drawer_and_only_then_asks_whether_to_quit()
    {
        MenuManager.ActivateMenu<MainMenu>();
        Pass(0.5);
        var drawer = MenuManager.TopMenu!.Object.GetInChildren<DailyDrawer>()!;
        drawer.ToggleButton.Press();
        Pass(0.5);
        Assert.True(drawer.Panel.Show);
        PressEscape();
        Assert.False(drawer.Panel.Show);
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
        Assert.False(IsAsked);
        PressEscape();
        Assert.True(IsAsked);
    }

    static bool IsAsked => Scenes.Active.Roots.Any(root => root.GetInChildren<MessageBoxPanel>().Exists());

    static void PressEscape()
    {
        Input.Keyboard.Press(Key.Escape);
        Pass(0.1);
        // Without the release the second call would not count as a new press.
        Input.Keyboard.Release(Key.Escape);
        Pass(0.5);
    }
}
