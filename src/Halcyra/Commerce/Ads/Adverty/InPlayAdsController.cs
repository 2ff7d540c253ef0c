namespace Halcyra.Commerce;

/// <summary>Holds the boards of a scene: the objects right below it. They stay off until a session is there to fill them.</summary>
public sealed class InPlayAdsController : Component
{
    /// <summary>That of the scene, if it has one.</summary>
    public static InPlayAdsController? Instance { get; private set; }

    public void SetActiveInPlayAds(bool active)
    {
        foreach (var board in Transform.Children) board.Object.IsActive = active;
    }

    protected override void OnCreate() => Instance = this;

    protected override void OnRemoved()
    {
        if (Instance == this) Instance = null;
    }
}
