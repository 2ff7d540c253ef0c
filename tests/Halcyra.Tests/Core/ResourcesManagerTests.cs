/*
 * Checks which side wins when game and engine assets share a path. B.txt exists on both sides,
 * while the other files exist on one only, so each LoadMode shows its choice, its fallback and its
 * order.
 */
using static Halcyra.Core.ResourcesManager;

namespace Tests.Core;

public class ResourcesManagerTests : CoreTest
{
    public ResourcesManagerTests() => Mount(
        ("EngineAssets/Test/A.txt", "engine A"), ("EngineAssets/Test/B.txt", "engine B"), ("EngineAssets/Test/Only.txt", "engine Only"),
        ("Assets/Test/B.txt", "game B"), ("Assets/Test/More/C.txt", "game C"));

    [Theory]
    [InlineData(LoadMode.PreferGameAssets, "game B", "engine Only", "game B, game C, engine A, engine Only")]
    [InlineData(LoadMode.PreferEngineAssets, "engine B", "engine Only", "engine A, engine B, engine Only, game C")]
    [InlineData(LoadMode.GameAssetsOnly, "game B", "", "game B, game C")]
    [InlineData(LoadMode.EngineAssetsOnly, "engine B", "engine Only", "engine A, engine B, engine Only")]
    public void The_preferred_side_wins(LoadMode mode, string b, string only, string all)
    {
        Assert.Equal(b, Load<TextAsset>("Test/B", mode).OrNull()?.Text);
        Assert.Equal(only, Load<TextAsset>("Test/Only", mode).OrNull()?.Text ?? "");
        // The preferred side comes first, and the other adds only paths not yet seen: engine B is
        // missing when game B is taken. Subfolders count too, as C shows.
        Assert.Equal(all, string.Join(", ", LoadAll<TextAsset>("Test", mode).Select(text => text.Text)));
    }
}
