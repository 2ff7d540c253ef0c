using Brakka.Commerce;
using Brakka.Progression;
using Halcyra.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Not for those who paid for no ads, nor while a guide leads the player.</summary>
public sealed class BrakkaCrossPromoDisplay : CrossPromoDisplay
{
    public override bool CanShow() => base.CanShow() && !BrakkaAdManager.AreAdsRemoved && !TutorialManager.IsTutorialInProgress && PlumcrestManager.Service.OrNull()?.HasPromos == true;

    protected override void OnCreate()
    {
        base.OnCreate();
        BrakkaAdManager.OnAdsRemovedChanged += OnAdsRemovedChanged;
    }

    protected override void OnRemoved() => BrakkaAdManager.OnAdsRemovedChanged -= OnAdsRemovedChanged;

    void OnAdsRemovedChanged(bool areRemoved) => InvalidateVisibility();
}
