/*
 * Shows the developers' drawing helpers around a car: the outline of a box collider, an arrow, a
 * bordered cube and a long text. Build sets up the scene and turns the developer mode on; Marks
 * draws its shapes anew in each Tick.
 */
using System.Numerics;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>What developers can have drawn over the world.</summary>
sealed class DebugShapes : GalleryScene
{
    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        var car = Car("Strut", "Street", new(0, 0, 0), new(0, 30, 0), "E2461A", 0);
        // The box reaches from 0.2 to 1.4 above the car's origin.
        var box = car.Add<BoxCollider>();
        (box.Center, box.Size) = (new(0, 0.8f, 0), new(2, 1.2f, 4.4f));
        car.Add<BoxColliderVisualizer>();
        car.Add<Marks>();
        HalcyraCore.IsDeveloperModeEnabled = true;
        Camera(new(-6, 4, -8), new(0, 0.5f, 0));
    }

    sealed class Marks : Component
    {
        protected override void Tick()
        {
            // Set before the shapes, as the colour is shared state of the helper.
            GizmoHelper.Color = new(1, 0.8f, 0, 0.5f);
            GizmoHelper.DrawArrow(new(-3, 0.5f, 0), new(-3, 2.5f, 3));
            GizmoHelper.DrawBorderedCube(new(3.5f, 1, 0), new(1, 2, 1), Quaternion.Identity);
            GuiHelper.DrawDebugText("A text that has to break, because it may fill no more than a part of the width of the screen");
        }
    }
}
