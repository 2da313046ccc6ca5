using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The player's recent opponents, and the wins and losses against each of them.</summary>
public static class MatchOpponents
{
    const string OpponentsKey = "lastOpponent";
    const string ScoresKey = "matchScores";
    const int MaxOpponents = 19;
    const int MaxScores = 200;

    /// <summary>The stored form of the recent opponents, oldest first.</summary>
    sealed class RecentOpponents
    {
        [JsonPropertyName("opponents")]
        public List<string> OpponentIds { get; set; } = [];
    }

    /// <summary>The player's wins and losses against an opponent.</summary>
    sealed record Score(string Id, int Wins, int Losses);

    static List<Score> Scores => ReadStored<List<Score>>(ScoresKey) ?? [];

    public static IReadOnlyList<string> RecentOpponentIds =>
        ReadStored<RecentOpponents>(OpponentsKey)?.OpponentIds ?? [];

    /// <summary>
    /// Returns the player's wins and losses against an opponent. Only the opponents met most recently are kept.
    /// </summary>
    public static (int Wins, int Losses) GetScore(string opponentId) =>
        Scores.Find(score => score.Id == opponentId) is { } known ? (known.Wins, known.Losses) : (0, 0);

    public static void AddOpponents(IEnumerable<string> opponentIds)
    {
        string[] all = [.. RecentOpponentIds, .. opponentIds.Where(static id => id != "")];
        Store(OpponentsKey, new RecentOpponents { OpponentIds = [.. all.TakeLast(MaxOpponents)] });
    }

    /// <summary>Counts a win or a defeat against an opponent.</summary>
    public static void CountResult(string opponentId, bool isWon)
    {
        (int wins, int losses) = GetScore(opponentId);
        if (isWon)
            wins++;
        else
            losses++;
        IEnumerable<Score> others = Scores.Where(score => score.Id != opponentId);
        Store(ScoresKey, others.Append(new(opponentId, wins, losses)).TakeLast(MaxScores));
    }

    static T? ReadStored<T>(string key)
        where T : class
    {
        try
        {
            return SaveData.GetString(key) is { Length: > 0 } text ? JsonSerializer.Deserialize<T>(text) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static void Store<T>(string key, T value) => SaveData.SetString(key, JsonSerializer.Serialize(value));
}
