/*
 * Plays matches in a row from the main menu and takes a Holdings census each time the garage menu
 * is back, to show what piles up. Play writes one row per match, then lists what destroyed
 * entities still hold and which kinds have grown since the second match. PressEnter moves the game
 * on, as time passes only in its frame steps.
 */
using System.Globalization;
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Devices;

namespace ProvingGround;

/// <summary>One practice match after another, by pressing Enter alone: from the name over menus, podium and cards to the next one. Nothing may pile up.</summary>
static class Evening
{
    const string Columns = "{0,5} {1,-16} {2,8} {3,10} {4,6} {5,6}";

    /// <summary>The longest ones of each list.</summary>
    const int Lines = 25;

    public static void Play(int matches)
    {
        SceneManager.Instance.LoadMainMenuScene();
        Write("match", "arena", "objects", "listeners", "MB", "gone");
        Holdings? second = null, last = null;
        for (int match = 1; match <= matches; match++)
        {
            // The garage menu alone proves nothing, as it can be the one from before the match;
            // the game state must have changed too.
            var former = BrakkaGameState.Instance;
            while (MenuManager.TopMenu is not GarageMenu || BrakkaGameState.Instance == former) PressEnter();
            last = new();
            if (match == 2) second = last;
            Write(match, SceneManager.ActiveScene.Name, last.SceneObjects, last.Listeners, $"{last.Megabytes:0.0}", last.Gone.Values.Sum());
        }
        Print("destroyed, but held by", last!.Gone);
        // A kind unknown after the second match counts from 0, and Print drops what is not above
        // 0: 10 then and 13 now gives 3, the reverse gives no line.
        if (second is not null) Print("more than after the second match:", last.Kinds.ToDictionary(kind => kind.Key, kind => kind.Value - second.Kinds.GetValueOrDefault(kind.Key)));
    }

    static void Print(string what, IReadOnlyDictionary<string, int> counts)
    {
        System.Console.WriteLine(what);
        foreach (var (name, count) in counts.Where(entry => entry.Value > 0).OrderByDescending(entry => entry.Value).Take(Lines)) System.Console.WriteLine($"{count,7} {name}");
    }

    /// <summary>Twice a second.</summary>
    static void PressEnter()
    {
        Input.Keyboard.Press(Key.Return);
        FrameLoop.Step(Clock.PhysicsStep);
        Input.Keyboard.Release(Key.Return);
        for (int i = 0; i < 25; i++) FrameLoop.Step(Clock.PhysicsStep);
    }

    static void Write(params object[] cells) => System.Console.WriteLine(string.Format(CultureInfo.InvariantCulture, Columns, cells));
}
