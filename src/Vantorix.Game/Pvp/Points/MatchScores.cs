using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Recent opponents, oldest first.</summary>
public sealed class LastOpponentId
{
    public List<string> opponents { get; set; } = [];
}

/// <summary>The player's recent opponents, and the wins and losses against each of them.</summary>
public static class MatchScores
{
    const string OpponentsKey = "lastOpponent";
    const string ScoresKey = "matchScores";
    const int MaxOpponents = 19;
    const int MaxScores = 200;

    public static IReadOnlyList<string> LastOpponents => Read<LastOpponentId>(OpponentsKey)?.opponents ?? [];

    /// <summary>
    /// Returns the player's wins and losses against an opponent. Only the opponents met most recently are kept.
    /// </summary>
    public static (int Wins, int Losses) ScoreAgainst(string opponent) =>
        Scores.Find(score => score.Id == opponent) is { } known ? (known.Wins, known.Losses) : (0, 0);

    static List<Score> Scores => Read<List<Score>>(ScoresKey) ?? [];

    sealed record Score(string Id, int Wins, int Losses);

    public static void AddOpponents(IEnumerable<string> opponents)
    {
        string[] all = [.. LastOpponents, .. opponents.Where(static id => id != "")];
        Write(OpponentsKey, new LastOpponentId { opponents = [.. all.TakeLast(MaxOpponents)] });
    }

    /// <summary>Counts a win or a defeat against an opponent.</summary>
    public static void Count(string opponent, bool isWon)
    {
        (int wins, int losses) = ScoreAgainst(opponent);
        if (isWon)
            wins++;
        else
            losses++;
        IEnumerable<Score> others = Scores.Where(score => score.Id != opponent);
        Write(ScoresKey, others.Append(new(opponent, wins, losses)).TakeLast(MaxScores));
    }

    static T? Read<T>(string key)
        where T : class
    {
        try
        {
            return MGEncryptedData.GetString(key) is { Length: > 0 } text ? JsonSerializer.Deserialize<T>(text) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static void Write<T>(string key, T value) => MGEncryptedData.SetString(key, JsonSerializer.Serialize(value));
}
