namespace Halcyra.QuickLogic;

/// <summary>Counts seconds, beginning when its input rises.</summary>
public sealed class TimerDevice : Device
{
    public enum TimerOutputBehaviour { PulseWhenTimeReached, OutputWhileRunning }

    public PlaybackBehaviour InputBehaviour;
    public TimerOutputBehaviour OutputBehaviour;
    public float Duration = 1;

    /// <summary>It begins anew by itself. What shows that it runs does so in its first run only.</summary>
    public bool Loop;

    [QlInput("In")] public QlFloat Input = new();
    [QlOutput("Out")] public QlFloat Output = new();

    bool isRunning;
    double startTime;

    protected override void UpdateLogicInternal()
    {
        if (Input.Value >= High) Activate();
        else if (InputBehaviour == PlaybackBehaviour.StopOnInputLoss) Deactivate();
    }

    /// <summary>One that runs goes on.</summary>
    public void Activate()
    {
        if (isRunning) return;
        isRunning = true;
        ResetTime();
        if (OutputBehaviour == TimerOutputBehaviour.OutputWhileRunning) Output.Value = 1;
    }

    public void Deactivate()
    {
        isRunning = false;
        Output.Value = 0;
    }

    public void ResetTime() => startTime = Clock.Time;

    protected override void Tick()
    {
        base.Tick();
        if (isRunning && Clock.Time > startTime + Duration) OnTimeReached();
    }

    void OnTimeReached()
    {
        if (OutputBehaviour == TimerOutputBehaviour.PulseWhenTimeReached) Output.Value = 1;
        Output.Value = 0;
        if (Loop) ResetTime();
        else Deactivate();
    }
}
