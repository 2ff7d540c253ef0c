using System.Buffers.Binary;
using System.Buffers.Text;
using NVorbis;

namespace Runtime.Sound;

/// <summary>Reads .ogg files, and closes the loops that the sound scripts make.</summary>
static class VorbisFile
{
    /// <summary>In seconds; from the first and the last page, since opening a file to decode it takes 3 ms.</summary>
    public static float Length(string file)
    {
        ReadOnlySpan<byte> bytes = File.ReadAllBytes(file);
        int lastPage = bytes.LastIndexOf("OggS"u8);
        if (lastPage < 28 || !bytes[28..].StartsWith("\u0001vorbis"u8)) throw new InvalidDataException("this is no Vorbis file");
        float rate = BinaryPrimitives.ReadInt32LittleEndian(bytes[40..]);
        var tags = bytes[..Math.Min(bytes.Length, 4096)];
        int loop = tags.IndexOf("LOOPLENGTH="u8);
        if (loop > 0 && Utf8Parser.TryParse(tags[(loop + 11)..], out int length, out _)) return length / rate;
        return BinaryPrimitives.ReadInt64LittleEndian(bytes[(lastPage + 6)..]) / rate;
    }

    public static Samples Read(string file)
    {
        using var reader = new VorbisReader(file);
        var decoded = new float[reader.TotalSamples * reader.Channels];
        int filled = 0;
        while (filled < decoded.Length && reader.ReadSamples(decoded, filled, decoded.Length - filled) is > 0 and int read) filled += read;

        int lead = 0, length = filled;
        if (LoopOf(reader) is { } loop)
        {
            (lead, length) = (loop.Start * reader.Channels, loop.Length * reader.Channels);
            if (lead < 0 || length <= 0 || lead + length > filled) throw new InvalidDataException("its loop lies outside of it");
            Close(decoded, lead, length);
        }
        var samples = new short[length];
        for (int i = 0; i < length; i++) samples[i] = (short)MathF.Round(Math.Clamp(decoded[lead + i], -1f, 1f) * short.MaxValue);
        return new(samples, reader.Channels, reader.SampleRate);
    }

    /// <summary>
    /// A loop's file begins with a copy of the loop's end. The codec errs differently in the two, so the end fades
    /// over to the copy, which runs into the loop's start without a step.
    /// </summary>
    static void Close(float[] decoded, int lead, int length)
    {
        int fade = Math.Min(lead, length);
        for (int i = 0; i < fade; i++)
        {
            int end = lead + length - fade + i;
            decoded[end] += (decoded[lead - fade + i] - decoded[end]) * i / fade;
        }
    }

    static (int Start, int Length)? LoopOf(VorbisReader reader) =>
        int.TryParse(reader.Tags.GetTagSingle("LOOPSTART"), out int start)
        && int.TryParse(reader.Tags.GetTagSingle("LOOPLENGTH"), out int length) ? (start, length) : null;
}
