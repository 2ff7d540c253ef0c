/*
 * Follows the match state that GameTypeManager announced last and turns what happens in it into
 * sounds. ListenTo keeps that state in game and hooks its events for rounds, match end and flags.
 * Tick polls the rest, the closing seconds and the local racer's checkpoints, by comparing them
 * with the values it kept from the tick before. The end of a round runs as a routine, so that the
 * verdict can wait for the horn.
 */
using Brakka.Rules;
using Halcyra.Devices;
using Halcyra.Sessions;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>Gives a match its horn, its bells and its music. It only listens: no rule knows of sounds.</summary>
[Needs(typeof(SceneMusic))]
public sealed class ArenaSounds : Component
{
    const int LastSeconds = 10;

    /// <summary>Seconds that the horn has for itself before the player hears how he did.</summary>
    const float HornDuration = 2;

    public SoundClip? LastSecondClip, EndClip, WinClip, LossClip;
    public SoundClip? FlagTakenClip, FlagLostClip, FlagReturnedClip;
    public SoundClip? CheckpointClip, LapClip, FinishClip;

    /// <summary>While the winners stand on the podium.</summary>
    public SoundClip? ResultsSong;

    BrakkaGameState? game;
    int lastSecond, checkpointsPassed;

    protected override void OnActivated() => GameTypeManager.OnGameStateStarted += ListenTo;
    /// <summary>
    /// The event is static: without this it would go on holding and calling a deactivated
    /// component.
    /// </summary>
    protected override void OnDeactivated() => GameTypeManager.OnGameStateStarted -= ListenTo;

    protected override void Tick()
    {
        if (!game.Exists() || !game.RoundManager.IsRoundInProgress) return;
        CountLastSeconds(game.RoundManager);
        if (game is RaceGameState race && game.LocalPlayerState is RacePlayerState racer) FollowRace(race, racer);
    }

    /// <summary>
    /// A state of another kind leaves game null, which also silences Tick until the next one
    /// starts.
    /// </summary>
    void ListenTo(GameState state)
    {
        game = state as BrakkaGameState;
        if (!game.Exists()) return;
        Get<SceneMusic>()!.Play();
        if (game is not StuntGameState) game.RoundManager.OnRoundEnded += () => StartRoutine(EndRound()); // Who tries something alone hears enough.
        game.OnMatchOver += () => MusicManager.Instance.Play(ResultsSong);
        if (game is FlagGameState flags) flags.OnFlagSpawned += ListenTo;
        // A flag hunt's flag is hooked directly if it exists by now; the flags of a FlagGameState
        // are hooked as they spawn.
        if ((game as FlagHuntGameState).OrNull()?.Flag.OrNull() is { } flag) ListenTo(flag);
    }

    void ListenTo(Flag flag)
    {
        flag.OnPickedUp += (_, _) => Play(FlagTakenClip);
        flag.OnDropped += (_, _) => Play(FlagLostClip);
        flag.OnRespawned += _ => Play(FlagReturnedClip);
    }

    void CountLastSeconds(RoundManager round)
    {
        // Rounded up, so with 9.2 seconds to go it is 10, and it turns to 9 at 9.0. Comparing with
        // lastSecond gives one sound per number, and 0 has none. Without a time limit int.MaxValue
        // stays out of the range.
        int left = round.HasTimeLimit ? (int)Math.Ceiling(round.RoundEndTime - NetplayManager.Time) : int.MaxValue;
        if (left is > 0 and <= LastSeconds && left != lastSecond) Play(LastSecondClip);
        lastSecond = left;
    }

    void FollowRace(RaceGameState race, RacePlayerState racer)
    {
        int passed = racer.CheckpointsPassed;
        // With 4 checkpoints a lap, the third gives CheckpointClip and the fourth LapClip, unless
        // the race is finished with it. Several passed within one tick make one sound. A count
        // that has dropped, as in a new race, is taken over silently.
        if (passed > checkpointsPassed) Play(racer.HasFinished ? FinishClip : passed % race.Checkpoints.Count == 0 ? LapClip : CheckpointClip);
        checkpointsPassed = passed;
    }

    IEnumerator<Wait> EndRound()
    {
        if (!game.Exists() || game.RoundManager.JoinedAfterRoundEnded) yield break;
        MusicManager.Instance.StepBack(HornDuration + 3);
        Play(EndClip);
        yield return Wait.Seconds(HornDuration);
        // Asked again because the match may have gone during the wait.
        if (game.Exists() && game.LocalPlayerState is BrakkaPlayerState player) Play(HasWon(game, player) ? WinClip : LossClip);
    }

    /// <summary>
    /// Without teams only first place wins. With teams, if GetWinningTeam finds none, everyone
    /// hears the loss.
    /// </summary>
    static bool HasWon(BrakkaGameState game, BrakkaPlayerState player) =>
        game.UsesTeams ? game.GetWinningTeam(out var team) && team == player.Team : game.LocalPlayerRanking == 1;

    static void Play(SoundClip? clip) => AudioManager.PlayClip2D(clip, volumeScale: 1);
}
