namespace Tests.Core;

/// <summary>What the managers below were asked to do, in order.</summary>
static class Steps
{
    static readonly List<string> seen = [];

    public static void Note(string step) => seen.Add(step);

    /// <summary>All since the last question.</summary>
    public static string Taken()
    {
        string taken = string.Join(' ', seen);
        seen.Clear();
        return taken;
    }
}

/// <summary>A manager of the run that needs one of the scene, which needs it in turn.</summary>
class Harbour : Manager<Harbour>
{
    protected override void AwakeManager()
    {
        Steps.Note("harbour-awake");
        _ = Ship.Instance;
    }

    protected override void OnSceneChanged() => Steps.Note("harbour-scene");
    protected override void StartManager() => Steps.Note("harbour-start");
}

sealed class GrandHarbour : Harbour;

sealed class Ship : Manager<Ship>
{
    public override bool IsPersistentManager => false;

    protected override void AwakeManager()
    {
        Steps.Note("ship-awake");
        Assert.True(Harbour.Instance.Exists());
    }

    protected override void OnSceneChanged() => Steps.Note("ship-scene");
}

/// <summary>A thing in a scene that asks for managers before anybody else does, and still asks when the scene ends.</summary>
sealed class Sailor : Component
{
    protected override void OnCreate()
    {
        _ = Harbour.Instance;
        Steps.Note("sailor");
        Steps.Note($"on-{Ship.Instance.Object.Scene!.Name}");
    }

    protected override void OnRemoved() => _ = Harbour.Instance;
}

sealed class Wreck : Manager<Wreck>
{
    protected override void AwakeManager()
    {
        Steps.Note("wreck-awake");
        throw new InvalidOperationException("leaking");
    }
}
