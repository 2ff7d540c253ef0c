using Runtime.Animation;

namespace Halcyra.QuickLogic;

/// <summary>Plays a clip whenever it works while its input is high.</summary>
public sealed class AnimationDevice : Device
{
    public ClipPlayer? Target;
    public AnimationClip? Clip;
    public bool CrossFade;

    /// <summary>Seconds.</summary>
    public float CrossFadeLength = 0.3f;

    /// <summary>A low input ends what plays.</summary>
    public bool AutoStop;

    [QlInput("In")] public QlFloat Input = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Target.Exists() && Clip.Exists() && !Target.Find(Clip.Name).Exists()) Target.Clips.Add(Clip);
    }

    protected override void UpdateLogicInternal()
    {
        if (!Target.Exists() || !Clip.Exists()) return;
        if (Input.Value >= High) Target.Play(Clip.Name, CrossFade ? CrossFadeLength : 0);
        else if (AutoStop && Target.IsPlaying) Target.Stop();
    }
}
