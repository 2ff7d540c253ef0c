/*
 * Passes the shakes of the player's camera on to the ImpactShaker of the current HUD. The camera
 * manager's event is static, so it is tied in AwakeManager and has to be untied in OnRemoved. The
 * shaker is looked up anew after each change of scene; without one, shakes are dropped.
 */
using Brakka.World;
using Halcyra.Menus;
using Halcyra.World;

namespace Brakka.Menus;

/// <summary>Also shakes the whole display when the camera is shaken.</summary>
public sealed class BrakkaHudManager : HudManager
{
    public static new BrakkaHudManager Instance => (BrakkaHudManager)HudManager.Instance;

    /// <summary>That of the scene.</summary>
    public ImpactShaker? Shaker { get; private set; }

    protected override void AwakeManager()
    {
        base.AwakeManager();
        BrakkaPlayerCameraManager.OnViewShaken += Shake;
    }

    protected override void OnRemoved()
    {
        BrakkaPlayerCameraManager.OnViewShaken -= Shake;
        base.OnRemoved();
    }

    protected override void OnSceneChanged()
    {
        base.OnSceneChanged();
        Shaker = HudTransform.Get<ImpactShaker>();
    }

    void Shake(ImpactRumble rumble) => Shaker.OrNull()?.StartRumble(rumble);
}
