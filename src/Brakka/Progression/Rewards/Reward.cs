using Brakka.Menus;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>Something that a match has brought, to be shown on a card after it.</summary>
public abstract class Reward : DataAsset
{
    /// <summary>The card for it.</summary>
    public RewardPanel? PanelTemplate;

    public bool IsPaid { get; private set; }

    /// <summary>What the card counts up.</summary>
    public virtual int Xp => 0;
    public virtual IReadOnlyList<CurrencyAmount> CurrencyAmounts => [];

    /// <summary>In a few words, for what it is.</summary>
    public virtual string Reason => "";

    /// <summary>None: that of the card.</summary>
    public virtual Sprite? Picture => null;

    /// <summary>Once, however often it is asked for: whoever doesn't look at the cards keeps them until the next match.</summary>
    public void Extend()
    {
        if (IsPaid) return;
        IsPaid = true;
        Pay();
    }

    /// <summary>For a look at its card without a match.</summary>
    public abstract void ConfigureTestData();

    /// <summary>Gives what the player hasn't got yet.</summary>
    protected virtual void Pay() { }
}
