using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Controls;

public enum PointerInputEventOrigin { PointerDown, PointerUp, BeginDrag, Drag, EndDrag }

/// <summary>What a pointer does in the picture. All listeners get the same one, which is filled anew each time: don't keep it.</summary>
public sealed class PointerInputEvent
{
    public int PointerId { get; internal set; }
    public PointerInputEventOrigin Origin { get; internal set; }
    public PointerEvent EventData { get; internal set; } = null!;

    /// <summary>0 to 1 from the bottom left corner of the screen.</summary>
    public Vector2 ViewportPosition { get; internal set; }

    /// <summary>Set by a listener who needs it: those behind it don't get it any more.</summary>
    public bool IsConsumed { get; set; }
}
