namespace Halcyra.Menus;

/// <summary>The window of live numbers, over everything else.</summary>
public class DebugHud : WindowContent
{
    public HcButton CloseButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.OnClick.Add(_ => Window.OrNull()?.Close());
    }
}
