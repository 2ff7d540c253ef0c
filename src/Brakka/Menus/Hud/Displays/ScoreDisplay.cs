/*
 * Compares the local player's score with the last one seen each tick and turns the difference into
 * a number beside the score. That number collects further gains until none has come for
 * AddShowDuration, then flies to the score and fades. Its amount joins targetScore on arrival, and
 * CountUp then runs the shown score up to it. So the label lags behind the real score on purpose.
 */
using System.Numerics;
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The player's score. What he gains is collected beside it for a moment, and then flies into it.</summary>
[FindsParts]
public sealed class ScoreDisplay : Component
{
    /// <summary>One of the numbers beside the score.</summary>
    sealed class ScoreAddition(Label text, CanvasGroup group)
    {
        public Label Text => text;
        public CanvasGroup Group => group;
        public int Score;
        /// <summary>
        /// A negative HideTime means that it still collects; from then on it is the moment the
        /// flight began.
        /// </summary>
        public double LastAddTime, HideTime = -1;
        public Vector3 HideStartPosition;
    }

    const float PulseTime = 0.15f;

    public Label ScoreText = null!, ScoreAddTextTemplate = null!;
    public Transform ScoreAdditionRoot = null!;

    /// <summary>Seconds that the score takes to count up, that a gain waits for more, and that it flies.</summary>
    public float AddDuration = 0.5f, AddShowDuration = 0.7f, AdditionTextHideDuration = 0.2f;

    public float PulsateScale = 1.3f;

    readonly List<ScoreAddition> scoreAdditions = [];
    /// <summary>
    /// known is the player's score at the last tick, score the value that counting starts from, and
    /// targetScore the sum of what has arrived.
    /// </summary>
    int known, score, targetScore;
    double lastScoreAdditionTime = -1;

    protected override void OnCreate()
    {
        ScoreAddTextTemplate.Object.IsActive = false;
        ScoreText.Text = NumberText.Of(0);
    }

    protected override void Tick()
    {
        int now = (BrakkaGameState.Instance.OrNull()?.LocalPlayer).OrNull()?.Score ?? 0;
        if (now != known) AddScore(now - known);
        known = now;
        // The index steps back after a removal so that the next addition is not skipped.
        for (int i = 0; i < scoreAdditions.Count; i++)
            if (Follow(scoreAdditions[i])) scoreAdditions.RemoveAt(i--);
        CountUp();
    }

    public void AddScore(int amount)
    {
        // New ones go to the end, so just the last can still be collecting. Gains of 100 and 50 in
        // quick succession read +150; once it flies, the next gain starts a new one.
        if (scoreAdditions.LastOrDefault() is not { HideTime: < 0 } addition) scoreAdditions.Add(addition = CreateAddition());
        addition.Score += amount;
        addition.LastAddTime = Clock.Time;
        addition.Text.Text = NumberText.OfGain(addition.Score);
        Pulsate(addition.Text);
    }

    ScoreAddition CreateAddition()
    {
        var text = SceneObject.Instantiate(ScoreAddTextTemplate, ScoreAdditionRoot);
        text.Object.IsActive = true;
        return new(text, text.Object.GetOrAdd<CanvasGroup>());
    }

    /// <summary>True once it has arrived.</summary>
    bool Follow(ScoreAddition addition)
    {
        var place = addition.Text.Transform;
        if (addition.HideTime < 0)
        {
            if (Clock.Time - addition.LastAddTime < AddShowDuration) return false;
            (addition.HideTime, addition.HideStartPosition) = (Clock.Time, place.Position);
        }
        // The flight starts where the number stood, and its target is read anew each tick in case
        // the score label moves.
        float t = Math.Clamp((float)(Clock.Time - addition.HideTime) / AdditionTextHideDuration, 0, 1);
        place.Position = Vector3.Lerp(addition.HideStartPosition, ScoreText.Transform.Position, t);
        addition.Group.Alpha = 1 - t;
        if (t < 1) return false;
        addition.Text.Object.Destroy();
        targetScore += addition.Score;
        lastScoreAdditionTime = Clock.Time;
        Pulsate(ScoreText);
        return true;
    }

    void CountUp()
    {
        // Negative while there is nothing to count.
        if (lastScoreAdditionTime < 0) return;
        float t = Math.Clamp((float)(Clock.Time - lastScoreAdditionTime) / AddDuration, 0, 1);
        // From 100 to 300 it reads 200 at half of AddDuration. score itself moves up when the
        // count is complete.
        ScoreText.Text = NumberText.Of((int)MathF.Round(Maths.Lerp(score, targetScore, t)));
        if (t >= 1) (score, lastScoreAdditionTime) = (targetScore, -1);
    }

    void Pulsate(Label text) => Popping.Pulsate(text.Object, PulseTime, PulsateScale);
}
