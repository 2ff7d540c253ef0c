/*
 * Checks the minimap against a real two-player match: which marks exist, where they stand and when
 * they go. The constructor starts the match and builds a map by hand under the HUD, and each test
 * then moves things or turns the camera and lets a frame pass before it looks. Places are measured
 * by PlaceOf in pixels from the middle of the frame.
 */
using System.Numerics;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Ui;

namespace Tests;

public class MinimapTests : MatchTest
{
    readonly Minimap map;

    public MinimapTests()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        // Two pixels a metre times a zoom of 1.5 gives three pixels a metre, on which the expected
        // places below rest.
        var settings = WorldSettings.Instance!.MinimapSettings;
        (settings.Anchor, settings.MapSprite, settings.MetreToPixelRatio, settings.Zoom) = (null, Assets.Find<Sprite>("UI/Icons/Car"), 2, 1.5f);
        var shown = SceneObject.Create("Map", UiManager.Instance.UiRoot.HudRoot.Transform);
        // The object stays inactive until Frame is assigned, so the map does not come to life
        // without a frame.
        shown.IsActive = false;
        map = shown.Add<Minimap>();
        map.Frame = SceneObject.Create("Frame", shown.Transform).Add<Rect>();
        shown.IsActive = true;
    }

    [Fact]
    public void It_turns_about_the_player_and_shows_every_car()
    {
        Assert.All(State.Players, player => Assert.True(map.GetIndicator(player)!.Image.Exists()));
        var (before, car) = (map.GetIndicator(Me)!, Me.Car!);
        Assert.Equal(before, map.Focus);
        CameraManager.Instance.MainCamera!.Transform.Angles = new(0, 90, 0);
        map.RotateWithCamera = true;
        Pass(0.02);
        Assert.Equal(Vector2.Zero, PlaceOf(before), (a, b) => Vector2.Distance(a, b) < 0.1f);

        // The new car brings a new indicator, so the focus has to move to it and the old image has
        // to go. Eight seconds leave time for the player to get that car.
        Wreck(car, null);
        Pass(8);
        Assert.NotEqual(before, map.Focus);
        Assert.Equal(map.GetIndicator(Me), map.Focus);
        Assert.False(before.Image.Exists());
    }

    [Fact]
    public void A_thing_can_have_several_marks()
    {
        (map.MoveWithFocus, map.RotateWithCamera) = (false, false);
        var thing = SceneObject.Create("Thing").Transform;
        thing.Position = new(10, 3, 5);
        Minimap.Indicator one = map.CreateIndicator(thing, null, Color.White), other = map.CreateIndicator(thing, null, Color.White);
        // With neither focus nor camera followed, x = 10 m and z = 5 m become 30 and 15 pixels;
        // the height of 3 plays no part.
        Assert.Equal(new(30, 15), PlaceOf(one));
        // Three calls for two marks: at least one finds nothing left, and that must not raise a
        // complaint.
        map.DestroyIndicator(thing);
        map.DestroyIndicator(thing);
        map.DestroyIndicator(thing);
        Pass(0.02);
        Assert.False(one.Image.Exists() || other.Image.Exists());

        var last = map.CreateIndicator(thing, null, Color.White);
        // Here nobody calls DestroyIndicator: the mark has to go because its thing is gone.
        thing.Object.Destroy();
        Pass(0.06);
        Assert.False(last.Image.Exists());
        Assert.Empty(Complaints);
    }

    /// <summary>However the map is turned, it is where the thing would be seen, as near as the frame allows.</summary>
    [Theory]
    [InlineData(0, 1000, 0, 0, 40)]
    [InlineData(90, 1000, 0, -40, 0)]
    [InlineData(90, 0, 10, 0, 30)]
    [InlineData(180, -1000, 500, -20, 40)]
    public void What_lies_outside_the_frame_is_held_at_its_rim(float heading, float ahead, float right, float x, float y)
    {
        map.Frame.AnchorMin = map.Frame.AnchorMax = new(0.5f);
        // Half the frame is 50 and half the mark is 10, so its middle can go out to 40. In the
        // last case the offset turns to (-500, 1000) m, or (-1500, 3000) pixels, and shrinks as a
        // whole to (-20, 40); limiting each axis by itself would give (-40, 40). The case with 10
        // m lies inside and stays at 30.
        map.Frame.Size = new(100);
        var thing = SceneObject.Create("Thing").Transform;
        thing.Position = Me.Car!.Transform.Position + new Vector3(right, 0, ahead);
        var mark = map.CreateIndicator(thing, null, Color.White);
        mark.Image.Rect.Size = new(20);
        mark.StaysInFrame = true;
        CameraManager.Instance.MainCamera!.Transform.Angles = new(0, heading, 0);
        Pass(0.02);
        Assert.Equal(new(x, y), PlaceOf(mark), (a, b) => Vector2.Distance(a, b) < 0.5f);
    }

    /// <summary>From the middle of the frame.</summary>
    Vector2 PlaceOf(Minimap.Indicator indicator) => map.Frame.Transform.ToLocal(indicator.Image.Transform.Position).AsVector2();
}
