namespace Tests;

/// <summary>For tests that start the framework, with resources of their own beside the real ones.</summary>
public abstract class CoreTest : RuntimeTest
{
    /// <summary>Adds resources: path and content of each file.</summary>
    protected static void Mount(params (string Path, string Content)[] files)
    {
        string folder = NewFolder().FullName;
        foreach (var (path, content) in files)
        {
            string full = Path.Combine(folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(full)!);
            File.WriteAllText(full, content);
        }
        Assets.Mount(folder);
    }
}
