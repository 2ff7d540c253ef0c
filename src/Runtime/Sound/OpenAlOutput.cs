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

    OpenAlOutput(LamdaNativeContext functions, ALContext contexts, Silk.NET.OpenAL.Device* device, params ReadOnlySpan<int> wishes)
    {
        (this.contexts, al) = (contexts, new(functions));
        this.device = device;
        fixed (int* wished = (int[])[Limiter, 1, .. wishes, 0]) contexts.MakeContextCurrent(contexts.CreateContext(device, wished));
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
        var functions = Load();
        var contexts = new ALContext(functions);
        var device = contexts.OpenDevice(null);
        if (device is not null) return new OpenAlOutput(functions, contexts, device);
        Log.Info("There is no sound card: the game is silent.");
        return new SilentOutput();
    }

    /// <summary>Plays into memory, whenever somebody calls <see cref="Render"/>.</summary>
    public static OpenAlOutput OpenUnheard(int rate)
    {
        const int frequency = 0x1007, channels = 0x1990, stereo = 0x1501, type = 0x1991, shorts = 0x1402;
        var functions = Load();
        var open = (delegate* unmanaged[Cdecl]<byte*, Silk.NET.OpenAL.Device*>)functions.GetProcAddress("alcLoopbackOpenDeviceSOFT");
        return new(functions, new(functions), open(null), frequency, rate, channels, stereo, type, shorts);
    }

    /// <summary>What is heard next, left and right in turn.</summary>
    public void Render(Span<short> samples)
    {
        var render = (delegate* unmanaged[Cdecl]<Silk.NET.OpenAL.Device*, short*, int, void>)Load().GetProcAddress("alcRenderSamplesSOFT");
        fixed (short* first = samples) render(device, first, samples.Length / 2);
    }

    /// <summary>Not GetApi(): on Windows that looks for another file than the package has.</summary>
    static LamdaNativeContext Load()
    {
        nint library = NativeLibrary.Load("openal", typeof(OpenAlOutput).Assembly, null);
        return new(name => NativeLibrary.TryGetExport(library, name, out nint f) ? f : 0);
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
