namespace Runtime.Ui;

/// <summary>Lets keys and gamepads use menus.</summary>
public static class FocusKeys
{
    static bool wentBack;

    /// <summary>True once, when the player went back in this frame.</summary>
    public static bool TakeBack()
    {
        bool taken = wentBack;
        wentBack = false;
        return taken;
    }
}
