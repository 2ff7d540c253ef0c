using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Menus;

/// <summary>Keeps a plate above every car of a match. They are seen while this is switched on; of two that overlap, the nearer one.</summary>
public sealed class PlayerPlateManager : Component
{
    public PlayerPlate PlayerPlateTemplate = null!;
    public bool ShowForLocalPlayer;

    readonly List<PlayerPlate> plates = [], nearestFirst = [];
    GameState? state;
    bool arePlayerPlatesVisible;

    /// <summary>The one above his present car: that of the last may still be leaving.</summary>
    public PlayerPlate? GetPlayerPlate(PlayerState player) => plates.FindLast(plate => plate.Player == player);

    public void SetPlayerPlatesVisible(bool visible)
    {
        arePlayerPlatesVisible = visible;
        foreach (var plate in plates) plate.Object.IsActive = visible && plate.IsNeeded;
    }

    protected override void OnCreate()
    {
        state = GameState.Instance;
        if (!state.Exists()) return;
        state.OnPlayerJoined += CreatePlayerPlate;
        state.OnPlayerLeft += DestroyPlayerPlate;
        state.OnPlayerPawnChangedEvent += OnPlayerPawnChanged;
        foreach (var player in state.Players) CreatePlayerPlate(player);
    }

    protected override void OnActivated() => SetPlayerPlatesVisible(true);
    protected override void OnDeactivated() => SetPlayerPlatesVisible(false);

    protected override void LateTick()
    {
        nearestFirst.Clear();
        foreach (var plate in plates)
            if (plate.Object.IsActive) nearestFirst.Add(plate);
        nearestFirst.Sort(static (one, other) => one.HasFlag != other.HasFlag ? other.HasFlag.CompareTo(one.HasFlag) : one.Distance.CompareTo(other.Distance));
        for (int i = 0; i < nearestFirst.Count; i++) nearestFirst[i].MakeRoom(IsCovered(i));
    }

    /// <summary>By one of those that count more.</summary>
    bool IsCovered(int place)
    {
        for (int i = 0; i < place; i++)
            if (!nearestFirst[i].IsFolded && nearestFirst[i].NeededArea.Overlaps(nearestFirst[place].NeededArea)) return true;
        return false;
    }

    protected override void OnRemoved()
    {
        if (!state.Exists()) return;
        state.OnPlayerJoined -= CreatePlayerPlate;
        state.OnPlayerLeft -= DestroyPlayerPlate;
        state.OnPlayerPawnChangedEvent -= OnPlayerPawnChanged;
    }

    /// <summary>Once the player has a car, in the place of that above his last one.</summary>
    void CreatePlayerPlate(PlayerState player)
    {
        DestroyPlayerPlate(player);
        if (player is not BrakkaPlayerState driver || player.IsLocalPlayer && !ShowForLocalPlayer || !(driver.Controller.OrNull()?.Pawn).Exists()) return;
        var plate = SceneObject.Instantiate(PlayerPlateTemplate);
        plate.SetPlayer(driver);
        plate.OnDestroyed += OnPlayerPlateDestroyed;
        plates.Add(plate);
        plate.Object.IsActive = arePlayerPlatesVisible && plate.IsNeeded;
    }

    void DestroyPlayerPlate(PlayerState player) => GetPlayerPlate(player).OrNull()?.Object.Destroy();

    void OnPlayerPlateDestroyed(PlayerPlate plate) => plates.Remove(plate);

    void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn) => CreatePlayerPlate(player);
}
