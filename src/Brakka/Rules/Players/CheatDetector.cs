namespace Brakka.Rules;

/// <summary>What nobody can do in a minute by playing.</summary>
public sealed class AntiCheatThresholds
{
    public int MaxScorePerMinute = 1500, MaxKillsPerMinute = 15, MaxDeathsPerMinute = 15;
}

public enum CheatType { NegativeScore, NegativeDeaths, NegativeKills, MaxScoreOverflow, MaxKillsOverflow, MaxDeathsOverflow }

/// <summary>
/// Says whether counters can be true, by limits for the whole length of the round. Once it has found something, this peer
/// keeps nothing of the match.
/// </summary>
public sealed class CheatDetector(AntiCheatThresholds thresholds)
{
    public delegate void CheatDetectionHandler(CheatType type, bool isFirst);

    public event CheatDetectionHandler? OnDetected;

    public AntiCheatThresholds Thresholds => thresholds;
    public bool HasDetectedCheat { get; set; }

    /// <summary>Scores only grow, or start again at 0.</summary>
    public bool EvaluateScoreChange(int currentScore, int newScore)
    {
        if (newScore < 0 || newScore != 0 && newScore < currentScore) return Detect(CheatType.NegativeScore);
        if (IsBelowLimit(newScore, thresholds.MaxScorePerMinute, out float limit)) return true;
        if (App.IsDevelopment) Log.Info($"Score {newScore} exceeds the max score per round of {limit}.");
        return Detect(CheatType.MaxScoreOverflow);
    }

    public bool EvaluateKills(int newKills) => Evaluate(newKills, thresholds.MaxKillsPerMinute, CheatType.NegativeKills, CheatType.MaxKillsOverflow);

    public bool EvaluateDeaths(int newDeaths) => Evaluate(newDeaths, thresholds.MaxDeathsPerMinute, CheatType.NegativeDeaths, CheatType.MaxDeathsOverflow);

    /// <summary>False for a round without end, or without a match.</summary>
    public static bool TryGetRoundDuration(out float duration)
    {
        duration = BrakkaGameState.Instance.OrNull()?.RoundManager.RoundDuration ?? 0;
        return duration > 0.01f;
    }

    bool Evaluate(int count, int perMinute, CheatType negative, CheatType overflow) =>
        count < 0 ? Detect(negative) : IsBelowLimit(count, perMinute, out _) || Detect(overflow);

    static bool IsBelowLimit(int count, int perMinute, out float limit)
    {
        bool hasLimit = TryGetRoundDuration(out float duration);
        limit = duration / 60 * perMinute;
        return !hasLimit || count <= limit;
    }

    /// <returns>Always false, the answer to the question that led here.</returns>
    bool Detect(CheatType type)
    {
        bool isFirst = !HasDetectedCheat;
        HasDetectedCheat = true;
        OnDetected?.Invoke(type, isFirst);
        return false;
    }
}
