using System.Runtime.InteropServices;

namespace Runtime;

/// <summary>The text window that Windows opens beside a program, unless it was started from one.</summary>
static unsafe partial class Terminal
{
    /// <summary>It goes, if nobody else uses it: players need none beside the game. A server keeps its own.</summary>
    public static void Close()
    {
        uint self;
        if (!OperatingSystem.IsWindows() || GetConsoleProcessList(&self, 1) != 1) return;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        FreeConsole();
    }

    [LibraryImport("kernel32")]
    private static partial uint GetConsoleProcessList(uint* processes, uint room);

    [LibraryImport("kernel32")]
    private static partial int FreeConsole();
}
