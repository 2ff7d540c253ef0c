using System.Numerics;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>Draws all effects that a camera sees in one call, the farthest first.</summary>
sealed unsafe class EffectPass
{
    readonly GL gl = GameWindow.Gl;
    readonly EffectList list = new();
    readonly List<(float Distance, EffectRenderer Effect)> seen = [];
    readonly uint array, corners, indices;
    int quads;

    public EffectPass()
    {
        gl.BindVertexArray(array = gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices = gl.GenBuffer());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners = gl.GenBuffer());
        int offset = 0;
        foreach (var (place, floats) in new[] { (0u, 3), (1u, 4), (2u, 3) })
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, floats, VertexAttribPointerType.Float, false, (uint)sizeof(EffectList.Corner), (void*)offset);
            offset += floats * sizeof(float);
        }
    }

    /// <summary>Returns false if there is nothing to draw.</summary>
    public bool Gather(Camera camera, in Frustum space)
    {
        seen.Clear();
        foreach (var renderer in Renderer.Running)
        {
            if (renderer is not EffectRenderer effect || !camera.Layers.Has(effect.Object.Layer)) continue;
            var bounds = effect.Bounds;
            if (bounds.IsEmpty || !space.Sees(bounds)) continue;
            seen.Add((effect.LiesOnGround ? float.MaxValue : Vector3.DistanceSquared(bounds.Center, camera.Transform.Position), effect));
        }
        if (seen.Count == 0) return false;
        seen.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        list.Begin(camera);
        foreach (var (_, effect) in seen) effect.AddTo(list);
        return list.Corners.Length > 0;
    }

    /// <summary>With its shader in use.</summary>
    public void Draw()
    {
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BufferData(BufferTargetARB.ArrayBuffer, list.Corners, BufferUsageARB.StreamDraw);
        int wanted = list.Corners.Length / 4;
        if (wanted > quads) MakeIndices(Math.Max(wanted, quads * 2));
        gl.DrawElements(PrimitiveType.Triangles, (uint)wanted * 6, DrawElementsType.UnsignedInt, null);
    }

    void MakeIndices(int count)
    {
        quads = count;
        var made = new uint[count * 6];
        ReadOnlySpan<uint> quad = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < made.Length; i++) made[i] = (uint)(i / 6 * 4) + quad[i % 6];
        gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, made, BufferUsageARB.StaticDraw);
    }
}
