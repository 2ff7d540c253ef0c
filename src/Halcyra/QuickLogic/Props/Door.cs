using Runtime.Animation;

namespace Halcyra.QuickLogic;

/// <summary>Opens and closes by an animator with four states. What is wanted while it moves, it does when it has arrived.</summary>
public sealed class Door : Device
{
    /// <summary>A fifth of the state that it leaves.</summary>
    const float Blend = 0.2f;

    public Animator? Animator;
    public string OpenedStateName = "Opened", OpeningStateName = "Opening", ClosedStateName = "Closed", ClosingStateName = "Closing";

    [QlInput("Open")] public QlFloat InValue = new();
    [QlOutput("IsOpen")] public QlFloat OutValue = new();

    bool isWantedOpen;

    public void Open() => Want(1);
    public void Close() => Want(0);

    protected override void OnCreate()
    {
        base.OnCreate();
        Animator.OrNull()?.Play(InValue.Value > 0 ? OpenedStateName : ClosedStateName);
    }

    protected override void UpdateLogicInternal()
    {
        OutValue.Value = InValue.Value;
        isWantedOpen = InValue.Value > 0;
        Move();
    }

    protected override void Tick()
    {
        base.Tick();
        Move();
    }

    void Want(float open)
    {
        InValue.Value = open;
        UpdateLogic();
    }

    void Move()
    {
        if (Animator.Exists() && Animator.StateName == (isWantedOpen ? ClosedStateName : OpenedStateName))
            Animator.Play(isWantedOpen ? OpeningStateName : ClosingStateName, Blend * Animator.Length);
    }
}
