/*
 * Counts a number up or down in two stages. SetNumber gathers the change in BufferNumber, and Tick
 * takes the buffer from Expanding through Expanded to Collapsing. At the end of the collapse the
 * change is added to Number, and DisplayNumber runs after it. That count has its own flag and
 * clock, so a new change can already gather while the last one is still being counted.
 */
using System.Globalization;
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

public sealed class PulsateSettings
{
    public bool Pulsate = true;
    public float Duration = 0.2f, Scale = 1.5f;
}

/// <summary>How the change comes, waits and goes into the number.</summary>
public sealed class BufferAnimationSettings
{
    public Vector3 CollapsePosition, ExpandPosition;

    /// <summary>Seconds that it waits after the last change, and for its way into the number.</summary>
    public float HoldDuration = 1, CollapseDuration = 0.25f;
    public Curve MovementCurve = Curve.EaseInOut(0, 0, 1, 1);
    public PulsateSettings NumberChangePulsateSettings = new(), ExpandPulsateSettings = new();
}

/// <summary>A score or an amount. What is added gathers beside it for a moment, and is then counted in.</summary>
[FindsParts]
public class BufferedNumberText : Component
{
    enum BufferState { Idle, Expanding, Expanded, Collapsing }

    public Label NumberText = null!, BufferNumberText = null!;
    public Rect NumberRoot = null!, BufferRoot = null!;
    public CanvasGroup BufferCanvasGroup = null!;

    /// <summary>{0} is the number; in the other {0} is the sign and {1} the size of the change.</summary>
    public string NumberTextFormat = "{0:N0}", BufferTextFormat = "{0}{1:N0}";
    public TimeSpace TimeSpace;

    /// <summary>Seconds to count a thousand.</summary>
    public float BufferFlushDurationPerThousand = 0.5f;
    public PulsateSettings FlushPulsateSettings = new();
    public BufferAnimationSettings BufferAnimationSettings = new();

    BufferState state;
    double stateStart, flushStart;
    /// <summary>
    /// Starts at -1 so that the 0 set in OnCreate differs from it and gets written to the label.
    /// </summary>
    int flushStartNumber, displayNumber = -1;
    bool isFlushing;
    Routine? bufferPulse, numberPulse;

    public event Action? OnBufferChanged, OnBufferCollapseStarted, OnBufferCollapseEnded, OnBufferFlushStarted, OnBufferFlushEnded;

    /// <summary>What is shown, or being counted to.</summary>
    public int Number { get; private set; }

    /// <summary>The change that isn't counted in yet.</summary>
    public int BufferNumber { get; private set; }

    public int DisplayNumber
    {
        get => displayNumber;
        private set
        {
            if (value == displayNumber) return;
            displayNumber = value;
            NumberText.Text = string.Format(CultureInfo.CurrentCulture, NumberTextFormat, value);
        }
    }

    double Now => TimeTools.GetTime(TimeSpace);
    BufferAnimationSettings Motion => BufferAnimationSettings;

    /// <summary>
    /// The target is the final total, not an amount to add. With Number 100, a call with 150
    /// gathers +50, and a later one with 170 makes it +70. While expanding or collapsing only the
    /// text and amount change; while expanded the hold time begins anew.
    /// </summary>
    public void SetNumber(int target)
    {
        if (target == Number + BufferNumber) return;
        BufferNumber = target - Number;
        // Widened to long because Math.Abs throws for the smallest int.
        BufferNumberText.Text = string.Format(CultureInfo.CurrentCulture, BufferTextFormat, BufferNumber < 0 ? '-' : '+', Math.Abs((long)BufferNumber));
        if (state == BufferState.Idle) ChangeState(BufferState.Expanding);
        else if (state == BufferState.Expanded)
        {
            stateStart = Now;
            Pulse(Motion.NumberChangePulsateSettings, BufferRoot, ref bufferPulse);
        }
        OnBufferChanged.InvokeEach();
    }

    /// <summary>At once, without showing the change. What is already gathered still comes.</summary>
    public void SetNumberDirect(int value)
    {
        Number = value;
        if (!isFlushing) DisplayNumber = value;
    }

    protected override void OnCreate()
    {
        DisplayNumber = 0;
        SetBufferExpandT(0);
    }

    protected override void Tick()
    {
        switch (state)
        {
            case BufferState.Expanding: Expand(Progress(stateStart, Motion.ExpandPulsateSettings.Duration)); break;
            case BufferState.Expanded when Now >= stateStart + Motion.HoldDuration: ChangeState(BufferState.Collapsing); break;
            case BufferState.Collapsing: Collapse(Progress(stateStart, Motion.CollapseDuration)); break;
        }
        // Outside the switch, since counting goes on in whatever state the buffer is.
        if (isFlushing) Count();
    }

    void ChangeState(BufferState next)
    {
        (state, stateStart) = (next, Now);
        // The change stands at its full distance from the start and only fades in; it travels only
        // when collapsing.
        if (next == BufferState.Expanding) SetBufferExpandT(1, alpha: 0);
        if (next == BufferState.Collapsing) OnBufferCollapseStarted.InvokeEach();
    }

    /// <summary>
    /// The pulse's Duration also times the fade, even with Pulsate off. Progress gives exactly 1 at
    /// the end, so the comparison below is reached.
    /// </summary>
    void Expand(float share)
    {
        BufferCanvasGroup.Alpha = share;
        var pulse = Motion.ExpandPulsateSettings;
        if (pulse.Pulsate) BufferRoot.Transform.LocalScale = new(Maths.Lerp(1, pulse.Scale, CurveTools.GetCurveValue(CurveType.RiseFall, share)));
        if (share == 1) ChangeState(BufferState.Expanded);
    }

    void Collapse(float share)
    {
        SetBufferExpandT(1 - share);
        if (share < 1) return;
        // Idle comes before the flush and its events, so that a listener that calls SetNumber
        // starts a new expansion.
        state = BufferState.Idle;
        StartBufferFlush();
        OnBufferCollapseEnded.InvokeEach();
    }

    void SetBufferExpandT(float share) => SetBufferExpandT(share, share);

    void SetBufferExpandT(float share, float alpha)
    {
        // Clamped, as a curve that overshoots would carry the change beyond its two positions.
        BufferRoot.Transform.LocalPosition = Vector3.Lerp(Motion.CollapsePosition, Motion.ExpandPosition, Math.Clamp(Motion.MovementCurve[share], 0, 1));
        BufferCanvasGroup.Alpha = alpha;
    }

    void StartBufferFlush()
    {
        // Ends a count that is still running by jumping to its goal. The start must be stored
        // before the buffer is added: from 100 with +50, the count runs from 100 to 150.
        DisplayNumber = Number;
        (flushStartNumber, flushStart, isFlushing) = (Number, Now, true);
        Number += BufferNumber;
        BufferNumber = 0;
        OnBufferFlushStarted.InvokeEach();
    }

    void Count()
    {
        // Measured anew each frame, so a Number set meanwhile is still reached. A way of 500 lasts
        // 0.25 seconds at the default 0.5 per thousand; halfway, starting from 100, it shows 350.
        // The long keeps the difference of two distant ints from overflowing.
        long way = (long)Number - flushStartNumber;
        float share = Progress(flushStart, Math.Abs(way) / 1000f * BufferFlushDurationPerThousand);
        DisplayNumber = (int)(flushStartNumber + (long)Math.Round(way * (double)share));
        if (share < 1) return;
        isFlushing = false;
        Pulse(FlushPulsateSettings, NumberRoot, ref numberPulse);
        OnBufferFlushEnded.InvokeEach();
    }

    /// <summary>
    /// No duration means finished at once, which also avoids dividing by zero.
    /// </summary>
    float Progress(double start, float duration) => duration > 0 ? Math.Clamp((float)(Now - start) / duration, 0, 1) : 1;

    void Pulse(PulsateSettings settings, Rect pulsed, ref Routine? slot)
    {
        if (settings.Pulsate)
            RoutineTools.StartRoutine(UiEffects.Pulsate(settings.Duration, 1, new(settings.Scale), scale => pulsed.Transform.LocalScale = scale), this, ref slot);
    }
}
