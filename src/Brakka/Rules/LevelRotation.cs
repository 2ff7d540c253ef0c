using Halcyra.World;

namespace Brakka.Rules;

/// <summary>The levels that matches go through, one after the other.</summary>
public sealed class LevelRotation : DataAsset
{
    public SceneInfo[] Levels = [];
}
