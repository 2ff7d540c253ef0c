using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>A name from a list, a text that the player wrote, or both: then the text is seen.</summary>
public abstract class Name<TPredefinedName> where TPredefinedName : PredefinedName
{
    protected Name(TPredefinedName? predefinedName, string customName)
    {
        SetPredefinedName(predefinedName, suppressDirty: true);
        SetCustomName(customName, suppressDirty: true);
    }

    /// <summary>As read from a save, until it is looked up; 0 for none.</summary>
    public int PredefinedNameId { get; private set; }

    public TPredefinedName? PredefinedName { get; private set; }
    public bool UseCustomName { get; private set; }
    public string CustomName { get; private set; } = "";

    public event Action? OnChanged;

    public void SetPredefinedName(TPredefinedName? name, bool suppressDirty = false)
    {
        PredefinedName = name;
        UpdateCustomNameUsage();
        if (!suppressDirty) OnChanged.InvokeEach();
    }

    /// <summary>An empty text brings the name from the list back.</summary>
    public void SetCustomName(string text, bool suppressDirty = false)
    {
        CustomName = text;
        UpdateCustomNameUsage();
        if (!suppressDirty) OnChanged.InvokeEach();
    }

    /// <summary>Counts until the next change of either.</summary>
    public void SetUseCustomName(bool flag, bool suppressDirty = false)
    {
        if (UseCustomName == flag) return;
        UseCustomName = flag;
        if (!suppressDirty) OnChanged.InvokeEach();
    }

    void UpdateCustomNameUsage() => UseCustomName = PredefinedName is null || CustomName != "";

    public override string ToString() => UseCustomName ? CustomName : PredefinedName?.Name ?? "";

    public void Save(IntKeyValueFile attributes, int attributeKey)
    {
        if (PredefinedName is not null) attributes.SetPackedUInt32(attributeKey, (uint)PredefinedName.NumId);
        if (CustomName != "") attributes.SetString(attributeKey, CustomName);
    }

    /// <summary>The name from the list follows once the lists are asked.</summary>
    public void Load(IntKeyValueFile attributes, int attributeKey)
    {
        PredefinedNameId = (int)attributes.GetPackedUInt32(attributeKey, 0);
        if (attributes.HasString(attributeKey)) SetCustomName(attributes.GetString(attributeKey, ""), suppressDirty: true);
    }
}

public sealed class TeamName(PredefinedTeamName? predefinedName, string customName = "") : Name<PredefinedTeamName>(predefinedName, customName)
{
    public TeamName(string customName = "") : this(null, customName) { }

    public void ResolveReferences(TeamAssetDatabase teamAssets)
    {
        if (PredefinedNameId != 0) SetPredefinedName(teamAssets.NameDatabase!.GetName(PredefinedNameId), suppressDirty: true);
    }
}
