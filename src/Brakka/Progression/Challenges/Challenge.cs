using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>
/// A small feat in a match. A kind is a class that says when it is done; each challenge is an asset of such a class. Matches
/// watch with copies, so that only what is paid for counts.
/// </summary>
public abstract class Challenge : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    int completionCount;

    /// <summary>Like "FIRST_BLOOD": other players know it by this one.</summary>
    [PermanentId] public new string Id = "";

    public new string Name = "New challenge";
    public string Description = "";
    public int XpReward;
    public Sprite? RibbonSprite;

    /// <summary>Raised with every new count.</summary>
    public event Action<Challenge>? OnCompleted;

    public int NumId { get => numId; set => numId = value; }

    /// <summary>Whom a match's copy watches.</summary>
    public BrakkaPlayerState Player { get; internal set; } = null!;

    /// <summary>How often the player has done it in his life.</summary>
    public int CompletionCount
    {
        get => completionCount;
        set
        {
            if (completionCount == value) return;
            completionCount = value;
            OnCompleted.InvokeEach(this);
        }
    }

    public bool HasBeenCompleted => CompletionCount > 0;

    /// <summary>It is decided at the whistle.</summary>
    public virtual bool IsForRoundEnd => false;

    /// <summary>Only one player of a round can do it.</summary>
    public virtual bool IsForOne => false;

    /// <summary>Whether it can be done in such a match.</summary>
    public abstract bool IsGameModeSupported(BrakkaGameState match);

    /// <summary>How often somebody who has wrecked and was wrecked so often can have done it in this round.</summary>
    public virtual int GetMostCompletions(int kills, int deaths) => 1;

    public void Complete() => CompletionCount++;

    /// <summary>Without telling anybody.</summary>
    internal void Restore(int count) => completionCount = count;

    /// <summary>A new round: what counts towards it begins anew.</summary>
    protected internal virtual void ResetTracking() { }

    /// <param name="instigator">Who gets the credit, if anybody.</param>
    protected internal virtual void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator) { }

    protected internal virtual void OnRoundEnded() { }
}
