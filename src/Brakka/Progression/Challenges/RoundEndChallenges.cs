/*
 * Decides challenges when a round ends. ChallengeTracker makes copies of those whose
 * IsGameModeSupported accepts the match, and calls OnRoundEnded on them. RoundEndChallenge turns
 * that call into one question, IsDone, and completes on a yes. PlaystreakChallenge asks no such
 * question and counts matches in a static field instead.
 */
using Brakka.Rules;

namespace Brakka.Progression;

/// <summary>One of those that are decided at the whistle, for whoever has played.</summary>
public abstract class RoundEndChallenge : Challenge
{
    public override bool IsForRoundEnd => true;

    protected abstract bool IsDone(BrakkaGameState match);

    protected internal override void OnRoundEnded()
    {
        if (BrakkaGameState.Instance.OrNull() is { } match && IsDone(match)) Complete();
    }
}

/// <summary>A place in a match of each against all.</summary>
public sealed class RankingPositionChallenge : RoundEndChallenge
{
    public int RequiredPlace = 1;

    public override bool IsGameModeSupported(BrakkaGameState match) => !match.UsesTeams && match is not StuntGameState;
    /// <summary>
    /// Player is the one the tracker has set on its copy, so this must not be asked of an original
    /// without one.
    /// </summary>
    protected override bool IsDone(BrakkaGameState match) => match.GetRankingPosition(Player) == RequiredPlace;
}

/// <summary>In the winning team; a draw has none.</summary>
public sealed class WinningTeamChallenge : RoundEndChallenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is TeamDeathmatchGameState;
    /// <summary>
    /// The team is looked at only if GetWinningTeam returns true, so without a winner nobody
    /// completes this.
    /// </summary>
    protected override bool IsDone(BrakkaGameState match) => match.GetWinningTeam(out var team) && team.Players.Contains(Player);
}

/// <summary>A match of some kind, to its end.</summary>
public abstract class MatchCompletionChallenge : RoundEndChallenge
{
    protected override bool IsDone(BrakkaGameState match) => true;
}

public sealed class DeathmatchCompletionChallenge : MatchCompletionChallenge
{
    /// <summary>
    /// Team deathmatch would pass the first test as well, and has a completion challenge of its
    /// own.
    /// </summary>
    public override bool IsGameModeSupported(BrakkaGameState match) => match is DeathmatchGameState and not TeamDeathmatchGameState;
}

public sealed class TeamDeathmatchCompletionChallenge : MatchCompletionChallenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is TeamDeathmatchGameState;
}

public sealed class SumoCompletionChallenge : MatchCompletionChallenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is SumoGameState;
}

public sealed class FlagHuntCompletionChallenge : MatchCompletionChallenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is FlagHuntGameState;
}

/// <summary>A bowling round that ends with all pins down.</summary>
public abstract class SpecialResultChallenge(BowlingSpecialResult specialResult) : RoundEndChallenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is BowlingGameState;
    /// <summary>
    /// The mode alone isn't enough: the bowling round must have ended before the result of the turn
    /// is compared.
    /// </summary>
    protected override bool IsDone(BrakkaGameState match) => match is BowlingGameState { Round.HasEnded: true } lane && lane.Turn.SpecialResult == specialResult;
}

public sealed class SpareChallenge() : SpecialResultChallenge(BowlingSpecialResult.Spare);

public sealed class StrikeChallenge() : SpecialResultChallenge(BowlingSpecialResult.Strike);

/// <summary>So many matches since the game was started, of whatever kind.</summary>
public sealed class PlaystreakChallenge : Challenge
{
    public int RequiredMatches = 3;

    /// <summary>
    /// Static because the tracker's copies live only as long as their match, while the count must
    /// go on from one to the next. It isn't saved.
    /// </summary>
    public static int ConsecutiveMatches { get; private set; }

    public override bool IsForRoundEnd => true;
    public override bool IsGameModeSupported(BrakkaGameState match) => match is not StuntGameState;

    protected internal override void OnRoundEnded()
    {
        // Bots are sorted out before the increment, so they never raise the shared count. With
        // RequiredMatches at 3, the first two matches leave 1 and 2 and return; the third makes 3,
        // sets the count back to 0 and completes.
        if (Player.IsBot || ++ConsecutiveMatches < RequiredMatches) return;
        ConsecutiveMatches = 0;
        Complete();
    }
}
