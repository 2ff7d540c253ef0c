using Halcyra.World;
using Runtime.Ui;

namespace Brakka.World;

public enum DayTime { Day, Night }

/// <summary>What is known about an arena before one is there.</summary>
public sealed class BrakkaSceneInfo : SceneInfo
{
    public DayTime DayTime;
    public Sprite? MapIcon;
}
