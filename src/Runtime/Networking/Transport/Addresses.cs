using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Runtime.Networking;

static class Addresses
{
    /// <summary>Looks up a name or reads an address.</summary>
    public static async Task<IPEndPoint?> Find(string name, int port)
    {
        IPAddress[] found = await Dns.GetHostAddressesAsync(name).ConfigureAwait(false);
        return found.OrderBy(address => address.AddressFamily != AddressFamily.InterNetwork).FirstOrDefault() is { } best ? new(best, port) : null;
    }

    /// <summary>
    /// The address of "everyone here" for each network that this machine is in. The general one, 255.255.255.255, would
    /// leave by a single interface only. None if the system doesn't tell its networks.
    /// </summary>
    public static IEnumerable<IPAddress> Broadcasts()
    {
        try
        {
            return
            [
                .. from network in NetworkInterface.GetAllNetworkInterfaces()
                   where network.OperationalStatus == OperationalStatus.Up
                   from own in network.GetIPProperties().UnicastAddresses
                   where own.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own.Address)
                   select new IPAddress(BitConverter.ToUInt32(own.Address.GetAddressBytes()) | ~BitConverter.ToUInt32(own.IPv4Mask.GetAddressBytes())),
            ];
        }
        catch (NetworkInformationException) { return []; }
    }
}
