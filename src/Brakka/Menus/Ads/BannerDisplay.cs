/*
 * Keeps one strip on the screen for each house banner that is showing. A static handler hears of
 * each change, removes the banner's old strip and, if it still shows, opens a new one under the
 * persistent UI root. The close button only tells the banner, and the strip goes when the banner
 * reports the change.
 */
using System.Numerics;
using Brakka.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A poster as a strip at the edge of the screen, over menus and match.</summary>
[FindsParts]
[InitialisedAtStart]
public sealed class BannerDisplay : Component
{
    /// <summary>Canvas units for each of those in which networks measure banners.</summary>
    const float Scale = 2.4f;

    public Shape Ground = null!;
    public Image Sign = null!;
    public Label Words = null!;
    public HcButton CloseButton = null!;

    static readonly Dictionary<HouseBanner, BannerDisplay> shown = [];

    static BannerDisplay() => HouseBanner.OnChanged += banner =>
    {
        // The strip may already have been destroyed elsewhere, so it is checked first.
        if (shown.Remove(banner, out var former) && former.Exists()) former.Object.Destroy();
        if (banner.IsShowing && !App.IsHeadless) shown[banner] = Open(banner);
    };

    static BannerDisplay Open(HouseBanner banner)
    {
        var made = SceneObject.Instantiate(ResourcesManager.Load<BannerDisplay>("UI/Banner")!, UiManager.Instance.PersistentUiRoot.Root.Transform);
        made.Show(banner);
        return made;
    }

    void Show(HouseBanner banner)
    {
        var poster = banner.Poster!;
        (Ground.Color, Ground.Shade, Words.Color) = (poster.Ground, poster.Shade, poster.Ink);
        Words.Text = $"{poster.Company}. {poster.Line}";
        // A poster without a sign shows its photo instead.
        Sign.Sprite = poster.Sign.OrNull() ?? poster.Photo;
        CloseButton.OnClick.Add(_ => banner.Close());
        Place(Get<Rect>()!, banner);
    }

    static void Place(Rect rect, HouseBanner banner)
    {
        string side = banner.Position.ToString();
        var size = new Vector2(banner.Size.Width, banner.Size.Height) * Scale;
        // The position's name gives the anchor: BottomLeft is (0, 0), and a name without a side is
        // centred. The same point serves as pivot, which keeps the strip inside the edge. A 320 by
        // 50 banner at the bottom centre becomes 768 by 120, with offsets from (-384, 0) to (384,
        // 120).
        var at = new Vector2(side.EndsWith("Left") ? 0 : side.EndsWith("Right") ? 1 : 0.5f, side.StartsWith("Bottom") ? 0 : side.StartsWith("Top") ? 1 : 0.5f);
        (rect.AnchorMin, rect.AnchorMax) = (at, at);
        (rect.OffsetMin, rect.OffsetMax) = (-size * at, size * (Vector2.One - at));
    }
}
