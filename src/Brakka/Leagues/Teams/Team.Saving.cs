/*
 * Writes a team to a node and reads it back in two steps. Load restores number, name, logo and
 * colour, but keeps the drivers only as ids with their active flag. ResolveReferences then looks
 * these up and adds them, so the driver database has to be filled before it runs.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

public sealed partial class Team
{
    /// <summary>
    /// Team keys and driver keys both begin at 0, which works because they are written to different
    /// nodes.
    /// </summary>
    const int NumIdKey = 0, NameKey = 1, LogoKey = 2, LogoColorKey = 3, DriverKey = 0, IsActiveKey = 1;
    const string RecordName = "R", DriversName = "D";

    sealed record DriverReference(int DriverId, bool IsActive);

    /// <summary>As read from a save, until all drivers are there.</summary>
    List<DriverReference> driverReferences = [];

    public void Save(Node teamNode)
    {
        var attributes = teamNode.GetIntAttributes();
        attributes.SetPackedUInt32(NumIdKey, (uint)NumId);
        Name.Save(attributes, NameKey);
        if (Logo is not null) attributes.SetPackedUInt32(LogoKey, (uint)Logo.NumId);
        attributes.SetPackedUInt32(LogoColorKey, (uint)LogoColor.NumId);
        teamNode.CreateNode(RecordName);
        foreach (var driver in drivers)
        {
            var member = teamNode.CreateNode($"{DriversName}/{driver.NumId}").GetIntAttributes();
            member.SetPackedUInt32(DriverKey, (uint)driver.NumId);
            member.SetBool(IsActiveKey, HasActiveDriver(driver));
        }
    }

    public static Team Load(Node teamNode)
    {
        var attributes = teamNode.GetIntAttributes();
        var team = new Team(new(), Assets.LogoDatabase!.GetLogo((int)attributes.GetPackedUInt32(LogoKey, 0)))
        {
            NumId = (int)attributes.GetPackedUInt32(NumIdKey, 0),
        };
        team.Name.Load(attributes, NameKey);
        // The constructor has already dealt a random colour, which stays if no colour has the
        // saved number.
        if (Assets.LogoDatabase.GetLogoColor((int)attributes.GetPackedUInt32(LogoColorKey, 0)) is { } color) team.LogoColor = color;
        foreach (var member in teamNode.FindNodes(DriversName))
            team.driverReferences.Add(new((int)member.GetIntAttributes().GetPackedUInt32(DriverKey, 0), member.GetIntAttributes().GetBool(IsActiveKey, false)));
        return team;
    }

    public void ResolveReferences(DriverDatabase driverDatabase)
    {
        Name.ResolveReferences(Assets);
        foreach (var (driverId, isActive) in driverReferences)
        {
            if (driverDatabase.GetDriver(driverId) is not { } driver)
            {
                Log.Warning($"Team {Name} refers to missing driver {driverId}.");
                continue;
            }
            // He has to join first: SetDriverActive ignores anyone outside the team, so a newcomer
            // whom AddDriver refuses isn't activated either.
            AddDriver(driver);
            SetDriverActive(driver, isActive);
        }
        // Emptied so that a second call doesn't add the same drivers again.
        driverReferences = [];
    }
}
