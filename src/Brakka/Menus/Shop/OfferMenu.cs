using Halcyra.Commerce;

namespace Brakka.Menus;

/// <summary>One offer: what is in it, and what it costs.</summary>
public sealed class OfferMenu : BrakkaMenu
{
    public Offer? Offer { get; set; }
}
