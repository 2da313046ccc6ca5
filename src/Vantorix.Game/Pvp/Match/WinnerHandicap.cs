namespace Vantorix.Game;

/// <summary>
/// Makes matches harder for players who win again and again. Wins add win points, and defeats take them away. A player
/// with more of them than the opponents meets tougher enemies and fewer ships to collect.
/// </summary>
public static class WinnerHandicap
{
    const string WinPointsKey = "impactWinPoint";
    const string StreakKey = "WinPVPCounter";
    const int MaxStreak = 10;
    const int PointsLostPerDefeat = 10;
    const int MaxPoints = 100;

    /// <summary>Win points of a player who has not played yet.</summary>
    const int NewcomerPoints = -50;

    /// <summary>The minimum before the first win. Afterwards, it is 0.</summary>
    const int MinNewcomerPoints = -100;

    // Extra health of enemies, in percent.
    const float HealthPerPoint = 0.2f;
    const float MaxHealthBonus = 20;

    // Extra seconds until the next ship.
    const float PointsPerCooldownSecond = 50;
    const float MaxCooldownBonus = 2;

    static bool HasWon => MatchRecords.GetMatchCount(isWon: true) > 0;

    public static int WinPoints => SaveData.GetInt(WinPointsKey, NewcomerPoints);

    /// <summary>Matches of two and of four players have a win streak each.</summary>
    static string GetStreakKey(bool isDuel) => StreakKey + (isDuel ? 2 : 4);

    /// <summary>
    /// Adds win points. Each win in a row counts more than the previous one, and wins in matches of four count twice.
    /// The first win also makes up for the negative points of a newcomer.
    /// </summary>
    public static void CountWin(bool isDuel)
    {
        int streak = SaveData.GetInt(GetStreakKey(isDuel)) + 1;
        SaveData.SetInt(GetStreakKey(isDuel), streak);
        int points = Math.Min(streak, MaxStreak) * (isDuel ? 1 : 2);
        SaveData.SetInt(WinPointsKey, Math.Clamp(WinPoints + points, 0, MaxPoints));
    }

    public static void CountDefeat(bool isDuel)
    {
        SaveData.SetInt(GetStreakKey(isDuel), 0);
        int minPoints = HasWon ? 0 : MinNewcomerPoints;
        SaveData.SetInt(WinPointsKey, Math.Max(WinPoints - PointsLostPerDefeat, minPoints));
    }

    /// <summary>Returns how many points the player is above the average opponent; 0 if any opponent has more.</summary>
    static int GetPointLead(int[] opponentPoints)
    {
        if (opponentPoints.Length == 0 || opponentPoints.Max() > WinPoints)
            return 0;
        int average = opponentPoints.Sum() / opponentPoints.Length;
        return WinPoints - average;
    }

    /// <summary>Returns the extra health of enemies in percent.</summary>
    public static float GetEnemyHealthBonusPercent(int[] opponentPoints) =>
        Math.Clamp(GetPointLead(opponentPoints) * HealthPerPoint, 0, MaxHealthBonus);

    /// <summary>Returns the extra seconds between two ships that can be collected.</summary>
    public static float GetShipCooldownBonusSeconds(int[] opponentPoints) =>
        Math.Clamp(GetPointLead(opponentPoints) / PointsPerCooldownSecond, 0, MaxCooldownBonus);
}
