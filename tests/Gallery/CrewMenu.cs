/*
 * Ties the generic drag and drop classes to plain strings, with display, slot and panel naming one
 * another as type arguments, and fills two such lists with sample names.
 */
using Halcyra.Menus;
using Runtime.Ui;

namespace Gallery;

/// <summary>Two lists between which drivers are moved, with the pointer or by keys.</summary>
public sealed class CrewMenu : Menu
{
    public Crew Team = null!, Bench = null!;

    public override void ShowSample()
    {
        Team.SetItems(["Ann", "Ben"]);
        Bench.SetItems(["Cy", "Di", "Ed"]);
    }
}

public sealed class Crew : DragAndDropDisplay<string, CrewDriver, CrewSeat, Crew>;

public sealed class CrewSeat : DraggablePanelSlot<string, CrewDriver, CrewSeat, Crew>;

public sealed class CrewDriver : DraggablePanel<string, CrewDriver, CrewSeat, Crew>
{
    public Label Driver = null!;

    /// <summary>
    /// A panel without an item shows empty text.
    /// </summary>
    protected override void UpdateUi() => Driver.Text = Item ?? "";
}
