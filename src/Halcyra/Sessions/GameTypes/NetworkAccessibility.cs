/*
 * Describes which kinds of games something is offered for, as two sets of flags, and tests whether
 * two such descriptions meet. GameTypeManager uses it to pick the modes that suit a wanted kind of
 * game.
 */
namespace Halcyra.Sessions;

[Flags]
public enum NetworkConnectivity { Online = 1, Offline = 2 }

[Flags]
public enum NetworkVisibility { Public = 1, Protected = 2, Private = 4 }

/// <summary>The kinds of games that something is offered for.</summary>
public struct NetworkAccessibility(NetworkConnectivity connectivity, NetworkVisibility visibility)
{
    public static readonly NetworkAccessibility None;
    /// <summary>
    /// -1 sets every bit, so this meets any value that has at least one flag in both sets.
    /// </summary>
    public static readonly NetworkAccessibility Full = new((NetworkConnectivity)(-1), (NetworkVisibility)(-1));

    public NetworkConnectivity Connectivity = connectivity;
    public NetworkVisibility Visibility = visibility;

    public readonly bool HasConnectivity(NetworkConnectivity flags) => (Connectivity & flags) != 0;
    public readonly bool HasVisibility(NetworkVisibility flags) => (Visibility & flags) != 0;
    /// <summary>
    /// One shared flag in each set is enough: connectivity 3 against 2 leaves 2, visibility 1
    /// against 4 leaves 0, so that pair fails. None matches nothing, not even Full.
    /// </summary>
    public readonly bool IsCompatible(NetworkAccessibility other) => HasConnectivity(other.Connectivity) && HasVisibility(other.Visibility);
}

/// <summary>Where a mode may be offered.</summary>
public sealed class GameModeAccessibility
{
    public NetworkAccessibility Network = NetworkAccessibility.Full;

    /// <summary>Offered in developer mode only.</summary>
    public bool IsHidden;
}
