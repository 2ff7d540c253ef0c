/*
 * Holds a carousel and an optional name label, and raises its selection event through an
 * overridable hook that passes null for both car and slot.
 */
using Brakka.Garage;
using Brakka.World;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

public enum CarCollectionMode { All, Garage, Shop }

/// <summary>Turns the pages of cars on the stage.</summary>
[FindsParts]
public class CarSelector : Component
{
    public Carousel Carousel = null!;
    public Label? CarNameText;

    public event Action<BrakkaCar?, CarSlot?>? OnSelectionChanged;

    protected virtual void OnSelectionChangedInternal(BrakkaCar? previousCar, CarSlot? previousCarSlot) => OnSelectionChanged.InvokeEach(null, null);
}
