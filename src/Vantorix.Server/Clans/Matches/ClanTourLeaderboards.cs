namespace Vantorix.Server;

/// <summary>
/// The leaderboards of a clan tour, which mix real and simulated players. Results of simulated ones are not stored, but
/// calculated whenever somebody reads the leaderboards.
/// </summary>
sealed class ClanTourLeaderboards(ClanRegistry clans, SimulatedPlayers simulatedPlayers)
{
    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    /// <param name="playerId">The player who reads them. Some are about his own clan.</param>
    public ReadClanTourLeaderboardsResponse Create(ClanTour tour, string playerId, int maxRows)
    {
        List<ClanTourPlayerScore> winners = GetWinners(tour);
        Dictionary<int, int> winsByClan = CountWinsByClan(tour, winners);
        int ownClanId = clans.GetPlayer(playerId).Member.ClanId;
        // If wins are equal, clans with wins by real players come first.
        IEnumerable<ClanTourClanScore> bestClans = winsByClan
            .Keys.OrderByDescending(id => winsByClan[id])
            .ThenByDescending(tour.WinsByClan.ContainsKey)
            .ThenBy(static id => id)
            .Select(id => CreateClanScore(id, winsByClan));
        List<ClanTourPlayerScore> bestPlayers =
        [
            .. winners
                .OrderByDescending(static score => score.WinCount)
                .ThenByDescending(static score => score.MaxWinStreak),
        ];
        return new()
        {
            TopClans = [.. bestClans.Where(static clan => clan.ClanId > 0).Take(maxRows)],
            TopPlayers = [.. bestPlayers.Take(maxRows)],
            TopMembers = [.. bestPlayers.Where(score => score.ClanId == ownClanId).Take(maxRows)],
            TopWinStreaks = [.. bestPlayers.OrderByDescending(static score => score.MaxWinStreak).Take(maxRows)],
            OwnClan = CreateClanScore(ownClanId, winsByClan),
            OwnScore = tour.ScoresByPlayer.GetValueOrDefault(playerId) ?? new(),
        };
    }

    /// <summary>Returns an empty score if the clan no longer exists.</summary>
    ClanTourClanScore CreateClanScore(int id, Dictionary<int, int> winsByClan) =>
        clans.Find(id) is { } clan
            ? new()
            {
                ClanId = id,
                Name = clan.Info.Name,
                Emblem = clan.Info.Emblem,
                WinCount = winsByClan.GetValueOrDefault(id),
            }
            : new();

    /// <summary>Returns the wins of each clan, including those of its simulated members.</summary>
    static Dictionary<int, int> CountWinsByClan(ClanTour tour, List<ClanTourPlayerScore> winners)
    {
        Dictionary<int, int> wins = new(tour.WinsByClan);
        foreach (ClanTourPlayerScore score in winners)
        {
            if (SimulatedPlayer.IsSimulated(score.PlayerId))
                wins[score.ClanId] = wins.GetValueOrDefault(score.ClanId) + score.WinCount;
        }
        return wins;
    }

    /// <summary>Returns all players who have won a match so far, unsorted.</summary>
    List<ClanTourPlayerScore> GetWinners(ClanTour tour)
    {
        ClanTourTimes times = new(tour.Number);
        List<ClanTourPlayerScore> winners = [.. tour.ScoresByPlayer.Values.Where(static score => score.WinCount > 0)];
        foreach (SimulatedPlayer simulated in simulatedPlayers.All)
        {
            if (CreateSimulatedScore(simulated, times) is { } score)
                winners.Add(score);
        }
        return winners;
    }

    /// <summary>Returns null if the simulated player does not take part, or has not won a match yet.</summary>
    ClanTourPlayerScore? CreateSimulatedScore(SimulatedPlayer simulated, ClanTourTimes times)
    {
        // One of five simulated players takes part.
        const double ShareOfSimulated = 0.2;
        const int MaxWins = 6;
        if (simulated.GetStableRandom("tour", times.Number) >= ShareOfSimulated)
            return null;
        DateTime start = DateTime.UnixEpoch.AddMilliseconds(times.Start);
        DateTime end = DateTime.UnixEpoch.AddMilliseconds(times.End);
        DateTime until = DateTime.UnixEpoch.AddMilliseconds(Math.Min(clans.Now, times.End));
        int wins = (int)simulated.CalculatePoints(until, start, end, MaxWins, times.Key);
        if (
            wins == 0
            || clans.GetPlayer(simulated.Id).Member is not { ClanId: > 0 } member
            || clans.Find(member.ClanId) is not { } clan
        )
            return null;
        int streak = 1 + (int)((wins - 1) * simulated.GetStableRandom("row", times.Number));
        ClanTourPlayerScore score = new()
        {
            WinCount = wins,
            WinStreak = streak,
            MaxWinStreak = streak,
        };
        SetPlayerAndClan(score, member, clan);
        return score;
    }

    /// <summary>Shows name, avatar and clan of the player beside his score.</summary>
    public static void SetPlayerAndClan(ClanTourPlayerScore score, ClanMember member, Clan clan)
    {
        score.PlayerId = member.PlayerId;
        score.Name = member.Name;
        score.Avatar = member.Avatar;
        score.ClanId = clan.Info.Id;
        score.ClanName = clan.Info.Name;
        score.ClanEmblem = clan.Info.Emblem;
    }
}
