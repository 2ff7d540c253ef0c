/*
 * Follows the current flag by looking for a new one each tick and moving its event handlers over
 * to it. Each event gives a notification and then refreshes the status line and icon, which are
 * read from the flag itself and not from the event. The flag is also marked as the goal on the
 * minimap.
 */
using Brakka.Rules;
using Brakka.World;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who has the flag, in words and on the map.</summary>
public sealed class FlagHuntHudPart : HudPart
{
    public Image FlagImage = null!;
    public Label FlagStatusText = null!;
    public Sprite? IdleFlagSprite, CarriedFlagSprite;

    Flag? flag;

    static FlagHuntGameState? Match => FlagHuntGameState.Instance;

    /// <summary>Each round has a new one.</summary>
    protected override void Tick()
    {
        // While there is no flag the last one is kept, so the status stays as it was.
        if (Match.OrNull()?.Flag.OrNull() is { } now && now != flag) SetFlag(now);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        Release();
    }

    void SetFlag(Flag newFlag)
    {
        // The old flag goes first, as its handlers are removed through the field that is about to
        // change.
        Release();
        flag = newFlag;
        flag.OnPickedUp += OnFlagPickedUp;
        flag.OnDropped += OnFlagDropped;
        flag.OnRespawned += OnFlagRespawned;
        BrakkaHudPart.Instance.OrNull()?.Minimap.OrNull()?.MarkGoal(flag.Transform);
        // Comes after the field is set, since it reads the flag without a null check.
        UpdateFlagStatus();
    }

    void Release()
    {
        // Covers both the first flag, with none before it, and one that no longer exists.
        if (!flag.Exists()) return;
        flag.OnPickedUp -= OnFlagPickedUp;
        flag.OnDropped -= OnFlagDropped;
        flag.OnRespawned -= OnFlagRespawned;
    }

    void OnFlagPickedUp(Flag taken, BrakkaCar carrier) => Tell(carrier, "You picked up the flag!", "{0} picked up the flag!");

    void OnFlagDropped(Flag dropped, BrakkaCar? carrier)
    {
        // Checked here because Tell falls back to the "You" wording when it finds no player.
        if (carrier.OrNull()?.Player.OrNull() is null) Tell("The flag has been dropped!");
        else Tell(carrier, "You dropped the flag!", "{0} dropped the flag!");
    }

    void OnFlagRespawned(Flag returned) => Tell("The flag has been returned!");

    /// <summary>
    /// The name is put in for players other than the local one; otherwise own is used unchanged.
    /// </summary>
    void Tell(BrakkaCar? by, string own, string others) =>
        Tell(by.OrNull()?.Player.OrNull() is { IsLocalPlayer: false } player ? string.Format(others, TextTools.NameToRichText(player.Name)) : own);

    void Tell(string news)
    {
        BrakkaHudPart.Instance.OrNull()?.ShowNotification(news);
        UpdateFlagStatus();
    }

    void UpdateFlagStatus()
    {
        // A carrier without a player counts as none, so the text then depends on whether the flag
        // has left its base.
        var carrier = flag!.Carrier.OrNull()?.Player.OrNull();
        FlagImage.Sprite = carrier.Exists() ? CarriedFlagSprite : IdleFlagSprite;
        FlagStatusText.Text = carrier.Exists() ? DescribeCarrier(carrier)
            : flag.HasMovedFromBase ? "The flag has been <color=orange>dropped</color>!" : "The flag is at its <color=orange>base</color>";
    }

    static string DescribeCarrier(BrakkaPlayerState carrier) =>
        carrier.IsLocalPlayer ? "You have the flag!" : $"{TextTools.NameToRichText(carrier.Name)} <color=orange>has the flag</color>!";
}
