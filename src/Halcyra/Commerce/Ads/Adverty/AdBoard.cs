namespace Halcyra.Commerce;

/// <summary>A place for a poster in an arena, 8 m by 3.2 m, seen from where its object's back points to.</summary>
public sealed class AdBoard : Component
{
    static readonly List<AdBoard> running = [];

    /// <summary>Those that are switched on.</summary>
    public static IReadOnlyList<AdBoard> Running => running;

    protected override void OnActivated() => running.Add(this);
    protected override void OnDeactivated() => running.Remove(this);
}
