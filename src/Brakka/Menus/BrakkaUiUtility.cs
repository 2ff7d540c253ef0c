using Halcyra.Storage;

namespace Brakka.Menus;

public static class BrakkaUiUtility
{
    /// <summary>
    /// A label that says "new" is shown until the player has once clicked what it stands at. That is remembered in his
    /// profile under the key, and saved with it.
    /// </summary>
    public static void UpdateNewLabel(SceneObject label, string key, bool fireClicked)
    {
        if (PlayerProfile.Main is not { } profile) return;
        if (fireClicked) profile.Properties.SetBool(key, true);
        label.IsActive = !profile.Properties.GetBool(key, false);
    }
}
