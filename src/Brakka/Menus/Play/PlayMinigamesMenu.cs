/*
 * Starts a bowling session for one player, as a hosted match with the default server settings
 * changed to suit it.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Brakka.Menus;

/// <summary>What one plays alone, between two matches.</summary>
public sealed class PlayMinigamesMenu : BrakkaMenu
{
    public HcButton PlayBowlingButton = null!;

    public static void StartBowlingMinigame()
    {
        var mode = GameTypeManager.GetGameMode<BowlingGameMode>();
        // The pattern also fails on an empty list, so lane is certain to be set below. With
        // several levels the first is taken.
        if (!mode.Exists() || GameTypeManager.GetLevels(mode) is not [var lane, ..])
        {
            Log.Error("No bowling levels could be found.");
            return;
        }
        var settings = ServerSettings.GetDefault();
        (settings.GameMode, settings.Scene) = (mode, lane.FileName);
        settings.MaxPlayers = 1;
        NetplayManager.Instance.StartHost(settings);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        PlayBowlingButton.OnClick.Add(_ => StartBowlingMinigame());
    }
}
