/*
 * Tells the player of a newer game version and can open its page on the web. The texts are written
 * once, from OnCreate through the virtual UpdateUi, so the larger menu adds its own there without
 * repeating the button setup. ShowOnce guards the larger menu before it is opened, and OnStart
 * closes either menu again when there is no update.
 */
using System.Globalization;
using Brakka.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Says that there is a newer version of the game, in one line.</summary>
public class UpdateNotificationMenuSmall : Menu
{
    public Label HeaderText = null!;
    public HcButton YesButton = null!, NoButton = null!;
    public string HeaderTextFormat = "Update <color=orange>{0}</color> is available!";

    protected override void OnCreate()
    {
        base.OnCreate();
        YesButton.OnClick.Add(_ =>
        {
            Web.Open(BrakkaManager.UpdateUrl);
            Close();
        });
        NoButton.OnClick.Add(_ => Close());
        YesButton.Object.IsActive = BrakkaManager.UpdateUrl != "";
        UpdateUi();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!BrakkaManager.IsUpdateAvailable) Close();
    }

    protected virtual void UpdateUi() => HeaderText.Text = string.Format(CultureInfo.InvariantCulture, HeaderTextFormat, BrakkaManager.UpdateVersion);
}

/// <summary>Also tells what is new in it. It comes once a run.</summary>
public sealed class UpdateNotificationMenu : UpdateNotificationMenuSmall
{
    static bool hasBeenShown;

    public Label DescriptionText = null!, MandatoryText = null!;

    public static Menu? ShowOnce()
    {
        // The flag is static and outlasts the menu, so a second call gives null even after the
        // first menu was closed. A call without an update leaves it unset, and a later one can
        // still show the menu.
        if (!BrakkaManager.IsUpdateAvailable || hasBeenShown) return null;
        hasBeenShown = true;
        return MenuManager.ActivateMenu<UpdateNotificationMenu>();
    }

    protected override void UpdateUi()
    {
        base.UpdateUi();
        DescriptionText.Text = BrakkaManager.UpdateDescription;
        MandatoryText.Object.IsActive = BrakkaManager.IsUpdateMandatory;
    }
}
