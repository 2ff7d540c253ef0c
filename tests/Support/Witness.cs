namespace Tests;

/// <summary>Notes its callbacks; <see cref="Do"/> lets a test act from within them.</summary>
sealed class Witness : Component
{
    static readonly List<string> seen = [];

    public static Action<string, SceneObject> Do { get; set; } = (_, _) => { };

    public static void Reset()
    {
        seen.Clear();
        Do = (_, _) => { };
    }

    /// <summary>Compares with what happened since the last question.</summary>
    public static void Saw(string expected)
    {
        Assert.Equal(expected, string.Join(' ', seen));
        seen.Clear();
    }

    public static SceneObject Template(string name, params SceneObject[] children)
    {
        var made = new SceneObject(name);
        made.Add<Witness>();
        foreach (var child in children) child.Transform.SetParent(made.Transform);
        return made;
    }

    protected override void OnCreate() => Note("create");
    protected override void OnActivated() => Note("on");
    protected override void OnStart() => Note("start");
    protected override void Tick() => Note("tick");
    protected override void LateTick() => Note("late");
    protected override void OnDeactivated() => Note("off");
    protected override void OnRemoved() => Note("removed");
    protected override void OnQuit() => Note("quit");

    void Note(string callback)
    {
        seen.Add(Object.Name + "." + callback);
        Do(Object.Name + "." + callback, Object);
    }
}
