using Runtime.Drawing;

namespace Halcyra.World;

public enum LineFadeMethod { HeadToTail, TailToHead }

/// <summary>Fades a line or a trail in and out along its way, whenever <see cref="Show"/> changes.</summary>
public sealed class LineRendererExtender : Component
{
    public bool Show = true;
    public LineFadeMethod FadeMethod;

    /// <summary>The part of a fade in which the line gets clear.</summary>
    public System.Numerics.Vector2 AlphaRange = new(0, 1);

    /// <summary>Seconds.</summary>
    public float FadeDuration = 0.25f;

    /// <summary>At 1 the whole line fades at once; below, one key of its colours after the other.</summary>
    public float EvenlyFade = 0.5f;

    BandRenderer? line;
    Gradient.Key[] keys = [];

    /// <summary>How far it is shown: 0 to 1. A fade that is turned back goes on from there.</summary>
    float shown;

    public bool IsFading { get; private set; }

    public event Action<LineRendererExtender>? OnFadeStarted, OnFadeEnded;

    protected override void OnCreate()
    {
        line = Get<BandRenderer>();
        if (!line.Exists()) return;
        keys = [.. line.ColorGradient.Keys];
        shown = Show ? 1 : 0;
        UpdateAlpha();
    }

    protected override void OnStart()
    {
        if (line.Exists()) return;
        Log.Warning($"Disabling line renderer toggler on \"{Name}\" because no line or trail renderer could be found.");
        Object.IsActive = false;
    }

    protected override void Tick()
    {
        float goal = Show ? 1 : 0;
        if (shown == goal && !IsFading || !line.Exists()) return;
        if (!IsFading)
        {
            IsFading = line.IsEnabled = true;
            OnFadeStarted.InvokeEach(this);
        }
        shown = Maths.MoveTowards(shown, goal, Clock.Delta / FadeDuration);
        UpdateAlpha();
        if (shown != goal) return;
        (IsFading, line.IsEnabled) = (false, Show);
        OnFadeEnded.InvokeEach(this);
    }

    void UpdateAlpha()
    {
        var faded = new Gradient.Key[keys.Length];
        for (int i = 0; i < keys.Length; i++) faded[i] = keys[i] with { Color = keys[i].Color.WithAlpha(GetAlpha(i)) };
        line!.ColorGradient = new(faded);
    }

    /// <summary>A key later in the order begins later, and all end together.</summary>
    float GetAlpha(int key)
    {
        float place = keys.Length > 1 ? key / (keys.Length - 1f) : 1;
        if (FadeMethod == LineFadeMethod.TailToHead) place = 1 - place;
        float start = (1 - EvenlyFade) * place / keys.Length;
        return Maths.InverseLerp(AlphaRange.X, AlphaRange.Y, Maths.InverseLerp(start, 1, shown));
    }
}
