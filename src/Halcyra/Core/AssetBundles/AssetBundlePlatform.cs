namespace Halcyra.Core;

/// <summary>The platforms that bundles can be built for.</summary>
public enum AssetBundlePlatform
{
    Unknown = -1, OSX, Windows, iOS, Android, Linux, WebGL, WSAX86, WSAX64, WSAARM, PSVita, PS4, XboxOne, tvOS, Switch,
}
