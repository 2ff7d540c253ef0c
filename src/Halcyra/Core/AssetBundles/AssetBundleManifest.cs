using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Halcyra.Core;

/// <summary>The list of the bundles that belong to a version of the game: an XML text on a server.</summary>
static class AssetBundleManifest
{
    /// <exception cref="System.Xml.XmlException">The text is no XML.</exception>
    /// <exception cref="InvalidDataException">The text is no manifest.</exception>
    public static List<AssetBundleMetadata> Parse(string text, Uri manifest)
    {
        var root = XmlText.Parse(text);
        if (root.Element("meta") is null) throw new InvalidDataException("the meta node could not be found");
        var bundles = root.Element("bundles") ?? throw new InvalidDataException("the bundles node could not be found");
        return [.. bundles.Elements().Select(bundle => ReadBundle(bundle, manifest))];
    }

    static AssetBundleMetadata ReadBundle(XElement bundle, Uri manifest) => new()
    {
        Id = bundle.Attribute("id")?.Value ?? "",
        Name = bundle.Attribute("name")?.Value ?? "",
        UseCaching = bundle.Attribute("use-caching")?.Value is null or "true",
        Version = NumberIn<uint>(bundle.Attribute("version")?.Value) ?? 0,
        Uri = UriIn(bundle.Element("uri")?.Value, manifest),
        Crc = NumberIn<uint>(bundle.Element("crc")?.Value),
        SizeBytes = NumberIn<long>(bundle.Element("size")?.Value) ?? 0,
    };

    /// <summary>An address may be given as seen from the manifest.</summary>
    static Uri? UriIn(string? text, Uri manifest) =>
        text is not null && Uri.TryCreate(manifest, AssetBundleManager.FormatDownloadUri(text), out var uri) ? uri : null;

    static T? NumberIn<T>(string? text) where T : struct, INumber<T> =>
        T.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
}
