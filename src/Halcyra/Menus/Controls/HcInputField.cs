using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A line to type into that can begin at its end, instead of with everything selected.</summary>
public class HcInputField : InputField
{
    [Setting] bool selectAllOnFocus = true;
    bool wasFocused;

    public bool SelectAllOnFocus { get => selectAllOnFocus; set => selectAllOnFocus = value; }

    protected override void LateTick()
    {
        base.LateTick();
        if (IsFocused && !wasFocused && !selectAllOnFocus) MoveToEnd();
        wasFocused = IsFocused;
    }
}
