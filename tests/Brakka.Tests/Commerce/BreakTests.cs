/*
 * Checks that an AdDisplay told to continue during a scene change raises OnContinue once, and not
 * before the new scene is active.
 */
using Brakka.Menus;
using Halcyra.World;

namespace Tests.Commerce;

/// <summary>A break has one end, and what comes then can be seen.</summary>
public class BreakTests : RuntimeTest
{
    [Fact]
    public void One_that_ends_on_the_way_to_another_scene_goes_on_there()
    {
        HalcyraCore.KickStart();
        var ends = new List<string>();
        var pause = new AdDisplay();
        pause.OnContinue += () => ends.Add(Scenes.Active.Name);
        SceneManager.Instance.LoadScene("MainMenu");
        pause.Continue();
        while (!SceneManager.Instance.IsInTransitionScene) Pass(0.02);
        // This second call comes in the transition scene, and the two together must still give one
        // end.
        pause.Continue();
        Assert.Empty(ends);
        Pass(1);
        Assert.Equal(["MainMenu"], ends);
    }
}
