/*
 * Builds a text snapshot for debugging: first the scales, anchors and size of each UI root that
 * exists, then the state of the input. It only reads the properties that the rest of the manager
 * sets up.
 */
using System.Globalization;
using System.Numerics;
using System.Text;

namespace Halcyra.Menus;

/// <summary>What developers see of the roots and of the input.</summary>
public partial class UiManager
{
    public string GetDebugText()
    {
        var text = DebugManager.GetStringBuilder();
        // Either root can be missing, as before the first scene has set them up, and is then left
        // out.
        foreach (var root in (UiRoot[])[PersistentUiRoot, UiRoot])
            if (root.Exists()) Describe(root, text);
        text.AppendLine("=== Input Debug ===");
        // The order matters: each test relies on the one before, and only the first obstacle is
        // reported. The last branch can read the selection and the pointer because both objects
        // are known to exist there.
        if (!EventSystem.Exists()) text.AppendLine("No event system available.");
        else if (!EventSystem.IsEnabled) text.AppendLine("Event system is disabled.");
        else if (!InputModule.Exists()) text.AppendLine("No input module available.");
        else if (!InputModule.IsEnabled) text.AppendLine("Input module is disabled.");
        else text.AppendLine($"Selected: {EventSystem.Selected.OrNull()?.Name ?? "<N/A>"}").AppendLine($"IsFocused: {App.HasFocus}").AppendLine($"Pointer: {InputModule.Position}");
        return text.ToString();
    }

    static void Describe(UiRoot root, StringBuilder text)
    {
        var (canvas, inside) = (root.Canvas.Transform, root.InternalRoot);
        text.AppendLine($"=== UI root: {root.Name} ===");
        text.AppendLine("- Canvas -").AppendLine($"Local scale: {Scale(canvas.LocalScale)}").AppendLine($"World scale: {Scale(canvas.WorldScale)}");
        text.AppendLine("- Canvas Scaler -").AppendLine($"Reference resolution: {root.CanvasScaler.ReferenceSize}").AppendLine($"Scale: {root.Canvas.Scale}");
        text.AppendLine("- Canvas internal root - ").AppendLine($"Anchor min: {inside.AnchorMin}").AppendLine($"Anchor max: {inside.AnchorMax}");
        text.AppendLine($"Size: {inside.Size}").AppendLine($"Position: {inside.Transform.Position}").AppendLine();

        // Fixed to three decimals and a decimal point whatever the system's culture, so 0.6666
        // reads 0.667.
        static string Scale(Vector3 scale) => scale.ToString("0.000", CultureInfo.InvariantCulture);
    }
}
