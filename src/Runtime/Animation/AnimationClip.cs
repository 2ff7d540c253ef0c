namespace Runtime.Animation;

/// <summary>How a track gets from key to key.</summary>
public enum Ease { Smooth, Linear, Steps }

/// <summary>Moves values of an object and of those below it over time, and calls methods on the way.</summary>
public sealed class AnimationClip : DataAsset
{
    public bool Loops;
    public List<Track> Tracks = [];
    public List<ClipCall> Calls = [];

    [Setting] float length;

    /// <summary>In seconds. Until it is set, the time of the last key or call.</summary>
    public float Length => length > 0 ? length : field > 0 ? field : field = LastTime();

    float LastTime() => Tracks.Select(track => track.LastTime).Concat(Calls.Select(call => call.Time)).DefaultIfEmpty().Max();
}

/// <summary>One value, named as in files: "scale", "Alpha", "Image.Color".</summary>
public sealed class Track
{
    /// <summary>The object below the animated one; none is itself.</summary>
    public string On = "";

    public string Field = "";

    /// <summary>Like "0:0.8, 0.2:1.1, 0.35:1", with values written as in files.</summary>
    public string[] Keys = [];

    public Ease Ease;

    Type? type;
    KeyLine? line;

    public float LastTime => Keys.Length > 0 ? KeyLine.TimeOf(Keys[^1]) ?? 0 : 0;

    /// <summary>Read when the kind of the value is known, and then kept.</summary>
    internal KeyLine LineOf(Type valueType)
    {
        if (line is null || type != valueType) (type, line) = (valueType, KeyLine.Parse(Keys, valueType, Ease));
        return line;
    }
}

/// <summary>A method to call at a time, on the nearest component that has it: on the object itself or above.</summary>
public sealed class ClipCall
{
    public float Time;
    public string Method = "";

    /// <summary>For methods that take a value, written as in files.</summary>
    public string Value = "";
}
