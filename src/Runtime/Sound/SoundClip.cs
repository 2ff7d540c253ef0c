namespace Runtime.Sound;

/// <summary>Samples of 16 bits, channels interleaved, as a sound device takes them.</summary>
public sealed record Samples(short[] Data, int Channels, int Rate)
{
    public float Seconds => (float)Data.Length / Channels / Rate;
}

/// <summary>A sound to play. Files are decoded in the background, once somebody is there to hear them.</summary>
public sealed class SoundClip : DataAsset
{
    readonly string? file;
    Task<Samples>? decoding;

    public SoundClip(string file)
    {
        this.file = file;
        Length = VorbisFile.Length(file);
    }

    public SoundClip(Samples samples)
    {
        Length = samples.Seconds;
        decoding = Task.FromResult(samples);
    }

    /// <summary>In seconds, at pitch 1.</summary>
    public float Length { get; }

    /// <summary>None as long as they are being decoded. A file that can't be read gives silence.</summary>
    public Samples? Samples => (decoding ??= Task.Run(Decode)) is { IsCompleted: true } done ? done.Result : null;

    /// <summary>What the device has taken over needs no second place in memory.</summary>
    internal void Forget()
    {
        if (file is not null) decoding = null;
    }

    Samples Decode()
    {
        try
        {
            return VorbisFile.Read(file!);
        }
        catch (Exception e) // Whatever a damaged file leads to, the game goes on without it.
        {
            Log.Warning($"{file} can't be played: {e.Message}");
            return new([], 1, 44100);
        }
    }
}
