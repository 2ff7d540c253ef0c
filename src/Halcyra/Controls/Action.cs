namespace Halcyra.Controls;

public enum ActionInputType { Button, Axis }

/// <summary>Something that a player can do, like steering. It names the axis of a <see cref="ControllerInput"/> that says how much.</summary>
public sealed class Action : DataAsset
{
    /// <summary>What scripts call it.</summary>
    public new string Id = "";

    /// <summary>What players call it.</summary>
    public new string Name = "";

    public ActionInputType InputType;

    /// <summary>The one that counts is that of its type.</summary>
    public int ButtonIndex, AxisIndex;
}
