/*
 * Turns manifest text into an AssetBundleManifest. TryParse has Read check the two required nodes,
 * and Read has ReadBundle and ReadLocation make a record for each bundle. Missing required nodes
 * fail the whole manifest, while a missing or odd value inside a bundle only falls back to its
 * default.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Halcyra.Core;

/// <summary>Reads manifests, which are XML. What is missing or no number keeps its default.</summary>
public static class AssetBundleManifestParser
{
    /// <param name="manifestUri">Where the text came from: addresses in it may be given as seen from there.</param>
    public static bool TryParse(string xmlText, Uri manifestUri, [NotNullWhen(true)] out AssetBundleManifest? manifest, out string errorMessage)
    {
        (manifest, errorMessage) = (null, "");
        // Decoding UTF-8 bytes keeps a byte order mark as the first character, which XML text may
        // not start with once decoded, so it is cut off.
        try { manifest = Read(SafeXml.Parse(xmlText.TrimStart('\uFEFF')), manifestUri); }
        catch (Exception exception) when (exception is XmlException or InvalidDataException)
        {
            errorMessage = $"Unexpected {exception.GetType().Name} whilst parsing manifest ({exception.Message})";
        }
        return manifest is not null;
    }

    static AssetBundleManifest Read(XElement root, Uri manifestUri)
    {
        var meta = root.Element("meta") ?? throw new InvalidDataException("the meta node could not be found");
        // A bundles node must exist but may be empty, which gives a valid manifest without
        // bundles.
        var bundles = root.Element("bundles") ?? throw new InvalidDataException("the bundles node could not be found");
        int.TryParse(meta.Element("matchmaking-domain")?.Value, CultureInfo.InvariantCulture, out int domain);
        // Each child element counts as a bundle, whatever its tag, and the order is kept.
        return new(domain, new() { Bundles = [.. bundles.Elements().Select(bundle => ReadBundle(bundle, manifestUri))] });
    }

    static AssetBundleMetadata ReadBundle(XElement bundle, Uri manifestUri)
    {
        var made = new AssetBundleMetadata { Locations = [ReadLocation(bundle, manifestUri)] };
        // Without an id the default stays, so two such bundles count as equal.
        made.Id = bundle.Attribute("id")?.Value ?? made.Id;
        made.Name = bundle.Attribute("name")?.Value ?? made.Name;
        return made;
    }

    /// <summary>
    /// Relative addresses are joined to the manifest's: "win/a.bundle" beside "v1/list.xml" becomes
    /// "v1/win/a.bundle". ToString keeps {0} and {1} readable for FormatDownloadUri, where
    /// AbsoluteUri would escape the braces. A missing use-caching means true, but "True" or "1"
    /// means false.
    /// </summary>
    static AssetBundleLocation ReadLocation(XElement bundle, Uri manifestUri) => new()
    {
        Platform = AssetBundleManager.AssetBundlePlatform,
        UriFormat = Uri.TryCreate(manifestUri, bundle.Element("uri")?.Value, out var uri) ? uri.ToString() : "",
        Crc = NumberIn<uint>(bundle.Element("crc")?.Value),
        UseCaching = bundle.Attribute("use-caching")?.Value is null or "true",
        Version = NumberIn<uint>(bundle.Attribute("version")?.Value),
        SizeBytes = NumberIn<long>(bundle.Element("size")?.Value),
    };

    /// <summary>
    /// Takes digits only, after trimming: " 42 " gives 42, while "-1", "1,000" and, for uint,
    /// 4294967296 give 0.
    /// </summary>
    static T NumberIn<T>(string? text) where T : struct, INumber<T> =>
        T.TryParse(text?.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : default;
}
