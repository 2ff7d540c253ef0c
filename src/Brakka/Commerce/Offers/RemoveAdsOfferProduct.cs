/*
 * Sells the removal of ads, which takes effect at once through BrakkaAdManager instead of coming
 * as an item.
 */
using Halcyra.Commerce;
using Runtime.Ui;

namespace Brakka.Commerce;

public sealed class RemoveAdsProductTemplate : OfferProductTemplate
{
    /// <summary>
    /// Hides the inherited Name; the product reads this one, as its Template has this type.
    /// </summary>
    public new string Name = "";
    public Sprite? Icon;
    public DialogMessage DialogMessage = new("Ads removed!", "All ads have been removed!");

    public override OfferProduct CreateProduct() => new RemoveAdsOfferProduct(this);
}

public sealed class RemoveAdsOfferProduct(RemoveAdsProductTemplate template) : OfferProductImplementation<RemoveAdsProductTemplate>(template)
{
    public override string Name => Template.Name;
    public override Sprite? Sprite => Template.Icon;
    public override bool GetIsValid() => true;
    public override int GetValue() => 0;

    /// <summary>The player is to be told.</summary>
    public static event Action? OnGiven;

    public override void GiveToPlayer()
    {
        BrakkaAdManager.AreAdsRemoved = true;
        // The setting only silences the notice: the ads are gone before it is asked.
        if (BrakkaOfferModule.ShowRemoveAdsProduct) OnGiven.InvokeEach();
    }
}
