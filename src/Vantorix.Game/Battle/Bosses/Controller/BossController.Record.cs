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

// Stores the player's wins and losses against each boss.
public partial class BossController
{
    internal const string RecordKey = "BossWinLoss";

    static Dictionary<string, BossWinLoss>? recordsByBoss;

    /// <summary>Wins and losses by boss id. Assigning it saves the whole record.</summary>
    public static Dictionary<string, BossWinLoss> RecordsByBoss
    {
        get => recordsByBoss ??= ParseRecords(SaveData.GetString(RecordKey, ""));
        set
        {
            recordsByBoss = value;
            SaveRecords();
        }
    }

    /// <summary>Returns an empty record if the stored one cannot be read.</summary>
    static Dictionary<string, BossWinLoss> ParseRecords(string text)
    {
        try
        {
            return text == "" ? [] : JsonSerializer.Deserialize<Dictionary<string, BossWinLoss>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("Cannot read the record of won and lost boss fights, so it starts again: " + error.Message);
            return [];
        }
    }

    /// <summary>Returns the record against one boss, which is a new one before the first fight.</summary>
    static BossWinLoss RecordOf(string bossId)
    {
        if (!RecordsByBoss.TryGetValue(bossId, out BossWinLoss? record))
            RecordsByBoss[bossId] = record = new BossWinLoss();
        return record;
    }

    public static int GetBossWins(string bossId) => RecordOf(bossId).Wins;

    public static int GetBossLosses(string bossId) => RecordOf(bossId).Losses;

    public static void AddBossWins(string bossId, int amount)
    {
        RecordOf(bossId).Wins += amount;
        SaveRecords();
    }

    public static void AddBossLosses(string bossId, int amount)
    {
        RecordOf(bossId).Losses += amount;
        SaveRecords();
    }

    static void SaveRecords() => SaveData.SetString(RecordKey, JsonSerializer.Serialize(RecordsByBoss));
}
