using Halcyra.Commerce;

namespace Halcyra.Menus;

/// <summary>A place for promotions among those for ads.</summary>
public sealed class CrossPromoAdPlacement : AdPlacement
{
    public override bool CanShow() => true;
}

/// <summary>A promotion that the player may follow or close.</summary>
public sealed class CrossPromoAdPanel : ChoiceAdPanel
{
    public CrossPromoUi CrossPromoUi = null!;

    public override bool CanShowAdPlacement(AdPlacement placement) => placement is CrossPromoAdPlacement;

    protected override bool ShowAdInternal(AdPlacement placement) => true;

    /// <summary>Whoever follows it comes back to the same panel.</summary>
    protected override void OnChoiceMade(bool accepted)
    {
        if (accepted) CrossPromoUi.OnClick();
        else Close(new(false));
    }
}
