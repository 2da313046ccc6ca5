namespace Vantorix.Game;

/// <summary>
/// Who wins again and again gathers win points, and with more of them than his rivals he meets tougher enemies and fewer ships. How much
/// health enemies gain from wave to wave is the same for all who fly together.
/// </summary>
public static class PVPDifficultController
{
    const string PointKey = "impactWinPoint", StreakKey = "WinPVPCounter";
    const int LongestStreak = 10, Loss = 10, Most = 100, Newcomer = -50, LeastOfNewcomer = -100;
    const float HealthOfPoint = 0.2f, MostHealth = 20, PointsOfSecond = 50, MostSeconds = 2;

    static bool HasWon => ItemManager.GetWL(win: true) > 0;

    public static int WinPoint => MGEncryptedData.GetInt(PointKey, Newcomer);

    static string StreakOf(bool isDuel) => StreakKey + (isDuel ? 2 : 4);

    /// <summary>Each win in a row counts more than the one before, and a win against three counts twice.</summary>
    public static void Win(bool isDuel)
    {
        int streak = MGEncryptedData.GetInt(StreakOf(isDuel));
        MGEncryptedData.SetInt(StreakOf(isDuel), streak + 1);
        MGEncryptedData.SetInt(PointKey, Math.Clamp(WinPoint + Math.Min(streak + 1, LongestStreak) * (isDuel ? 1 : 2), 0, Most));
    }

    public static void Lose(bool isDuel)
    {
        MGEncryptedData.SetInt(StreakOf(isDuel), 0);
        MGEncryptedData.SetInt(PointKey, Math.Max(WinPoint - Loss, HasWon ? 0 : LeastOfNewcomer));
    }

    /// <summary>How many points the player is above his rivals; 0 as soon as one of them has more.</summary>
    static int Ahead(int[] rivals) => rivals.Length == 0 || rivals.Max() > WinPoint ? 0 : WinPoint - rivals.Sum() / rivals.Length;

    /// <summary>What enemies gain.</summary>
    public static float GetBonusHPPercentage(int[] rivals) => Math.Clamp(Ahead(rivals) * HealthOfPoint, 0, MostHealth);

    /// <summary>Seconds more from one ship to the next.</summary>
    public static float GetBonusCooldownShipDuration(int[] rivals) => Math.Clamp(Ahead(rivals) / PointsOfSecond, 0, MostSeconds);

    public static void ChangePVPConfigHPAndSpeed(int waveCount, int leagueIndex, out int hpBonus, out int levelEndless) =>
        (hpBonus, levelEndless) = (Math.Max(1, (PvPLevelGenerator.Instance.League + 1) * (waveCount + 1)), waveCount);
}
