using Brakka.World;
using Halcyra.Economy;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Garage;

public enum ActivationMode
{
    /// <summary>A car has one at most.</summary>
    Single,
    Multi,
}

public enum DemoMode { None, Preview, Restore }

public enum BuyOrder
{
    None,

    /// <summary>One after the other, and each is fitted as soon as it is delivered.</summary>
    Incremental,
}

/// <summary>All categories. A category's number is its place here, so new ones go to the end.</summary>
public sealed class ModificationCategoryDatabase : DataAsset
{
    public ModificationCategory[] Categories = [];
}

/// <summary>A kind of modification: how many of it a car can have, and where they go.</summary>
[InitialisedAtStart]
public class ModificationCategory : DataAsset
{
    static readonly FloatConVar rankWeight = new("garage_mod_coolness_rankmult", 1, "", ConFlags.Development, (_, _) => ResortModifications());
    static readonly FloatConVar priceWeight = new("garage_mod_coolness_pricemult", 2, "", ConFlags.Development, (_, _) => ResortModifications());

    public new string Id = "";
    public string NameSingular = "", NamePlural = "";
    public Sprite? Icon;

    /// <summary>Heard when one is fitted.</summary>
    public SoundClip? InstallationSound;

    public bool IsHidden;

    /// <summary>A car always has one, unless one of a category that conflicts stands in for it.</summary>
    public bool RequiresModification;

    public BuyOrder BuyOrder;
    public ActivationMode ActivationMode;
    public EjectSettings EjectSettings = new();

    /// <summary>Their modifications leave a car when one of this category comes.</summary>
    public List<ModificationCategory> ConflictingCategories = [];

    /// <summary>A price that is as cool as it gets.</summary>
    public int HighModificationPrice = 12000;

    /// <summary>What car bodies have there of their own: it makes room for a part of this category.</summary>
    public string[] ReplacedParts = [];

    /// <summary>The parts of bodies that those of this category sit on, and fly off with: the first one that a car has.</summary>
    public string[] CarriedBy = [];

    [Setting] CameraSetup? cameraSetup;

    readonly List<Modification> modifications = new(20), modificationsCoolSorted = new(20);

    public int NumId { get; private set; } = -1;

    /// <summary>The most popular first.</summary>
    public IReadOnlyList<Modification> Modifications => modifications;

    public IReadOnlyList<Modification> ModificationsCoolSorted => modificationsCoolSorted;

    public CameraSetup? CameraSetup => cameraSetup;

    /// <summary>A car may have a look of its own at this category.</summary>
    public CameraSetup? GetCameraSetup(BrakkaCar car) =>
        car.Body.OrNull()?.GetAnchor(this).OrNull() is { OverrideCameraSetup: true } anchor ? anchor.CameraSetup : cameraSetup;

    /// <summary>What the camera looks at.</summary>
    public PartAnchor? GetCameraFocusAnchor(BrakkaCar car) => car.Body.OrNull()?.GetAnchor(GetCameraSetup(car).OrNull()?.FocusCategory.OrNull() ?? this);

    public void Initialize(int numId)
    {
        NumId = numId;
        modifications.Clear();
        modificationsCoolSorted.Clear();
    }

    public void AddModification(Modification modification) => modifications.Add(modification);

    /// <summary>The catalogue is complete.</summary>
    public void OnLoaded() => SortModifications();

    public void SortModifications()
    {
        var sorted = modifications.OrderBy(modification => modification.PopularityRanking).ToArray();
        modifications.Clear();
        modifications.AddRange(sorted);
        CacheModificationsByCoolness();
    }

    public static void ResortModifications()
    {
        foreach (var category in GarageManager.Instance.ModificationCategories) category.SortModifications();
    }

    void CacheModificationsByCoolness()
    {
        modificationsCoolSorted.Clear();
        modificationsCoolSorted.AddRange(modifications.OrderByDescending(CoolnessOf));
        for (int i = 0; i < modificationsCoolSorted.Count; i++) modificationsCoolSorted[i].CoolnessRanking = i + 1;
    }

    float CoolnessOf(Modification modification)
    {
        float popular = modifications.Count > 1 ? 1 - modifications.IndexOf(modification) / (modifications.Count - 1f) : 1;
        return rankWeight.Value * popular + priceWeight.Value * modification.GetPrice(CurrencyType.Soft, convertIfNecessary: true) / HighModificationPrice;
    }

    // On a car

    /// <summary>The anchors of a body that carry modifications of this category.</summary>
    public virtual PartAnchor?[] CachePartAnchors(Body body) => body.GetAnchor(this).OrNull() is { } anchor ? [anchor] : [];

    public IReadOnlyList<PartAnchor?> GetPartAnchors(BrakkaCar car) => car.Body.OrNull()?.GetAnchors(this) ?? [];

    // On the stage of the garage

    public virtual void ApplyDemoModification(BrakkaCar car, CarSlot? carSlot, Modification modification, DemoMode demoMode) =>
        car.Body!.AddModification(modification, demoMode != DemoMode.None);

    public virtual void ClearDemoModification(BrakkaCar car, Modification modification, bool animate) => car.Body!.RemoveModification(modification, animate);

    /// <summary>Lets the places of this category make way.</summary>
    public virtual void EjectAnchor(BrakkaCar car, bool skipAnimation)
    {
        SetDemoModeEnabled(car, true);
        foreach (var anchor in GetPartAnchors(car))
        {
            anchor.OrNull()?.Eject(EjectSettings);
            if (skipAnimation) anchor.OrNull()?.SkipEjectionAnimation();
        }
    }

    public virtual void InsertAnchor(BrakkaCar car, bool isPreviewing)
    {
        if (!isPreviewing) SetDemoModeEnabled(car, false);
        foreach (var anchor in GetPartAnchors(car)) anchor.OrNull()?.Insert();
    }

    /// <summary>Where the garage shows more than a part that lies there.</summary>
    public virtual void SetDemoModeEnabled(BrakkaCar car, bool enableDemoMode) { }
}
