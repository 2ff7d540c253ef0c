using System.Reflection;
using System.Runtime.CompilerServices;

namespace Runtime;

/// <summary>On a class whose static fields register themselves somewhere: they are initialised before the first scene.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InitialisedAtStartAttribute : Attribute;

/// <summary>The running program.</summary>
public static class App
{
    public static string[] Arguments { get; private set; } = [];

    /// <summary>Without window, picture and sound; everything else is the same.</summary>
    public static bool IsHeadless { get; private set; }

    /// <summary>The version of the program, and that of the runtime below it.</summary>
    public static string Version { get; } = VersionOf(Assembly.GetEntryAssembly());
    public static string RuntimeVersion { get; } = VersionOf(typeof(App).Assembly);

    /// <summary>True in every build but a published one.</summary>
    public static bool IsDevelopment { get; } = !(AppContext.TryGetSwitch("Runtime.Published", out bool isPublished) && isPublished);

    /// <summary>Where the program keeps what it saves. The folder exists.</summary>
    public static string DataFolder => field ??= FindDataFolder();

    /// <summary>Beside it lies what services outside the program remember, like a shop's receipts: who deletes his saves keeps that. It may not exist yet.</summary>
    public static string ServicesFolder => DataFolder + "-services";

    static FileStream? dataFolderLock;

    public static bool HasFocus { get; private set; } = true;
    public static bool IsPaused { get; private set; }
    public static bool IsQuitting { get; private set; }
    public static int ExitCode { get; private set; }

    public static event Action<bool>? FocusChanged;
    public static event Action<bool>? PauseChanged;

    /// <summary>Comes before any object is removed.</summary>
    public static event Action? Quitting;

    /// <summary>Makes the runtime ready: the classes that files may name, the resources, the fields that register themselves.</summary>
    public static void Start(string[] arguments, string resources, params Assembly[] assemblies)
    {
        Arguments = arguments;
        IsHeadless = arguments.Contains("-batchmode");
        Physics.HiddenCrashes.Begin(assemblies.Prepend(typeof(App).Assembly));
        Drawing.ModelFile.BeginEarly(resources);
        Ui.Font.BeginEarly();
        // Thousands of classes take long to load: the assemblies do it side by side.
        var loading = assemblies.Prepend(typeof(App).Assembly).Select(assembly => Task.Run(assembly.GetTypes)).ToArray();
        Assets.Mount(resources);
        var types = loading.SelectMany(assembly => assembly.Result).ToArray();
        AssetClasses.Add(types);
        foreach (var type in types.Where(type => type.IsDefined(typeof(InitialisedAtStartAttribute), inherit: false)))
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }

    /// <summary>
    /// Makes the data folder this program's own, until it ends in whatever way. False if another one has it: they would save
    /// over each other.
    /// </summary>
    public static bool TryTakeDataFolder()
    {
        for (double end = Clock.RealTime + Files.Patience;; Thread.Sleep(100)) // The one before may still be saving.
            try
            {
                dataFolderLock = new(Path.Combine(DataFolder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return true;
            }
            catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
            {
                if (!DiskTrouble.IsHeldByOther(exception)) return true; // Nobody can save anything there.
                if (Clock.RealTime >= end) return false;
            }
    }

    /// <summary>The folder "resources": beside a published program, or above one that was built in the source tree.</summary>
    public static string FindResources()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "resources"))) return Path.Combine(folder.FullName, "resources");
        throw new DirectoryNotFoundException($"There is no folder \"resources\" beside or above {AppContext.BaseDirectory}");
    }

    public static bool HasArgument(string name) => Arguments.Contains(name);

    /// <summary>The value behind an argument, or none.</summary>
    public static string? Argument(string name) =>
        Array.IndexOf(Arguments, name) is >= 0 and var at && at + 1 < Arguments.Length ? Arguments[at + 1] : null;

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit(int exitCode = 0) => (IsQuitting, ExitCode) = (true, exitCode);

    /// <summary>Called once by whoever runs the frames, after the last one.</summary>
    public static void ShutDown()
    {
        IsQuitting = true;
        Quitting.InvokeEach();
        FrameLoop.TellQuit();
        Scenes.ClearAll();
        Preferences.Flush();
        Files.FinishWriting();
    }

    internal static void ChangeFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus) return;
        HasFocus = hasFocus;
        FocusChanged.InvokeEach(hasFocus);
        FrameLoop.TellFocus();
    }

    /// <summary>For the machine's sleep only: hiding the window doesn't pause anything.</summary>
    internal static void ChangePause(bool isPaused)
    {
        if (IsPaused == isPaused) return;
        IsPaused = isPaused;
        PauseChanged.InvokeEach(isPaused);
        FrameLoop.TellPause();
    }

    static string VersionOf(Assembly? assembly) => assembly?.GetName().Version?.ToString(3) ?? "0.0.0";

    static string FindDataFolder()
    {
        string folder = Environment.GetEnvironmentVariable("BRAKKA_DATA") is { Length: > 0 } wanted
            ? Path.TrimEndingDirectorySeparator(Path.GetFullPath(wanted))
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Brakka");
        try { Directory.CreateDirectory(folder); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            if (DiskTrouble.Note(folder, exception)) Log.Error($"Nothing can be saved, since the data folder can't be made: {exception.Message}");
        }
        return folder;
    }
}
