using System.Diagnostics;
using Halcyra.Storage;

namespace Benchmarks;

/// <summary>The profile of a player who has collected for years: 2,000 nodes and 200 KB.</summary>
static class Storage
{
    const int Nodes = 2000, Size = 200_000;

    public static void Run()
    {
        Log.Output = null; // Every save is logged.
        HalcyraCore.KickStart();
        FrameLoop.Step(0.02);
        var profile = PlayerProfile.Main!;
        profile.AddModule(new Collection(profile));

        var stream = new MemoryStream();
        HcFileSerializer.Write(profile, stream);
        byte[] content = stream.ToArray();
        Measure.Print("A collector's profile", content.Length, "bytes", $"about {Size}");
        Measure.Milliseconds("Writing it", 5, () => HcFileSerializer.Write(profile, stream), mostGarbage: 10 * content.Length);
        Measure.Milliseconds("Reading it", 5, () => HcFileSerializer.Read(profile, content), mostGarbage: 10 * content.Length);
        Measure.Print("Longest of 500 frames that save it", Enumerable.Range(0, 500).Max(_ => MeasureFrame()), "ms", "under 8");
    }

    static double MeasureFrame()
    {
        PlayerProfileManager.IsSavePending = true;
        long start = Stopwatch.GetTimestamp();
        FrameLoop.Step(0.02);
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Files.FinishWriting();
        return time;
    }

    sealed class Collection(PlayerProfile profile) : ProfileModule(profile, "COLLECTION")
    {
        const string Text = "Found under the grandstand, one wet morning after the last race of the season";

        protected override void Save(Node moduleNode)
        {
            for (int i = 0; i < Nodes; i++)
            {
                var file = new IntKeyValueFile($"{i}");
                for (int key = 0; key < 3; key++) file.SetPackedUInt32(key, (uint)i);
                file.SetString(3, Text);
                moduleNode.AddFile(file);
            }
        }

        protected override void Load(Node moduleNode)
        {
            foreach (var node in moduleNode.ChildNodes) node.GetIntAttributes();
        }
    }
}
