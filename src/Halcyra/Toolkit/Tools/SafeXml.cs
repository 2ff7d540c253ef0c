using System.Xml;
using System.Xml.Linq;

namespace Halcyra.Toolkit;

/// <summary>Reads XML that isn't an asset: settings, string tables, manifests.</summary>
static class SafeXml
{
    /// <summary>A document type could pull in other files or grow without end: such a text is refused.</summary>
    static readonly XmlReaderSettings plain = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    /// <exception cref="XmlException">The text is no well-formed XML.</exception>
    public static XElement Parse(string text)
    {
        using var reader = XmlReader.Create(new StringReader(text), plain);
        return XDocument.Load(reader).Root!;
    }
}
