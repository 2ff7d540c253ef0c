using System.Xml;

namespace Halcyra.Commerce;

/// <summary>For developers: writes the identifiers of an ad network's property list to the log, one a line.</summary>
public sealed class SkAdNetworkXmlExtractor : Component
{
    public TextAsset? Input;

    public void Parse()
    {
        if (!Input.Exists())
        {
            HcDebug.LogError("No input provided.");
            return;
        }
        try
        {
            var ids = SafeXml.Parse(Input.Text).Elements().Select(entry => entry.Element("string")?.Value).Where(id => !string.IsNullOrEmpty(id));
            HcDebug.Log(string.Concat(ids.Select(id => id + "\n")));
        }
        catch (XmlException) { HcDebug.LogError("No root element found."); }
    }
}
