using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>
/// What a mesh or texture has on the graphics card. It is made when first drawn and freed when nobody has drawn it
/// for a while, so nobody needs to give anything back.
/// </summary>
abstract class CardMemory
{
    const int FramesKept = 1200;

    static readonly List<CardMemory> all = [];
    static int frame;

    protected readonly GL Gl = GameWindow.Gl;
    int lastUse = frame;

    protected CardMemory() => all.Add(this);

    /// <summary>False after it was freed, or when the window was closed meanwhile: then it has to be made anew.</summary>
    public bool IsUsable { get; private set; } = true;

    /// <summary>Not drawn in this frame or the last one.</summary>
    protected bool IsIdle => lastUse < frame - 1;

    public void Touch() => lastUse = frame;

    public void Release()
    {
        if (IsUsable) Free();
        IsUsable = false;
    }

    protected abstract void Free();

    public static void EndFrame()
    {
        if (++frame % 100 == 0) FreeAll(unusedSince: frame - FramesKept);
    }

    public static void FreeUnused() => FreeAll(unusedSince: frame - 2);

    public static void FreeAll(int unusedSince = int.MaxValue)
    {
        foreach (var memory in all)
            if (memory.lastUse <= unusedSince) memory.Release();
        all.RemoveAll(memory => !memory.IsUsable);
    }
}
