namespace Brakka.Menus;

/// <summary>A break in the game: an ad, an offer or nothing. Made for one break.</summary>
public sealed class AdDisplay
{
    /// <summary>The break is over: at once when there is nothing to show. It comes once.</summary>
    public event Action? OnContinue;

    public void Show() => Continue();

    public void Continue()
    {
        var listeners = OnContinue;
        OnContinue = null;
        listeners.InvokeEach();
    }
}
