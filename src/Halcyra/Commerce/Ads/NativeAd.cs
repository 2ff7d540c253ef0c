namespace Halcyra.Commerce;

/// <summary>An ad in parts, which the game lays out itself; each part has an id.</summary>
public abstract class NativeAd(AdPlacement placement, AdProvider provider)
{
    public AdPlacement Placement => placement;
    public AdProvider Provider => provider;

    public abstract Runtime.Drawing.Texture? GetImage(string id);
    public abstract string GetText(string id);
    public abstract void RecordImpression();
    public abstract void ProcessClick(string id);
}
