using System.Numerics;

namespace Runtime.Ui;

/// <summary>What can happen to a UI object.</summary>
public enum UiEventKind
{
    PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick,
    PotentialDrag, BeginDrag, Drag, EndDrag, Drop, Scroll,
    Select, Deselect, UpdateSelected, Submit,
}

/// <summary>What a handler learns about an event.</summary>
public class UiEvent
{
    /// <summary>The object that had the selection when the event came about.</summary>
    public SceneObject? Selected => EventSystem.Current.OrNull()?.Selected;
}

/// <summary>One pointer, from its first touch on: the mouse, or a finger. Handlers get the same one each time.</summary>
public sealed class PointerEvent : UiEvent
{
    /// <summary>The left mouse button is -1, fingers count from 0.</summary>
    public int PointerId { get; set; }

    /// <summary>In pixels from the bottom left corner of the screen.</summary>
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }

    /// <summary>In pixels, since the frame before.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Turns of the wheel; up is above 0.</summary>
    public Vector2 ScrollDelta { get; set; }

    /// <summary>What lies under it now.</summary>
    public Hit Hit { get; set; }

    /// <summary>What it was pressed on.</summary>
    public Hit PressHit { get; set; }

    /// <summary>The camera that showed what it was pressed on.</summary>
    public Drawing.Camera? PressCamera => PressHit.Raycaster.OrNull()?.Camera;

    public SceneObject? Pressed { get; set; }
    public SceneObject? Dragged { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>A release over the pressed object will click it.</summary>
    public bool MayClick { get; set; }

    /// <summary>Off, a drag begins with the first movement. A handler of <see cref="IPotentialDrag"/> may switch it off.</summary>
    public bool HasDragThreshold { get; set; }

    /// <summary>All objects that it has entered and not left.</summary>
    internal List<SceneObject> Entered { get; } = [];
}

/// <summary>An object that a pointer meets, with where and how it was found.</summary>
public readonly record struct Hit(SceneObject? Object, Raycaster? Raycaster, float Distance, Vector3 Position, Vector3 Normal = default, int Order = 0, int Place = 0);

// Every enabled component of an object that has one of these gets its event, in their order. Events sent by code may come without data.

public interface IPointerEnter { void OnPointerEnter(PointerEvent? pointer); }
public interface IPointerExit { void OnPointerExit(PointerEvent? pointer); }
public interface IPointerDown { void OnPointerDown(PointerEvent? pointer); }
public interface IPointerUp { void OnPointerUp(PointerEvent? pointer); }
public interface IPointerClick { void OnPointerClick(PointerEvent? pointer); }

/// <summary>Pressed on something that could be dragged.</summary>
public interface IPotentialDrag { void OnPotentialDrag(PointerEvent? pointer); }
public interface IBeginDrag { void OnBeginDrag(PointerEvent? pointer); }
public interface IDrag { void OnDrag(PointerEvent? pointer); }
public interface IEndDrag { void OnEndDrag(PointerEvent? pointer); }

/// <summary>Something dragged was let go over it.</summary>
public interface IDrop { void OnDrop(PointerEvent? pointer); }
public interface IScroll { void OnScroll(PointerEvent? pointer); }
public interface ISelect { void OnSelect(UiEvent? data); }
public interface IDeselect { void OnDeselect(UiEvent? data); }

/// <summary>Each frame while it is selected.</summary>
public interface IUpdateSelected { void OnUpdateSelected(UiEvent? data); }

/// <summary>Pressed by code instead of a pointer.</summary>
public interface ISubmit { void OnSubmit(UiEvent? data); }
