namespace Vantorix.Game;

/// <summary>What the next screen opens or shows first.</summary>
public static class NextScreen
{
    public static bool ShouldReturnToLevelMap;
    public static bool ShouldReturnToBosses;
    public static bool ShouldReturnToMiniBosses;
    public static bool ShouldOpenSurvival;
    public static bool ShouldOpenBosses;
    public static bool ShouldOpenEndless;
    public static bool ShouldOpenWheel;
    public static bool ShouldOpenDrones;
    public static bool ShouldOpenAchievements;
    public static int LevelOnMap;
    public static int BossInMenu;
    public static int ShipInHangar;

    /// <summary>Whether the hangar opens at <see cref="RedDotShip"/>, because a red dot led the player there.</summary>
    public static bool ShouldOpenHangarAtRedDot;
    public static int RedDotShip;
    public static int RedDotDrone;
    public static bool ShouldScrollToLevel = true;
}
