namespace Vantorix.Server;

/// <summary>A match in a player's history.</summary>
/// <param name="Rank">
/// Share of other players who would not have come as far, or null if the player did not finish.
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
    const int RecentMatches = 10;
    const int RecentOpponents = 19;
    const int MaxPoints = 200;
    const int MaxAccountSummaryBytes = 2000;

    /// <summary>Low ranks that always count as well, so that a new player does not meet strong opponents.</summary>
    static readonly double[] StartingRanks = [0.15, 0.15, 0.15];

    /// <summary>
    /// Raised in the same turn, so that everything that follows from a match is stored with it or not at all.
    /// </summary>
    public event Action<string, MatchHistoryEntry>? ResultAdded;

    List<RankedMatch> MatchesOf(string player) => store.Get<MatchHistory>(player).Matches;

    /// <summary>Stores the result of a match. Only the first report counts.</summary>
    public void Write(string player, MatchHistoryEntry record, double? rank = null)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (history.Matches.Exists(flown => flown.Record.MatchId == record.MatchId))
            return;
        record.Timestamp = ServerClock.ToMilliseconds(clock.UtcNow);
        history.Matches = [new(record, rank), .. history.Matches.Take(MaxMatches - 1)];
        store.Put(player, history);
        ResultAdded?.Invoke(player, record);
    }

    /// <summary>Returns the most points that a match can bring. Survival races pay for every place.</summary>
    static int MaxPointsOf(MatchHistoryEntry match) =>
        match.Outcome == MatchOutcome.Won || match.Kind.IsSurvivalRace() ? MaxPoints : 0;

    /// <summary>
    /// Attributes a rise in points to matches whose change was never reported, and stores it with them. Returns how
    /// much of the rise they explain.
    /// </summary>
    public int AttributeRise(string player, int rise)
    {
        int left = rise;
        MatchHistory history = store.Get<MatchHistory>(player);
        foreach (MatchHistoryEntry match in history.Matches.Select(static flown => flown.Record))
        {
            if (left <= 0)
                break;
            if (match.PointChange != 0 || MaxPointsOf(match) == 0)
                continue;
            match.PointChange = Math.Min(left, MaxPoints);
            left -= match.PointChange;
        }
        if (left == rise)
            return 0;
        store.Put(player, history);
        return rise - left;
    }

    /// <summary>
    /// Stores how a match has changed the player's points, as reported once by his game. Returns false if the change is
    /// known already or impossible.
    /// </summary>
    public bool StorePointChange(string player, string match, int change, AccountSummary? footprint)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (
            history.Matches.Find(flown => flown.Record.MatchId == match && flown.Record.PointChange == 0)
                is not { } known
            || change == 0
            || change < -MaxPoints
            || change > MaxPointsOf(known.Record)
        )
            return false;
        known.Record.PointChange = change;
        bool isFootprintValid = footprint != null && MessageFormat.Pack(footprint).Length <= MaxAccountSummaryBytes;
        known.Record.AccountSummary = isFootprintValid ? footprint : null;
        store.Put(player, history);
        return true;
    }

    public IReadOnlyList<MatchHistoryEntry> Read(string player) =>
        [.. MatchesOf(player).Select(static flown => flown.Record)];

    /// <summary>Returns the opponents that a player has met lately, latest first.</summary>
    public string[] OpponentsOf(string player) =>
        [
            .. MatchesOf(player)
                .SelectMany(static flown => flown.Record.Participants)
                .Select(static flyer => flyer.PlayerId)
                .Where(id => id != player)
                .Take(RecentOpponents),
        ];

    /// <summary>Returns how well a player has flown lately, from 0 to 1.</summary>
    public double RecentRankOf(string player) =>
        RecentRankOf(MatchesOf(player).Select(static flown => flown.Rank).OfType<double>());

    /// <param name="ranks">Newest first.</param>
    public static double RecentRankOf(IEnumerable<double> ranks) =>
        ranks.Take(RecentMatches).Concat(StartingRanks).Average();

    /// <summary>Returns the outcome of a match. A match without a stored result was called off.</summary>
    public MatchOutcome OutcomeOf(string player, string match) =>
        MatchesOf(player).Find(flown => flown.Record.MatchId == match)?.Record.Outcome ?? MatchOutcome.CalledOff;
}
