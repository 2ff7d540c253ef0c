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
        gallery.BeginOutputReadLine(); // So that it never waits for a reader.
        string faults = gallery.StandardError.ReadToEnd();
        gallery.WaitForExit();
        Assert.True(gallery.ExitCode == 0, faults);
    }
}
