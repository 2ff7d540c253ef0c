using Brakka.Garage;

namespace Brakka.Menus;

/// <summary>Where the car on the stage gets its parts.</summary>
public class CustomizationMenu : BrakkaMenu
{
    public ModificationCarousel ModificationCarousel = null!;
    public ModificationDrawer ModificationDrawer = null!;
    public ModificationPriceBox MultiPriceBox = null!;

    /// <summary>The open one.</summary>
    public static CustomizationMenu? Instance { get; private set; }

    public event Action<Modification>? OnModificationAdded;

    public CarSlot? CarSlot => CarStage.Instance.OrNull()?.CarDisplay.OrNull()?.CarSlot;

    public void ShowModificationGroup(ModificationGroup group) => ModificationCarousel.PushModificationGroup(group);

    protected void TellAdded(Modification modification) => OnModificationAdded.InvokeEach(modification);
}
