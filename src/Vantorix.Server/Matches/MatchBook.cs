namespace Vantorix.Server;

/// <summary>A match in a player's history.</summary>
/// <param name="Rank">The share of others who would have come less far; none where he did not fly to the end.</param>
public sealed record FlownMatch(string Id, PVPType Kind, MatchOutcome Outcome, DateTime At, double? Rank);

public sealed class MatchHistory
{
    /// <summary>The latest first.</summary>
    public List<FlownMatch> Matches { get; set; } = [];
}

/// <summary>What came of everybody's matches, for as long as a game may ask.</summary>
sealed class MatchBook(Store store, ServerClock clock)
{
    const int Longest = 50, Lately = 10;

    /// <summary>A newcomer is taken for somebody who has flown that badly a few times.</summary>
    static readonly double[] First = [0.15, 0.15, 0.15];

    public void Write(string player, string match, PVPType kind, MatchOutcome outcome, double? rank = null)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (history.Matches.Exists(flown => flown.Id == match))
            return;
        history.Matches = [new(match, kind, outcome, clock.UtcNow, rank), .. history.Matches.Take(Longest - 1)];
        store.Put(player, history);
    }

    /// <summary>How well he has flown lately, from 0 to 1.</summary>
    public double FormOf(string player) => FormOf(store.Get<MatchHistory>(player).Matches.Select(static flown => flown.Rank).OfType<double>());

    /// <param name="ranks">The latest first.</param>
    public static double FormOf(IEnumerable<double> ranks) => ranks.Take(Lately).Concat(First).Average();

    /// <summary>A match that nobody has heard the end of was called off.</summary>
    public MatchOutcome Find(string player, string match) => store.Get<MatchHistory>(player).Matches.Find(flown => flown.Id == match)?.Outcome ?? MatchOutcome.CalledOff;
}
