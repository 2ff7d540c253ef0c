using System.Numerics;

namespace Runtime.Devices;

/// <param name="Id">0 for the first finger on the screen, then the lowest that is free.</param>
/// <param name="IsUp">Lifted in this frame: it is gone in the next one.</param>
public readonly record struct Finger(int Id, Vector2 Position, Vector2 Movement, bool IsDown, bool IsUp);

/// <summary>The fingers on the screen, by their ids. Positions are pixels from the bottom left corner.</summary>
public sealed class Touches
{
    readonly List<Finger> fingers = [];

    public IReadOnlyList<Finger> Fingers => fingers;

    /// <summary>A finger has touched the screen in this run.</summary>
    public bool HaveBeenUsed { get; private set; }

    public bool IsFree(int id) => !fingers.Exists(finger => finger.Id == id);

    public void Press(int id, Vector2 position)
    {
        if (!IsFree(id)) return;
        HaveBeenUsed = true;
        int place = fingers.FindIndex(finger => finger.Id > id);
        fingers.Insert(place < 0 ? fingers.Count : place, new(id, position, default, true, false));
    }

    public void MoveTo(int id, Vector2 position)
    {
        int place = fingers.FindIndex(finger => finger.Id == id);
        if (place >= 0 && fingers[place] is { IsUp: false } finger)
            fingers[place] = finger with { Position = position, Movement = finger.Movement + position - finger.Position };
    }

    public void Release(int id)
    {
        int place = fingers.FindIndex(finger => finger.Id == id);
        if (place >= 0) fingers[place] = fingers[place] with { IsUp = true };
    }

    internal void ReleaseAll()
    {
        for (int i = 0; i < fingers.Count; i++) fingers[i] = fingers[i] with { IsUp = true };
    }

    internal void EndFrame()
    {
        fingers.RemoveAll(static finger => finger.IsUp);
        for (int i = 0; i < fingers.Count; i++) fingers[i] = fingers[i] with { Movement = default, IsDown = false };
    }
}
