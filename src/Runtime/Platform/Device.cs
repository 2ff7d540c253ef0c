using System.Net.NetworkInformation;

namespace Runtime;

public enum InternetConnection { None, Mobile, Local }

/// <summary>Facts about the machine the program runs on.</summary>
public static class Device
{
    const string IdKey = "device_id";

    static InternetConnection? pretended;

    /// <summary>Random, made on the first run and kept on this machine; it says nothing about the hardware.</summary>
    public static string Id
    {
        get
        {
            if (!Preferences.Has(IdKey))
            {
                Preferences.Set(IdKey, Guid.NewGuid().ToString("N"));
                Preferences.Flush();
            }
            return Preferences.GetText(IdKey);
        }
    }

    /// <summary>The platform this build is for, as the addresses of downloads name it.</summary>
    public static string Platform => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "linux";

    /// <summary>Setting it only pretends, for tests.</summary>
    public static InternetConnection Connection
    {
        get
        {
            if (pretended is { } connection) return connection;
            try
            {
                var up = NetworkInterface.GetAllNetworkInterfaces().Where(IsOnline).ToList();
                return up.Count == 0 ? InternetConnection.None
                    : up.TrueForAll(n => n.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2) ? InternetConnection.Mobile
                    : InternetConnection.Local;
            }
            catch (NetworkInformationException) { return InternetConnection.None; }
        }
        set => pretended = value;
    }

    static bool IsOnline(NetworkInterface adapter) =>
        adapter.OperationalStatus == OperationalStatus.Up
        && adapter.NetworkInterfaceType is not (NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel);
}
