using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Touch buttons to copy from: it does nothing itself.</summary>
public class ExampleControllerHudPart : HudPart
{
    public Button? ButtonAxisYPositive, ButtonAxisYNegative, ButtonAxisXPositive, ButtonAxisXNegative, ButtonUse;
}
