/*
 * Finds a lobby by the code in the input field and joins it. Join starts a search by name,
 * OnListingReceived passes the first result to the base class, and the base class runs the join
 * request and can stop either one when the player leaves. ShowStatus swaps input and status, and
 * through the button's state keeps a second search from starting. Failures end in Fail, which
 * makes the input available again.
 */
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Networking;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Joins the lobby of a friend by its code.</summary>
public sealed class JoinFriendMatchMenu : MatchSearchMenu
{
    public HcInputField NetworkIdInputField = null!;
    public SceneObject NetworkIdInputBox = null!, StatusBox = null!;
    public Label StatusText = null!;
    public HcButton JoinButton = null!, PasteLobbyIdButton = null!;

    /// <summary>
    /// The code as it was searched for. It is needed again as the password, which HostMenu sets to
    /// the name of a private lobby.
    /// </summary>
    string lastMatchName = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        NetworkIdInputField.OnChanged.Add(_ => UpdateJoinButton());
        NetworkIdInputField.OnSubmitted.Add(_ => Join());
        JoinButton.OnClick.Add(_ => Join());
        PasteLobbyIdButton.OnClick.Add(_ => NetworkIdInputField.Text = Clipboard.Text.Trim());
        ShowStatus(null);
    }

    protected override void OnStackedInternal()
    {
        base.OnStackedInternal();
        NetworkIdInputField.Focus();
    }

    void UpdateJoinButton() => JoinButton.Interactable = !StatusBox.IsActive && NetworkIdInputField.Text != "";

    void Join()
    {
        // Submitting the input field leads here too, past the disabled button, so its state is
        // checked again.
        if (!JoinButton.Interactable) return;
        ShowStatus("Finding lobby...");
        // Spaces around the code and small letters do no harm: " abc " is looked up as "ABC".
        lastMatchName = NetworkIdInputField.Text.Trim().ToUpperInvariant();
        // A friend's lobby has a password and may be empty or full, so none of these may be
        // filtered out.
        var command = new ListMatchesCommand(showEmpty: true, showFull: true, showPasswordProtected: true, lastMatchName);
        command.OnListingReceived += OnListingReceived;
        command.OnListingFailed += () => Fail("Unable to find lobby.");
        Run(command);
    }

    void OnListingReceived(List<MatchListing> matches)
    {
        // A search can succeed and still find nothing; to the player that is the same as a failed
        // one.
        if (matches.Count == 0)
        {
            Fail("Unable to find lobby.");
            return;
        }
        ShowStatus("Joining lobby...");
        Join(matches[0].MatchId, lastMatchName, "private");
    }

    /// <summary>
    /// Also reached when the host turns the player away, because the base class passes that failure
    /// on to this method.
    /// </summary>
    protected override void OnJoinFailed(ulong matchId, string reason)
    {
        Log.Warning($"Failed to join match \"{matchId}\": {reason}");
        Fail("Unable to join lobby.");
    }

    void Fail(string reason)
    {
        ShowStatus(null);
        MessageBox.Show(reason, MessageBox.MessageBoxOptions.Ok);
    }

    void ShowStatus(string? text)
    {
        StatusText.Text = text ?? "";
        (NetworkIdInputBox.IsActive, StatusBox.IsActive) = (text is null, text is not null);
        SetWaiting(text is not null);
        // Last, as the button depends on whether the status box is active.
        UpdateJoinButton();
    }
}
