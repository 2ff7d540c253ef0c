using Runtime.Animation;

namespace Halcyra.QuickLogic;

/// <summary>An input for each parameter of an animator.</summary>
public sealed class AnimatorDevice : Device
{
    /// <summary>None: that of the same object.</summary>
    public Animator? Animator;

    protected override IEnumerable<QlFieldInfo> FindListedPorts()
    {
        Animator = Animator.OrNull() ?? Get<Animator>();
        if (Animator.OrNull()?.Machine.OrNull() is not { } machine) yield break;
        foreach (var (name, kind) in machine.Parameters)
        {
            var value = new QlFloat();
            value.OnValueChanged += number => SetParameter(name, kind, number);
            yield return new(name, IsInput: true, value);
        }
    }

    /// <summary>A trigger is pulled by each change, also by the fall.</summary>
    void SetParameter(string name, ParameterKind kind, float value)
    {
        if (!Animator.Exists()) Warn($"Animator Device \"{Name}\" has no Animator.");
        else if (kind == ParameterKind.Trigger) Animator.SetTrigger(name);
        else if (kind == ParameterKind.Bool) Animator.SetBool(name, value >= High);
        else Animator.SetNumber(name, value);
    }
}
