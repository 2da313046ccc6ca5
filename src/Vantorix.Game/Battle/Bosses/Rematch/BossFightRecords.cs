using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The player's wins and losses against one boss.</summary>
public sealed class BossWinLoss
{
    [JsonPropertyName("wins")]
    public int Wins { get; set; }

    [JsonPropertyName("losses")]
    public int Losses { get; set; }
}

/// <summary>
/// Stores a record for each boss that the player has met: the wins and losses against it, by the id of the boss.
/// </summary>
public static class BossFightRecords
{
    const string SaveKey = "BossWinLoss";

    static Dictionary<string, BossWinLoss>? recordsByBoss;

    static BossFightRecords() => World.OnReset(static () => recordsByBoss = null);

    static Dictionary<string, BossWinLoss> RecordsByBoss => recordsByBoss ??= Parse(SaveData.GetString(SaveKey, ""));

    public static int GetWins(string bossId) => GetOrAddRecord(bossId).Wins;

    public static int GetLosses(string bossId) => GetOrAddRecord(bossId).Losses;

    public static void AddWins(string bossId, int amount)
    {
        GetOrAddRecord(bossId).Wins += amount;
        Save();
    }

    public static void AddLosses(string bossId, int amount)
    {
        GetOrAddRecord(bossId).Losses += amount;
        Save();
    }

    /// <summary>Deletes the records against all bosses.</summary>
    public static void Reset()
    {
        recordsByBoss = null;
        SaveData.SetString(SaveKey, "");
    }

    /// <summary>Returns the record of a boss. Before the first fight, a new one is added.</summary>
    static BossWinLoss GetOrAddRecord(string bossId)
    {
        if (!RecordsByBoss.TryGetValue(bossId, out BossWinLoss? record))
            RecordsByBoss[bossId] = record = new BossWinLoss();
        return record;
    }

    /// <summary>Reads the stored records. If that fails, all of them start again.</summary>
    static Dictionary<string, BossWinLoss> Parse(string text)
    {
        try
        {
            return text == "" ? [] : JsonSerializer.Deserialize<Dictionary<string, BossWinLoss>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("Cannot read the records of won and lost boss fights, so they start again: " + error.Message);
            return [];
        }
    }

    static void Save() => SaveData.SetString(SaveKey, JsonSerializer.Serialize(RecordsByBoss));
}
