/*
 * Sends taps through a picture on the HUD with a PointerInputBroadcaster and checks which
 * listeners hear them. Each Listener logs its object's name, so Said shows who was reached and in
 * which order.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

public class PointerTests : ControlsTest
{
    [Fact]
    public void A_tap_goes_from_listener_to_listener_until_one_needs_it()
    {
        HalcyraCore.KickStart();
        var area = SceneObject.Create("Picture", UiManager.Instance.UiRoot.HudRoot.Transform);
        area.Add<Rect>().Fill();
        area.Add<Image>();
        int inputs = 0;
        area.Add<PointerInputBroadcaster>().OnInput += _ => inputs++;
        // The listeners are made in another order than their priorities, so only the lowest number
        // first can give the expected result. "last" stays silent because "second" consumes the
        // input.
        Hear("last", 5);
        var first = Hear("first", 0);
        Hear("second", 1, consumes: true);
        Pass(0.1);
        Tap();
        Assert.Equal(["first", "second"], Said);
        first.Object.Destroy();
        Pass(0.1);
        Tap();
        Assert.Equal(["first", "second", "second"], Said);
        // Two taps, each with a press and a release.
        Assert.Equal(4, inputs);
    }

    static Listener Hear(string name, int priority, bool consumes = false)
    {
        var listener = SceneObject.Create(name).Add<Listener>();
        (listener.Priority, listener.Consumes) = (priority, consumes);
        return listener;
    }

    static void Tap()
    {
        Input.Touches.Press(0, new Vector2(900, 500));
        Pass(0.1);
        Input.Touches.Release(0);
        Pass(0.1);
    }

    sealed class Listener : PointerInputListener
    {
        public bool Consumes;

        public override void ProcessInputEvent(PointerInputEvent inputEvent)
        {
            // Without this a tap would log each name twice, for press and release.
            if (inputEvent.Origin != PointerInputEventOrigin.PointerDown) return;
            Log.Info(Object.Name);
            inputEvent.IsConsumed = Consumes;
        }
    }
}
