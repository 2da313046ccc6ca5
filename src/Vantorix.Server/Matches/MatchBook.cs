namespace Vantorix.Server;

/// <summary>A match in a player's history.</summary>
/// <param name="Rank">The share of others who would have come less far; none where he did not fly to the end.</param>
public sealed record FlownMatch(PvPUserHistory Record, double? Rank);

public sealed class MatchHistory
{
    /// <summary>The latest first.</summary>
    public List<FlownMatch> Matches { get; set; } = [];
}

/// <summary>What came of everybody's matches, for as long as somebody may ask.</summary>
sealed class MatchBook(Store store, ServerClock clock)
{
    const int Longest = 50, Lately = 10, LatelyMet = 19, MostPoints = 200, LongestFootprint = 2000;

    /// <summary>A newcomer is taken for somebody who has flown that badly a few times.</summary>
    static readonly double[] First = [0.15, 0.15, 0.15];

    /// <summary>In the same turn, so that whatever follows from a match is stored with it or not at all.</summary>
    public event Action<string, PvPUserHistory>? Written;

    List<FlownMatch> Of(string player) => store.Get<MatchHistory>(player).Matches;

    /// <summary>The first time counts.</summary>
    public void Write(string player, PvPUserHistory record, double? rank = null)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (history.Matches.Exists(flown => flown.Record.pvpId == record.pvpId))
            return;
        record.timestamp = ServerClock.ToMilliseconds(clock.UtcNow);
        history.Matches = [new(record, rank), .. history.Matches.Take(Longest - 1)];
        store.Put(player, history);
        Written?.Invoke(player, record);
    }

    /// <summary>What a match may bring at most. Survival pays each place.</summary>
    static int MostOf(PvPUserHistory match) => match.outcome == MatchOutcome.Won || match.pvpType.IsRace() ? MostPoints : 0;

    /// <summary>How much of a rise comes from matches whose change was never told. From now on it is.</summary>
    public int Explain(string player, int rise)
    {
        int left = rise;
        MatchHistory history = store.Get<MatchHistory>(player);
        foreach (PvPUserHistory match in history.Matches.Select(static flown => flown.Record).Where(static match => match.change == 0 && MostOf(match) > 0).TakeWhile(_ => left > 0))
            left -= match.change = Math.Min(left, MostPoints);
        if (left == rise)
            return 0;
        store.Put(player, history);
        return rise - left;
    }

    /// <summary>The game tells once what a match has changed: false for what is known or cannot be.</summary>
    public bool WriteChange(string player, string match, int change, UserFootprint? teller)
    {
        MatchHistory history = store.Get<MatchHistory>(player);
        if (history.Matches.Find(flown => flown.Record.pvpId == match && flown.Record.change == 0) is not { } known || change == 0 || change < -MostPoints || change > MostOf(known.Record))
            return false;
        known.Record.change = change;
        known.Record.uf = teller != null && Messages.Pack(teller).Length <= LongestFootprint ? teller : null;
        store.Put(player, history);
        return true;
    }

    public IReadOnlyList<PvPUserHistory> Read(string player) => [.. Of(player).Select(static flown => flown.Record)];

    /// <summary>Whom he has met lately, the latest first.</summary>
    public string[] RivalsOf(string player) =>
        [.. Of(player).SelectMany(static flown => flown.Record.flyers).Select(static flyer => flyer.id).Where(id => id != player).Take(LatelyMet)];

    /// <summary>How well he has flown lately, from 0 to 1.</summary>
    public double FormOf(string player) => FormOf(Of(player).Select(static flown => flown.Rank).OfType<double>());

    /// <param name="ranks">The latest first.</param>
    public static double FormOf(IEnumerable<double> ranks) => ranks.Take(Lately).Concat(First).Average();

    /// <summary>A match that nobody has heard the end of was called off.</summary>
    public MatchOutcome Find(string player, string match) => Of(player).Find(flown => flown.Record.pvpId == match)?.Record.outcome ?? MatchOutcome.CalledOff;
}
