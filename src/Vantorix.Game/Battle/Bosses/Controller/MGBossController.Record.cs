using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The player's wins and losses against one boss.</summary>
public sealed class BossWinLoss
{
    public int wins { get; set; }
    public int losses { get; set; }
}

// Stores the player's wins and losses against each boss.
public partial class MGBossController
{
    internal const string RecordKey = "BossWinLoss";

    static Dictionary<string, BossWinLoss>? _bossWinLoss;

    /// <summary>Wins and losses by boss id. Assigning it saves the whole record.</summary>
    public static Dictionary<string, BossWinLoss> bossWinLoss
    {
        get => _bossWinLoss ??= ParseRecord(MGEncryptedData.GetString(RecordKey, ""));
        set
        {
            _bossWinLoss = value;
            SaveRecord();
        }
    }

    /// <summary>Returns an empty record if the stored one cannot be read.</summary>
    static Dictionary<string, BossWinLoss> ParseRecord(string text)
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

    static BossWinLoss RecordOf(string bossId)
    {
        if (!bossWinLoss.TryGetValue(bossId, out BossWinLoss? record))
            bossWinLoss[bossId] = record = new BossWinLoss();
        return record;
    }

    public static int GetBossWins(string bossId) => RecordOf(bossId).wins;

    public static int GetBossLosses(string bossId) => RecordOf(bossId).losses;

    public static void AddBossWins(string bossId, int amount)
    {
        RecordOf(bossId).wins += amount;
        SaveRecord();
    }

    public static void AddBossLosses(string bossId, int amount)
    {
        RecordOf(bossId).losses += amount;
        SaveRecord();
    }

    static void SaveRecord() => MGEncryptedData.SetString(RecordKey, JsonSerializer.Serialize(bossWinLoss));
}
