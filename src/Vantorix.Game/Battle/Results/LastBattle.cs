namespace Vantorix.Game;

/// <summary>How the last battle ended.</summary>
public static class LastBattle
{
    /// <summary>Whether it was the first win of a campaign level.</summary>
    public static bool IsFirstLevelWin;

    /// <summary>The same, but only until the level map has shown the next level.</summary>
    public static bool HasPassedLevel;

    /// <summary>Whether it was the first win against this boss on this difficulty.</summary>
    public static bool IsFirstBossWin;

    /// <summary>Whether the player has only watched a battle of the tournament. No screen offers that yet.</summary>
    public static bool HasWatchedTournament;

    public static int PlayedLevel;
    public static int LostLevel;
}
