namespace Halcyra.Core;

/// <summary>A language of the game. Its texts are the string table of its code, in the folder "Languages".</summary>
public sealed class Language : DataAsset
{
    public string DisplayName = "English (US)";
    public string Code = "en-us";
}
