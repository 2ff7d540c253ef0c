/*
 * Draws one stat as two bars and two numbers that glide towards their targets. SetRating stores
 * the targets, and Tick moves the drawn values by a share of the way until both have arrived. Step
 * fills the bars from the drawn values and WriteNumbers turns the same values into figures, so
 * bars and numbers move together. The figures depend on the car, which is read from the
 * CarStatsDisplay that owns the bar.
 */
using System.Globalization;
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>One stat: a bar and its number, and behind them what would be gained or lost. Both glide to where they are going.</summary>
public sealed class CarStatBar : ObjectDisplayPanel<CarStat, CarStatBar, CarStatsDisplay>
{
    /// <summary>A smaller change isn't drawn.</summary>
    const float RatingDeadzone = 0.0001f;

    public Label StatNameText = null!, RatingText = null!, RatingDeviationText = null!;

    /// <summary>The second one lies behind the first.</summary>
    public Image RatingBar = null!, RatingBarBackground = null!;

    public bool UseLerping = true;
    public float RatingLerpSpeed = 8;
    public Color PositiveDeviationColor = new(0, 1, 0), NegativeDeviationColor = new(1, 0, 0);

    /// <summary>
    /// What is drawn now; Rating and RatingDeviation are the targets.
    /// </summary>
    float rating, deviation;
    bool isMoving;

    /// <summary>Where the bar and the change of it are on their way to.</summary>
    public float Rating { get; private set; }
    public float RatingDeviation { get; private set; }

    public void SetRating(float level, float change)
    {
        (Rating, RatingDeviation, isMoving) = (level, change, true);
        // Without gliding it is drawn at once, not in the next tick.
        if (!UseLerping) Step(1);
    }

    protected override void UpdateUi()
    {
        StatNameText.Text = Item.OrNull()?.DisplayName ?? "";
        (rating, deviation) = (0, 0);
        // Starts again from zero, so that a bar which gets another stat doesn't glide on from the
        // old one.
        SetRating(0, 0);
    }

    protected override void Tick()
    {
        // At a speed of 8, a frame of 0.016 s covers 0.128 of what is missing. One of 0.2 s would
        // give 1.6, and the cap keeps it from shooting past the target.
        if (isMoving) Step(UseLerping ? Math.Min(Clock.UnscaledDelta * RatingLerpSpeed, 1) : 1);
    }

    void Step(float share)
    {
        (rating, deviation) = (Approach(rating, Rating, share), Approach(deviation, RatingDeviation, share));
        // Comparing floats exactly works here, because Approach returns the target itself once it
        // is near.
        isMoving = rating != Rating || deviation != RatingDeviation;
        bool isGain = deviation >= 0;
        // The longer bar lies behind and its end shows the change. From 0.6, a gain of 0.2 draws
        // 0.6 in front of 0.8; a loss of 0.2 draws 0.4 in front of 0.6.
        RatingBar.FillAmount = isGain ? rating : rating + deviation;
        RatingBarBackground.FillAmount = isGain ? rating + deviation : rating;
        RatingBarBackground.Color = RatingDeviationText.Color = isGain ? PositiveDeviationColor : NegativeDeviationColor;
        WriteNumbers();
    }

    void WriteNumbers()
    {
        if (Item.OrNull() is not { } stat || Display.OrNull() is not { } display) return;
        int change = display.CarDetails.GetDisplayRating(stat, deviation);
        RatingText.Text = display.CarDetails.GetDisplayRating(stat, rating).ToString("N0", CultureInfo.InvariantCulture);
        // A change that rounds to 0 shows nothing; 1500 becomes +1,500.
        RatingDeviationText.Text = change == 0 ? "" : change.ToString("+#,0;−#,0", CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Interpolation by a share alone gets closer and closer without a clear end, so the last bit
    /// is skipped and the movement can stop.
    /// </summary>
    static float Approach(float value, float target, float share)
    {
        float next = Maths.Lerp(value, target, share);
        return MathF.Abs(next - target) < RatingDeadzone ? target : next;
    }
}
