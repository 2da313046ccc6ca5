namespace Vantorix.Game;

/// <summary>How the last battle ended.</summary>
public static class LastBattle
{
    public static bool HasWon;
    public static bool HasPassedLevel;
    public static bool HasWatchedTournament;
    public static int PlayedLevel;
    public static int LostLevel;
}
