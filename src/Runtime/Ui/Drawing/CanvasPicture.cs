using System.Numerics;
using System.Runtime.InteropServices;
using Runtime.Drawing;
using Silk.NET.OpenGL;

namespace Runtime.Ui;

/// <summary>Draws one canvas, with those further down, over what its camera sees.</summary>
sealed class CanvasPicture(Canvas canvas) : IOverlay
{
    readonly List<CanvasPart> parts = [];

    void IOverlay.Draw(Camera camera)
    {
        if (canvas.IsInWorld) return;
        var size = camera.PixelSize;
        var view = new Matrix4x4(2 / size.X, 0, 0, 0, 0, -2 / size.Y, 0, 0, 0, 0, 1, 0, -1, 1, 0, 1);
        Draw(view, isInScene: false);
    }

    void IOverlay.DrawInScene(Camera camera, in Matrix4x4 view)
    {
        if (!canvas.IsInWorld) return;
        var area = ((Rect)canvas.Transform.Placer!).Area;
        float unit = 1 / canvas.Scale;
        var toUnits = new Matrix4x4(unit, 0, 0, 0, 0, -unit, 0, 0, 0, 0, 1, 0, area.Min.X, area.Max.Y, 0, 1);
        Draw(toUnits * canvas.Transform.Matrix * view, isInScene: true);
    }

    void Draw(in Matrix4x4 view, bool isInScene)
    {
        int count = Paint();
        if (CanvasCard.Atlas.IsFull)
        {
            // Other canvases lose their letters too, so all of them paint anew.
            CanvasCard.Atlas.Clear();
            UiFrame.Redraw();
            Paint();
        }
        for (int i = 0; i < count; i++) parts[i].Draw(view, isInScene);
    }

    /// <summary>Graphics that follow each other on one canvas are a part. Returns how many there are.</summary>
    int Paint()
    {
        var graphics = canvas.Content.Graphics;
        int used = 0;
        for (int first = 0, end; first < graphics.Count; first = end)
        {
            for (end = first + 1; end < graphics.Count && graphics[end].Canvas == graphics[first].Canvas;) end++;
            if (used == parts.Count) parts.Add(new());
            parts[used++].Paint(canvas, first, end - first);
        }
        return used;
    }
}

/// <summary>While nothing changes on its canvas, the same elements are drawn again.</summary>
sealed class CanvasPart
{
    readonly Painter painter = new(CanvasCard.Atlas);
    readonly List<ShownGraphic> painted = [];
    ElementMemory? memory;
    (int, int, float, Quality?) state;

    public void Paint(Canvas root, int first, int count)
    {
        bool isNew = memory is not { IsUsable: true };
        if (isNew) memory = new();
        memory!.Touch();
        var graphics = CollectionsMarshal.AsSpan(root.Content.Graphics).Slice(first, count);
        var now = (UiFrame.Version, graphics[0].Canvas.Changes, root.Scale, Quality.Current);
        if (!isNew && state == now && graphics.SequenceEqual(CollectionsMarshal.AsSpan(painted))) return;
        state = now;
        painted.Clear();
        painted.AddRange(graphics);
        painter.Paint(root, root.Content, first, count);
        memory.Upload(CollectionsMarshal.AsSpan(painter.Elements));
    }

    public void Draw(in Matrix4x4 view, bool isInScene)
    {
        if (painter.Elements.Count == 0) return;
        var card = CanvasCard.Current;
        card.Begin(view, CollectionsMarshal.AsSpan(painter.Clips), isInScene);
        foreach (var batch in painter.Batches)
        {
            if (batch.NeedsGlass) card.BlurScreen();
            batch.Texture.OrNull()?.Bind(1);
            memory!.Draw(batch.First, batch.Count);
        }
        card.End();
    }
}

/// <summary>The elements of a canvas on the graphics card.</summary>
sealed unsafe class ElementMemory : CardMemory
{
    readonly uint buffer, array;

    public ElementMemory()
    {
        Gl.BindVertexArray(array = Gl.GenVertexArray());
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer = Gl.GenBuffer());
        for (uint i = 0; i < 10; i++)
        {
            Gl.EnableVertexAttribArray(i);
            Gl.VertexAttribDivisor(i, 1);
        }
    }

    public void Upload(ReadOnlySpan<Element> elements)
    {
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        Gl.BufferData(BufferTargetARB.ArrayBuffer, elements, BufferUsageARB.StreamDraw);
    }

    /// <summary>The attributes point to the first element, since this OpenGL has no other way to begin further on.</summary>
    public void Draw(int first, int count)
    {
        Gl.BindVertexArray(array);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        nint start = first * sizeof(Element);
        for (uint i = 0; i < 6; i++) Gl.VertexAttribPointer(i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Element), start + (nint)(i * 16));
        for (uint i = 0; i < 4; i++) Gl.VertexAttribPointer(6 + i, 4, VertexAttribPointerType.UnsignedByte, true, (uint)sizeof(Element), start + (nint)(96 + i * 4));
        Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
        Picture.DrawCalls++;
    }

    protected override void Free()
    {
        Gl.DeleteVertexArray(array);
        Gl.DeleteBuffer(buffer);
    }
}
