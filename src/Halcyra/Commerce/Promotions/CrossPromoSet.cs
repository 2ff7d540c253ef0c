using Runtime.Drawing;

namespace Halcyra.Commerce;

/// <summary>The promotions that a build brings along: the text "googleplay_cp", written as JSON.</summary>
public sealed class CrossPromoSet
{
    public string Appid { get; set; } = "";
    public string Refresh { get; set; } = "";
    public string Order { get; set; } = "";
    public List<CrossPromoItem> Items { get; set; } = [];
}

/// <summary>Another game of the maker: up to three pictures on top of each other, and where a click leads.</summary>
public sealed class CrossPromoItem
{
    public string PqAppid { get; set; } = "";
    public string StoreAppId { get; set; } = "";
    public string? ImageUrl { get; set; }
    public string? ImageEffectUrl { get; set; }
    public string? ImageOverlayUrl { get; set; }
    public string? ClickUrl { get; set; }
    public string? Creative { get; set; }
    public string? Campaign { get; set; }
    public bool AdLabel { get; set; } = true;

    /// <summary>It comes so many times as often as one with 1.</summary>
    public int Instances { get; set; } = 1;

    /// <summary>Seconds on the screen.</summary>
    public int Duration { get; set; } = 60;

    internal Texture? ImageTexture, ImageEffectTexture, ImageOverlayTexture;
}
