namespace Brakka.Progression;

/// <summary>A level of the player: its title, its badge, and the xp that leads out of it.</summary>
public sealed class Rank : DataAsset
{
    public new string Name = "";
    public int Level, MaxXp;
    public SceneObject? BadgeTemplate;
}
