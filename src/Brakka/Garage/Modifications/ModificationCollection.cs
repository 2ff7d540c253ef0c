/*
 * Holds modifications in three structures that change together: a list for the order, a dictionary
 * for lookups by id, and a list per category. Add and Remove let the dictionary decide first, and
 * touch the lists after it agrees. The lists are handed out live, so whoever changes the
 * collection while walking one must copy it first.
 */
using System.Diagnostics.CodeAnalysis;

namespace Brakka.Garage;

/// <summary>A set of modifications in the order in which they came. Each id is there once, whichever copy it is.</summary>
public sealed class ModificationCollection
{
    readonly List<Modification> modifications = new(8);
    readonly Dictionary<string, Modification> modificationsById = [];
    /// <summary>
    /// Indexed by the category's NumId, and sized once here. The categories must be known and
    /// numbered before a collection is made: one that still has -1 throws.
    /// </summary>
    readonly List<Modification>[] modificationsByCategory =
        [.. GarageManager.Instance.ModificationCategories.Select(_ => new List<Modification>())];

    public int Count => modifications.Count;
    public Modification this[int index] => modifications[index];
    public IReadOnlyList<Modification> Modifications => modifications;

    public IReadOnlyList<Modification> GetModifications() => modifications;
    public IReadOnlyList<Modification> GetModifications(ModificationCategory category) => modificationsByCategory[category.NumId];

    public Modification? GetModification(string id) => modificationsById.GetValueOrDefault(id);
    public Modification? GetModification(int numId) => modifications.Find(modification => modification.NumId == numId);

    public bool TryGetModification(string id, [NotNullWhen(true)] out Modification? modification) => modificationsById.TryGetValue(id, out modification);

    public bool Contains(Modification modification) => Contains(modification.Id);
    public bool Contains(string id) => modificationsById.ContainsKey(id);

    public bool Add(Modification modification)
    {
        // A second copy with the same id is refused here, before the lists could get out of step.
        if (!modificationsById.TryAdd(modification.Id, modification)) return false;
        modifications.Add(modification);
        modificationsByCategory[modification.Category!.NumId].Add(modification);
        return true;
    }

    public void AddRange(IEnumerable<Modification?> added)
    {
        foreach (var modification in added)
            if (modification.Exists()) Add(modification);
    }

    public bool Remove(Modification modification)
    {
        if (!modificationsById.Remove(modification.Id)) return false;
        // Modifications are equal by id, so another copy than the held one finds it as well.
        modifications.Remove(modification);
        modificationsByCategory[modification.Category!.NumId].Remove(modification);
        return true;
    }

    public bool RemoveAt(int index) => index >= 0 && index < Count && Remove(modifications[index]);

    public void Clear()
    {
        modifications.Clear();
        modificationsById.Clear();
        foreach (var same in modificationsByCategory) same.Clear();
    }
}
