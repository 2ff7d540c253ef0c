/*
 * Holds the current modification group and announces each change of it, next to small box and
 * breadcrumb types that carry little more than a button.
 */
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The way through the groups of modifications.</summary>
public class ModificationCarousel : Component
{
    /// <summary>The new group, and the one before.</summary>
    public event Action<ModificationGroup?, ModificationGroup?>? OnModificationGroupChanged;

    public ModificationGroup? ModGroup { get; private set; }
    public IReadOnlyCollection<Breadcrumb> Breadcrumbs { get; } = [];

    /// <summary>The mark on the chosen box.</summary>
    public SceneObject? SelectionImage { get; private set; }

    public ModificationGroupBox? GetBox(ModificationGroup group) => null;
    public ModificationBox? GetBox(Modification modification) => null;

    public void PushModificationGroup(ModificationGroup group)
    {
        // The group is replaced before the event, so a handler that reads ModGroup already sees
        // the new one. Pushing B after A passes (B, A); the first push passes null as the former
        // group.
        var previous = ModGroup;
        ModGroup = group;
        OnModificationGroupChanged.InvokeEach(group, previous);
    }
}

public class CarouselBox : Component
{
    public HcButton Button = null!;
}

public class ModificationBox : CarouselBox;

public class ModificationGroupBox : CarouselBox;

public class Breadcrumb : Component
{
    public Button Button = null!;
}
