using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The number of battles until each campaign level was first won, by difficulty. Later battles are not counted.
/// </summary>
static class LevelTries
{
    const int Difficulties = 3;

    /// <summary>
    /// Returns the difficulty at which the level has yet to be won. Without a stored value, a level below the current
    /// one counts as won at the first difficulty.
    /// </summary>
    public static int NextDifficulty(int level) =>
        DecodeData.Get(SaveKeys.PASS_CAMPAIGN + level, level < DecodeData.Get(SaveKeys.LEVEL, 1) ? 1 : 0);

    public static bool IsWon(int level, int difficulty) => NextDifficulty(level) > difficulty;

    /// <summary>Counts a battle and returns the total so far.</summary>
    public static int Add(int level, int difficulty)
    {
        int[] tries = Read();
        int index = (level - 1) * Difficulties + difficulty;
        if (index < 0 || index >= tries.Length)
            return 0;
        tries[index]++;
        MGEncryptedData.SetString(SaveKeys.LEVEL_TRIES_CAMPAIGN, JsonSerializer.Serialize(tries));
        return tries[index];
    }

    /// <summary>Returns three numbers per level, one for each difficulty.</summary>
    public static int[] Read()
    {
        int[] tries = [];
        try
        {
            string stored = MGEncryptedData.GetString(SaveKeys.LEVEL_TRIES_CAMPAIGN, "[]");
            tries = JsonSerializer.Deserialize<int[]>(stored) ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read how often each level was tried, so the counts start again: " + error.Message);
        }
        Array.Resize(ref tries, GameNumbers.MAX_LEVEL * Difficulties);
        return tries;
    }
}
