using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.Core.Contexts;
using Silk.NET.OpenAL;

namespace Runtime.Sound;

/// <summary>
/// The sound card, through OpenAL Soft. Loudness by distance and the Doppler effect come from the mixer, so that they
/// are the same everywhere; the library resamples, places and mixes.
/// </summary>
sealed unsafe class OpenAlOutput : ISoundOutput
{
    const int MostVoices = 64;

    /// <summary>All sounds come from one metre away and are this wide, or one ear would hear nothing of a car at the side.</summary>
    const float Breadth = 0.8f;
    const SourceFloat Radius = (SourceFloat)0x1031;

    /// <summary>Turns a wreck amid explosions down for a moment instead of cutting its peaks off.</summary>
    const int Limiter = 0x199A;

    readonly ALContext contexts;
    readonly AL al;
    readonly Silk.NET.OpenAL.Device* device;
    readonly Dictionary<SoundClip, uint> buffers = [];
    readonly uint[] sources;

    OpenAlOutput(ALContext contexts, AL al, Silk.NET.OpenAL.Device* device)
    {
        (this.contexts, this.al) = (contexts, al);
        this.device = device;
        int* wishes = stackalloc[] { Limiter, 1, 0 };
        contexts.MakeContextCurrent(contexts.CreateContext(device, wishes));
        al.DistanceModel(DistanceModel.None);
        sources = al.GenSources(MostVoices);
        foreach (uint source in sources)
        {
            al.SetSourceProperty(source, SourceBoolean.SourceRelative, true);
            al.SetSourceProperty(source, Radius, Breadth);
        }
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Close();
    }

    public int Voices => sources.Length;

    /// <summary>Silence if there is no sound card.</summary>
    public static ISoundOutput Open()
    {
        // Not GetApi(): on Windows that looks for another file than the package has.
        nint library = NativeLibrary.Load("openal", typeof(OpenAlOutput).Assembly, null);
        var functions = new LamdaNativeContext(name => NativeLibrary.TryGetExport(library, name, out nint f) ? f : 0);
        var contexts = new ALContext(functions);
        var device = contexts.OpenDevice(null);
        if (device is not null) return new OpenAlOutput(contexts, new AL(functions), device);
        Log.Info("There is no sound card: the game is silent.");
        return new SilentOutput();
    }

    public bool Prepare(SoundClip clip)
    {
        if (buffers.ContainsKey(clip)) return true;
        if (clip.Samples is not { } samples) return false;
        uint buffer = buffers[clip] = al.GenBuffer();
        al.BufferData(buffer, samples.Channels == 1 ? BufferFormat.Mono16 : BufferFormat.Stereo16, samples.Data, samples.Rate);
        clip.Forget();
        return true;
    }

    public void Forget(Predicate<SoundClip> isPlaying)
    {
        foreach (var (clip, buffer) in buffers)
        {
            if (isPlaying(clip)) continue;
            al.DeleteBuffer(buffer);
            buffers.Remove(clip);
        }
    }

    public void Start(int voice, SoundClip clip, float position, in Heard heard)
    {
        al.SetSourceProperty(sources[voice], SourceInteger.Buffer, (int)buffers[clip]);
        al.SetSourceProperty(sources[voice], SourceFloat.SecOffset, position);
        Set(voice, heard);
        al.SourcePlay(sources[voice]);
    }

    public void Set(int voice, in Heard heard)
    {
        uint source = sources[voice];
        al.SetSourceProperty(source, SourceFloat.Gain, Math.Clamp(heard.Gain, 0, 1));
        al.SetSourceProperty(source, SourceFloat.Pitch, Math.Clamp(heard.Pitch, 0.01f, 16));
        al.SetSourceProperty(source, SourceVector3.Position, heard.Direction * new Vector3(1, 1, -1)); // OpenAL is right-handed.
        al.SetSourceProperty(source, SourceBoolean.Looping, heard.Loops);
    }

    public void Stop(int voice)
    {
        al.SourceStop(sources[voice]);
        al.SetSourceProperty(sources[voice], SourceInteger.Buffer, 0);
    }

    void Close()
    {
        var context = contexts.GetCurrentContext();
        contexts.MakeContextCurrent(null);
        contexts.DestroyContext(context);
        contexts.CloseDevice(device);
    }
}
