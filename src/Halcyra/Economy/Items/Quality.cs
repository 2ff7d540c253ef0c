namespace Halcyra.Economy;

/// <summary>How good an item is, from poor to legendary. Its file is named as players read it.</summary>
[NameInFiles("ItemQuality")]
public sealed class Quality : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    /// <summary>Stands beside the colour, for those who can't tell that.</summary>
    public string Letter = "";
    public Color Color = Color.White;

    /// <summary>Shines above such an item where it lies in the world.</summary>
    public SceneObject? ItemHighlight;

    /// <summary>Without it no level has this quality.</summary>
    public bool UseScoring = true;

    /// <summary>The lowest level that has it, 0 to 1.</summary>
    public float ScoringThreshold = 0.5f;

    public int NumId { get => numId; set => numId = value; }

    /// <summary>From its own threshold to the next one.</summary>
    public (float Min, float Max) ScoreRange { get; internal set; }
}
