using System.Globalization;
using System.Runtime.InteropServices;

namespace Runtime;

/// <summary>
/// What the program says, kept in the data folder: players see no terminal, and a fault is asked about when it is over.
/// The run before lies beside it.
/// </summary>
public static class LogFile
{
    /// <summary>In letters: a fault that comes back in every frame must not fill the disk.</summary>
    const int Longest = 5_000_000;

    static readonly Lock access = new();
    static StreamWriter? writer;
    static int left = Longest;

    public static string FilePath => Path.Combine(App.DataFolder, "log.txt");
    public static string PathOfRunBefore => Path.Combine(App.DataFolder, "log-before.txt");

    public static void Begin()
    {
        try
        {
            if (File.Exists(FilePath)) File.Move(FilePath, PathOfRunBefore, overwrite: true);
            writer = new(FilePath) { AutoFlush = true };
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { return; } // Another game of this player writes there.
        Write($"{App.Version} on {RuntimeInformation.OSDescription}");
        Log.Written += entry => Write(entry.ToString());
        AppDomain.CurrentDomain.UnhandledException += (_, end) => Write($"The end: {end.ExceptionObject}");
    }

    static void Write(string text)
    {
        text = $"{DateTime.Now.ToString("s", CultureInfo.InvariantCulture)} {text}";
        lock (access)
        {
            if (left <= 0) return;
            left -= text.Length;
            try { writer!.WriteLine(text); }
            catch (IOException) { left = 0; } // The disk is full.
        }
    }
}
