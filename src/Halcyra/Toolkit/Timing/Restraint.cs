using Runtime.Sound;

namespace Halcyra.Toolkit;

/// <summary>
/// A value of the whole program that several hold down at once, like a pause and an ad the sound: the lowest counts, and
/// the last one to let go brings back what was set below. Whoever is destroyed has let go.
/// </summary>
public sealed class Restraint(Action<float>? apply = null)
{
    /// <summary>The speed of the game's clock.</summary>
    public static readonly Restraint Time = new(static scale => Clock.TimeScale = scale);

    /// <summary>The loudness of everything.</summary>
    public static readonly Restraint Sound = new(static volume => Mixer.Volume = volume);

    /// <summary>Whether menus hear the player: at 0 they don't.</summary>
    public static readonly Restraint Menus = new();

    /// <summary>Whether the players of this machine move their cars: at 0 these roll out.</summary>
    public static readonly Restraint Driving = new();

    readonly List<(object Holder, float Value)> holds = [];

    /// <summary>Another value counts.</summary>
    public event Action<float>? OnChanged = apply;

    /// <summary>What counts while nobody holds.</summary>
    public float Level { get; set { field = value; Apply(); } } = 1;

    public float Value
    {
        get
        {
            float lowest = Level;
            foreach (var (_, value) in holds) lowest = Math.Min(lowest, value);
            return lowest;
        }
    }

    /// <summary>Holds the value down, or elsewhere than before.</summary>
    public void Hold(object holder, float value = 0)
    {
        Forget(holder);
        holds.Add((holder, value));
        Apply();
    }

    public void Release(object holder)
    {
        if (Forget(holder)) Apply();
    }

    /// <summary>Lets go for those who were destroyed.</summary>
    internal static void Update()
    {
        Time.ForgetDestroyed();
        Sound.ForgetDestroyed();
        Menus.ForgetDestroyed();
        Driving.ForgetDestroyed();
    }

    bool Forget(object holder)
    {
        for (int i = 0; i < holds.Count; i++)
        {
            if (holds[i].Holder != holder) continue;
            holds.RemoveAt(i);
            return true;
        }
        return false;
    }

    void ForgetDestroyed()
    {
        if (holds.Count > 0 && holds.RemoveAll(static hold => hold.Holder is Entity entity && !entity.Exists()) > 0) Apply();
    }

    void Apply() => OnChanged?.Invoke(Value);
}
