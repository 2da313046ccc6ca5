namespace Vantorix.Game;

/// <summary>The player's fastest win of each campaign level, by difficulty.</summary>
public static class LevelTimes
{
    static string GetKey(int level, int difficulty) => $"BestTime{Difficulties.ToStored(difficulty)}_{level}";

    /// <summary>
    /// Stores the time if it is the best. Returns a text that compares it with the previous best, or null for a first
    /// win.
    /// </summary>
    public static string? StoreAndCompareTime(int level, int difficulty, float seconds)
    {
        int time = (int)seconds;
        int best = SaveData.GetInt(GetKey(level, difficulty));
        if (best > 0 && time >= best)
            return Localize("battle_best_time", BattleResult.FormatTime(best));
        SaveData.SetInt(GetKey(level, difficulty), Math.Max(1, time));
        return best > 0 ? Localize("battle_new_record") : null;
    }
}
