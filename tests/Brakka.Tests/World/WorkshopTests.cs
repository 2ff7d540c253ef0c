using Halcyra.Characters;
using Halcyra.Core;
using Halcyra.QuickLogic;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Devices;

namespace Tests;

public class WorkshopTests : RuntimeTest
{
    /// <summary>By the keys of a player: over the plate, through the shutter that it opens, and into the beam.</summary>
    [Fact]
    public void Who_walks_ahead_opens_the_shutter_and_sets_off_the_siren()
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        settings.Scene = "Workshop";
        settings.GameMode = SceneManager.Instance.GetSceneInfo("Workshop")!.SupportedGameModes.First();
        NetplayManager.Instance.StartHost(settings);
        Pass(3);
        var walker = Assert.IsType<Character>(GameState.Instance!.LocalPlayerPawn);
        Input.Keyboard.Press(Key.W);
        bool hasSounded = false;
        for (int i = 0; i < 40; i++)
        {
            Pass(0.1);
            hasSounded |= Scenes.Active.Roots.Select(root => root.Find("Barrier")).First(found => found.Exists())!.Get<Button>()!.Value > 0;
        }
        Assert.True(walker.Transform.Position.Z > 0);
        Assert.True(hasSounded);
        Assert.Empty(Complaints);
    }
}
