namespace Halcyra.Storage;

/// <summary>A part of the player's profile.</summary>
public abstract class ProfileModule(PlayerProfile profile, string moduleNodeName) : FileModule<ProfileModule>(moduleNodeName)
{
    public PlayerProfile Profile => profile;

    /// <summary>The profile is in its slot: also called for one that is new.</summary>
    protected virtual void OnLoadedInternal() { }

    internal void OnLoaded()
    {
        OnLoadedInternal();
        foreach (var module in SubModules) module.OnLoaded();
    }
}
