using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

public enum BarValueRoundingMethod { None, Round, Floor, Ceil }

/// <summary>What a bar shows now, or where it is going.</summary>
public enum BarProgressTarget { Current, Target }

/// <summary>The number that a bar stands for.</summary>
public sealed class BarValueSettings
{
    /// <summary>Of an empty bar and of a full one.</summary>
    public Vector2 Range = new(0, 100);
    public BarValueRoundingMethod Rounding;
    public BarValueTextSettings TextSettings = new();
}

public sealed class BarValueTextSettings
{
    public Label? Text;
    public BarProgressTarget ValueTarget;

    /// <summary>{0} is the value, {1} that of a full bar.</summary>
    public string Format = "{0:N0}/{1:N0}";

    /// <summary>The number stands still for some seconds, so that it can be read while the bar moves.</summary>
    public bool RestrictUpdateInterval;
    public float UpdateInterval = 0.25f;
}

/// <summary>Other looks for gains and losses.</summary>
public sealed class BarStylingSettings
{
    public bool UseStyles;
    public BarStyle PositiveStyle = new(), NegativeStyle = new();
}

public sealed class BarStyle
{
    public Sprite? Sprite;
    public Color Color = Color.White;
}

public sealed class BarProgressSettings
{
    /// <summary>What is set before the first frame is there at once.</summary>
    public bool SnapOnAwake;
}
