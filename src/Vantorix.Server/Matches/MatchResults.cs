namespace Vantorix.Server;

/// <summary>A match in a player's history, with a measure of how well he has flown.</summary>
/// <param name="Rank">
/// Share of the recorded flights that he would have beaten, or null if he left early. See
/// <see cref="RecordedFlight.RankOf"/>.
/// </param>
public sealed record RankedMatch(MatchHistoryEntry Record, double? Rank);

public sealed class MatchHistory
{
    /// <summary>Newest first.</summary>
    public List<RankedMatch> Matches { get; set; } = [];
}

/// <summary>Results of each player's latest matches.</summary>
sealed class MatchResults(Store store, ServerClock clock)
{
    const int MaxMatches = 50;
    const int MaxAccountSummaryBytes = 2000;

    /// <summary>So many of the latest opponents count as met lately.</summary>
    const int RecentOpponentCount = 19;

    /// <summary>So many of the latest matches tell how well a player flies.</summary>
    const int RecentMatchCount = 10;

    /// <summary>A match cannot bring or cost more points than this.</summary>
    const int MaxPoints = 200;

    /// <summary>
    /// Low ranks that are added to everybody's latest ones, so that a new player does not meet strong opponents.
    /// </summary>
    static readonly double[] StartingRanks = [0.15, 0.15, 0.15];

    /// <summary>
    /// Raised with the player's id and the new result. This happens in the same turn, so that everything that follows
    /// from a match is stored with it or not at all.
    /// </summary>
    public event Action<string, MatchHistoryEntry>? ResultAdded;

    List<RankedMatch> MatchesOf(string player) => store.Get<MatchHistory>(player).Matches;

    /// <summary>Stores the result of a match. Only the first report counts.</summary>
    public void StoreResult(string player, MatchHistoryEntry record, double? rank = null)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (history.Matches.Exists(ranked => ranked.Record.MatchId == record.MatchId))
            return;
        record.Timestamp = ServerClock.ToMilliseconds(clock.UtcNow);
        history.Matches = [new(record, rank), .. history.Matches.Take(MaxMatches - 1)];
        store.Put(player, history);
        ResultAdded?.Invoke(player, record);
    }

    /// <summary>
    /// Returns how many points a match can have brought. Defeats bring none, but survival races pay for every place.
    /// </summary>
    static int MaxPointsOf(MatchHistoryEntry match) =>
        match.Outcome == MatchOutcome.Won || match.Kind.IsSurvivalRace() ? MaxPoints : 0;

    /// <summary>
    /// Checks whether a player's points can have risen this much. Some matches may have brought points that his game
    /// did not report. The rise is divided among them and stored with each. Returns how much of it they explain.
    /// </summary>
    public int ExplainRise(string player, int rise)
    {
        int unexplained = rise;
        MatchHistory history = store.Get<MatchHistory>(player);
        foreach (MatchHistoryEntry match in history.Matches.Select(static ranked => ranked.Record))
        {
            if (unexplained <= 0)
                break;
            if (match.PointChange != 0 || MaxPointsOf(match) == 0)
                continue;
            match.PointChange = Math.Min(unexplained, MaxPoints);
            unexplained -= match.PointChange;
        }
        int explained = rise - unexplained;
        if (explained != 0)
            store.Put(player, history);
        return explained;
    }

    /// <summary>
    /// Stores how a match has changed the player's points. His game reports this once for each match. Returns false if
    /// the change is known already or impossible.
    /// </summary>
    public bool StorePointChange(string player, string matchId, int change, AccountSummary? summary)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        MatchHistoryEntry? match = history
            .Matches.Find(ranked => ranked.Record.MatchId == matchId && ranked.Record.PointChange == 0)
            ?.Record;
        if (match == null || change == 0 || change < -MaxPoints || change > MaxPointsOf(match))
            return false;
        match.PointChange = change;
        bool isSummaryValid = summary != null && MessageFormat.Pack(summary).Length <= MaxAccountSummaryBytes;
        match.AccountSummary = isSummaryValid ? summary : null;
        store.Put(player, history);
        return true;
    }

    public IReadOnlyList<MatchHistoryEntry> HistoryOf(string player) =>
        [.. MatchesOf(player).Select(static ranked => ranked.Record)];

    /// <summary>Returns the ids of the opponents that a player has met lately, latest first.</summary>
    public string[] OpponentsOf(string player) =>
        [
            .. MatchesOf(player)
                .SelectMany(static ranked => ranked.Record.Participants)
                .Select(static participant => participant.PlayerId)
                .Where(id => id != player)
                .Take(RecentOpponentCount),
        ];

    /// <summary>Returns how well a player has flown lately, from 0 to 1.</summary>
    public double RecentRankOf(string player) =>
        RecentRankOf(MatchesOf(player).Select(static ranked => ranked.Rank).OfType<double>());

    /// <param name="ranks">Newest first.</param>
    public static double RecentRankOf(IEnumerable<double> ranks) =>
        ranks.Take(RecentMatchCount).Concat(StartingRanks).Average();

    /// <summary>Returns the outcome of a match. A match without a stored result was called off.</summary>
    public MatchOutcome OutcomeOf(string player, string matchId) =>
        MatchesOf(player).Find(ranked => ranked.Record.MatchId == matchId)?.Record.Outcome ?? MatchOutcome.CalledOff;
}
