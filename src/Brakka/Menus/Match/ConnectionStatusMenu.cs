using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What the player is waiting for on his way into a match. A way that takes long can be left.</summary>
public sealed class ConnectionStatusMenu : Menu
{
    public Label MessageText = null!;
    public HcButton DisconnectButton = null!;
    public Rect Controls = null!;

    /// <summary>Where one does other things than drive.</summary>
    public void ShowControls(SceneObject list)
    {
        foreach (var usual in Controls.Transform.Children.ToArray()) usual.Object.Destroy();
        SceneObject.Instantiate(list, Controls.Transform);
    }

    public void ShowMessage(string message, bool showDisconnectButton = false, float disconnectButtonDelay = 0)
    {
        MessageText.Text = message;
        StopAllRoutines();
        if (showDisconnectButton) StartRoutine(ShowDisconnectButton(disconnectButtonDelay));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UseBackToClose = false;
        DisconnectButton.OnClick.Add(_ => NetplayManager.Disconnect());
        DisconnectButton.Object.IsActive = false;
    }

    /// <summary>Turns back; once the round has begun, whoever doesn't see his car yet wants a break.</summary>
    protected override void OnBackPressed()
    {
        if (BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true }) BrakkaGameState.ShowMenu<PauseMenu>();
        else NetplayManager.Disconnect();
    }

    IEnumerator<Wait> ShowDisconnectButton(float delay)
    {
        DisconnectButton.Object.IsActive = false;
        yield return Wait.Seconds(delay);
        DisconnectButton.Object.IsActive = true;
    }
}
