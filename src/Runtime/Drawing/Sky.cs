namespace Runtime.Drawing;

/// <summary>Sky and air of a scene. Without one a scene has a fine summer day.</summary>
public sealed class Sky : Component
{
    static readonly Sky standard = new();
    static readonly List<Sky> running = [];

    public Color Zenith = Color.Parse("0F62E0"), Horizon = Color.Parse("B4DFF5"), Ground = Color.Parse("A09283");

    /// <summary>How white the clouds are; 0 is a clear sky.</summary>
    public float Clouds = 0.9f;

    /// <summary>How fast things fade with their distance: at 1 / Haze metres two thirds are gone.</summary>
    public float Haze = 0.0033f;

    internal static Sky Current => running.Count > 0 ? running[0] : standard;

    protected internal override void OnActivated() => running.Add(this);
    protected internal override void OnDeactivated() => running.Remove(this);
}
