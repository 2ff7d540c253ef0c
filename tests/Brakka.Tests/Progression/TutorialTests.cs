/*
 * Drives the tutorial manager with small guides whose steps run an action given by the test. Start
 * loads three messages, A to C, and starts the guide; Talk makes a step that shows its message and
 * goes on when the button is clicked. Shown reads the text of the open box, and the list told
 * keeps the order of the start and stop events. Keys go through the real keyboard input.
 */
using System.Numerics;
using Brakka.Menus;
using Brakka.Progression;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Devices;

namespace Tests;

/// <summary>A guide with steps of the test's own.</summary>
public class TutorialTests : RuntimeTest
{
    readonly List<string> told = [];

    public TutorialTests()
    {
        HalcyraCore.KickStart();
        Scenes.Load("Transition");
        Pass(0.1);
        TutorialManager.OnTutorialStarted += tutorial => told.Add($"started {TutorialManager.Step?.Id}");
        TutorialManager.OnTutorialStopped += tutorial => told.Add("stopped");
    }

    sealed class Tour(params TutorialStep[] steps) : Tutorial("TEST", "MainMessages", steps);

    /// <summary>Does what the test says when its context is entered.</summary>
    sealed class Step(string id, Action<Step> enter) : TutorialStep(id, menuType: null)
    {
        /// <summary>
        /// Opens ShowMessage to the actions of the tests. Talk relies on a message for its id and
        /// would fail on null.
        /// </summary>
        public TutorialMessageBox? Say() => ShowMessage();
        protected override void OnEnteredContext() => enter(this);
    }

    static Step Talk(string id, bool closes = false) => new(id, step =>
    {
        var box = step.Say()!;
        box.CloseAfterSelection = closes;
        box.OnButtonClicked += TutorialManager.GoToNextStep;
    });

    /// <summary>
    /// Empty when there is no box, or when it has been destroyed.
    /// </summary>
    static string Shown => TutorialStep.MessageBox.OrNull()?.MessageText.Text ?? "";

    static void Start(params TutorialStep[] steps)
    {
        var tour = new Tour(steps);
        tour.LoadMessages(new TextAsset("<messages><message id='A'>a</message><message id='B'>b</message><message id='C'>c</message></messages>"));
        // With false a guide starts even though one with the same id was stopped before, which the
        // tests that call Start twice need.
        Assert.True(TutorialManager.StartTutorial(tour, ignoreIfAlreadyCompleted: false));
        Pass(0.5);
    }

    static void PressEnter()
    {
        Input.Keyboard.Press(Key.Return);
        // Held for a moment and then let go, so that one call is one press. The pause after it
        // would reveal a press that also answers the following box.
        Pass(0.04);
        Input.Keyboard.Release(Key.Return);
        Pass(0.3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_press_answers_one_box(bool closes)
    {
        // Whether the box closes between steps or stays open for the next text must make no
        // difference.
        Start(Talk("A", closes), Talk("B", closes), Talk("C", closes));
        Assert.Equal("a", Shown);
        PressEnter();
        Assert.Equal("b", Shown);
        PressEnter();
        Assert.Equal("c", Shown);
        TutorialManager.StopTutorial();
        Pass(0.1);
        Assert.Equal("", Shown);
        Assert.Equal(["started A", "stopped"], told);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Steps_that_have_nothing_to_say_or_fail_are_left_out()
    {
        Start(new Step("skip", _ => TutorialManager.GoToNextStep()), new Step("broken", _ => throw new InvalidOperationException("a fault")),
            new Step("unwritten", step => step.Say()), Talk("B"));
        Assert.Equal("b", Shown);
        // The fault and the missing message are each reported; the step that merely goes on is
        // not.
        Assert.Equal(2, Complaints.Count);
        TutorialManager.StopTutorial();

        Start(new Step("stops at once", _ => TutorialManager.StopTutorial()));
        // The start is told before the first step is entered, so it names the skipped step, and a
        // guide that stops at once still reports both events in order.
        Assert.Equal(["started skip", "stopped", "started stops at once", "stopped"], told);
        Assert.True(MenuManager.UseHardwareBackButton);
    }

    [Fact]
    public void A_question_comes_first_and_the_box_waits()
    {
        Start(Talk("A"), Talk("B"));
        Assert.False(InputManager.ProcessPlayerInput); // Keys answer the box, and the car rolls out.
        Console.Submit("showmessage Sure? Really?");
        Pass(0.5);
        PressEnter();
        // The first press closed only the question; the guide is still at A.
        Assert.False(MenuManager.TopMenu.Exists());
        Assert.Equal("a", Shown);
        PressEnter();
        Assert.Equal("b", Shown);
        TutorialManager.StopTutorial();
        Pass(0.1);
        Assert.True(InputManager.ProcessPlayerInput);
    }

    [Theory]
    [InlineData("pivot='0,1'", "<0, 1> <0, 1> <0, 0> -1")]
    [InlineData("pivot='0,1' anchor='1, 0.5' position=' -20 , 30' maxWidth='700'", "<1, 0.5> <0, 1> <-20, 30> 700")]
    [InlineData("pivot='0;1' maxWidth='wide'", "<0.5, 0.5> <0.5, 0.5> <0, 0> -1")]
    [InlineData("position='x,5'", "<0.5, 0.5> <0.5, 0.5> <0, 5> -1")]
    public void Messages_say_where_they_stand(string attributes, string expected)
    {
        var tour = new Tour();
        // The message without an id is passed over in silence.
        tour.LoadMessages(new TextAsset($"<messages><message>nobody's</message><message id='A' {attributes}>  Hello</message></messages>"));
        var message = tour.GetMessage("A")!;
        Assert.Equal("Hello", message.Text);
        Assert.Equal(expected, FormattableString.Invariant($"{Text(message.Anchor)} {Text(message.Pivot)} {Text(message.Position)} {message.MaxWidth}"));
        Assert.Equal(attributes.Contains(';') ? ["Invalid pivot for message \"A\"."] : [], Complaints);

        static string Text(Vector2 vector) => FormattableString.Invariant($"<{vector.X}, {vector.Y}>");
    }

    [Fact]
    public void A_guide_that_was_sent_away_is_not_offered_again()
    {
        Start(Talk("A"), Talk("B"));
        // Stopping counts as completing, and the saved profile carries that into the next run,
        // where StartTutorial refuses by default.
        TutorialManager.StopTutorial();
        PlayerProfile.Main!.Save();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
        Assert.False(TutorialManager.StartTutorial(new Tour(Talk("A"))));
    }
}
