using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The modifications of one group.</summary>
public class ModificationDrawer : Component
{
    public SlidePanel SlidePanel => Get<SlidePanel>()!;

    public ModificationDrawerBox? GetBox(Modification modification) => null;

    /// <summary>The mark on the chosen box.</summary>
    public void DestroySelectionOverlay() { }
}

public class ModificationDrawerBox : Component
{
    public Button Button = null!;
}
