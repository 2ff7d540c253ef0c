using System.Numerics;
using Brakka.Rules;
using Runtime.Drawing;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Rises over a pin that has fallen, and tells what it was worth.</summary>
[FindsParts]
[TickPlace(900)] // After all who move the camera.
public sealed class FloatingPinScoreText : Component, IPoolableComponent<FloatingPinScoreText>
{
    public Label ScoreText = null!;

    /// <summary>From the pin, along its own axes and along those of the world.</summary>
    public Vector3 LocalPinPosition = new(0, 5, 0), PositionalOffset = new(0, 2, 0);

    /// <summary>Metres that it rises in a second.</summary>
    public float RiseSpeed = 0.8f;
    public float ShowDuration = 3;

    /// <summary>Metres at which it has its own size. It looks the same from everywhere.</summary>
    public float OwnDistance = 9;

    double showStartTime;
    float scale;

    public PoolHandle<FloatingPinScoreText>? PoolHandle { get; set; }
    public BowlingPin? Pin { get; set { field = value; UpdatePose(); } }

    public int Score
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ScoreText.Text = NumberText.OfGain(value);
        }
    }

    public void OnEnablePooled()
    {
        showStartTime = Clock.Time;
        Popping.Show(ScoreText.Object, ShowDuration);
    }

    public void OnDisablePooled() { }

    protected override void OnCreate() => scale = Transform.LocalScale.X;

    protected override void LateTick()
    {
        if (Clock.Time - showStartTime > ShowDuration) PoolHandle?.Dispose();
        else UpdatePose();
    }

    void UpdatePose()
    {
        if (!Pin.Exists() || Camera.Main.OrNull() is not { } camera) return;
        float risen = (float)(Clock.Time - showStartTime) * RiseSpeed;
        var place = Pin.Transform.ToWorld(LocalPinPosition) + PositionalOffset + Vector3.UnitY * risen;
        Transform.SetPose(place, camera.Transform.Rotation);
        Transform.LocalScale = new(scale * Vector3.Distance(place, camera.Transform.Position) / OwnDistance);
    }
}
