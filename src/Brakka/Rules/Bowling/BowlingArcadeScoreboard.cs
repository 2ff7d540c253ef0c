using System.Globalization;
using Brakka.Progression;

namespace Brakka.Rules;

public sealed class ArcadeScoreSettings
{
    public int ScorePerPin = 100;

    /// <summary>The part of a round's score that each further cleared round in a row adds, and how many of them count.</summary>
    public float StreakMultiplierAdd = 0.5f;
    public int MostStreaks = 5;

    /// <summary>Dollars for each point.</summary>
    public float ScoreToSoftCurrencyRatio = 0.05f;
}

/// <summary>What the player reads after a turn.</summary>
public sealed class TurnResultTextFormats
{
    public string SpareTextFormat = "Spare!", StrikeTextFormat = "Strike!", PinTextFormat = "1 pin!", PinsTextFormat = "{0} pins!";

    public string FormatPins(int count) => count == 1 ? PinTextFormat : Format(PinsTextFormat, count);

    public static string Format(string format, int number) => string.Format(CultureInfo.InvariantCulture, format, number);
}

/// <summary>Points for each pin, and more for whoever clears the lane again and again.</summary>
public sealed class BowlingArcadeScoreboard : BowlingScoreboard
{
    public ArcadeScoreSettings ScoreSettings = new();
    public TurnResultTextFormats TurnResultTextFormats = new();
    public StrikeChallenge? StrikeChallenge;
    public SpareChallenge? SpareChallenge;

    /// <summary>Rounds in a row that ended with a spare or a strike.</summary>
    public int PinClearStreak
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnPinClearStreakChanged.InvokeEach(value);
        }
    }

    /// <summary>Of the last round that was paid.</summary>
    public int LastSoftCurrencyEarnings { get; set; }

    public event Action<int>? OnPinClearStreakChanged;

    /// <summary>The number shown goes on, but the bonus has to stop somewhere.</summary>
    public float GetClearStreakMultiplier() => ScoreSettings.StreakMultiplierAdd * Math.Min(PinClearStreak, ScoreSettings.MostStreaks);

    public override int GetSpecialScore(BowlingSpecialResult result) => result switch
    {
        BowlingSpecialResult.Strike => StrikeChallenge.OrNull()?.XpReward ?? 0,
        BowlingSpecialResult.Spare => SpareChallenge.OrNull()?.XpReward ?? 0,
        _ => 0,
    };

    public override string FormatTurnResult(BowlingTurn turn) => turn.SpecialResult switch
    {
        BowlingSpecialResult.Strike => TurnResultTextFormats.Format(TurnResultTextFormats.StrikeTextFormat, GetSpecialScore(turn.SpecialResult)),
        BowlingSpecialResult.Spare => TurnResultTextFormats.Format(TurnResultTextFormats.SpareTextFormat, GetSpecialScore(turn.SpecialResult)),
        _ => TurnResultTextFormats.FormatPins(turn.FallenPins),
    };
}
