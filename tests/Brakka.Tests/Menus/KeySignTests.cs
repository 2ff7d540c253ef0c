/*
 * Places a KeySign in the HUD and checks that it names the key bound to its action, then, after a
 * pad press made while PlayMenu is open, the pad's button for the same action.
 */
using Halcyra.Menus;
using Runtime.Devices;

namespace Tests.Menus;

public class KeySignTests : RuntimeTest
{
    /// <summary>Also when the player has used it only for menus so far.</summary>
    [Theory]
    [InlineData("Nitro", "Space", "A")]
    [InlineData("changecamera", "C", "Y")]
    public void A_sign_names_the_key_or_the_button_of_the_device_in_hand(string does, string key, string button)
    {
        HalcyraCore.KickStart();
        var sign = SceneObject.Instantiate(Assets.Find<KeySign>("UI/KeySign")!, UiManager.Instance.UiRoot.HudRoot.Transform);
        sign.Does = does;
        Pass(0.04);
        Assert.Equal(key, sign.KeyText.Text);
        Input.Pads[0].Connect("Pad");
        MenuManager.ActivateMenu<Brakka.Menus.PlayMenu>();
        Pass(0.04);
        // The sign is read again only after this press, so connecting the pad is not claimed to be
        // enough.
        Input.Pads[0].Buttons.Press(0);
        Pass(0.04);
        Assert.Equal(button, sign.KeyText.Text);
    }
}
