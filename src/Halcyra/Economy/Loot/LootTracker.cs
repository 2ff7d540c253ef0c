namespace Halcyra.Economy;

/// <summary>Something that the player has just got from the world.</summary>
public sealed record LootReceiveRecord(Item Item, int Amount)
{
    public string DisplayMessage => Item.GetDisplayText(Amount);
}

/// <summary>Tells what the player finds. Only what was really taken counts.</summary>
public static class LootTracker
{
    public static event Action<LootReceiveRecord>? OnLootReceived;

    public static void AddLootRecord(LootReceiveRecord record) => OnLootReceived.InvokeEach(record);
}
