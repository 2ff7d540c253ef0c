using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Halcyra.Core;

public enum BuildPlatform { None = -1, GooglePlay, Amazon, AndroidOther, iOS, Standalone, WSA, WebGL }

/// <summary>What was decided when the program was built, from the text "BuildInfo".</summary>
public sealed class BuildInfo
{
    public static BuildInfo Instance => HalcyraCore.BuildInfo;

    public string Version { get; private set; } = "";
    public bool UseBilling { get; private set; } = true;
    public bool UseAssetBundles { get; private set; }
    public BuildPlatform Platform { get; private set; } = BuildPlatform.None;

    /// <summary>What is missing or can't be read keeps its default.</summary>
    internal void Read()
    {
        if (Assets.Find<TextAsset>("BuildInfo").OrNull() is not { } file)
        {
            HcDebug.LogWarning("No build info found.");
            return;
        }
        try { Read(SafeXml.Parse(file.Text)); }
        catch (XmlException exception)
        {
            HcDebug.LogError($"There was an unexpected exception whilst parsing the build metadata. {exception.Message}");
        }
    }

    void Read(XElement root)
    {
        Version = root.Element(nameof(Version))?.Value ?? Version;
        UseBilling = NumberIn(root, nameof(UseBilling)) is { } billing ? billing == 1 : UseBilling;
        UseAssetBundles = NumberIn(root, nameof(UseAssetBundles)) is { } bundles ? bundles == 1 : UseAssetBundles;
        Platform = (BuildPlatform?)NumberIn(root, nameof(Platform)) ?? Platform;
    }

    static int? NumberIn(XElement root, string name) =>
        int.TryParse(root.Element(name)?.Value, CultureInfo.InvariantCulture, out int number) ? number : null;
}
