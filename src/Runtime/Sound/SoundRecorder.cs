namespace Runtime.Sound;

/// <summary>
/// Writes down what a player would hear, in the time of the frames instead of the real one: make it the mixer's output, and call
/// <see cref="Record"/> after each frame.
/// </summary>
public sealed class SoundRecorder : ISoundOutput
{
    public const int Rate = 44100;

    readonly OpenAlOutput output = OpenAlOutput.OpenUnheard(Rate);
    readonly List<short> samples = [];
    double owed;

    /// <summary>A clip begins, and this is how it sounds.</summary>
    public event Action<SoundClip, Heard>? Started;

    public int Voices => output.Voices;

    /// <summary>So far.</summary>
    public double Seconds => samples.Count / 2.0 / Rate;

    public void Record(double seconds)
    {
        owed += seconds * Rate;
        var next = new short[(int)owed * 2];
        output.Render(next);
        samples.AddRange(next);
        owed %= 1;
    }

    public void Save(string path)
    {
        using var writer = new BinaryWriter(File.Create(path));
        int size = samples.Count * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        foreach (int number in (int[])[16, 0x2_0001, Rate, Rate * 4, 0x10_0004]) writer.Write(number); // 2 channels of 16 bits
        writer.Write("data"u8);
        writer.Write(size);
        foreach (short sample in samples) writer.Write(sample);
    }

    /// <summary>Frames come faster here than files are read.</summary>
    public bool Prepare(SoundClip clip) => SpinWait.SpinUntil(() => output.Prepare(clip), 5000);

    public void Forget(Predicate<SoundClip> isPlaying) => output.Forget(isPlaying);

    public void Start(int voice, SoundClip clip, float position, in Heard heard)
    {
        output.Start(voice, clip, position, heard);
        Started.InvokeEach(clip, heard);
    }

    public void Set(int voice, in Heard heard) => output.Set(voice, heard);
    public void Stop(int voice) => output.Stop(voice);
}
