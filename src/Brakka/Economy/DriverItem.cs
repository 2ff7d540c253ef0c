/*
 * Offers a driver who joins the career's team when the item is used. TryJoin registers him in
 * DriverDatabase and then adds him to the team, and both must succeed before Use reports success.
 * Save writes the driver into a child node, and Load resolves his references before the setter of
 * Driver refreshes the metadata.
 */
using Brakka.Leagues;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>A driver who waits for a call from the player's team.</summary>
public sealed class DriverItem : BrakkaItem
{
    const string DriverNodeName = "D";

    /// <summary>{0} is his name.</summary>
    public DialogMessage DriverAddedMessage = new("Driver added!", "<color=orange>{0}</color> has been added to your team!\nWould you like to manage your team?");

    public Driver? Driver { get; set { field = value; UpdateMetadata(); } }

    public override ItemUsageResult Use(ItemUsageArguments arguments)
    {
        if (Driver is null || !TryJoin(Driver, Career.Instance.Team))
        {
            Tell("Team is full", "Your team is full. Would you like to manage your team?", ItemSequel.AskForTeam);
            return new(arguments);
        }
        Tell(DriverAddedMessage.FormatBody(Driver.Name), ItemSequel.AskForTeam);
        PlaySoundEffect();
        return new(arguments, WasSuccessful: true);
    }

    static bool TryJoin(Driver driver, Team team)
    {
        // The team is asked first, so its refusal leaves the database untouched. Registration
        // follows only in the second half, so its status is ignored in the first.
        if (!team.CanAcceptDriver(driver, ignoreDriverRegistrationStatus: true) || !DriverDatabase.Instance.AddDriver(driver)) return false;
        if (team.AddDriver(driver)) return true;
        // Takes the registration back, so a driver whom the team refused doesn't stay in the
        // database.
        DriverDatabase.Instance.RemoveDriver(driver);
        return false;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        if (Driver is null) throw new InvalidOperationException("The DriverItem's driver is null.");
        Driver.Save(node.CreateNode(DriverNodeName));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        var driver = Driver.Load(node.FindChildNode(DriverNodeName) ?? throw new InvalidDataException("Driver item failed to find its driver node."));
        // Has to precede the assignment, because the setter reads portrait and quality straight
        // away.
        driver.ResolveReferences(ChampionshipManager.Instance.DriverAssetDatabase);
        Driver = driver;
    }

    void UpdateMetadata()
    {
        string name = Driver?.Name.ToString() ?? "";
        Describe(name, name, Driver?.Portrait?.Sprite);
        Metadata.Quality = Driver?.Stats.Quality.OrNull()?.BaseQuality;
    }
}
