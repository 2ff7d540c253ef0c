using System.Globalization;

namespace Brakka.Sessions;

/// <summary>Network ids as people read them, like 1234-5678-9.</summary>
public static class NetworkTools
{
    const int GroupLength = 4, MostGroups = 4;

    public static string FormatNetworkId(ulong networkId) => FormatNetworkId(networkId.ToString(CultureInfo.InvariantCulture));

    public static string FormatNetworkId(string rawNetworkId) =>
        string.Join('-', rawNetworkId.Chunk(GroupLength).Take(MostGroups).Select(group => new string(group)));

    /// <param name="networkId">The largest number if the text is no id.</param>
    public static bool TryParseNetworkId(string formattedNetworkId, out ulong networkId)
    {
        if (ulong.TryParse(formattedNetworkId.Replace("-", ""), NumberStyles.None, CultureInfo.InvariantCulture, out networkId)) return true;
        networkId = ulong.MaxValue;
        return false;
    }
}
