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

    /// <summary>In seconds, from one search for a device to the next.</summary>
    const double SearchPause = 1;

    /// <summary>All sounds come from one metre away and are this wide, or one ear would hear nothing of a car at the side.</summary>
    const float Breadth = 0.8f;
    const SourceFloat Radius = (SourceFloat)0x1031;

    /// <summary>Turns a wreck amid explosions down for a moment instead of cutting its peaks off.</summary>
    const int Limiter = 0x199A;

    /// <summary>Looks for a device beside the frames, since that may take long. No task, which might be cut off in the middle when the program ends.</summary>
    static Thread? search;
    static SoundDevice? found;
    static double nextSearch;

    readonly SoundDevice device;
    readonly AL al;
    readonly Dictionary<SoundClip, uint> buffers = [];
    readonly uint[] sources;

    OpenAlOutput(SoundDevice device)
    {
        this.device = device;
        device.Contexts.MakeContextCurrent(device.Context);
        al = new(Load());
        al.DistanceModel(DistanceModel.None);
        sources = al.GenSources(MostVoices);
        foreach (uint source in sources)
        {
            al.SetSourceProperty(source, SourceBoolean.SourceRelative, true);
            al.SetSourceProperty(source, Radius, Breadth);
        }
    }

    public int Voices => sources.Length;

    /// <summary>Silence if there is no sound card.</summary>
    public static ISoundOutput Open()
    {
        if (SoundDevice.TryOpen() is { } device) return new OpenAlOutput(device);
        Log.Info("There is no sound card: the game is silent.");
        return new SilentOutput();
    }

    /// <summary>Plays into memory, whenever somebody calls <see cref="Render"/>.</summary>
    public static OpenAlOutput OpenUnheard(int rate)
    {
        const int frequency = 0x1007, channels = 0x1990, stereo = 0x1501, type = 0x1991, shorts = 0x1402;
        var open = (delegate* unmanaged[Cdecl]<byte*, Silk.NET.OpenAL.Device*>)Load().GetProcAddress("alcLoopbackOpenDeviceSOFT");
        return new(new(new(Load()), open(null), frequency, rate, channels, stereo, type, shorts));
    }

    /// <summary>None until the system has a sound card that can be played on.</summary>
    public static OpenAlOutput? Search()
    {
        if (search is { IsAlive: true }) return null;
        if (found is { } device)
        {
            found = null;
            return new(device);
        }
        if (Clock.RealTime < nextSearch) return null;
        nextSearch = Clock.RealTime + SearchPause;
        search = new(() => found = SoundDevice.IsAnyListed() ? SoundDevice.TryOpen() : null);
        search.Start();
        return null;
    }

    public ISoundOutput? FindSuccessor()
    {
        if (device.IsConnected || Search() is not { } successor) return null;
        new Thread(device.Close).Start();
        return successor;
    }

    /// <summary>What is heard next, left and right in turn.</summary>
    public void Render(Span<short> samples)
    {
        var render = (delegate* unmanaged[Cdecl]<Silk.NET.OpenAL.Device*, short*, int, void>)Load().GetProcAddress("alcRenderSamplesSOFT");
        fixed (short* first = samples) render(device.Handle, first, samples.Length / 2);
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

    /// <summary>With the context that all else needs. Any thread may open and close it.</summary>
    sealed class SoundDevice
    {
        const GetContextInteger Connected = (GetContextInteger)0x313;

        public readonly ALContext Contexts;
        public readonly Silk.NET.OpenAL.Device* Handle;
        public readonly Context* Context;

        public SoundDevice(ALContext contexts, Silk.NET.OpenAL.Device* handle, params ReadOnlySpan<int> wishes)
        {
            Contexts = contexts;
            Handle = handle;
            fixed (int* wished = (int[])[Limiter, 1, .. wishes, 0]) Context = contexts.CreateContext(handle, wished);
            AppDomain.CurrentDomain.ProcessExit += CloseAtExit;
        }

        /// <summary>False for good once the device was pulled out or its sound server ended.</summary>
        public bool IsConnected
        {
            get
            {
                int isConnected;
                Contexts.GetContextProperty(Handle, Connected, 1, &isConnected);
                return isConnected != 0;
            }
        }

        /// <summary>ALSA always lists its default device, and where there is no card it says at length that this can't be opened.</summary>
        public static bool IsAnyListed()
        {
            const int deviceNames = 0x1013;
            byte* names = ((delegate* unmanaged[Cdecl]<Silk.NET.OpenAL.Device*, int, byte*>)Load().GetProcAddress("alcGetString"))(null, deviceNames);
            var first = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(names);
            return !first.IsEmpty && (names[first.Length + 1] != 0 || !first.SequenceEqual("ALSA Default"u8));
        }

        public static SoundDevice? TryOpen()
        {
            var contexts = new ALContext(Load());
            var handle = contexts.OpenDevice(null);
            if (handle is null) return null;
            var device = new SoundDevice(contexts, handle);
            if (device.Context is not null) return device;
            device.Close(); // It went just now.
            return null;
        }

        public void Close()
        {
            AppDomain.CurrentDomain.ProcessExit -= CloseAtExit;
            if (Contexts.GetCurrentContext() == Context) Contexts.MakeContextCurrent(null);
            Contexts.DestroyContext(Context);
            Contexts.CloseDevice(Handle);
        }

        void CloseAtExit(object? sender, EventArgs arguments) => Close();
    }
}
