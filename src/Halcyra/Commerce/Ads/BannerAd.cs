namespace Halcyra.Commerce;

/// <summary>A strip beside the game, which the network draws itself.</summary>
public abstract class BannerAd(AdPlacement placement)
{
    public virtual AdPlacement AdPlacement => placement;

    public abstract void Load();
    public abstract void Show(string placementValue);
    public abstract void Close();
}
