/*
 * Writes the drivers into the profile's node and reads them back. Registered drivers are saved in
 * full or as bare numbers, and those for hire in a node of their own beside the time of the last
 * refresh. Load must read both kinds of registered drivers before the market, since a market entry
 * may be a number that is looked up among them. Names and portraits of saved drivers come last, in
 * ResolveReferences.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

public sealed partial class DriverDatabase
{
    const string RegisteredName = "REGISTERED", TransientName = "TRANSIENT", MarketName = "MARKET", LastRefreshKey = "LAST_REFRESH";
    const int TransientCountKey = 10, MarketReferenceKey = 50;

    protected override void Save(Node moduleNode)
    {
        SaveRegisteredDrivers(moduleNode);
        var market = moduleNode.CreateNode(MarketName);
        market.GetStringAttributes().SetDateTime(LastRefreshKey, LastMarketRefresh);
        for (int i = 0; i < marketDrivers.Count; i++)
        {
            var node = market.CreateNode(i.ToString());
            // A registered driver goes in as a number, so that after loading both lists hold the
            // same object and not two copies of him. One without a number is stored nowhere else
            // and needs all his data here.
            if (marketDrivers[i].HasBeenRegistered) node.GetIntAttributes().SetPackedUInt32(MarketReferenceKey, (uint)marketDrivers[i].NumId);
            else marketDrivers[i].Save(node);
        }
    }

    /// <summary>Of the other teams' drivers perhaps only the numbers, and the next start gives them new faces.</summary>
    void SaveRegisteredDrivers(Node moduleNode)
    {
        var registered = moduleNode.CreateNode(RegisteredName);
        var transient = new List<int>();
        foreach (var driver in Drivers)
            if (ChampionshipManager.SavesTransientDrivers || driver.Team == Career.Instance.Team) driver.Save(registered.CreateNode(driver.NumId.ToString()));
            else transient.Add(driver.NumId);
        moduleNode.CreateNode(TransientName).GetIntAttributes().SetPackedUInt32s(TransientCountKey, transient);
    }

    protected override void Load(Node moduleNode)
    {
        drivers.Clear();
        transferringDrivers.Clear();
        marketDrivers.Clear();
        // AddDriver also puts those who were saved on their way back among the transferring ones.
        foreach (var node in moduleNode.FindNodes(RegisteredName)) AddDriver(Driver.Load(node));
        foreach (int id in moduleNode.FindNode(TransientName)?.GetIntAttributes().GetPackedUInt32s(TransientCountKey) ?? [])
        {
            var driver = ChampionshipManager.Instance.GenerateDriver(profile.Level, Chance.Float(0.1f, 1));
            // He takes his old number before he is added, so that market entries that name it
            // still find him.
            driver.NumId = id;
            AddDriver(driver);
        }
        LoadMarket(moduleNode.FindNode(MarketName));
    }

    /// <summary>Whoever had his clock ahead doesn't wait longer than others.</summary>
    void LoadMarket(Node? market)
    {
        var (now, last) = (DateTimeTools.Now, market?.GetStringAttributes().GetDateTime(LastRefreshKey, default) ?? default);
        // If the saved time is 18:00 and the clock now says 12:00, 12:00 is taken. Without a saved
        // time the default date counts, which is long past.
        LastMarketRefresh = last < now ? last : now;
        foreach (var node in market?.ChildNodes ?? [])
        {
            if (!node.GetIntAttributes().HasPackedUInt32(MarketReferenceKey)) AddMarketDriver(Driver.Load(node), suppressInventoryModifiedEvent: true);
            else if (GetDriver((int)node.GetIntAttributes().GetPackedUInt32(MarketReferenceKey, 0)) is { } driver) AddMarketDriver(driver, suppressInventoryModifiedEvent: true);
            else Log.Warning($"Failed to resolve market driver ID reference \"{node.GetIntAttributes().GetPackedUInt32(MarketReferenceKey, 0)}\".");
        }
    }

    protected override void ResolveReferences()
    {
        var assets = ChampionshipManager.Instance.DriverAssetDatabase;
        // Whoever is both registered and for hire comes up twice here; the driver himself ignores
        // the second call.
        foreach (var driver in Drivers.Concat(MarketDrivers)) driver.ResolveReferences(assets);
    }
}
