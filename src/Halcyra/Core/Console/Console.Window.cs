/*
 * Opens and closes the console's window, by code or through two commands. Nothing here stores
 * whether it is open: each call asks the menu manager for the window by its id.
 */
using Halcyra.Menus;

namespace Halcyra.Core;

/// <summary>The window that the player types into.</summary>
public static partial class Console
{
    const string WindowId = "CONSOLE";

    static readonly ConCommand toggle = new("toggleconsole", ToggleMenu, "Toggles the console.");
    static readonly ConCommand exit = new("exit", CloseMenu, "Exits the console.");

    /// <summary>
    /// None while there is no menu manager or it has no such window.
    /// </summary>
    static Window? Window => MenuManager.Instance.OrNull()?.GetWindow(WindowId);

    public static void ShowMenu()
    {
        if (!Window.Exists()) MenuManager.Instance.CreateWindow<ConsoleMenu>(WindowId, WindowFlags.Borderless, isPersistent: true);
    }

    public static void CloseMenu() => Window.OrNull()?.Close();

    public static void ToggleMenu()
    {
        if (Window.Exists()) CloseMenu();
        else ShowMenu();
    }
}
