/*
 * Plays one press, drag and release on a radial menu and checks which choice it takes. Gesture is
 * a choice that remembers its highlight and hands clicks to the GestureRing above it, which
 * collects the chosen names. The test builds the prefab in XML, then drives the mouse, letting
 * time pass after each step so that the menu can react and animate.
 */
using System.Numerics;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public sealed class Gesture : Component, IHighlightable, IPointerClick
{
    public bool IsHighlighted { get; private set; }
    public void SetHighlighted(bool highlighted) => IsHighlighted = highlighted;
    /// <summary>
    /// The ring is looked up through the parents at click time, so a gesture works only below a
    /// GestureRing. The choice comes back through OnPanelClicked, which fills Chosen.
    /// </summary>
    public void OnPointerClick(PointerEvent? pointer) => Object.GetInParents<GestureRing>()!.Choose(this);
}

public sealed class GestureRing : RadialMenuPanel<Gesture>
{
    public List<string> Chosen { get; } = [];
    public void Choose(Gesture gesture) => ClickPanel(gesture);
    protected override IEnumerable<Gesture> GetPanels() => RadialPanel.Panels.Select(panel => panel.Transform.Get<Gesture>()!);
    protected override void OnPanelClicked(Gesture panel) => Chosen.Add(panel.Name);
}

public class RadialMenuTests : CoreTest
{
    [Fact]
    public void Drawing_towards_a_choice_and_letting_go_takes_it()
    {
        string panels = string.Concat("LowerLeft UpperLeft UpperRight LowerRight".Split().Select(name => $"<Object name='{name}'> <Rect Width='60' Height='60' /> <Image /> <Gesture /> </Object>"));
        Mount(("Assets/UI/Gestures.xml", $"""
            <Object> <Rect Width="400" Height="400" /> <CanvasGroup /> <GestureRing CanvasGroup="#" />
              <Object name="InputBlocker" active="false"> <Rect /> <Image Color="clear" /> </Object>
              <Object name="ButtonImage"> <Rect Width="80" Height="80" /> <Image /> </Object>
              <Object name="RadialPanel"> <Rect /> <RadialLayoutGroup Expand="false" /> <Object name="PanelRoot"> <Rect /> {panels} </Object> </Object>
            </Object>
            """));
        HalcyraCore.KickStart();
        Pass(0.04);
        var ring = SceneObject.Instantiate(Assets.Find<GestureRing>("UI/Gestures")!, UiManager.Instance.UiRoot.HudRoot.Transform);
        ring.SetVisible(true);
        Pass(1);
        var middle = ring.Get<Rect>()!.ToScreen(default);
        Input.Mouse.MoveTo(middle);
        Pass(0.02);
        // The button stays down from here until the release further on. The ring must be open
        // after 0.8 seconds of holding.
        Input.Mouse.Buttons.Press(0);
        Pass(0.8);
        Assert.True(ring.IsExpanded);
        // Index 2 is UpperRight, since the panels stand in the order of the names above. Its goal
        // of (99, 99) lies about 140 units from the centre on the diagonal.
        var (place, goal) = (ring.RadialPanel.Panels[2].Transform.Transform.LocalPosition, new Vector3(99, 99, 0));
        Assert.True(Vector3.Distance(place, goal) < 1, $"{place}");

        // Both offsets are positive, so the pointer moves right and up, and only the third panel
        // may be highlighted.
        Input.Mouse.MoveTo(middle + new Vector2(70, 60));
        Pass(0.1);
        Assert.Equal([false, false, true, false], ring.RadialPanel.Panels.Select(panel => panel.Transform.Get<Gesture>()!.IsHighlighted));
        Input.Mouse.Buttons.Release(0);
        Pass(1);
        Assert.Equal(["UpperRight"], ring.Chosen);
        Assert.False(ring.IsExpanded || ring.RadialPanel.IsAnimating);
        Assert.Empty(Complaints);
    }
}
