using Brakka.Menus;
using Halcyra.Menus;
using Runtime.Devices;

namespace PowerCut;

/// <summary>
/// What is played until the power fails, and what must be so afterwards. All of it runs within the game, and may look at and
/// change whatever it likes.
/// </summary>
public abstract class Trial
{
    static string NotesFile => App.DataFolder + "-notes.txt";

    public static IEnumerable<string> Names => Types.Select(type => type.Name);

    static IEnumerable<Type> Types => typeof(Trial).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Trial)) && !type.IsAbstract);

    public static Trial? Named(string name) => Types.FirstOrDefault(type => type.Name == name) is { } type ? (Trial)Activator.CreateInstance(type)! : null;

    /// <summary>What the game is started with: no guide and no ads, unless a trial is about them.</summary>
    public virtual string[] Arguments => ["-no-tutorials", "-no-ads"];

    /// <summary>The power fails within so many seconds from the beginning of <see cref="Play"/>.</summary>
    public virtual double Seconds => 5;

    /// <summary>
    /// At each start, before anything is pressed: throws if what was saved can't be true (<see cref="Demand"/>), and says in a
    /// few words what is there.
    /// </summary>
    public abstract string Compare();

    /// <summary>Goes to where it begins. Until then the power holds.</summary>
    public virtual IEnumerator<Wait> Prepare() => AcceptUntil<MainMenu>();

    /// <summary>Begins anew whenever it ends.</summary>
    public abstract IEnumerator<Wait> Play();

    /// <summary>On the killing side: starts what the game needs beside it, like a service. It ends with each cut.</summary>
    public virtual IDisposable? StartBeside(DirectoryInfo folder) => null;

    protected static void Demand(bool isSo, string otherwise)
    {
        if (!isSo) throw new InvalidOperationException(otherwise);
    }

    /// <summary>Written down outside of the game's own data, to compare with: a note outlives the power.</summary>
    protected static void Note(string line) => File.AppendAllText(NotesFile, line + "\n");

    protected static string[] Notes => File.Exists(NotesFile) ? File.ReadAllLines(NotesFile) : [];

    /// <summary>Presses buttons of the top menu one after another, by name, each as soon as it can be pressed.</summary>
    protected static Wait Press(params string[] buttons) => Wait.For(MatchPeer.Commands.Press(buttons));

    /// <summary>Presses A on a gamepad, twice a second, until that menu is on top.</summary>
    protected static IEnumerator<Wait> AcceptUntil<T>() where T : Menu
    {
        var pad = Input.Pads[0];
        if (pad.Name == "") pad.Connect("Pad");
        while (MenuManager.TopMenu is not T)
        {
            pad.Buttons.Press(0);
            yield return Wait.Frames(2);
            pad.Buttons.Release(0);
            yield return Wait.RealSeconds(0.5);
        }
    }
}
