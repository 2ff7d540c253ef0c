/*
 * Tests the Animator, which walks through the states of a StateMachine and plays the clip of each.
 * The constructor writes clips and a machine as XML to a folder, mounts it, loads the machine and
 * puts it on an object with a Puppet. The tests set parameters by name, let frames pass and read
 * the state's name along with the Puppet's Alpha, which tells which clip is at work and how far a
 * blend has come. The last test uses a machine from "Animations/Show" instead.
 */
using Runtime.Animation;
using Runtime.Ui;

namespace Tests;

public class AnimatorTests : RuntimeTest
{
    readonly Puppet puppet;
    readonly Animator animator;

    /// <summary>The machine of a notice, as a designer writes it.</summary>
    public AnimatorTests()
    {
        string folder = NewFolder().FullName;
        // Out and In have a single key each and hold Alpha at 0 and 1, so during a blend Alpha is
        // the share of the new state. Flash runs from 5 to 9, which can't be mistaken for either.
        File.WriteAllText(Path.Combine(folder, "Out.xml"), """<AnimationClip> <Tracks> <Track Field="Alpha" Keys="0:0" /> </Tracks> </AnimationClip>""");
        File.WriteAllText(Path.Combine(folder, "In.xml"), """<AnimationClip> <Tracks> <Track Field="Alpha" Keys="0:1" /> </Tracks> </AnimationClip>""");
        File.WriteAllText(Path.Combine(folder, "Flash.xml"), """
            <AnimationClip>
              <Tracks> <Track Field="Alpha" Keys="0:5, 0.4:9" Ease="Linear" /> </Tracks>
              <Calls> <ClipCall Time="0.2" Method="Ring" /> </Calls>
            </AnimationClip>
            """);
        // The transition without a From may start in any state, Flash itself included. Conditions
        // parted by commas must all hold, "!" turns one round, and "end" waits until the clip has
        // run out.
        File.WriteAllText(Path.Combine(folder, "Notice.xml"), """
            <StateMachine Triggers="Level up">
              <States> <State Name="Out" Clip="Out" /> <State Name="In" Clip="In" /> <State Name="Flash" Clip="Flash" /> </States>
              <Transitions>
                <Transition To="Flash" When="Level up" />
                <Transition From="Out" To="In" When="Show, Count > 2" Blend="0.2" />
                <Transition From="In" To="Out" When="!Show" />
                <Transition From="Flash" To="Out" When="end" />
              </Transitions>
            </StateMachine>
            """);
        Assets.Mount(folder);
        var stage = SceneObject.Create("Notice");
        puppet = stage.Add<Puppet>();
        animator = stage.Add<Animator>();
        animator.Machine = Assets.Find<StateMachine>("Notice");
        // Comes after Find on purpose: what the machine needs has been read by then, and the tests
        // go on without the files.
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Parameters_lead_from_state_to_state_with_a_blend()
    {
        Pass(0.02);
        Assert.Equal(("Out", 0f), (animator.StateName, puppet.Alpha));
        animator.SetBool("Show", true);
        Pass(0.1);
        // Show alone isn't enough, for Count is still not above 2.
        Assert.Equal("Out", animator.StateName);
        animator.SetNumber("Count", 3);
        // Half of the blend of 0.2 s, so Alpha is halfway from 0 to 1. The state already bears its
        // new name while it blends.
        Pass(0.1);
        Assert.Equal(("In", true), (animator.StateName, animator.IsBlending));
        Assert.Equal(0.5f, puppet.Alpha, 0.01f);
        animator.Object.IsActive = false;
        Pass(1);
        animator.Object.IsActive = true;
        // 0.1 s of the blend was left when the object went to sleep; 0.12 s are enough to finish
        // it. State and parameters outlast the pause.
        Pass(0.12);
        Assert.Equal(("In", false, 1f), (animator.StateName, animator.IsBlending, puppet.Alpha));
        animator.SetBool("Show", false);
        // No Blend is given for this way, so a single frame is enough to get from 1 to 0.
        Pass(0.02);
        Assert.Equal(0, puppet.Alpha);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_trigger_counts_once_and_starts_its_state_anew()
    {
        animator.SetTrigger("Level up");
        Pass(0.3);
        Assert.Equal("Flash", animator.StateName);
        animator.SetTrigger("Level up");
        // Begun anew, Flash is at 0.1 of its 0.4 s: 5 + 4 × 0.25 = 6. Had it run on, it would be
        // at its end with 9.
        Pass(0.1);
        Assert.Equal(6, puppet.Alpha, 0.01f);
        Pass(0.4);
        Assert.Equal("Out", animator.StateName);
        // One ring for each run, as both got past 0.2 s. A trigger that stayed set would have
        // started a third.
        Assert.Equal(["ring", "ring"], puppet.Heard);
    }

    [Fact]
    public void A_parameter_that_nobody_asks_for_gives_one_warning()
    {
        for (int i = 0; i < 3; i++) animator.SetBool("Shwo", true);
        Assert.Equal(["Notice has no parameter \"Shwo\"."], Complaints);
        // The kinds follow from the machine's text: a name listed under Triggers is a trigger, one
        // that stands alone in a condition is a bool, and one that is compared is a number.
        Assert.Equal([("Level up", ParameterKind.Trigger), ("Show", ParameterKind.Bool), ("Count", ParameterKind.Number)],
            animator.Machine!.Parameters.Select(pair => (pair.Key, pair.Value)));
    }

    [Fact]
    public void The_common_machine_shows_and_hides_a_panel()
    {
        var panel = SceneObject.Create("Panel");
        var group = panel.Add<CanvasGroup>();
        var shower = panel.Add<Animator>();
        shower.Machine = Assets.Find<StateMachine>("Animations/Show");
        Pass(0.02);
        // Without Show the panel is not just invisible but also lets hits through to what lies
        // beneath.
        Assert.Equal((0f, false), (group.Alpha, group.BlocksHits));
        shower.SetBool("Show", true);
        Pass(0.3);
        Assert.Equal((1f, true, 1f), (group.Alpha, group.BlocksHits, panel.Transform.LocalScale.X));
        Assert.Empty(Complaints);
    }
}
