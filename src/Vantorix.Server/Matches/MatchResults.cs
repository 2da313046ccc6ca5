using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A match in a player's history, with a measure of how well he has flown.</summary>
/// <param name="Quality">
/// Share of the recorded flights that he would have beaten, or null if he left early. See
/// <see cref="RecordedFlight.CalculateQuality"/>.
/// </param>
public sealed record RatedMatch(MatchHistoryEntry Record, [property: JsonPropertyName("Rank")] double? Quality);

public sealed class MatchHistory
{
    /// <summary>Newest first.</summary>
    public List<RatedMatch> Matches { get; set; } = [];
}

/// <summary>Results of each player's latest matches.</summary>
sealed class MatchResults(Store store, ServerClock clock)
{
    const int MaxMatches = 50;
    const int MaxAccountSummaryBytes = 2000;

    /// <summary>Number of the latest opponents who count as met lately.</summary>
    const int RecentOpponentCount = 19;

    /// <summary>Number of the latest matches that tell how well a player flies.</summary>
    const int RecentMatchCount = 10;

    /// <summary>A match cannot bring or cost more points than this.</summary>
    const int MaxPoints = 200;

    /// <summary>
    /// Low qualities that are added to everybody's latest ones, so that a new player does not meet strong opponents.
    /// </summary>
    static readonly double[] StartingQualities = [0.15, 0.15, 0.15];

    /// <summary>
    /// Raised with the player's id and the new result. This happens in the same turn, so that everything that follows
    /// from a match is stored with it or not at all.
    /// </summary>
    public event Action<string, MatchHistoryEntry>? ResultAdded;

    List<RatedMatch> GetMatches(string playerId) => store.Get<MatchHistory>(playerId).Matches;

    /// <summary>Stores the result of a match. Only the first report counts.</summary>
    public void StoreResult(string playerId, MatchHistoryEntry record, double? quality = null)
    {
        MatchHistory history = store.Get<MatchHistory>(playerId);
        if (history.Matches.Exists(rated => rated.Record.MatchId == record.MatchId))
            return;
        record.Timestamp = ServerClock.ToMilliseconds(clock.UtcNow);
        history.Matches = [new(record, quality), .. history.Matches.Take(MaxMatches - 1)];
        store.Put(playerId, history);
        ResultAdded?.Invoke(playerId, record);
    }

    /// <summary>
    /// Returns how many points a match can have brought. Defeats bring none, but survival races pay for every place.
    /// </summary>
    static int GetMaxPoints(MatchHistoryEntry match) =>
        match.Outcome == MatchOutcome.Won || match.Kind.IsSurvivalRace() ? MaxPoints : 0;

    /// <summary>
    /// Checks whether a player's points can have risen this much. Some matches may have brought points that his game
    /// did not report. The rise is divided among them and stored with each. Returns how much of it they explain.
    /// </summary>
    public int ExplainRise(string playerId, int rise)
    {
        int unexplainedPoints = rise;
        MatchHistory history = store.Get<MatchHistory>(playerId);
        foreach (MatchHistoryEntry match in history.Matches.Select(static rated => rated.Record))
        {
            if (unexplainedPoints <= 0)
                break;
            if (match.PointChange != 0 || GetMaxPoints(match) == 0)
                continue;
            match.PointChange = Math.Min(unexplainedPoints, MaxPoints);
            unexplainedPoints -= match.PointChange;
        }
        int explainedPoints = rise - unexplainedPoints;
        if (explainedPoints != 0)
            store.Put(playerId, history);
        return explainedPoints;
    }

    /// <summary>
    /// Stores how a match has changed the player's points. His game reports this once for each match. Returns false if
    /// the change is known already or impossible.
    /// </summary>
    public bool StorePointChange(string playerId, string matchId, int change, AccountSummary? summary)
    {
        MatchHistory history = store.Get<MatchHistory>(playerId);
        MatchHistoryEntry? match = history
            .Matches.Find(rated => rated.Record.MatchId == matchId && rated.Record.PointChange == 0)
            ?.Record;
        if (match == null || change == 0 || change < -MaxPoints || change > GetMaxPoints(match))
            return false;
        match.PointChange = change;
        bool isSummaryValid = summary != null && MessageFormat.Pack(summary).Length <= MaxAccountSummaryBytes;
        match.AccountSummary = isSummaryValid ? summary : null;
        store.Put(playerId, history);
        return true;
    }

    public IReadOnlyList<MatchHistoryEntry> GetHistory(string playerId) =>
        [.. GetMatches(playerId).Select(static rated => rated.Record)];

    /// <summary>Returns the ids of the opponents that a player has met lately, latest first.</summary>
    public string[] GetRecentOpponents(string playerId) =>
        [
            .. GetMatches(playerId)
                .SelectMany(static rated => rated.Record.Participants)
                .Select(static participant => participant.PlayerId)
                .Where(id => id != playerId)
                .Take(RecentOpponentCount),
        ];

    /// <summary>Returns how well a player has flown lately, from 0 to 1.</summary>
    public double GetRecentForm(string playerId) =>
        GetRecentForm(GetMatches(playerId).Select(static rated => rated.Quality).OfType<double>());

    /// <param name="qualities">Newest first.</param>
    public static double GetRecentForm(IEnumerable<double> qualities) =>
        qualities.Take(RecentMatchCount).Concat(StartingQualities).Average();

    /// <summary>Returns the outcome of a match. A match without a stored result was called off.</summary>
    public MatchOutcome GetOutcome(string playerId, string matchId) =>
        GetMatches(playerId).Find(rated => rated.Record.MatchId == matchId)?.Record.Outcome ?? MatchOutcome.CalledOff;
}
