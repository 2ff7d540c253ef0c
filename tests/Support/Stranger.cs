using System.Net;
using Runtime.Networking;

namespace Tests;

/// <summary>Fills the list of the match service with matches that nobody plays, from another address than the tests have.</summary>
static class Stranger
{
    /// <summary>They stay as long as what is returned is asked to receive.</summary>
    public static UdpTransport OpenMatch(int servicePort)
    {
        var request = new MessageWriter();
        request.Start(ServiceMessage.Create);
        request.Write(1u);
        request.Write(1); // the domain
        request.Write(Ticket.Version);
        request.Write("Invented");
        request.Write((ushort)8);
        request.Write(true); // for everybody to see
        request.Write("");
        request.Write((ushort)1);
        var stranger = new UdpTransport(new(), new SealedLayer(0, isServer: false)) { Connected = service => service.Send(request.Finish()) };
        stranger.Start();
        stranger.Connect(new(IPAddress.IPv6Loopback, servicePort), []);
        return stranger;
    }
}
