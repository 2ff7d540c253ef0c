/*
 * Runs a small state machine over two values, SlideT for the group and ExpandT for the gaps
 * between buttons. Opening goes from SlideOpenState to ExpandOpenState to IdleState, closing from
 * ExpandCloseState to SlideCloseState to IdleState. Each state moves its value a step per tick and
 * hands over when it reaches the end. Since the values live in the menu and not in the states, a
 * change of direction halfway carries on from where things are.
 */
using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Small buttons that hide until they are wanted: the group slides in and then fans out. A press on one of them closes it
/// again. Other buttons call <see cref="Toggle"/>.
/// </summary>
public sealed class ExpandableMenu : Component
{
    readonly record struct ExpandableMenuChild(Rect RectTransform, CanvasGroup CanvasGroup, Button Button);

    /// <summary>The way from one end to the other slows down; otherwise it is even.</summary>
    public bool UseSmoothing = true;

    public Vector2 SlideDirection = new(1, 0), ExpandDirection = new(0, -1), Spacing = new(0, 125);
    public float SlideDistance = 500, SlideSpeed = 20, ExpandSpeed = 15;

    readonly List<ExpandableMenuChild> children = [];
    StateMachine<ExpandableMenu, State> stateMachine = null!;
    Vector2 startPosition;

    /// <summary>0 to 1: how far the group has slid in, and how far its buttons are apart.</summary>
    public float SlideT { get; private set; }
    public float ExpandT { get; private set; }

    public void Toggle()
    {
        // During the first slide ExpandT is still 0, so a press then expands and does not close.
        if (ExpandT > 0) Close();
        else Expand();
    }

    public void Expand() => SetState(new SlideOpenState());
    public void Close() => SetState(new ExpandCloseState());

    internal void SetState(State state) => stateMachine.ChangeState(state);

    internal void SetSlideT(float t)
    {
        SlideT = Math.Clamp(t, 0, 1);
        Transform.LocalPosition = new(startPosition + SlideDirection * SlideDistance * SlideT, 0);
        // The first button comes in with the group; the others stay invisible until they fan out.
        if (children.Count > 0) children[0].CanvasGroup.Alpha = SlideT;
    }

    internal void SetExpandT(float t)
    {
        ExpandT = Math.Clamp(t, 0, 1);
        // The first button is the anchor and keeps its place. With the default spacing, button 2
        // ends at 0, -250 when ExpandT is 1.
        for (int i = 1; i < children.Count; i++)
        {
            children[i].RectTransform.Transform.LocalPosition = new(ExpandDirection * Spacing * ExpandT * i, 0);
            children[i].CanvasGroup.Alpha = ExpandT;
        }
    }

    internal void SetButtonsEnabled(bool areEnabled)
    {
        foreach (var child in children) child.Button.IsEnabled = child.CanvasGroup.BlocksHits = areEnabled;
    }

    protected override void OnCreate()
    {
        foreach (var child in Transform.Children)
        {
            // Children without both a Rect and a Button are left out and take up no step in the
            // fan.
            if (child.Object.Get<Rect>().OrNull() is not { } rect || child.Object.Get<Button>().OrNull() is not { } button) continue;
            children.Add(new(rect, child.Object.GetOrAdd<CanvasGroup>(), button));
            button.OnClick.Add(_ => Close());
        }
        // Has to be read before SetSlideT, which moves the group relative to it.
        startPosition = new(Transform.LocalPosition.X, Transform.LocalPosition.Y);
        stateMachine = new(this);
        SetSlideT(0);
        SetExpandT(0);
        SetButtonsEnabled(false);
    }

    protected override void Tick() => stateMachine.Update();

    internal abstract class State : State<ExpandableMenu, State>
    {
        const float Deadzone = 0.01f;

        /// <summary>The next value on the way from 0 to 1, or back.</summary>
        protected float AdvanceT(float startT, float endT, float currentT, float speed)
        {
            // Progress counts from startT to endT in either direction: closing from 1 to 0 with
            // the value at 0.3 gives 0.7.
            float progress = Maths.InverseLerp(startT, endT, currentT), step = Clock.Delta * speed;
            // Smoothed, a step is a share of what remains. Even, it is a quarter of the speed, so
            // a speed of 20 takes 0.2 s for the whole way.
            progress = Owner.UseSmoothing ? Maths.Lerp(progress, 1, step) : Math.Min(progress + step / 4, 1);
            float value = Maths.Lerp(startT, endT, progress);
            // Snaps to the end when close, because the smoothed way keeps shrinking its steps and
            // the states wait for exactly 0 or 1.
            return Math.Abs(endT - value) <= Deadzone ? endT : value;
        }
    }

    sealed class SlideOpenState : State
    {
        public override void Update()
        {
            Owner.SetSlideT(AdvanceT(0, 1, Owner.SlideT, Owner.SlideSpeed));
            if (Owner.SlideT >= 1) Owner.SetState(new ExpandOpenState());
        }
    }

    sealed class ExpandOpenState : State
    {
        /// <summary>
        /// Buttons can be pressed as soon as they begin to fan out.
        /// </summary>
        public override void Enter() => Owner.SetButtonsEnabled(true);

        public override void Update()
        {
            Owner.SetExpandT(AdvanceT(0, 1, Owner.ExpandT, Owner.ExpandSpeed));
            if (Owner.ExpandT >= 1) Owner.SetState(new IdleState());
        }
    }

    sealed class ExpandCloseState : State
    {
        /// <summary>
        /// Switched off first, so that a closing menu takes no more presses.
        /// </summary>
        public override void Enter() => Owner.SetButtonsEnabled(false);

        public override void Update()
        {
            // If the buttons are already together this arrives at once, so Close also works during
            // the slide in.
            Owner.SetExpandT(AdvanceT(1, 0, Owner.ExpandT, Owner.ExpandSpeed));
            if (Owner.ExpandT <= 0) Owner.SetState(new SlideCloseState());
        }
    }

    sealed class SlideCloseState : State
    {
        public override void Update()
        {
            Owner.SetSlideT(AdvanceT(1, 0, Owner.SlideT, Owner.SlideSpeed));
            if (Owner.SlideT <= 0) Owner.SetState(new IdleState());
        }
    }

    /// <summary>
    /// Does nothing until SetState is called again.
    /// </summary>
    sealed class IdleState : State;
}
