using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The number of battles until each campaign level was first won, by difficulty. Later battles are not counted.
/// </summary>
static class LevelTries
{
    /// <summary>
    /// Returns the lowest difficulty at which the level is not won yet. If it is won at all of them, this is the number
    /// after the last one.
    /// </summary>
    public static int GetNextDifficulty(int level)
    {
        // Without a stored value, a level counts as won at the first difficulty if the player is already beyond it.
        bool isPassed = level < ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        int stars = ProtectedData.Get(SaveKeys.LevelStars + level, isPassed ? 1 : 0);
        return Difficulties.Normal + stars;
    }

    public static bool IsWon(int level, int difficulty) => GetNextDifficulty(level) > difficulty;

    /// <summary>Counts a battle and returns the total so far.</summary>
    public static int CountBattle(int level, int difficulty)
    {
        int[] tries = LoadAllTries();
        int index = (level - 1) * Difficulties.Count + Difficulties.ToStored(difficulty);
        if (index < 0 || index >= tries.Length)
            return 0;
        tries[index]++;
        SaveData.SetString(SaveKeys.CampaignTries, JsonSerializer.Serialize(tries));
        return tries[index];
    }

    /// <summary>
    /// Returns three numbers per level, one for each difficulty. The list is longer if a newer version on another device
    /// has more levels, whose counts must not be lost.
    /// </summary>
    public static int[] LoadAllTries()
    {
        int[] tries = [];
        try
        {
            string stored = SaveData.GetString(SaveKeys.CampaignTries, "[]");
            tries = JsonSerializer.Deserialize<int[]>(stored) ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read how often each level was tried, so the counts start again: " + error.Message);
        }
        Array.Resize(ref tries, Math.Max(tries.Length, GameNumbers.CampaignLevelCount * Difficulties.Count));
        return tries;
    }
}
