/*
 * Runs the built Gallery program with --check in a process of its own, with a fresh data folder,
 * and passes if it exits with 0. What it writes to standard error becomes the message of the
 * failure.
 */
using System.Diagnostics;

namespace Tests;

public class GalleryTests : RuntimeTest
{
    [Fact]
    public void Every_scene_of_the_gallery_can_be_seen_and_has_nothing_to_complain_about()
    {
        string program = Path.Combine(App.FindResources(), "../tests/Gallery/bin/Release/Gallery.dll");
        var start = new ProcessStartInfo("dotnet", [program, "--check"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["BRAKKA_DATA"] = NewFolder().FullName;
        using var gallery = Process.Start(start)!;
        var faults = new List<string?>();
        gallery.ErrorDataReceived += (_, line) => faults.Add(line.Data);
        gallery.BeginErrorReadLine();
        gallery.BeginOutputReadLine(); // So that it never waits for a reader.
        if (!gallery.WaitForExit(TimeSpan.FromMinutes(10))) gallery.Kill();
        // Waiting without a limit also waits for the redirected streams to end, so faults is
        // complete before it is joined.
        gallery.WaitForExit();
        Assert.True(gallery.ExitCode == 0, string.Join('\n', faults));
    }
}
