namespace Halcyra.Commerce;

/// <summary>A bundle made for this player, sold as one product of the store.</summary>
public class Offer
{
    public event Action<Offer>? OnAccepted, OnDeclined;

    public bool WasAccepted { get; private set; }

    public void Accept()
    {
        WasAccepted = true;
        OnAccepted.InvokeEach(this);
    }

    public void Decline()
    {
        WasAccepted = false;
        OnDeclined.InvokeEach(this);
    }
}
