/*
 * Takes a name from the player and writes it to the main profile once it passes the checks. At
 * creation the field is filled with the present name or, without a valid one, with a free name
 * from the bot manager. The confirm button and submitting the field both lead to the same check,
 * which either closes the menu or gives a reason and puts the focus back into the field.
 */
using System.Security.Cryptography;
using System.Text;
using Brakka.Bots;
using Brakka.Storage;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>Asks who plays. A new player finds a name there that he can keep, and can't leave without one.</summary>
public sealed class ChangeNameMenu : Menu
{
    public HcInputField NameInputField = null!;
    public HcButton ConfirmButton = null!;

    /// <summary>
    /// MD5 of the name that switches developer mode on, in capital hexadecimal digits. None: no name does. Builds for players
    /// ignore it.
    /// </summary>
    public string DeveloperModeDigest = "";

    /// <summary>
    /// False as well while no profile is loaded, so whoever has seen it true may read
    /// PlayerProfile.Main without a null check.
    /// </summary>
    public static bool HasValidName => PlayerProfile.Main?.PlayerName is { Length: > 0 } name && name != PlayerProfile.DefaultPlayerName;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = HasValidName;
        NameInputField.CharacterLimit = BrakkaPlayerProfileManager.Instance.MaxPlayerNameLength;
        NameInputField.Text = HasValidName ? PlayerProfile.Main!.PlayerName : BrakkaAiManager.Instance.GetFreeName([]);
        NameInputField.OnSubmitted.Add(_ => Confirm());
        ConfirmButton.OnClick.Add(_ => Confirm());
    }

    protected override void OnStackedInternal()
    {
        base.OnStackedInternal();
        NameInputField.Focus();
    }

    void Confirm()
    {
        string name = NameInputField.Text.Trim();
        var manager = BrakkaPlayerProfileManager.Instance;
        // Comes before the other checks, so that this entry is neither held to a length nor stored
        // as a name.
        if (IsDeveloperModeInput(name))
        {
            Close();
            HalcyraCore.IsDeveloperModeEnabled = true;
            MessageBox.Show("Developer mode", "Developer mode is on.", MessageBox.MessageBoxOptions.Ok);
        }
        else if (name.Length < manager.MinPlayerNameLength)
            Refuse("Name too short", $"Your name must be at least {manager.MinPlayerNameLength} characters long.");
        else if (manager.ContainsFilteredWord(name, out string? word))
        {
            AnalyticsManager.TrackEvent("player.name.change.blocked", new("name", name), new("blockedword", word));
            Refuse("Profanity notification", $"Your name cannot contain the word \"{word}\".");
        }
        else if (name == PlayerProfile.DefaultPlayerName)
            Refuse("A name of your own", $"Everybody is called \"{name}\" before he has a name. What is yours?");
        else
        {
            PlayerProfile.Main!.PlayerName = name;
            // Nothing is written to disk here; the name only marks the profile as due for saving.
            PlayerProfileManager.IsSavePending = true;
            AnalyticsManager.TrackEvent("player.name.change.successful", new EventParameter("name", name));
            Close();
        }
    }

    /// <summary>
    /// The focus returns when the box closes, not before, so that typing doesn't go to the field
    /// while the reason is still on the screen.
    /// </summary>
    void Refuse(string title, string reason) => MessageBox.Show(title, reason, MessageBox.MessageBoxOptions.Ok)!.OnClosed += _ => NameInputField.Focus();

    /// <summary>
    /// Compares exactly, and ToHexString yields capitals, so a digest in small letters matches
    /// nothing. The name comes here already trimmed.
    /// </summary>
    bool IsDeveloperModeInput(string name) =>
        HalcyraCore.IsDevelopmentBuild && DeveloperModeDigest != "" && Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(name))) == DeveloperModeDigest;
}
