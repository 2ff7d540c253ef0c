using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>Somebody who drives for a team, or would like to. In a league's match the bots are drivers, and so is the player.</summary>
public sealed class Driver : IDatabaseRecord
{
    const int NumIdKey = 0, FirstNameKey = 1, LastNameKey = 2, GenderKey = 3, PortraitKey = 4;
    const string StatsName = "S", TransferName = "T";

    int portraitId;
    bool hasResolvedReferences;

    public Driver(DriverFullName name)
    {
        Name = name;
        name.OnChanged += () => OnNameChanged.InvokeEach(this);
        Stats.OnLevelChanged += (level, previous) => OnLevelChanged.InvokeEach(this, level, previous);
    }

    public Driver(DriverFullName name, Gender gender, DriverPortrait? portrait) : this(name) => (Gender, Portrait, hasResolvedReferences) = (gender, portrait, true);

    /// <summary>0 while nobody keeps him, as for those who are for hire.</summary>
    public int NumId { get; set; }
    public bool HasBeenRegistered => NumId > 0;

    /// <summary>The one in whose lists he is.</summary>
    public Team? Team { get; internal set; }

    public DriverFullName Name { get; }
    public Gender Gender { get; private set; }
    public DriverPortrait? Portrait { get; internal set; }
    public DriverStats Stats { get; } = new();

    public DriverTransferInfo? TransferInfo { get; private set; }
    public bool IsBeingTransferred => TransferInfo is not null;

    /// <summary>The new level and the one before.</summary>
    public event Action<Driver, int, int>? OnLevelChanged;
    public event Action<Driver>? OnTransferStarted, OnTransferCompleted, OnTransferCancelled, OnNameChanged;

    public override string ToString() => $"({NumId}) {Name}";

    /// <summary>He belongs to the team at once, and is there at the end time. A team that refuses him leaves everything as it was.</summary>
    public bool StartTransfer(Team newTeam, DateTime endTime)
    {
        var drivers = DriverDatabase.Instance;
        bool isNew = drivers.GetDriver(NumId) != this;
        if (isNew && !drivers.AddDriver(this)) return false;
        if (!newTeam.AddDriver(this))
        {
            if (isNew) drivers.RemoveDriver(this);
            return false;
        }
        TransferInfo = new(DateTimeTools.Now, endTime);
        OnTransferStarted.InvokeEach(this);
        return true;
    }

    public void CompleteTransfer()
    {
        if (!IsBeingTransferred) return;
        TransferInfo = null;
        OnTransferCompleted.InvokeEach(this);
    }

    public void CancelTransfer()
    {
        if (!IsBeingTransferred) return;
        Team?.RemoveDriver(this);
        TransferInfo = null;
        OnTransferCancelled.InvokeEach(this);
    }

    /// <summary>Nobody keeps him any more.</summary>
    internal void OnRemoveInternal()
    {
        CancelTransfer();
        Team?.RemoveDriver(this);
    }

    // Saving

    public void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetPackedUInt32(NumIdKey, (uint)NumId);
        Name.Save(attributes, FirstNameKey, LastNameKey);
        attributes.SetByte(GenderKey, (byte)Gender);
        if (Portrait is not null) attributes.SetPackedUInt32(PortraitKey, (uint)Portrait.NumId);
        Stats.Save(node.CreateNode(StatsName));
        TransferInfo?.Save(node.CreateNode(TransferName));
    }

    /// <summary>Names and portrait follow with <see cref="ResolveReferences"/>.</summary>
    public static Driver Load(Node node)
    {
        var attributes = node.GetIntAttributes();
        var driver = new Driver(new DriverFullName(Gender.None))
        {
            NumId = (int)attributes.GetPackedUInt32(NumIdKey, 0),
            Gender = (Gender)attributes.GetByte(GenderKey, 0),
            portraitId = (int)attributes.GetPackedUInt32(PortraitKey, 0),
        };
        driver.Name.FirstName.Gender = driver.Gender;
        driver.Name.Load(attributes, FirstNameKey, LastNameKey);
        if (node.FindNode(StatsName) is { } stats) driver.Stats.Load(stats);
        if (node.FindNode(TransferName) is { } transfer) driver.TransferInfo = DriverTransferInfo.LoadFromNode(transfer);
        return driver;
    }

    public void ResolveReferences(DriverAssetDatabase driverAssets)
    {
        if (hasResolvedReferences) return;
        hasResolvedReferences = true;
        Name.ResolveReferences(driverAssets);
        Portrait = driverAssets.DriverPortraitDatabase!.GetPortrait(portraitId, Gender);
    }
}
