/*
 * Counts down the paywall of the chosen modification. A selection fetches its receipt and decides
 * whether the panel shows; from then on Tick rewrites the digits while the panel is open. The
 * receipt is fetched only in SetModification, so the shown state follows selections and not the
 * clock.
 */
using System.Globalization;
using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How long the chosen modification is still on its way. Upgrades show that themselves.</summary>
[FindsParts]
public class ModificationPaywallDisplay : Component
{
    public Label HoursText = null!, MinutesText = null!, SecondsText = null!;

    /// <summary>Pulses when something else is chosen.</summary>
    public SceneObject? TextRoot;

    /// <summary>Says that the wait can be ended.</summary>
    public SceneObject? SkipRoot;

    CustomizationMenu menu = null!;
    /// <summary>
    /// The seconds last written. At -1 it matches no written value, so the first update after a
    /// selection writes the text.
    /// </summary>
    int previousRemainingTime = -1;

    public SlidePanel SlidePanel => Get<SlidePanel>()!;
    public Receipt? Receipt { get; private set; }
    public Modification? Modification { get; private set; }

    protected override void OnCreate()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        menu.OnModificationSelected += SetModification;
        // Cleared only if nothing is selected any more, so switching between two modifications
        // doesn't close the panel in between.
        menu.OnModificationDeselected += _ => { if (!menu.SelectedModification.Exists()) SetModification(null); };
    }

    public void SetModification(Modification? modification)
    {
        (Modification, previousRemainingTime) = (modification, -1);
        // Null without a modification or a car slot, and then nothing counts as waiting.
        Receipt = modification.Exists() && menu.CarSlot is { } slot ? BrakkaShopManager.Instance.GetModificationReceipt(modification, slot) : null;
        bool isWaiting = Receipt is { HasCompletedPaywall: false };
        // Comparing with true lets a missing group count as one without the upgrade option, so the
        // panel may still show.
        SlidePanel.Show = isWaiting && menu.ModGroup.OrNull()?.HasDisplayOption(DisplayOptions.Upgrade) != true;
        if (SkipRoot.Exists()) SkipRoot.IsActive = isWaiting;
        if (SlidePanel.Show && TextRoot.Exists()) Popping.Pulsate(TextRoot, 0.2f, 1.15f);
        // Without a receipt the digits give the full wait from the modification's settings, though
        // the panel itself is closed then.
        if (Receipt is not null) UpdateRemainingTime();
        else if (modification.Exists()) SetTime(modification.PaywallSettings.ToTimeSpan());
    }

    protected override void Tick()
    {
        if (SlidePanel.Show) UpdateRemainingTime();
    }

    void UpdateRemainingTime()
    {
        // Rounded up, so 61.2 seconds left reads as 62 and the text changes once a second rather
        // than each frame. At zero, or without a receipt, the last text stays.
        int left = (int)MathF.Ceiling(Receipt?.GetTimeTillAvailable() ?? 0);
        if (left <= 0 || left == previousRemainingTime) return;
        previousRemainingTime = left;
        SetTime(TimeSpan.FromSeconds(left));
    }

    /// <summary>
    /// Each part is padded to two digits: 65 seconds gives 00, 01 and 05.
    /// </summary>
    void SetTime(TimeSpan span)
    {
        (HoursText.Text, MinutesText.Text, SecondsText.Text) = (Two(span.Hours), Two(span.Minutes), Two(span.Seconds));

        static string Two(int number) => number.ToString("00", CultureInfo.InvariantCulture);
    }
}
