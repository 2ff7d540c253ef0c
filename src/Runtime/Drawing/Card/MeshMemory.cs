using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>Which triangles of a mesh are drawn.</summary>
enum Detail { Fine, Coarse, Shadow }

/// <summary>The buffers of a mesh on the graphics card.</summary>
sealed unsafe class MeshMemory : CardMemory
{
    /// <summary>The first attribute that differs between the copies drawn at once.</summary>
    const uint CopiesAt = 5;

    static readonly int[] floatsOfVertex = [3, 3, 4, 4, 3];

    readonly uint array, vertices, indices;
    readonly (int First, int Count)[] details;
    int version;

    MeshMemory(Mesh mesh)
    {
        int fine = mesh.Indices.Length, coarse = mesh.CoarseIndices.Length;
        details = [(0, fine), (fine, coarse), (fine + coarse, mesh.ShadowIndices.Length)];
        Gl.BindVertexArray(array = Gl.GenVertexArray());
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices = Gl.GenBuffer());
        Gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, [.. mesh.Indices, .. mesh.CoarseIndices, .. mesh.ShadowIndices], BufferUsageARB.StaticDraw);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices = Gl.GenBuffer());
        Gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        Read(mesh);
        nint offset = 0;
        for (uint i = 0; i < floatsOfVertex.Length; i++)
        {
            Gl.EnableVertexAttribArray(i);
            Gl.VertexAttribPointer(i, floatsOfVertex[i], VertexAttribPointerType.Float, false, (uint)sizeof(Vertex), (void*)offset);
            offset += floatsOfVertex[i] * sizeof(float);
        }
        for (uint i = 0; i < 4; i++)
        {
            Gl.EnableVertexAttribArray(CopiesAt + i);
            Gl.VertexAttribDivisor(CopiesAt + i, 1);
        }
    }

    public static MeshMemory Of(Mesh mesh)
    {
        if (mesh.Memory is not { IsUsable: true }) mesh.Memory = new(mesh);
        if (mesh.Memory.version != mesh.Version) mesh.Memory.Update(mesh);
        mesh.Memory.Touch();
        return mesh.Memory;
    }

    public int Triangles(Detail detail) => details[(int)detail].Count / 3;

    /// <summary>Draws copies that lie one after another in the bound array buffer.</summary>
    public void Draw(int firstCopy, int count, Detail detail)
    {
        Gl.BindVertexArray(array);
        for (uint i = 0; i < 4; i++)
            Gl.VertexAttribPointer(CopiesAt + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(MeshCopy), (void*)(firstCopy * sizeof(MeshCopy) + i * 16));
        var (first, length) = details[(int)detail];
        Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)length, DrawElementsType.UnsignedInt, (void*)(first * sizeof(uint)), (uint)count);
    }

    void Update(Mesh mesh)
    {
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        Gl.BufferSubData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Unread.Start.Value * sizeof(Vertex), mesh.Vertices.AsSpan(mesh.Unread));
        Read(mesh);
    }

    void Read(Mesh mesh)
    {
        version = mesh.Version;
        mesh.NoteRead();
    }

    protected override void Free()
    {
        Gl.DeleteVertexArray(array);
        Gl.DeleteBuffer(vertices);
        Gl.DeleteBuffer(indices);
    }
}
