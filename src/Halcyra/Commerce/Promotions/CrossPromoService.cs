using System.Text.Json;
using Runtime.Drawing;

namespace Halcyra.Commerce;

/// <summary>Gets promotions of the maker's other games ready, one ahead. Only their pictures come from the web.</summary>
public sealed class CrossPromoService : Component
{
    const string SetName = "googleplay_cp";
    const long LargestFile = 4 << 20;
    const int LargestPicture = 2048;

    static readonly JsonSerializerOptions layout = new() { PropertyNameCaseInsensitive = true };

    CrossPromoItem? cached;

    /// <summary>The one that isn't promoted, since it runs.</summary>
    public string AppId = "";

    public bool IsLoading { get; private set; }
    public bool IsPromoReady => cached is not null;

    /// <summary>There is something to promote at all.</summary>
    public bool HasPromos => Items.Count > 0;

    List<CrossPromoItem> Items => field ??= Read(Assets.Find<TextAsset>(SetName).OrNull()?.Text ?? "");

    /// <summary>For tests and tools: others than those of the build.</summary>
    public void Use(string json)
    {
        Items.Clear();
        Items.AddRange(Read(json));
        cached = null;
    }

    /// <summary>None while none is ready; then it is asked for. The same one comes again until the next one is there.</summary>
    public CrossPromoItem? DisplayCachedPromo()
    {
        if (!IsLoading && HasPromos) StartRoutine(Prepare());
        if (cached is { } shown) Track("shown", shown);
        return cached;
    }

    public static void ClickPromo(CrossPromoItem item)
    {
        if (string.IsNullOrEmpty(item.ClickUrl)) return;
        Track("clicked", item);
        Web.Open(item.ClickUrl);
    }

    IEnumerator<Wait> Prepare()
    {
        IsLoading = true;
        RandomTools.TryGetRandomWeightedItem(Items, item => item.Instances, out var next);
        var pictures = new[] { next?.ImageUrl, next?.ImageEffectUrl, next?.ImageOverlayUrl }.Select(Fetch).ToArray();
        foreach (var picture in pictures) yield return Wait.For(picture);
        IsLoading = false;
        if (next is null || Array.TrueForAll(pictures, picture => !picture.Result.Exists())) yield break;
        (next.ImageTexture, next.ImageEffectTexture, next.ImageOverlayTexture) = (pictures[0].Result, pictures[1].Result, pictures[2].Result);
        cached = next;
    }

    /// <summary>A picture that doesn't come, or is no good, is left out.</summary>
    static async Task<Texture?> Fetch(string? url)
    {
        if (string.IsNullOrEmpty(url)) return null;
        try
        {
            if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https")) throw new NotSupportedException("no web address");
            byte[] png = await Web.Get(address, maxSize: LargestFile).Content.ConfigureAwait(false);
            return Texture.FromPng(png, LargestPicture);
        }
        catch (Exception exception)
        {
            HcDebug.Log(AdManager.Lc, $"A promotion goes without the picture {url}: {exception.Message}");
            return null;
        }
    }

    List<CrossPromoItem> Read(string json)
    {
        if (json == "") return [];
        try
        {
            var items = JsonSerializer.Deserialize<CrossPromoSet>(json, layout)?.Items ?? [];
            items.RemoveAll(item => item.PqAppid != "" && item.PqAppid == AppId);
            return items;
        }
        catch (JsonException exception)
        {
            HcDebug.LogError(AdManager.Lc, $"The promotions can't be read: {exception.Message}");
            return [];
        }
    }

    static void Track(string what, CrossPromoItem item) =>
        AnalyticsManager.TrackEvent($"crosspromo.{what}", new EventParameter("campaign", item.Campaign ?? ""), new EventParameter("creative", item.Creative ?? ""));
}

/// <summary>Carries the promotions through all scenes.</summary>
[Needs(typeof(CrossPromoService))]
public sealed class PlumcrestManager : Manager<PlumcrestManager>
{
    public static CrossPromoService? Service => Instance.OrNull()?.Get<CrossPromoService>();
}
