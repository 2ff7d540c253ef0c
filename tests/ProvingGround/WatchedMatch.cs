/*
 * Runs a whole match by computer, to be looked at or listened to afterwards. Film opens a hidden
 * window and saves a picture at intervals; Record opens a blank one, puts a SoundRecorder in place
 * of the mixer's output and writes a .wav with a .txt beside it. Both seed chance and start the
 * match through Begin, then drive it through Step in slices of Clock.PhysicsStep, not in real
 * time. Listeners and output have to be in place before Begin, or the first events are missed.
 */
using System.Globalization;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Drawing;
using Runtime.Sound;

namespace ProvingGround;

/// <summary>A match as one of its players sees or hears it, while the computer drives his car.</summary>
static class WatchedMatch
{
    /// <summary>A picture every few seconds.</summary>
    public static void Film(string arena, GameMode mode, int seed, string folder, float interval, float seconds)
    {
        GameWindow.Open("Proving ground", isSeen: false);
        Begin(arena, mode, seed);
        double next = 0;
        while (Clock.Time < seconds)
        {
            // Decided before the step, because the step does the drawing and SavePicture needs a
            // picture that was drawn. Until the match exists nothing is due.
            bool isPictured = Clock.Time >= next && BrakkaGameState.Instance.Exists();
            Picture.IsWanted = isPictured; // Drawing takes the most time by far.
            Step();
            if (!isPictured) continue;
            // Counted from now, not from the last due time, so a late picture isn't followed by a
            // hurried one.
            next = Clock.Time + interval;
            GameWindow.SavePicture(Path.Combine(folder, $"{arena}-{Clock.Time.ToString("000.0", CultureInfo.InvariantCulture)}.png"));
            Print($"{arena} {Clock.Time:0.0}: {Picture.DrawCalls} drawing calls, {Picture.Triangles} triangles");
        }
        GameWindow.Close();
    }

    /// <summary>All that is heard, as a .wav file, and a line for whatever happens and each clip that begins.</summary>
    public static void Record(string arena, GameMode mode, int seed, string file, float seconds)
    {
        GameWindow.OpenBlank();
        var recorder = new SoundRecorder();
        Mixer.Output = recorder;
        using var events = new StreamWriter(Path.ChangeExtension(file, ".txt"));
        void Note(string what) => events.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{recorder.Seconds:0.00} {what}"));
        recorder.Started += (clip, heard) => Note($"heard {clip.Name} {heard.Gain:0.00}");
        GameTypeManager.OnGameStateStarted += state => NoteEvents((BrakkaGameState)state, Note);
        Begin(arena, mode, seed);
        while (recorder.Seconds < seconds)
        {
            Step();
            // As much sound as Step gave the game, which keeps the times in the .txt in line with
            // the .wav.
            recorder.Record(Clock.PhysicsStep);
        }
        recorder.Save(file);
    }

    static void NoteEvents(BrakkaGameState match, Action<string> note)
    {
        match.OnPlayerKilledEvent += (player, by, _) => note($"wreck {player.Name} by {by.OrNull()?.Name}");
        match.RoundManager.OnRoundEnded += () => note("round ended");
        match.OnMatchOver += () => note("match over");
        match.OnPawnAdd += pawn =>
        {
            if (pawn is BrakkaCar car) car.OnHit += hit => note($"hit {hit.Velocity.Length():0} m/s {(car.Player.OrNull() is { IsLocalPlayer: true } ? "own" : "other")} car");
        };
    }

    static void Begin(string arena, GameMode mode, int seed)
    {
        // Before the start, so that whatever the start draws by chance follows from the seed too.
        Chance.Seed(seed);
        QuickMatch.Start(arena, mode.Id);
    }

    static void Step()
    {
        Autopilot.Steer();
        FrameLoop.Step(Clock.PhysicsStep);
    }

    static void Print(string line) => System.Console.WriteLine(line);
}
