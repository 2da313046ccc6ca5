namespace Vantorix.Protocol;

/// <summary>A player, as far as he matters for the ranking.</summary>
/// <param name="Team">Number of the player's team. Without teams, every player is a team of one.</param>
/// <param name="Exit">Why the player is out of the match; null while he can still win.</param>
public sealed record RankedPlayer(int Number, int Team, MatchProgress Progress, MatchExit? Exit = null);

/// <summary>Ranking and state of a match. Players are given by their numbers.</summary>
/// <param name="End">Why the match is over; None while it goes on.</param>
/// <param name="Ranking">Best first.</param>
/// <param name="BeatenPlayers">
/// Players who cannot win any more: too many waves behind, or without ships while others are ahead.
/// </param>
/// <param name="OvertakeDeadline">
/// Second until which a leader without ships can be overtaken; 0 while he still flies.
/// </param>
public sealed record MatchVerdict(
    MatchEnd End,
    int[] Ranking,
    int[] Winners,
    int[] BeatenPlayers,
    double OvertakeDeadline
);

/// <summary>
/// Determines ranking and winners. The server decides matches by these rules, and games show the standings by them.
/// Players are ranked by wave, then by the time spent in it, then by who reached it sooner. A match ends when a team
/// reaches the target wave, when nobody can overtake the leader any more, or after five minutes.
/// </summary>
public static class MatchRules
{
    public const double MaxSeconds = 300;

    /// <summary>For this time, a leader who has lost all ships can still be overtaken.</summary>
    public const double SecondsToOvertake = 45;

    /// <summary>A team that is this many waves behind is out.</summary>
    public const int MaxWavesBehind = 6;

    /// <summary>Before this time, nobody is out for being behind.</summary>
    const double GraceSeconds = 30;
    const double GraceSecondsForTeams = 15;

    /// <summary>The first player to reach this wave wins.</summary>
    const int TargetWave = 31;

    /// <summary>For teams, the waves of both players are added up.</summary>
    const int TargetWaveForTeams = 51;

    /// <summary>
    /// Longest time by which a player's progress is extrapolated, in seconds. Games report it once a second; without
    /// this the lead would go to whoever reported last.
    /// </summary>
    const double MaxExtrapolatedSeconds = 2;

    /// <summary>A team, or a single player in a match without teams.</summary>
    sealed class Team(IEnumerable<RankedPlayer> players)
    {
        /// <summary>Best first.</summary>
        public readonly RankedPlayer[] Players =
        [
            .. players
                .OrderByDescending(static player => player.Progress.Wave)
                .ThenByDescending(static player => player.Progress.SecondsInWave)
                .ThenBy(static player => player.Progress.SecondsFlown),
        ];

        public MatchProgress Best => Players[0].Progress;

        /// <summary>Sum of the waves of all players.</summary>
        public int Wave => Players.Sum(static player => player.Progress.Wave);
        public double SecondsFlown => Players.Max(static player => player.Progress.SecondsFlown);
        public bool HasLeft =>
            Array.TrueForAll(Players, static player => player.Exit is MatchExit.Left or MatchExit.ConnectionLost);
        public bool IsOut => Array.TrueForAll(Players, static player => player.Exit != null);
        public bool IsFlying =>
            Array.Exists(Players, static player => player.Exit == null && player.Progress.ShipsLeft > 0);
    }

    /// <summary>Ranks the players, and determines whether the match is over.</summary>
    /// <param name="now">Seconds since the start of the match.</param>
    public static MatchVerdict Judge(IReadOnlyList<RankedPlayer> players, double now)
    {
        Team[] ranking = RankTeams(players, now);
        Team leader = ranking[0];
        bool hasTeams = ranking.Length < players.Count;
        Team[] tooFarBehind = FindTeamsTooFarBehind(ranking, hasTeams ? GraceSecondsForTeams : GraceSeconds);
        double overtakeDeadline = leader.IsFlying ? 0 : leader.SecondsFlown + SecondsToOvertake;
        int targetWave = hasTeams ? TargetWaveForTeams : TargetWave;
        MatchEnd end = FindEnd(ranking, tooFarBehind, targetWave, overtakeDeadline, now);
        bool hasWinner = end is not (MatchEnd.None or MatchEnd.CalledOff);
        Team[] beatenTeams = end == MatchEnd.None ? FindBeatenTeams(ranking, tooFarBehind) : tooFarBehind;
        return new(
            end,
            Ranking: GetPlayerNumbers(ranking),
            Winners: hasWinner ? GetPlayerNumbers(leader) : [],
            BeatenPlayers: GetPlayerNumbers(beatenTeams),
            OvertakeDeadline: overtakeDeadline
        );
    }

    /// <summary>Returns why the match is over; None while it goes on.</summary>
    static MatchEnd FindEnd(Team[] ranking, Team[] tooFarBehind, int targetWave, double overtakeDeadline, double now)
    {
        Team leader = ranking[0];
        Team[] contenders = [.. ranking.Where(static team => team.IsFlying).Except(tooFarBehind)];
        bool isOnlyLeaderFlying = contenders.Length == 1 && contenders[0] == leader;
        bool isTooLateToOvertake = overtakeDeadline > 0 && now >= overtakeDeadline;
        return ranking.Count(static team => !team.IsOut) switch
        {
            0 => MatchEnd.CalledOff,
            1 => MatchEnd.OnlyOneTeamLeft,
            _ when leader.Wave >= targetWave => MatchEnd.TargetWaveReached,
            _ when contenders.Length == 0 => MatchEnd.AllShipsLost,
            _ when isOnlyLeaderFlying || isTooLateToOvertake => MatchEnd.LeaderUnbeatable,
            _ when now >= MaxSeconds => MatchEnd.TimeUp,
            _ => MatchEnd.None,
        };
    }

    /// <summary>Returns the teams that cannot win any more, although the match goes on.</summary>
    static Team[] FindBeatenTeams(Team[] ranking, Team[] tooFarBehind)
    {
        // Without ships, a team cannot catch up with the leader.
        IEnumerable<Team> withoutShips = ranking.Skip(1).Where(static team => !team.IsOut && !team.IsFlying);
        return [.. tooFarBehind, .. withoutShips];
    }

    /// <summary>Returns the teams, best first.</summary>
    static Team[] RankTeams(IReadOnlyList<RankedPlayer> players, double now)
    {
        Team[] ranking =
        [
            .. players
                .Select(player => Extrapolate(player, now))
                .GroupBy(static player => player.Team)
                .Select(static team => new Team(team))
                .OrderBy(static team => team.HasLeft)
                .ThenByDescending(static team => team.Wave)
                .ThenByDescending(static team => team.Best.Wave)
                .ThenByDescending(static team => team.Best.SecondsInWave)
                .ThenBy(static team => team.Best.SecondsFlown),
        ];
        // Players who are out have been told so. They do not get back in when everybody ahead of them leaves.
        Team leader = Array.Find(ranking, static team => !team.IsOut) ?? ranking[0];
        return [leader, .. ranking.Where(team => team != leader)];
    }

    /// <summary>Adds the time since the player's last report to his progress.</summary>
    static RankedPlayer Extrapolate(RankedPlayer player, double now)
    {
        MatchProgress progress = player.Progress;
        if (player.Exit != null || progress.ShipsLeft <= 0)
            return player;
        double secondsSinceReport = Math.Clamp(now - progress.SecondsFlown, 0, MaxExtrapolatedSeconds);
        return player with { Progress = progress with { SecondsInWave = progress.SecondsInWave + secondsSinceReport } };
    }

    /// <summary>Returns the teams that still fly, but are so many waves behind that they are out.</summary>
    static Team[] FindTeamsTooFarBehind(Team[] ranking, double graceSeconds)
    {
        Team leader = ranking[0];
        return
        [
            .. ranking.Where(team =>
                team.IsFlying
                && leader.Wave - team.Wave >= MaxWavesBehind
                && Math.Min(leader.SecondsFlown, team.SecondsFlown) >= graceSeconds
            ),
        ];
    }

    static int[] GetPlayerNumbers(params Team[] teams) =>
        [.. teams.SelectMany(static team => team.Players).Select(static player => player.Number)];
}
