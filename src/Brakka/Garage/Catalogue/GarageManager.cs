/*
 * Builds the catalogue of modifications when the manager awakes and answers lookups by number, ID,
 * group, category and car. Categories are initialised first; then Walk goes down both menu trees,
 * registering each group and its parts, and at the end each category is told that loading is over.
 * Profile loading is bound only after that, since notifications are passed on to the groups that
 * the walk has assigned. GetRandomModifications draws on the finished categories to dress a car.
 */
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>The catalogue of everything that cars can be fitted with, in the order of the garage's menu.</summary>
public partial class GarageManager : Manager<GarageManager>
{
    const float HatProbability = 0.25f;

    static readonly BoolConVar isDebugEnabled = new("garage_debug", false, "Toggles debug for the garage system.");

    public ModificationCategoryDatabase? ModificationCategoryDatabase;

    /// <summary>The two roots of the garage's menu.</summary>
    public ModificationGroup? UpgradesGroup, CustomizationsGroup;

    public CarClassDatabase? CarClassDatabase;
    public BoostDatabase? BoostDatabase;

    readonly List<Modification> modifications = new(100);
    /// <summary>
    /// Of two parts that share a number, both stay in the list but this finds the later one. A
    /// shared ID, in contrast, keeps the later part out altogether.
    /// </summary>
    readonly Dictionary<int, Modification> modificationsByNumId = [];
    readonly Dictionary<string, Modification> modificationsById = [];
    readonly List<ModificationGroup> modificationGroups = new(30);
    readonly Dictionary<string, ModificationGroup> modificationGroupsById = [];

    public static bool IsDebugEnabled => isDebugEnabled;

    public IReadOnlyList<Modification> Modifications => modifications;
    public IReadOnlyList<ModificationGroup> ModificationGroups => modificationGroups;
    public IReadOnlyList<ModificationCategory> ModificationCategories { get; private set; } = [];
    public IReadOnlyList<StaticCarClass> StaticCarClasses => CarClassDatabase.OrNull()?.StaticClasses ?? [];
    public IReadOnlyList<DynamicCarClass> DynamicCarClasses => CarClassDatabase.OrNull()?.DynamicClasses ?? [];
    public IReadOnlyList<Boost> Boosts => BoostDatabase.OrNull()?.Boosts ?? [];

    protected override void AwakeManager()
    {
        RemoteSettingsManager.Instance.BindFloat(UpgradePaywallRate.Name, rate => UpgradePaywallRate.Value = rate);
        if (!CarClassDatabase.Exists()) LogWarning("The car class database has not been set!");
        // Has to come before LoadModifications: ModificationCategories is empty until then, so
        // OnLoaded would reach no category.
        LoadModificationCategories();
        LoadModifications();
        PlayerProfileManager.BindProfileLoaded<PlayerProfile>(OnProfileLoaded);
        CarRehearsal.Plan();
    }

    public Modification? GetModificationTemplate(int numId) => modificationsByNumId.GetValueOrDefault(numId);
    public Modification? GetModificationTemplate(string id) => modificationsById.GetValueOrDefault(id);

    public ModificationGroup? GetModificationGroup(string id) => modificationGroupsById.GetValueOrDefault(id);
    public IReadOnlyList<ModificationGroup> GetModificationGroups(ModificationCategory category) => modificationGroups.FindAll(group => group.Category == category);
    public ModificationCategory? GetModificationCategory(string id) => ModificationCategories.FirstOrDefault(category => category.Id == id);

    public static IReadOnlyList<Modification> GetCompatibleModifications(BrakkaCar car, ModificationCategory category) =>
        GetCompatibleModifications(car, category.Modifications);

    public static IReadOnlyList<Modification> GetCompatibleModifications(BrakkaCar car, ModificationGroup group) =>
        GetCompatibleModifications(car, group.Modifications);

    public static IReadOnlyList<Modification> GetCompatibleModifications(BrakkaCar car, IEnumerable<Modification> modifications) =>
        [.. modifications.Where(modification => modification.Compatibility.Fits(car))];

    /// <summary>What a driver of the computer might have put on a car: something of each category, but not often a hat.</summary>
    public List<Modification> GetRandomModifications(BrakkaCar car)
    {
        var chosen = new List<Modification>(15);
        if (!car.Object.Get<Body>().Exists()) return chosen;
        // Shuffling a copy keeps the menu order intact. The random order decides which of two
        // conflicting categories gets in.
        var categories = ModificationCategories.ToArray();
        categories.Shuffle();
        foreach (var category in categories)
        {
            // A hat is considered in about one call of four, and can still drop out below through
            // a conflict or because none fits.
            if (category.Id == "HAT" && !Chance.Is(HatProbability)) continue;
            // Only the list of the category at hand is read, so a conflict must be named on both
            // sides to hold in either order.
            if (chosen.Exists(other => category.ConflictingCategories.Contains(other.Category!))) continue;
            if (GetCompatibleModifications(car, category) is { Count: > 0 } compatible) chosen.Add(Chance.Pick(compatible));
        }
        return chosen;
    }

    internal static void LogDebug(string message)
    {
        if (IsDebugEnabled) Log(message);
    }

    protected virtual void LoadModificationCategories()
    {
        if (ModificationCategoryDatabase.Exists()) ModificationCategories = ModificationCategoryDatabase.Categories;
        else LogError("Can't load modification categories because a modification category database has not been set.");
        // Each category gets its position in the database's list, so reordering that asset changes
        // the numbers handed out.
        for (int i = 0; i < ModificationCategories.Count; i++) ModificationCategories[i].Initialize(i);
    }

    void LoadModifications()
    {
        // Upgrades go first, so a group or part found in both trees belongs to the upgrades.
        if (UpgradesGroup.Exists()) Walk(UpgradesGroup);
        if (CustomizationsGroup.Exists()) Walk(CustomizationsGroup);
        foreach (var category in ModificationCategories) category.OnLoaded();
    }

    void Walk(ModificationGroup group)
    {
        // A known ID ends the descent, so a shared group is entered once and a loop in the tree
        // can't recurse forever.
        if (!AddModificationGroup(group)) return;
        // Own parts come before those of the groups below: a root with part a and two groups
        // holding b and c yields a, b, c.
        foreach (var modification in group.Modifications)
            if (modification.Exists()) AddModification(modification, group);
        foreach (var below in group.ModificationGroups)
            if (below.Exists()) Walk(below);
    }

    bool AddModificationGroup(ModificationGroup group)
    {
        if (group.Modifications.Count > 0 && !group.Category.Exists())
        {
            LogWarning($"Modification group \"{group.Id}\" has modifications but does not have a modification category. Using category of the first modification instead.");
            // GetModificationGroups goes by the group's category, so without this fallback it
            // would miss the group.
            group.Category = group.Modifications[0].Category;
        }
        if (!modificationGroupsById.TryAdd(group.Id, group)) return false;
        group.Initialize();
        modificationGroups.Add(group);
        return true;
    }

    /// <summary>One that several groups have belongs to the first of them.</summary>
    void AddModification(Modification modification, ModificationGroup owningGroup)
    {
        if (modification.NumId == 0) return; // Not registered yet: neither saves nor other players could name it.
        if (!modification.Category.Exists())
        {
            LogWarning($"Can't load modification \"{modification.Id}\" because it has no category.");
            return;
        }
        // A part met a second time ends here, before its owning group could be overwritten below.
        if (!modificationsById.TryAdd(modification.Id, modification)) return;
        modificationsByNumId[modification.NumId] = modification;
        modifications.Add(modification);
        modification.ModificationGroup = owningGroup;
        modification.Category.AddModification(modification);
        // Runs last, when the part's group is set and its category has it.
        modification.Initialize(ModificationInstanceType.Template);
    }
}
