namespace Vantorix.Protocol;

/// <param name="Side">Who flies with him has the same.</param>
/// <param name="Exit">Why his flight is over; none while he can still win.</param>
public sealed record MatchRacer(int Number, int Side, MatchRun Run, MatchExit? Exit = null);

/// <param name="Order">The best first.</param>
/// <param name="Behind">They cannot win any more: too far behind, or fallen behind others who go on without them.</param>
/// <param name="Until">The second until which a fallen leader can be overtaken; 0 while he flies.</param>
public sealed record MatchVerdict(MatchEnd End, int[] Order, int[] Winners, int[] Behind, double Until);

/// <summary>
/// Who leads and who has won. The server decides by it, and games show the same by it. Ahead is who is in a higher wave, then who has
/// been there for longer, then who came there sooner.
/// </summary>
public static class MatchRules
{
    /// <summary>Seconds.</summary>
    public const double Length = 300, TimeToOvertake = 45;

    /// <summary>Waves by which somebody is out.</summary>
    public const int FarBehind = 6;

    /// <summary>A player tells his run once a second. Until the next time he is taken to have flown on, or the lead would go to whoever spoke last.</summary>
    const double BetweenTwo = 2;

    static MatchRacer At(double now, MatchRacer racer) => racer.Exit != null || racer.Run.lives <= 0 ? racer
        : racer with { Run = racer.Run with { second = racer.Run.second + Math.Clamp(now - racer.Run.flown, 0, BetweenTwo) } };

    /// <summary>The wave that wins, and how long everybody may take to get going.</summary>
    static (int Target, double Start) Of(bool isTeam) => isTeam ? (51, 15) : (31, 30);

    sealed class Side(IEnumerable<MatchRacer> racers)
    {
        public readonly MatchRacer[] Racers = [.. racers.OrderByDescending(static r => r.Run.wave).ThenByDescending(static r => r.Run.second).ThenBy(static r => r.Run.flown)];
        public MatchRun Best => Racers[0].Run;
        public int Wave => Racers.Sum(static r => r.Run.wave);
        public double Flown => Racers.Max(static r => r.Run.flown);
        public bool HasLeft => Array.TrueForAll(Racers, static r => r.Exit is MatchExit.Left or MatchExit.Silent);
        public bool IsOut => Array.TrueForAll(Racers, static r => r.Exit != null);
        public bool IsFlying => Array.Exists(Racers, static r => r.Exit == null && r.Run.lives > 0);
    }

    /// <param name="now">Seconds since the match began.</param>
    public static MatchVerdict Judge(IReadOnlyList<MatchRacer> racers, double now)
    {
        Side[] order = [.. racers.Select(racer => At(now, racer)).GroupBy(static r => r.Side).Select(static side => new Side(side))
            .OrderBy(static s => s.HasLeft).ThenByDescending(static s => s.Wave)
            .ThenByDescending(static s => s.Best.wave).ThenByDescending(static s => s.Best.second).ThenBy(static s => s.Best.flown)];
        // Who is out has been told so, and gets nothing back when those before him leave.
        Side first = Array.Find(order, static side => !side.IsOut) ?? order[0];
        order = [first, .. order.Where(side => side != first)];
        (int target, double start) = Of(isTeam: order.Length < racers.Count);
        Side[] behind = [.. order.Where(side => side.IsFlying && first.Wave - side.Wave >= FarBehind && Math.Min(first.Flown, side.Flown) >= start)];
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
        return new(end, Numbers(order), end is MatchEnd.None or MatchEnd.CalledOff ? [] : Numbers(first), Numbers(behind), until);
    }

    static int[] Numbers(params Side[] sides) => [.. sides.SelectMany(static side => side.Racers).Select(static racer => racer.Number)];
}
