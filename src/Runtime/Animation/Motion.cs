using System.Numerics;
using System.Reflection;

namespace Runtime.Animation;

/// <summary>A clip on an object: what it moves is looked up once.</summary>
sealed class Motion
{
    /// <summary>In seconds. A new menu makes its first frame slow: without this the next one would skip its entrance.</summary>
    const float LongestAtStart = 0.05f;

    readonly AnimationClip clip;
    readonly List<(KeyLine Line, Channel Channel)> moved = [];
    readonly Vector4[] before;
    readonly List<(float Time, BoundCall Call)> calls = [];
    double time;
    float blendTime, blended;
    int runs, frames, called;

    public Motion(AnimationClip clip, SceneObject target)
    {
        this.clip = clip;
        foreach (var track in clip.Tracks) Bind(track, target);
        foreach (var call in clip.Calls.OrderBy(call => call.Time)) Bind(call, target);
        before = new Vector4[moved.Count];
    }

    public AnimationClip Clip => clip;
    public bool IsAtEnd => time >= clip.Length;
    public bool IsBlending => blended < blendTime;

    /// <summary>1 after the first time through, 2 after the second.</summary>
    public float Progress
    {
        get => clip.Length > 0 ? (float)(time / clip.Length) : 1;
        set
        {
            time = value * clip.Length;
            called = 0;
            while (TimeOfCall(called) < time) called++;
        }
    }

    /// <summary>From its start, beginning with what things look like now.</summary>
    public void Begin(float blend)
    {
        (time, frames, called, blendTime, blended) = (0, 0, 0, blend, 0);
        runs++;
        for (int i = 0; i < moved.Count; i++) before[i] = moved[i].Channel.Value;
    }

    public void Advance(float seconds, float speed)
    {
        if (frames++ < 2) seconds = Math.Min(seconds, LongestAtStart);
        time = Math.Max(0, time + seconds * speed);
        blended += seconds;
        Pose();
        int run = runs;
        while (TimeOfCall(called) <= time && run == runs) calls[called++ % calls.Count].Call.Run(null); // A call may start the clip anew.
    }

    public void Pose()
    {
        float at = clip.Loops && clip.Length > 0 ? (float)(time % clip.Length) : (float)time;
        for (int i = 0; i < moved.Count; i++)
        {
            var (line, channel) = moved[i];
            var value = IsBlending ? channel.Between(before[i], line.At(at), blended / blendTime) : line.At(at);
            if (channel.Value != value) channel.Value = value; // A panel at rest is neither laid out nor drawn anew.
        }
    }

    /// <summary>Counted on through all turns of a loop, so that a long frame leaves none out.</summary>
    double TimeOfCall(int number)
    {
        if (calls.Count == 0 || number >= calls.Count && !(clip.Loops && clip.Length > 0)) return double.PositiveInfinity;
        return number / calls.Count * (double)clip.Length + calls[number % calls.Count].Time;
    }

    void Bind(Track track, SceneObject target)
    {
        if ((track.On == "" ? target : target.Find(track.On)).OrNull() is not { } owner) Warn($"nothing below {target.Name} is called {track.On}", target);
        else if (Channel.Find(owner, track.Field) is not { } channel) Warn($"{owner.Name} has no {track.Field} to move", owner);
        else
            try { moved.Add((track.LineOf(channel.Type), channel)); }
            catch (FormatException exception) { Warn($"the keys of {track.Field} can't be read: {exception.Message}", owner); }
    }

    void Bind(ClipCall call, SceneObject target)
    {
        for (var place = target.Transform; place.Exists(); place = place.Parent)
            foreach (var component in place.Object.Components)
                if (MethodOf(component, call) is { } method)
                {
                    calls.Add((call.Time, new() { Target = component, Method = method, Constant = ValueOf(call, method) }));
                    return;
                }
        Warn($"neither {target.Name} nor what is above has a method {call.Method}({call.Value})", target);
    }

    static MethodInfo? MethodOf(Component component, ClipCall call) => Array.Find(component.GetType().GetMethods(), method =>
        method.Name == call.Method && method.GetParameters() switch
        {
            [] => call.Value == "",
            [var only] => call.Value != "" && TextValues.Knows(only.ParameterType),
            _ => false,
        });

    static object? ValueOf(ClipCall call, MethodInfo method) =>
        method.GetParameters() is [var only] ? TextValues.Read(only.ParameterType, call.Value) : null;

    void Warn(string message, SceneObject about) => Log.Warning($"{clip.Name}: {message}", about);
}
