/*
 * Shows live figures for frame rate, ping, tick rates and traffic, read afresh each tick. Where
 * there is no client or connection, its figures fall back to 0. Packet counts are shown as they
 * are, while byte rates are worked out from the totals remembered at the last measurement. A
 * second window content just holds a log display.
 */
using System.Globalization;
using Halcyra.Devices;
using Halcyra.Sessions;
using Runtime.Networking;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>How well the picture and the connection to the server do.</summary>
public sealed class NetworkProfilerDisplay : WindowContent
{
    const float RateInterval = 0.5f;
    const int FairPing = 100, PoorPing = 300;

    public Label PingText = null!, TickrateText = null!, NetIdText = null!, PacketsInText = null!, PacketBytesInText = null!, PacketsOutText = null!,
        PacketBytesOutText = null!, PacketsLostText = null!, NetworkTimeText = null!, FpsText = null!, LerpText = null!;

    public Color GoodColor = new(0, 1, 0), FairColor = new(1, 1, 0), PoorColor = new(1, 0, 0);

    Connection? counted;
    long bytesIn, bytesOut;
    double lastCount;

    protected override void Tick()
    {
        // The client is only asked for while a game state exists; otherwise it counts as absent
        // below.
        var client = GameState.Instance.Exists() ? Client.Instance : null;
        ShowPing(client.OrNull()?.Ping ?? 0);
        TickrateText.Text = $"S{client.OrNull()?.ServerInfo?.TickRate ?? 0} / C{client.OrNull()?.TickRate ?? 0}";
        NetIdText.Text = $"{GameState.Instance.OrNull()?.NetworkObject.NetworkId ?? 0}";
        LerpText.Text = Write($"{NetplayManager.Instance.InterpolationTime * 1000:0} ms");
        ShowTraffic(client.OrNull()?.Connection);
        NetworkTimeText.Text = Write($"{NetplayManager.Time:0.0}");
        NetworkTimeText.Color = client.Exists() && client.IsTimeSyncCatchingUp ? PoorColor : GoodColor;
        FpsText.Text = Write($"{GraphicsManager.Instance.Fps:0.0}");
    }

    void ShowPing(int ping)
    {
        PingText.Text = $"{ping} ms";
        // Both limits still belong to the better colour: 100 is good, 101 fair, 300 fair and 301
        // poor.
        PingText.Color = ping > PoorPing ? PoorColor : ping > FairPing ? FairColor : GoodColor;
    }

    /// <summary>Within a process nothing is sent.</summary>
    void ShowTraffic(Connection? connection)
    {
        PacketsInText.Text = $"{connection?.PacketsIn ?? 0}";
        PacketsOutText.Text = $"{connection?.PacketsOut ?? 0}";
        PacketsLostText.Text = $"{connection?.PacketsLost ?? 0}";
        double passed = Clock.RealTime - lastCount;
        // A changed connection is measured at once, without waiting for the interval to pass.
        if (connection == counted && passed < RateInterval) return;
        var (nowIn, nowOut) = (connection?.BytesIn ?? 0, connection?.BytesOut ?? 0);
        // Starts from the present totals, so that the first difference is 0 and not one between
        // two connections.
        if (connection != counted) (bytesIn, bytesOut) = (nowIn, nowOut);
        // Here k is 1000 bytes: 6000 more bytes within 0.5 s give 12.00 k/s.
        PacketBytesInText.Text = Write($"{(nowIn - bytesIn) / passed / 1000:0.00} k/s");
        PacketBytesOutText.Text = Write($"{(nowOut - bytesOut) / passed / 1000:0.00} k/s");
        (counted, bytesIn, bytesOut, lastCount) = (connection, nowIn, nowOut, Clock.RealTime);
    }

    /// <summary>
    /// Taking a FormattableString puts off the formatting until here, so the decimal sign is a
    /// point in every system language.
    /// </summary>
    static string Write(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}

/// <summary>What is logged, without opening the console.</summary>
public sealed class ConsoleLogDisplay : WindowContent
{
    public LogMessageDisplay LogMessageDisplay = null!;
}
