namespace Vantorix.Game;

/// <summary>
/// The mission of the current or next battle. It ends as soon as a scene is loaded that does not belong to it.
/// </summary>
static class RunningMission
{
    static Mission? mission;

    public static bool Exists => mission != null;

    /// <summary>Outside missions, this is the first one.</summary>
    public static Mission Current => mission ?? new(MissionKind.Ship, 1);

    public static void Begin(Mission newMission) => mission = newMission;

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            bool belongsToMission = scene is MissionMode.BattleSceneName or MissionMode.LoadingSceneName;
            if (Exists && !belongsToMission)
                End();
        };

    /// <summary>Clears the mission and restores the skins that the player has equipped.</summary>
    public static void End()
    {
        if (Exists)
            EquippedLooks.EquipShipSkins();
        mission = null;
    }
}
