namespace Vantorix.Protocol;

/// <param name="Side">Team; the same for all its members.</param>
/// <param name="Exit">Why the player is out of the match; null while he can still win.</param>
public sealed record MatchRacer(int Number, int Side, MatchRun Run, MatchExit? Exit = null);

/// <param name="Order">Best first.</param>
/// <param name="Behind">
/// Players who cannot win any more: too many waves behind, or without ships while others are ahead.
/// </param>
/// <param name="Until">Second until which a leader without ships can be overtaken; 0 while he still flies.</param>
public sealed record MatchVerdict(MatchEnd End, int[] Order, int[] Winners, int[] Behind, double Until);

/// <summary>
/// Determines ranking and winners. The server decides matches by these rules, and games show the standings by them.
/// Players are ranked by wave, then by the time spent in it, then by who reached it sooner.
/// </summary>
public static class MatchRules
{
    /// <summary>In seconds.</summary>
    public const double Length = 300;
    public const double TimeToOvertake = 45;

    /// <summary>A team that is this many waves behind is out.</summary>
    public const int FarBehind = 6;

    /// <summary>
    /// Longest time by which a player's progress is extrapolated, in seconds. Games report it once a second; without
    /// this the lead would go to whoever reported last.
    /// </summary>
    const double BetweenTwo = 2;

    static MatchRacer At(double now, MatchRacer racer) =>
        racer.Exit != null || racer.Run.lives <= 0
            ? racer
            : racer with
            {
                Run = racer.Run with { second = racer.Run.second + Math.Clamp(now - racer.Run.flown, 0, BetweenTwo) },
            };

    /// <summary>
    /// Returns the wave that wins the match, and the seconds before a team can be out for being behind.
    /// </summary>
    static (int Target, double Start) Of(bool isTeam) => isTeam ? (51, 15) : (31, 30);

    sealed class Side(IEnumerable<MatchRacer> racers)
    {
        public readonly MatchRacer[] Racers =
        [
            .. racers
                .OrderByDescending(static r => r.Run.wave)
                .ThenByDescending(static r => r.Run.second)
                .ThenBy(static r => r.Run.flown),
        ];
        public MatchRun Best => Racers[0].Run;
        public int Wave => Racers.Sum(static r => r.Run.wave);
        public double Flown => Racers.Max(static r => r.Run.flown);
        public bool HasLeft => Array.TrueForAll(Racers, static r => r.Exit is MatchExit.Left or MatchExit.Silent);
        public bool IsOut => Array.TrueForAll(Racers, static r => r.Exit != null);
        public bool IsFlying => Array.Exists(Racers, static r => r.Exit == null && r.Run.lives > 0);
    }

    /// <param name="now">Seconds since the start of the match.</param>
    public static MatchVerdict Judge(IReadOnlyList<MatchRacer> racers, double now)
    {
        Side[] order =
        [
            .. racers
                .Select(racer => At(now, racer))
                .GroupBy(static r => r.Side)
                .Select(static side => new Side(side))
                .OrderBy(static s => s.HasLeft)
                .ThenByDescending(static s => s.Wave)
                .ThenByDescending(static s => s.Best.wave)
                .ThenByDescending(static s => s.Best.second)
                .ThenBy(static s => s.Best.flown),
        ];
        // Players who are out have been told so. They do not get back in when everybody ahead of them leaves.
        Side first = Array.Find(order, static side => !side.IsOut) ?? order[0];
        order = [first, .. order.Where(side => side != first)];
        (int target, double start) = Of(isTeam: order.Length < racers.Count);
        Side[] behind =
        [
            .. order.Where(side =>
                side.IsFlying && first.Wave - side.Wave >= FarBehind && Math.Min(first.Flown, side.Flown) >= start
            ),
        ];
        Side[] flying = [.. order.Where(static side => side.IsFlying).Except(behind)];
        double until = first.IsFlying ? 0 : first.Flown + TimeToOvertake;
        MatchEnd end = order.Count(static side => !side.IsOut) switch
        {
            0 => MatchEnd.CalledOff,
            1 => MatchEnd.Alone,
            _ when first.Wave >= target => MatchEnd.Target,
            _ when flying.Length == 0 => MatchEnd.Fallen,
            _ when flying is [var last] && last == first => MatchEnd.Ahead,
            _ when until > 0 && now >= until => MatchEnd.Ahead,
            _ when now >= Length => MatchEnd.Time,
            _ => MatchEnd.None,
        };
        if (end == MatchEnd.None)
            behind = [.. behind, .. order.Where(side => side != first && !side.IsOut && !side.IsFlying)];
        return new(
            end,
            Numbers(order),
            end is MatchEnd.None or MatchEnd.CalledOff ? [] : Numbers(first),
            Numbers(behind),
            until
        );
    }

    static int[] Numbers(params Side[] sides) =>
        [.. sides.SelectMany(static side => side.Racers).Select(static racer => racer.Number)];
}
