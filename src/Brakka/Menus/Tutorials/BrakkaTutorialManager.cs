using Brakka.Progression;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>Knows the game's tutorials. The first one is what the console starts without a name.</summary>
public sealed class BrakkaTutorialManager : TutorialManager
{
    protected override void AwakeManager()
    {
        base.AwakeManager();
        AddTutorial(new MainTutorial());
        AddTutorial(new FirstCarPurchaseTutorial());
        AddTutorial(new BowlingTutorial());
        if (App.HasArgument("-no-tutorials")) PlayerProfileManager.BindProfileLoaded<PlayerProfile>(CompleteAll);
    }

    protected override void OnRemoved()
    {
        PlayerProfileManager.UnbindProfileLoaded<PlayerProfile>(CompleteAll);
        base.OnRemoved();
    }

    /// <summary>Whoever tests what comes after them isn't met by a guide.</summary>
    void CompleteAll(PlayerProfile profile)
    {
        foreach (var tutorial in Tutorials) tutorial.SetCompleted(true, profile, saveProfile: false);
    }
}
