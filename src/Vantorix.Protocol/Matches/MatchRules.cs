using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <param name="Team">Team; the same for all its members.</param>
/// <param name="Exit">Why the player is out of the match; null while he can still win.</param>
public sealed record MatchRacer(
    int Number,
    [property: JsonPropertyName("Side")] int Team,
    [property: JsonPropertyName("Run")] MatchProgress Progress,
    MatchExit? Exit = null
);

/// <param name="Ranking">Best first.</param>
/// <param name="BeatenPlayers">
/// Players who cannot win any more: too many waves behind, or without ships while others are ahead.
/// </param>
/// <param name="OvertakenUntil">Second until which a leader without ships can be overtaken; 0 while he still flies.</param>
public sealed record MatchVerdict(
    MatchEnd End,
    [property: JsonPropertyName("Order")] int[] Ranking,
    int[] Winners,
    [property: JsonPropertyName("Behind")] int[] BeatenPlayers,
    [property: JsonPropertyName("Until")] double OvertakenUntil
);

/// <summary>
/// Determines ranking and winners. The server decides matches by these rules, and games show the standings by them.
/// Players are ranked by wave, then by the time spent in it, then by who reached it sooner.
/// </summary>
public static class MatchRules
{
    /// <summary>In seconds.</summary>
    public const double MaxSeconds = 300;
    public const double SecondsToOvertake = 45;

    /// <summary>A team that is this many waves behind is out.</summary>
    public const int MaxWavesBehind = 6;

    /// <summary>
    /// Longest time by which a player's progress is extrapolated, in seconds. Games report it once a second; without
    /// this the lead would go to whoever reported last.
    /// </summary>
    const double MaxExtrapolatedSeconds = 2;

    static MatchRacer Extrapolate(double now, MatchRacer racer) =>
        racer.Exit != null || racer.Progress.ShipsLeft <= 0
            ? racer
            : racer with
            {
                Progress = racer.Progress with
                {
                    SecondsInWave =
                        racer.Progress.SecondsInWave
                        + Math.Clamp(now - racer.Progress.SecondsFlown, 0, MaxExtrapolatedSeconds),
                },
            };

    /// <summary>
    /// Returns the wave that wins the match, and the seconds before a team can be out for being behind.
    /// </summary>
    static (int Target, double Start) TargetAndGraceSeconds(bool isTeam) => isTeam ? (51, 15) : (31, 30);

    sealed class Side(IEnumerable<MatchRacer> racers)
    {
        public readonly MatchRacer[] Racers =
        [
            .. racers
                .OrderByDescending(static r => r.Progress.Wave)
                .ThenByDescending(static r => r.Progress.SecondsInWave)
                .ThenBy(static r => r.Progress.SecondsFlown),
        ];
        public MatchProgress Best => Racers[0].Progress;
        public int Wave => Racers.Sum(static r => r.Progress.Wave);

        [JsonPropertyName("Flown")]
        public double SecondsFlown => Racers.Max(static r => r.Progress.SecondsFlown);
        public bool HasLeft =>
            Array.TrueForAll(Racers, static r => r.Exit is MatchExit.Left or MatchExit.ConnectionLost);
        public bool IsOut => Array.TrueForAll(Racers, static r => r.Exit != null);
        public bool IsFlying => Array.Exists(Racers, static r => r.Exit == null && r.Progress.ShipsLeft > 0);
    }

    /// <param name="now">Seconds since the start of the match.</param>
    public static MatchVerdict Judge(IReadOnlyList<MatchRacer> racers, double now)
    {
        Side[] order =
        [
            .. racers
                .Select(racer => Extrapolate(now, racer))
                .GroupBy(static r => r.Team)
                .Select(static side => new Side(side))
                .OrderBy(static s => s.HasLeft)
                .ThenByDescending(static s => s.Wave)
                .ThenByDescending(static s => s.Best.Wave)
                .ThenByDescending(static s => s.Best.SecondsInWave)
                .ThenBy(static s => s.Best.SecondsFlown),
        ];
        // Players who are out have been told so. They do not get back in when everybody ahead of them leaves.
        Side first = Array.Find(order, static side => !side.IsOut) ?? order[0];
        order = [first, .. order.Where(side => side != first)];
        (int target, double start) = TargetAndGraceSeconds(isTeam: order.Length < racers.Count);
        Side[] behind =
        [
            .. order.Where(side =>
                side.IsFlying
                && first.Wave - side.Wave >= MaxWavesBehind
                && Math.Min(first.SecondsFlown, side.SecondsFlown) >= start
            ),
        ];
        Side[] flying = [.. order.Where(static side => side.IsFlying).Except(behind)];
        double until = first.IsFlying ? 0 : first.SecondsFlown + SecondsToOvertake;
        MatchEnd end = order.Count(static side => !side.IsOut) switch
        {
            0 => MatchEnd.CalledOff,
            1 => MatchEnd.OnlyOneTeamLeft,
            _ when first.Wave >= target => MatchEnd.TargetWaveReached,
            _ when flying.Length == 0 => MatchEnd.AllShipsLost,
            _ when flying is [var last] && last == first => MatchEnd.LeaderUnbeatable,
            _ when until > 0 && now >= until => MatchEnd.LeaderUnbeatable,
            _ when now >= MaxSeconds => MatchEnd.TimeUp,
            _ => MatchEnd.None,
        };
        if (end == MatchEnd.None)
            behind = [.. behind, .. order.Where(side => side != first && !side.IsOut && !side.IsFlying)];
        return new(
            end,
            PlayerNumbers(order),
            end is MatchEnd.None or MatchEnd.CalledOff ? [] : PlayerNumbers(first),
            PlayerNumbers(behind),
            until
        );
    }

    static int[] PlayerNumbers(params Side[] sides) =>
        [.. sides.SelectMany(static side => side.Racers).Select(static racer => racer.Number)];
}
