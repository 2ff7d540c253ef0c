using Runtime.Drawing;

namespace Halcyra.Commerce;

/// <summary>
/// A service that fills boards in the world and counts who has seen them: a vendor's is one more class with these calls,
/// on the object of its <see cref="AdvertyAdProvider"/>. It may report from any thread.
/// </summary>
public interface IBoardNetwork
{
    event Action? OnSessionActivationFailed;

    /// <summary>A player had a good look at it.</summary>
    event Action<AdBoard>? OnUnitViewed;

    /// <summary>Ads don't count while it is a test.</summary>
    bool IsSandbox { set; }

    /// <summary>Whose eyes count.</summary>
    Camera? MainCamera { set; }

    bool IsKeyValid(string key);
    void Start(string key, BoardPlatform platform, bool restrictPersonalData, BoardUserData user);
    void Terminate();
}

public enum BoardPlatform { Mobile, Desktop }

/// <summary>What the game tells about the player: nothing.</summary>
public sealed record BoardUserData(string AgeSegment = "Unknown", string Gender = "Unknown");
