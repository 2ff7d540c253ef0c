/*
 * Makes the items set on the asset available by their ID, once Load has filled the lookup from
 * them.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Economy;

/// <summary>All items of the game.</summary>
public sealed class ItemDatabase : DataAsset
{
    [Setting] Item[] items = [];

    readonly Database<Item> database = new();

    public IReadOnlyList<Item> Items => database.Records;

    public bool TryGetItem(int id, [NotNullWhen(true)] out Item? item) => database.TryGet(id, out item);

    public void Load()
    {
        // Emptied first, so that loading again doesn't meet the records of the last time.
        database.Clear();
        foreach (var item in items)
            if (item.NumId > 0) database.Add(item);
            else Log.Warning($"Skipping inventory item \"{item.Name}\" because it has an empty ID.", item);
    }
}
