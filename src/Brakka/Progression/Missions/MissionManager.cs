/*
 * Loads the missions at awake, and starts one by hosting a local session with its game mode, scene
 * and player limit. A mission can be started directly, or left in PendingMission until
 * StartPendingMission is called.
 */
using Halcyra.Sessions;

namespace Brakka.Progression;

/// <summary>Knows all missions, and starts them. No menu offers them yet.</summary>
public sealed class MissionManager : Manager<MissionManager>
{
    readonly Dictionary<string, Mission> missionsById = [];

    public IReadOnlyList<Mission> Missions { get; private set; } = [];

    /// <summary>The one that was started last.</summary>
    public static Mission? Mission { get; private set; }

    /// <summary>It waits for <see cref="StartPendingMission"/>.</summary>
    public static Mission? PendingMission { get; set; }

    public static Mission? GetMission(string id) => Instance.missionsById.GetValueOrDefault(id);

    protected override void AwakeManager()
    {
        Missions = ResourcesManager.LoadAll<Mission>("Missions");
        // With a duplicate ID, the first one loaded is what GetMission finds; the later one still
        // stands in Missions.
        foreach (var mission in Missions)
            if (!missionsById.TryAdd(mission.Id, mission)) LogWarning($"Found mission with duplicate ID \"{mission.Id}\".");
    }

    public static void StartMission(Mission? mission)
    {
        // Set before the host starts, so that whatever runs during the start already finds the new
        // mission here. Null replaces the former one too.
        Mission = mission;
        if (mission.Exists())
            NetplayManager.Instance.StartHost(new() { GameMode = mission.GameMode, MaxPlayers = mission.MaxPlayers, Name = "Local server", Scene = mission.Scene.OrNull()?.FileName ?? "" });
        else LogWarning("Selected mission is null. Was the boost shop menu activated from a menu other than MissionSelectMenu?);");
    }

    public static void StartPendingMission()
    {
        if (PendingMission.Exists()) StartMission(PendingMission);
    }
}
