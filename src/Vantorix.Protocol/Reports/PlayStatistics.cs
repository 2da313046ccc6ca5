using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Play statistics since the previous report. The server adds them to the totals of all players, and does not store
/// whose they are.
/// </summary>
public sealed class ReportPlayStatisticsRequest() : ReportBaseRequest(ReportRequestType.ReportPlayStatistics)
{
    public const int MaxRating = 5;

    /// <summary>Unique id of the report. It is resent until acknowledged, and counted once.</summary>
    [JsonPropertyName("number")]
    public string ReportId = "";

    [JsonPropertyName("minutes")]
    public int PlayedMinutes;

    [JsonPropertyName("battles")]
    public int BattleCount;

    [JsonPropertyName("videos")]
    public int FreeRewardCount;

    /// <summary>How often the game was rated with one star, two stars and so on.</summary>
    [JsonPropertyName("stars")]
    public int[] RatingCounts = new int[MaxRating];

    [JsonPropertyName("levels")]
    public List<LevelStatistics> LevelStatistics = [];

    /// <summary>Counts of analytics events by name.</summary>
    [JsonPropertyName("events")]
    public Dictionary<string, int> EventCounts = [];
}

/// <summary>Statistics of a campaign level at one difficulty.</summary>
[StoredAs("LevelFare")]
public sealed class LevelStatistics
{
    [JsonPropertyName("level")]
    public int Level;

    /// <summary>0 is normal, 1 hard, 2 crazy.</summary>
    [JsonPropertyName("difficulty")]
    public int Difficulty;

    [JsonPropertyName("tries")]
    public int TryCount;

    [JsonPropertyName("wins")]
    public int WinCount;

    /// <summary>Number of players who have won the level for the first time.</summary>
    [JsonPropertyName("firstWins")]
    public int FirstWinCount;

    /// <summary>Sum of the tries that each of these players needed for the first win.</summary>
    [JsonPropertyName("triesOfFirstWins")]
    public int TriesUntilFirstWins;

    /// <summary>Number of defeats in each wave, beginning with the first.</summary>
    [JsonPropertyName("ends")]
    public int[] DefeatsByWave = [];

    public void Add(LevelStatistics other)
    {
        TryCount += other.TryCount;
        WinCount += other.WinCount;
        FirstWinCount += other.FirstWinCount;
        TriesUntilFirstWins += other.TriesUntilFirstWins;
        for (int waveIndex = 0; waveIndex < other.DefeatsByWave.Length; waveIndex++)
            AddDefeats(waveIndex, other.DefeatsByWave[waveIndex]);
    }

    /// <param name="waveIndex">0 for the first wave.</param>
    public void AddDefeats(int waveIndex, int count = 1)
    {
        if (waveIndex >= DefeatsByWave.Length)
            Array.Resize(ref DefeatsByWave, waveIndex + 1);
        DefeatsByWave[waveIndex] += count;
    }
}
