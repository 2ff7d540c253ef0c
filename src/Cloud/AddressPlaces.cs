/*
 * Counts the open things of each network: whoever gets true from TryTake must call Leave once,
 * with the same address.
 */
using System.Net;

namespace Cloud;

/// <summary>Lets each address have so many things open at once.</summary>
sealed class AddressPlaces(int most)
{
    readonly Dictionary<IPAddress, int> taken = [];

    public bool TryTake(IPAddress from)
    {
        var network = AttemptLimits.NetworkOf(from);
        lock (taken)
        {
            int count = taken.GetValueOrDefault(network);
            if (count == most) return false;
            taken[network] = count + 1;
            return true;
        }
    }

    public void Leave(IPAddress from)
    {
        var network = AttemptLimits.NetworkOf(from);
        // At zero the entry goes, so only networks with something open take up memory.
        lock (taken)
            if (--taken[network] == 0) taken.Remove(network);
    }
}
