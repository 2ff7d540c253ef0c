namespace Brakka.Progression;

/// <summary>Knows whether a guide leads the player through the game: then nothing else may come between.</summary>
public static class TutorialManager
{
    public static event Action? OnTutorialStarted, OnTutorialStopped;

    public static bool IsTutorialInProgress
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            (value ? OnTutorialStarted : OnTutorialStopped).InvokeEach();
        }
    }
}
