/*
 * Gives each pin of the bowling match a panel of its own, in the order in which the pins come. The
 * display hands out the panels, first for the pins that are there and then for those added later.
 * After that each panel listens to its own pin and swaps the sprite, taking both sprites from the
 * display.
 */
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A row of signs that shows which pins still stand.</summary>
public sealed class BowlingPinDisplay : Component
{
    /// <summary>Each of its children has a panel.</summary>
    public Rect PinPanelsRoot = null!;
    public Sprite? StandingPinSprite, FallenPinSprite;

    BowlingPinMachine? pinMachine;
    /// <summary>
    /// The next free child. It moves on only when a panel was found.
    /// </summary>
    int currentPinIndex;

    /// <returns>Whether there was a panel left for it.</returns>
    public bool AddPin(BowlingPin pin)
    {
        if (PinPanelsRoot.Transform.Children.ElementAtOrDefault(currentPinIndex).OrNull()?.Object.Get<BowlingPinPanel>().OrNull() is not { } panel) return false;
        currentPinIndex++;
        // Must come before SetPin, which draws at once and reads the sprites from the display.
        panel.Display = this;
        panel.SetPin(pin);
        return true;
    }

    protected override void OnCreate()
    {
        pinMachine = BowlingGameMode.Instance.OrNull()?.PinMachine;
        if (pinMachine is null) return;
        // All stops at the first pin that gets no panel. With 10 pins and 6 panels, six are
        // placed, the seventh returns false and the rest are not tried.
        _ = pinMachine.Pins.All(AddPin);
        pinMachine.OnPinAdded += OnPinAdded;
    }

    protected override void OnRemoved()
    {
        if (pinMachine is not null) pinMachine.OnPinAdded -= OnPinAdded;
    }

    void OnPinAdded(BowlingPin pin) => AddPin(pin);
}

/// <summary>One of them.</summary>
[FindsParts]
public sealed class BowlingPinPanel : Component
{
    public Image PinImage = null!;

    public BowlingPinDisplay Display { get; set; } = null!;
    public BowlingPin? Pin { get; private set; }

    /// <summary>Once and for all.</summary>
    public void SetPin(BowlingPin pin)
    {
        // A panel that has a pin ignores another one.
        if (Pin.Exists()) return;
        Pin = pin;
        pin.OnFellOver += Show;
        pin.OnRepositioned += Show;
        Show(pin);
    }

    void Show(BowlingPin pin)
    {
        PinImage.Sprite = pin.HasFallenOver ? Display.FallenPinSprite : Display.StandingPinSprite;
        if (pin.HasFallenOver) Popping.Pulsate(Object, time: 0.3f, scale: 1.4f);
    }
}
