namespace Matchmaker;

/// <summary>What comes from one address.</summary>
/// <param name="isFree">Without limits.</param>
sealed class AddressUsage(bool isFree)
{
    const int MostWaitingPlaces = 4;
    const int MostRelayedBytes = 4 << 20;

    public int Connections, Requests;
    public long Since;

    /// <summary>In all matches, its own too.</summary>
    public int Places;

    /// <summary>Places in matches whose hosts haven't let their owners in yet.</summary>
    public int WaitingPlaces;

    public bool IsFree => isFree;
    public bool MayWaitForMore => isFree || WaitingPlaces < MostWaitingPlaces;

    /// <summary>For the relay only.</summary>
    public Allowance Relayed { get; } = new(isFree ? int.MaxValue : MostRelayedBytes);
}
