/*
 * Creates the pins on the first round that finds world settings, and reuses them from then on. A
 * pin reports its own fall, which enters two lists, one for the round and one for the turn, and
 * goes out as counts to the game mode and as a pin to the score system.
 */
namespace Brakka.Rules;

/// <summary>Puts the pins up, and counts those that fall.</summary>
public sealed class BowlingPinMachine(BowlingGameMode mode)
{
    readonly List<BowlingPin> pins = [], fallenPins = [], fallenPinsTurn = [];

    public event Action<BowlingPin>? OnPinAdded, OnPinFellOver;
    public event Action<int>? OnTotalFallenPinsChanged, OnTotalFallenPinsChangedTurn;

    /// <summary>In the order of their places.</summary>
    public IReadOnlyList<BowlingPin> Pins => pins;

    /// <summary>Those of the bowling round, and of its present turn, as they fell.</summary>
    public IReadOnlyList<BowlingPin> FallenPins => fallenPins;
    public IReadOnlyList<BowlingPin> FallenPinsTurn => fallenPinsTurn;

    public int TotalStandingPins => pins.Count - fallenPins.Count;

    /// <summary>All of them.</summary>
    public void SetupForNewRound()
    {
        if (pins.Count == 0) CreatePins();
        ClearFallenPins();
        ClearFallenPinsTurn();
        foreach (var pin in pins) pin.Reposition();
    }

    /// <summary>Those that still stand, back on their places.</summary>
    public void SetupForNewTurn()
    {
        ClearFallenPinsTurn();
        // A fallen pin is only hidden and keeps its state, so it stays away until SetupForNewRound
        // repositions it.
        foreach (var pin in pins)
            if (pin.HasFallenOver) pin.Object.IsActive = false;
            else pin.Reposition();
    }

    public void SetPinStatesFrozen(bool areFrozen)
    {
        foreach (var pin in pins) pin.IsStateFrozen = areFrozen;
    }

    /// <summary>A bit for each pin that stands.</summary>
    public uint GetPinMask()
    {
        uint mask = 0;
        // Bit i belongs to pins[i]: of three pins with the middle one down, the mask is binary
        // 101, or 5. A uint has room for 32 pins.
        for (int i = 0; i < pins.Count; i++)
            if (!pins[i].HasFallenOver) mask |= 1u << i;
        return mask;
    }

    /// <summary>Puts up only some.</summary>
    public void SetPinMask(uint mask)
    {
        // The flag is set directly, so OnFellOver is not raised and no points are given;
        // SetupForNewTurn then hides the pins whose bit is 0.
        for (int i = 0; i < pins.Count; i++) pins[i].HasFallenOver = (mask & 1u << i) == 0;
        SetupForNewTurn();
    }

    void ClearFallenPins()
    {
        fallenPins.Clear();
        OnTotalFallenPinsChanged.InvokeEach(0);
    }

    void ClearFallenPinsTurn()
    {
        fallenPinsTurn.Clear();
        OnTotalFallenPinsChangedTurn.InvokeEach(0);
    }

    void CreatePins()
    {
        if (mode.BowlingWorldSettings.OrNull() is not { } world) return;
        foreach (var place in world.PinSpawnPoints.Children)
        {
            var pin = SceneObject.Instantiate((world.PinTemplate.OrNull() ?? mode.PinTemplate)!, place.Position, place.Rotation, mode.GameState.Transform);
            pin.SpawnPoint = place;
            pin.OnFellOver += OnPinFellOverInternal;
            pins.Add(pin);
            OnPinAdded.InvokeEach(pin);
        }
    }

    void OnPinFellOverInternal(BowlingPin pin)
    {
        // Both lists grow before any event goes out, so listeners see the new totals, and the
        // points come after the counts.
        fallenPins.Add(pin);
        fallenPinsTurn.Add(pin);
        OnTotalFallenPinsChanged.InvokeEach(fallenPins.Count);
        OnTotalFallenPinsChangedTurn.InvokeEach(fallenPinsTurn.Count);
        OnPinFellOver.InvokeEach(pin);
    }
}
