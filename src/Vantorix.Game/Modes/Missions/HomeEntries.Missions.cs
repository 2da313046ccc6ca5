/*
 * Puts the mission list on the home screen from level 14, where the first ship mission unlocks.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry ShipMissions = new("ship_mission_title", "icons/ship", HomePlace.Left, order: 58)
    {
        UnlockLevel = 14,
        OpenAction = static () => MissionsPopup.Instance.Show(),
    };
}
