/*
 * Walks a player through the workshop hall and reads the devices by what they show: labels, lamps,
 * sounds and animations. Stand puts him on a plate by name and waits half a second, Read returns
 * the text of a label, and PushCrateOntoB weighs down the second plate so that he can stand on the
 * first. The order within a test matters, because devices keep their state from one step to the
 * next. Most tests end by checking that no complaints were collected.
 */
using System.Numerics;
using Halcyra.Characters;
using Halcyra.World;
using Runtime.Animation;
using Runtime.Devices;
using Runtime.Sound;
using Runtime.Ui;
using Device = Halcyra.QuickLogic.Device;

namespace Tests;

public class WorkshopDevicesTests : WorkshopTest
{
    /// <summary>By the keys of a player: over the plate, through the shutter that it opens, and into the beam.</summary>
    [Fact]
    public void The_beam_fades_in_with_the_shutter_and_whoever_breaks_it_hears_sees_and_reads_of_it()
    {
        // Both have to be off at first, or finding them on at the end would prove nothing.
        Assert.False(Find("WayIn")!.Get<MaterialAnimator>()!.IsEnabled);
        Assert.False(Find("Beam")!.Get<LineRendererExtender>()!.Show);
        Input.Keyboard.Press(Key.W);
        bool hasSounded = false, hasTurned = false;
        for (int i = 0; i < 40; i++)
        {
            Pass(0.1);
            // Looked at every 0.1 seconds, as the alarm may be over by the end of the loop. Sound
            // and subtitle must come together in one look.
            hasSounded |= Find("Siren")!.Get<SoundSource>()!.IsPlaying && Read("Subtitle").StartsWith("An alarm");
            hasTurned |= Find("Rays")!.IsActive;
        }
        Assert.Equal((true, true), (hasSounded, hasTurned));
        Assert.True(Walker.Transform.Position.Z > 0);
        Assert.True(Find("Beam")!.Get<LineRendererExtender>()!.Show);
        Assert.True(Find("WayIn")!.Get<MaterialAnimator>()!.IsEnabled);
        Pass(3);
        Assert.Equal("", Read("Subtitle"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Every_device_has_a_place_in_the_hall()
    {
        var devices = new List<Device>();
        Scenes.Active.FindAll(devices);
        // Every concrete device class of the assembly counts, so a new one fails here by name
        // until it is put into the scene.
        var missing = typeof(Device).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Device)) && !type.IsAbstract).Except(devices.Select(device => device.GetType()));
        Assert.Equal([], missing.Select(type => type.Name));
        Assert.Empty(Complaints);
    }

    /// <summary>What stands on the two plates, and what the wall says then: its numbers, or 1 and 0 for its lamps.</summary>
    [Fact]
    public void The_wall_of_gates_tells_what_stands_on_the_plates()
    {
        string[] gates = ["AndGate", "OrGate", "XorGate", "InverseGate", "EqualGate", "NotEqualGate", "GreaterThanGate", "LessThanGate", "RangeChecker", "AddGate", "MultiplyGate", "SrLatch"];
        // A gate with a Number child gives its text, and only without one is the lamp asked.
        string Wall() => string.Join(' ', gates.Select(gate => Find(gate + "/Number").OrNull() is { } number ? number.Get<Label>()!.Text : Find(gate + "/Glow")!.IsActive ? "1" : "0"));
        Assert.Equal("0 0 0 1 1 0 0 0 0 0 0 0", Wall());
        Stand("PlateA");
        // With A alone, OrGate and XorGate light up, AddGate gives 1, and AndGate and MultiplyGate
        // stay at 0.
        Assert.Equal("0 1 1 0 0 1 1 0 0 1 0 1", Wall());
        PushCrateOntoB();
        // Pushing the crate has taken him off this plate, so he has to go back. With both pressed,
        // AddGate gives 1 + 1 = 2 and the latch is 0 again.
        Stand("PlateA");
        Assert.Equal("1 1 0 0 1 0 0 0 1 2 1 0", Wall());
        Assert.Equal("A and B carry 2", Read("FloatToStringGate/Meaning"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Each_plate_does_what_its_sign_says()
    {
        Pass(1);
        Assert.Equal("Looking", Find("Peeker/Figure")!.Get<Animator>()!.StateName);

        int balls = CountBalls();
        Stand("Step");
        Pass(5);
        Assert.True(CountBalls() > balls);
        Assert.Equal("Hiding", Find("Peeker/Figure")!.Get<Animator>()!.StateName);

        Stand("Stove");
        Pass(1);
        Assert.Equal("9", Read("PanStand/Number"));
        Assert.True(Find("Lid").Exists());
        Pass(3);
        // The number counts down: 9 after a second and a half, below 5 three seconds later, 0 at
        // the end.
        Assert.True(int.Parse(Read("PanStand/Number")) < 5);
        Assert.False(Find("Lid").Exists());

        Assert.Equal("Any questions?", Read("Board/Words"));
        Stand("Ask");
        Assert.Equal("Who parked here?", Read("Board/Words"));
        Assert.Equal("Shrug", Find("Dummy/Rig")!.Get<Animator>()!.StateName);
        Pass(10);
        Assert.False(Find("Corn").Exists()); // It doesn't lie about for ever.
        Assert.Equal("0", Read("PanStand/Number"));
        Assert.Empty(Complaints);
    }

    /// <summary>By leaning against it from behind.</summary>
    void PushCrateOntoB()
    {
        var crate = Scenes.Active.Roots.SelectMany(root => root.Transform.Children).Last(thing => thing.Name == "Crate");
        Input.Keyboard.Press(Key.W);
        // Stops when the crate is 0.8 short of the plate's centre, or after 40 rounds, which are 4
        // seconds.
        for (int i = 0; i < 40 && crate.Position.X < Find("PlateB")!.Transform.Position.X - 0.8f; i++)
        {
            // Put back 0.95 behind the crate each round and turned to +X, so he can't slip past
            // it, and the held key pushes along X.
            Walker.Move(crate.Position with { X = crate.Position.X - 0.95f }, Maths.Rotation(0, 90, 0));
            Pass(0.1);
        }
        // Otherwise the held key would walk him off the plate he is put on next.
        Input.ReleaseAll();
    }

    void Stand(string plate)
    {
        Walker.Move(Find(plate)!.Transform.Position, Quaternion.Identity);
        Pass(0.5);
    }

    int CountBalls() => Walker.WeaponOperator!.AmmoStorage.GetTotalAmmo(Assets.Find<AmmoType>("Characters/TennisBalls")!);

    static string Read(string label) => Find(label)!.Get<Label>()!.Text;
}
