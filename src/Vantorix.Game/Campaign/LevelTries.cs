using System.Text.Json;

namespace Vantorix.Game;

/// <summary>How many battles each campaign level took until it was won, by difficulty. What comes after the first win counts no more.</summary>
static class LevelTries
{
    const int Difficulties = 3;

    /// <summary>The difficulty at which the level waits for its first win. What was passed before this was noted counts as passed at the first.</summary>
    public static int NextDifficulty(int level) => DecodeData.Get("PassCampaignDC" + level, level < DecodeData.Get(GAMESTATE.LEVEL, 1) ? 1 : 0);

    public static bool IsWon(int level, int difficulty) => NextDifficulty(level) > difficulty;

    /// <summary>The tries until now, with this one.</summary>
    public static int Add(int level, int difficulty)
    {
        int[] tries = Read();
        int place = (level - 1) * Difficulties + difficulty;
        if (place < 0 || place >= tries.Length)
            return 0;
        tries[place]++;
        MGEncryptedData.SetString(GAMESTATE.LEVEL_TRIES_CAMPAIGN, JsonSerializer.Serialize(tries));
        return tries[place];
    }

    /// <summary>Three for each level, one a difficulty.</summary>
    public static int[] Read()
    {
        int[] tries = [];
        try
        {
            tries = JsonSerializer.Deserialize<int[]>(MGEncryptedData.GetString(GAMESTATE.LEVEL_TRIES_CAMPAIGN, "[]")) ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("The tries of the levels begin anew: " + error.Message);
        }
        Array.Resize(ref tries, GameNumbers.MAX_LEVEL * Difficulties);
        return tries;
    }
}
