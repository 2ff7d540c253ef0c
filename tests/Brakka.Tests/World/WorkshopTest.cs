/*
 * Hosts the workshop scene locally and lets it run for three seconds, so that each test built on
 * it finds the player's character ready in Walker.
 */
using Halcyra.Characters;
using Halcyra.Sessions;
using Halcyra.World;

namespace Tests;

/// <summary>A player on foot in the workshop.</summary>
public abstract class WorkshopTest : RuntimeTest
{
    protected WorkshopTest()
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        settings.Scene = "Workshop";
        settings.GameMode = SceneManager.Instance.GetSceneInfo("Workshop")!.SupportedGameModes.First();
        NetplayManager.Instance.StartHost(settings);
        Pass(3);
        Walker = Assert.IsType<Character>(GameState.Instance!.LocalPlayerPawn);
    }

    protected Character Walker { get; }

    /// <summary>
    /// The first match in the order of the roots, or null if there is none.
    /// </summary>
    protected static SceneObject? Find(string name) =>
        Scenes.Active.Roots.Select(root => root.Name == name ? root : root.Find(name)).FirstOrDefault(found => found.Exists());
}
