namespace Brakka.Rules;

/// <summary>The messages of a match, by the numbers that travel. Only ever add lines.</summary>
public static class MatchMessage
{
    public const short ChangeTeam = 2000;
    public const short ChallengeCompleted = 2001;
    public const short ContactTimerSync = 2002;
    public const short FlagPickedUp = 2010;
    public const short DropFlag = 2011;
}
