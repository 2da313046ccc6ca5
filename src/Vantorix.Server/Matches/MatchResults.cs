using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A match in a player's history, with a measure of how well he has flown.</summary>
/// <param name="Quality">
/// Share of the recorded flights that he would have beaten, or null if he left early. See
/// <see cref="RecordedFlight.CalculateQuality"/>.
/// </param>
public sealed record RatedMatch(
    [property: JsonPropertyName("Record")] MatchHistoryEntry Match,
    [property: JsonPropertyName("Rank")] double? Quality
);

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
    /// Raised with the player's id and the new result. What the handlers store is in the same turn of the
    /// <see cref="TurnQueue"/>, so it is saved together with the result or not at all.
    /// </summary>
    public event Action<string, MatchHistoryEntry>? ResultAdded;

    List<RatedMatch> GetMatches(string playerId) => store.Get<MatchHistory>(playerId).Matches;

    /// <summary>Stores the result of a match. Only the first report counts.</summary>
    public void StoreResult(string playerId, MatchHistoryEntry result, double? quality = null)
    {
        MatchHistory history = store.Get<MatchHistory>(playerId);
        if (history.Matches.Exists(rated => rated.Match.MatchId == result.MatchId))
            return;
        result.Timestamp = ServerClock.ToMilliseconds(clock.UtcNow);
        history.Matches = [new(result, quality), .. history.Matches.Take(MaxMatches - 1)];
        store.Put(playerId, history);
        ResultAdded?.Invoke(playerId, result);
    }

    /// <summary>
    /// Returns how many points a match can have brought. Defeats bring none, but survival races pay for every place.
    /// </summary>
    static int GetMaxPoints(MatchHistoryEntry match) =>
        match.Outcome == MatchOutcome.Won || match.Kind.IsSurvivalRace() ? MaxPoints : 0;

    /// <summary>
    /// A player has more points than the server knows of. They may come from matches whose points his game did not
    /// report. This assigns the points to such matches, and returns how many points these can have brought. For
    /// example, one such win can have brought 200 of 250 points, and two can have brought all of them.
    /// </summary>
    public int AssignUnreportedPoints(string playerId, int points)
    {
        int unassignedPoints = points;
        MatchHistory history = store.Get<MatchHistory>(playerId);
        foreach (MatchHistoryEntry match in history.Matches.Select(static rated => rated.Match))
        {
            if (unassignedPoints <= 0)
                break;
            if (match.PointChange != 0 || GetMaxPoints(match) == 0)
                continue;
            match.PointChange = Math.Min(unassignedPoints, MaxPoints);
            unassignedPoints -= match.PointChange;
        }
        int assignedPoints = points - unassignedPoints;
        if (assignedPoints != 0)
            store.Put(playerId, history);
        return assignedPoints;
    }

    /// <summary>
    /// Stores how a match has changed the player's points. His game reports this once for each match. Returns false if
    /// the change is known already or impossible.
    /// </summary>
    public bool StorePointChange(string playerId, string matchId, int change, AccountSummary? summary)
    {
        MatchHistory history = store.Get<MatchHistory>(playerId);
        MatchHistoryEntry? match = history
            .Matches.Find(rated => rated.Match.MatchId == matchId && rated.Match.PointChange == 0)
            ?.Match;
        if (match == null || change == 0 || change < -MaxPoints || change > GetMaxPoints(match))
            return false;
        match.PointChange = change;
        bool isSummaryValid = summary != null && MessageFormat.Pack(summary).Length <= MaxAccountSummaryBytes;
        match.AccountSummary = isSummaryValid ? summary : null;
        store.Put(playerId, history);
        return true;
    }

    public IReadOnlyList<MatchHistoryEntry> GetHistory(string playerId) =>
        [.. GetMatches(playerId).Select(static rated => rated.Match)];

    /// <summary>Returns the ids of the opponents that a player has met lately, latest first.</summary>
    public string[] GetRecentOpponents(string playerId) =>
        [
            .. GetMatches(playerId)
                .SelectMany(static rated => rated.Match.Participants)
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
        GetMatches(playerId).Find(rated => rated.Match.MatchId == matchId)?.Match.Outcome ?? MatchOutcome.CalledOff;
}
