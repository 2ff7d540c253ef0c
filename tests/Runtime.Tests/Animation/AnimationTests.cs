/*
 * Checks how a ClipPlayer moves the fields of a scene object and calls its methods at set times.
 * Each test builds a clip in code, hands it to Player, which names it "Tune" and starts it on the
 * stage, lets time pass and then reads the Puppet. The constructor makes the stage anew for each
 * test, with the Puppet on it and a child called Lamp. Pass runs frames of ordinary length, while
 * FrameLoop.Step makes one frame as long as the test wants.
 */
using System.Numerics;
using Runtime.Animation;

namespace Tests;

/// <summary>Something to animate, which notes what is called.</summary>
public sealed class Puppet : Component
{
    public sealed class Part
    {
        public float Grip = 1;
    }

    public float Alpha = 1;
    public int Count;
    public Color Color = Color.Black;
    public Part Wheel = new();
    public readonly List<string> Heard = [];
    [Setting] float width;

    /// <summary>
    /// Setting it leaves two traces: Alpha becomes a tenth of the value, and Changes counts up even
    /// if the value is the same. So a test can tell a call of the setter from a write to the field
    /// behind it.
    /// </summary>
    public float Width { get => width; set => (width, Alpha, Changes) = (value, value / 10, Changes + 1); }
    public int Changes { get; private set; }

    public void Ring() => Heard.Add("ring");
    public void Say(string word) => Heard.Add(word);
    /// <summary>
    /// Plays the clip from within one of its own calls; it relies on the name that Player gives.
    /// </summary>
    public void Again() => Get<ClipPlayer>()!.Play("Tune");
}

public class AnimationTests : RuntimeTest
{
    readonly SceneObject stage = SceneObject.Create("Stage");
    readonly Puppet puppet;

    public AnimationTests()
    {
        puppet = stage.Add<Puppet>();
        SceneObject.Create("Lamp", stage.Transform);
    }

    ClipPlayer Player(AnimationClip clip)
    {
        clip.Name = "Tune";
        var player = stage.Add<ClipPlayer>();
        player.Clips.Add(clip);
        player.Play("Tune");
        return player;
    }

    /// <summary>
    /// Keys are written "time:value". The linear ease makes the values between them easy to reckon:
    /// halfway in time is halfway in value.
    /// </summary>
    static Track Move(string field, params string[] keys) => new() { Field = field, Keys = keys, Ease = Ease.Linear };

    [Fact]
    public void A_clip_moves_whatever_files_can_name()
    {
        var clip = new AnimationClip
        {
            Tracks =
            [
                Move("position", "0:0", "1:2 4 6"), Move("rotation", "0:0", "1:0 180 0"), Move("Puppet.Count", "0:0", "1:9"),
                Move("Color", "0:000000", "1:FFFFFF00"), Move("Wheel.Grip", "0:1", "1:3"), Move("Width", "0:0", "1:4"),
                new() { On = "Lamp", Field = "active", Keys = ["0:true", "0.4:false"] },
            ],
        };
        var player = Player(clip);
        // Halfway through each linear track. Count would be 4.5 and as a whole number is 4, Grip
        // goes from 1 to 3 and is 2, and the colour's alpha falls from 1 to 0 and is 0.5. Lamp
        // went off at 0.4.
        Pass(0.5);
        Assert.Equal(new Vector3(1, 2, 3), stage.Transform.LocalPosition);
        Assert.Equal(90, stage.Transform.LocalAngles.Y, 0.01f);
        Assert.Equal((4, 2f), (puppet.Count, puppet.Wheel.Grip));
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f, 0.5f), puppet.Color);
        Assert.Equal(0.2f, puppet.Alpha, 0.001f); // Its property was told, not only the field.
        Assert.False(stage.Find("Lamp")!.IsActive);
        Assert.True(player.IsPlaying);
        // Now at 1.02, past the last key: a clip that doesn't loop stops there and leaves the last
        // values standing.
        Pass(0.52);
        Assert.False(player.IsPlaying);
        Assert.Equal(9, puppet.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Smooth_keys_are_met_and_never_overshot()
    {
        Player(new() { Tracks = [new() { Field = "Alpha", Keys = ["0:0", "0.5:1", "1:0.9", "1.5:0.9"] }] });
        float highest = 0;
        for (int i = 0; i < 75; i++)
        {
            Pass(0.02);
            highest = Math.Max(highest, puppet.Alpha);
            // The 25th frame of 0.02 s ends at 0.5, right on the key with value 1.
            if (i == 24) Assert.Equal(1, puppet.Alpha, 0.001f);
        }
        // A smooth curve through 0, 1, 0.9 and 0.9 could swing above 1 on its way; the highest
        // value seen shows that it doesn't.
        Assert.Equal(1, highest, 0.001f);
        Assert.Equal(0.9f, puppet.Alpha, 0.001f);
    }

    [Fact]
    public void What_stays_as_it_is_isnt_set_again()
    {
        Player(new() { Loops = true, Tracks = [Move("Width", "0:4", "1:4")] });
        Pass(1);
        // One change is the first write of 4. The frames after it reckon the same value and leave
        // the setter alone, which matters where a setter does costly work.
        Assert.Equal((4, 1), (puppet.Width, puppet.Changes));
    }

    [Fact]
    public void Two_keys_at_one_time_are_a_jump()
    {
        Player(new() { Tracks = [new() { Field = "Alpha", Keys = ["0:0", "0.5:0.2", "0.5:0.8", "1:1"] }] });
        // Still on the way from 0 to 0.2; the next 0.04 s lead across 0.5, and the value must be
        // at 0.8 or above with nothing in between. The ranges leave room for the ease, which isn't
        // set to linear here.
        Pass(0.48);
        Assert.InRange(puppet.Alpha, 0.15f, 0.2f);
        Pass(0.04);
        Assert.InRange(puppet.Alpha, 0.8f, 0.85f);
    }

    [Fact]
    public void Calls_come_in_order_also_when_one_frame_jumps_over_them()
    {
        // Listed out of order on purpose: they have to be called by time, not by their place in
        // the list.
        List<ClipCall> calls = [new() { Time = 0.3f, Method = "Say", Value = "late" }, new() { Time = 0, Method = "Ring" }];
        var player = Player(new() { Loops = true, Calls = calls, Tracks = [Move("Alpha", "0:0", "0.5:1")] });
        player.Unscaled = true;
        Pass(0.04);
        Assert.Equal(["ring"], puppet.Heard);
        // From 0.04 to 1.14 in a clip of 0.5 s that loops: "late" at 0.3, "ring" at 0.5, "late" at
        // 0.8 and "ring" at 1.0. The next "late" would be due at 1.3.
        FrameLoop.Step(1.1);
        Assert.Equal(["ring", "late", "ring", "late", "ring"], puppet.Heard);
        puppet.Heard.Clear();
        // While its object is inactive a clip makes no calls, however much time goes by.
        stage.IsActive = false;
        FrameLoop.Step(5);
        Assert.Empty(puppet.Heard);
    }

    [Fact]
    public void A_slow_first_frame_skips_nothing()
    {
        Player(new() { Tracks = [Move("Alpha", "0:0", "1:1")] }).Unscaled = true;
        FrameLoop.Step(0.5);
        FrameLoop.Step(0.5);
        // Two frames of half a second have brought the clip just 0.1 along its way, so a start
        // that takes long to load doesn't swallow the beginning. The third frame counts in full:
        // 0.1 + 0.5 = 0.6.
        Assert.Equal(0.1f, puppet.Alpha, 0.001f);
        FrameLoop.Step(0.5);
        Assert.Equal(0.6f, puppet.Alpha, 0.001f);
    }

    [Fact]
    public void A_call_may_start_its_clip_anew()
    {
        // Again sets the clip back to 0 before the call at 0.11 has its turn. Ring must stay
        // unheard each time round, also where one frame covers both times.
        Player(new() { Calls = [new() { Time = 0.1f, Method = "Again" }, new() { Time = 0.11f, Method = "Ring" }] });
        Pass(1);
        Assert.Empty(puppet.Heard);
    }

    [Fact]
    public void A_clip_once_warm_makes_no_garbage()
    {
        Player(new() { Loops = true, Tracks = [Move("Alpha", "0:0", "1:1"), Move("scale", "0:1", "1:2"), Move("Color", "0:000000", "1:FFFFFF")] });
        // Two rounds to let caches fill and code be compiled, since those allocate once. After
        // that the same two seconds must allocate not a single byte on this thread.
        Pass(2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Pass(2);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_track_with_an_unreadable_key_is_said_once_and_holds_up_no_other()
    {
        // The key "1" lacks its value, so the track for Alpha can't be read. The complaint comes
        // once and not in every frame, and Width still reaches 2 halfway to 4.
        var player = Player(new() { Tracks = [Move("Alpha", "0:0", "1"), Move("Width", "0:0", "1:4")] });
        Pass(0.5);
        Assert.Equal(2, puppet.Width, 0.01f);
        Assert.True(player.IsPlaying);
        Assert.Single(Complaints);
    }
}
