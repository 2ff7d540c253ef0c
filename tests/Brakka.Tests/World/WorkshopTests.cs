/*
 * Plays the workshop on foot and checks what a player's input does to movement, weapon, pickups
 * and the pause menu, and that a fallen figure comes to rest. The inherited constructor has
 * already started the game, so each test begins with the character ready. Input goes in through
 * the devices, and time is passed after each change so that it takes effect. The checks build on
 * one another, for instance on the ammunition left by an earlier shot.
 */
using System.Numerics;
using Brakka.Menus;
using Halcyra.Characters;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Physics;

namespace Tests;

public class WorkshopTests : WorkshopTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Keys_and_mouse_or_a_gamepad_do_all_that_can_be_done_on_foot(bool isPad)
    {
        var (pad, feet, gun) = (Input.Pads[0], Walker.FirstPersonController!, Walker.Weapon!);
        if (isPad) pad.Connect("Pad");
        // Keeps the key, button or axis down until LetGo, so calls can be added up. On a pad a
        // button goes before the axis, which is then ignored.
        void Hold(Key key, int axis, float way, int button = -1)
        {
            if (!isPad) Input.Keyboard.Press(key);
            else if (button >= 0) pad.Buttons.Press(button);
            else pad.MoveAxis(axis, way);
            Pass(0.3);
        }
        void LetGo()
        {
            Input.ReleaseAll();
            // Gives him a second to stop or land, so the next check starts from rest.
            Pass(1);
        }
        void Fire(int mouseButton, int axis)
        {
            if (isPad) pad.MoveAxis(axis, 1);
            else Input.Mouse.Buttons.Press(mouseButton);
            Pass(0.1);
            LetGo();
        }
        Hold(Key.D, 0, 1);
        Assert.True(feet.Velocity.X > 4);
        LetGo();
        Hold(Key.W, 1, -1);
        Assert.InRange(feet.Velocity.Z, 4, 7.1f);
        // Forward is still held from before, so this adds running to walking: above 8 where
        // walking stayed within 7.1.
        Hold(Key.LeftShift, 0, 0, button: 9);
        Assert.True(feet.Velocity.Z > 8);
        LetGo();
        Hold(Key.Space, 0, 0, button: 0);
        Assert.True(Walker.Transform.Position.Y > 1);
        LetGo();
        Fire(0, 5);
        // One shot from a magazine of 10, with the fire mode still the first.
        Assert.Equal((0, 9), (gun.FireModeId, gun.Magazine.Ammo));
        Fire(1, 4);
        Assert.Equal(1, gun.FireModeId);
        // The shot has left room in the magazine for a reload.
        Hold(Key.R, 0, 0, button: 10);
        Assert.True(gun.IsReloading);
        LetGo();
        if (isPad) pad.MoveAxis(2, 1);
        else Input.Mouse.Move(default, new(200, 0));
        Pass(0.3);
        Assert.InRange(Walker.Transform.Angles.Y, 10, 90);
    }

    [Fact]
    public void A_click_takes_the_tin_that_he_looks_at_and_a_line_tells_of_it()
    {
        var machine = Find("Mouth")!.Get<ItemDispenser>()!;
        var tin = Assert.IsType<AmmoWorldItem>(machine.DispenseItem(machine.Item!, 5));
        int before = Walker.WeaponOperator!.AmmoStorage.GetTotalAmmo(tin.AmmoType!);
        Pass(1.1);
        var eyes = Walker.FirstPersonController!.Head!;
        // Kept from falling, so it stays where he looks, 2 ahead of his eyes and slightly below.
        tin.Get<RigidBody>()!.IsKinematic = true;
        tin.Transform.SetPose(eyes.Position + eyes.Forward * 2 - Vector3.UnitY * 0.15f, Quaternion.Identity);
        Input.Mouse.Buttons.Press(0);
        Pass(0.5);
        Assert.Equal(before + 5, Walker.WeaponOperator.AmmoStorage.GetTotalAmmo(tin.AmmoType!));
        var lines = new List<LootTrackerPanel>();
        HudManager.Instance.HudTransform.Object.GetAll(lines);
        // Exactly one line may be running, and three seconds later it must be gone.
        var line = Assert.Single(lines, line => line.IsRunning);
        Assert.Contains("x5", line.MessageText.Text);
        Pass(3);
        Assert.False(line.Exists());
    }

    /// <summary>The mouse is his again, and the click on the button fires nothing.</summary>
    [Fact]
    public void After_a_break_he_shoots_on()
    {
        Input.Keyboard.Press(Key.Escape);
        Pass(0.5);
        Input.ReleaseAll();
        var menu = Assert.IsType<PauseMenu>(MenuManager.TopMenu);
        Assert.False(Input.Mouse.IsLocked);
        menu.ResumeButton.Press();
        Pass(0.5);
        Assert.True(Input.Mouse.IsLocked);
        // Still full, so neither the break nor the button has fired. The press below then shows
        // that the weapon does work.
        Assert.Equal(10, Walker.Weapon!.Magazine.Ammo);
        Input.Mouse.Buttons.Press(0);
        Pass(0.1);
        Assert.Equal(9, Walker.Weapon.Magazine.Ammo);
    }

    [Fact]
    public void A_figure_that_has_fallen_comes_to_rest()
    {
        var figure = SceneObject.Instantiate(Assets.Find<SceneObject>("Characters/Figure")!, new Vector3(0, 0.5f, -11), Maths.Rotation(20, 70, 0));
        var limbs = new List<RigidBody>();
        figure.GetAll(limbs);
        Pass(40);
        // All that time is for settling: a limb that still twitches after 40 seconds isn't asleep,
        // and the count falls short of 11.
        Assert.Equal(11, limbs.Count(limb => limb.IsAsleep));
    }
}
