using Brakka.Rules;
using Brakka.Storage;

namespace Brakka.Menus;

/// <summary>In a player's first matches the keys stay on the screen until GO.</summary>
[FindsParts]
public sealed class FirstMatchesHelp : Component
{
    public int MatchCount = 3;
    public SceneObject Keys = null!;

    protected override void Tick() => Keys.IsActive =
        BrakkaPlayerProfile.Instance is { } profile && profile.MatchesPlayed < MatchCount && BrakkaGameState.Instance.OrNull() is { RoundManager.HasGo: false };
}
