using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A line that can leave the height of what is in it to somebody else, like an animation.</summary>
public class HcHorizontalLayoutGroup : HorizontalGroup
{
    public bool UnlockVertical;

    protected override void Place(int axis, float length)
    {
        if (axis == 0 || !UnlockVertical) base.Place(axis, length);
    }
}

/// <summary>A line, too, despite its name, that can leave the places along it to somebody else.</summary>
public class HcVerticalLayoutGroup : HorizontalGroup
{
    public bool UnlockHorizontal;

    protected override void Place(int axis, float length)
    {
        if (axis == 1 || !UnlockHorizontal) base.Place(axis, length);
    }
}
