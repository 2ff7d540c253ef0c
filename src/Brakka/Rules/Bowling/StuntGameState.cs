namespace Brakka.Rules;

/// <summary>Somebody tries something alone: there is no ranking to see and no podium to stand on.</summary>
public abstract class StuntGameState : BrakkaGameState
{
    /// <summary>The display of a match has nothing to say here.</summary>
    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        if (BrakkaHudPart.Exists()) BrakkaHudPart.Object.IsActive = false;
    }

    protected override void LoadScoreboardHudPart() { }

    /// <summary>Each kind has a flow of its own.</summary>
    protected override void StartPostRoundFlow() { }
}
