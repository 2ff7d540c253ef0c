using System.Net;

namespace Runtime.Networking;

/// <summary>Where a server looks at tickets. Each opens one connection: whoever was dropped needs a new place.</summary>
sealed class Door(MatchInfo? match)
{
    readonly HashSet<ulong> usedTickets = [];

    public NetworkError Admit(IPEndPoint guest, ReadOnlySpan<byte> ticket, out ushort node)
    {
        NetworkError error = Ticket.Judge(ticket, match, out node, out ulong proof);
        if (error != NetworkError.None || match is null) return error;
        if (!usedTickets.Add(proof)) return NetworkError.NoPlace;
        Matches.LetIn(match, node, proof);
        return NetworkError.None;
    }
}
