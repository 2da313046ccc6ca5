namespace Vantorix.Server;

/// <summary>
/// Counts the wins of the running clan tour, keeps its leaderboards, and pays the prizes. Only matches that the server
/// has refereed count.
/// </summary>
sealed class ClanTours
{
    /// <summary>Id of the only record of its kind.</summary>
    const string UnpaidToursKey = "all";
    const int MaxRows = 20;

    const long Minute = 60_000;

    /// <summary>How long after the end of a tour its last match may still be running.</summary>
    const long MatchGracePeriod = 6 * Minute;

    /// <summary>
    /// Longest time from searching for a match to its start. A match counts for the tour if the players began to search
    /// before its end.
    /// </summary>
    const long MaxStartDelay = Minute / 2;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanRegistry clans;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MailService mail;
    readonly TurnQueue turns;

    public ClanTours(
        Store store,
        ServerClock clock,
        ClanRegistry clans,
        SimulatedPlayers simulatedPlayers,
        MailService mail,
        MatchResults matches,
        TurnQueue turns
    )
    {
        this.store = store;
        this.clock = clock;
        this.clans = clans;
        this.simulatedPlayers = simulatedPlayers;
        this.mail = mail;
        this.turns = turns;
        matches.ResultAdded += CountMatch;
        turns.RunLater(UpdateInterval, PayFinishedTours);
    }

    public ClanTourTimes CurrentTimes => ClanTourTimes.At(clans.Now);

    /// <summary>
    /// Returns the record of a tour, or an empty one. If a tour was paid before its end, the clock was ahead, and the
    /// record does not count.
    /// </summary>
    public ClanTour GetRecord(ClanTourTimes times)
    {
        ClanTour? tour = store.Find<ClanTour>(times.Key);
        bool wasPaidTooEarly = tour is { IsPaid: true } && clans.Now < times.End;
        return tour == null || wasPaidTooEarly ? new() { Number = times.Number } : tour;
    }

    /// <summary>
    /// Counts a player's result of a match for the tour in which it started, or was about to start. Wins of simulated
    /// players are not counted here, but calculated by <see cref="GetWinners"/>.
    /// </summary>
    void CountMatch(string playerId, MatchHistoryEntry match)
    {
        long beganAt = clans.Now - (long)(1000 * match.PlayedSeconds * clock.Speed);
        ClanTourTimes times = ClanTourTimes.At(beganAt);
        bool isTourMatch =
            match.Kind == MatchKind.PvP1vs1ClanTour
            && match.Outcome != MatchOutcome.CalledOff
            && beganAt < times.End + MaxStartDelay;
        if (!isTourMatch || SimulatedPlayer.IsSimulated(playerId))
            return;
        ClanMember member = clans.GetPlayer(playerId).Member;
        if (clans.Find(member.ClanId) is not { } clan)
            return;
        ClanTour tour = GetRecord(times);
        if (tour.IsPaid)
            return;
        ClanTourPlayerScore score = tour.ScoresByPlayer.GetValueOrDefault(playerId) ?? new();
        SetPlayerAndClan(score, member, clan);
        if (match.Outcome == MatchOutcome.Won)
        {
            score.WinCount++;
            score.WinStreak++;
            score.MaxWinStreak = Math.Max(score.MaxWinStreak, score.WinStreak);
            tour.WinsByClan[clan.Info.Id] = tour.WinsByClan.GetValueOrDefault(clan.Info.Id) + 1;
        }
        else
        {
            score.WinStreak = 0;
        }
        tour.ScoresByPlayer[playerId] = score;
        store.Put(times.Key, tour);
        store.Put(playerId, new ClanTourParticipant { TourKey = times.Key });
        RememberToPay(times.Number);
    }

    void RememberToPay(int tour)
    {
        UnpaidClanTours unpaidTours = store.Get<UnpaidClanTours>(UnpaidToursKey);
        if (unpaidTours.TourNumbers.Contains(tour))
            return;
        unpaidTours.TourNumbers.Add(tour);
        store.Put(UnpaidToursKey, unpaidTours);
    }

    static void SetPlayerAndClan(ClanTourPlayerScore score, ClanMember member, Clan clan)
    {
        score.PlayerId = member.PlayerId;
        score.Name = member.Name;
        score.Avatar = member.Avatar;
        score.ClanId = clan.Info.Id;
        score.ClanName = clan.Info.Name;
        score.ClanEmblem = clan.Info.Emblem;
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

    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    /// <param name="playerId">The player who reads them. Some are about his own clan.</param>
    public ReadClanTourLeaderboardsResponse GetLeaderboards(ClanTour tour, string playerId, int maxRows = MaxRows)
    {
        List<ClanTourPlayerScore> winners = GetWinners(tour);
        ClanMember member = clans.GetPlayer(playerId).Member;
        Dictionary<int, int> wins = CountWinsByClan(tour, winners);
        ClanTourClanScore CreateScore(int id) =>
            clans.Find(id) is { } clan
                ? new()
                {
                    ClanId = id,
                    Name = clan.Info.Name,
                    Emblem = clan.Info.Emblem,
                    WinCount = wins.GetValueOrDefault(id),
                }
                : new();
        // If wins are equal, clans with wins by real players come first.
        IEnumerable<int> bestClans = wins
            .Keys.OrderByDescending(id => wins[id])
            .ThenByDescending(tour.WinsByClan.ContainsKey)
            .ThenBy(static id => id);
        List<ClanTourPlayerScore> bestPlayers =
        [
            .. winners
                .OrderByDescending(static score => score.WinCount)
                .ThenByDescending(static score => score.MaxWinStreak),
        ];
        return new()
        {
            TopClans = [.. bestClans.Select(CreateScore).Where(static clan => clan.ClanId > 0).Take(maxRows)],
            TopPlayers = [.. bestPlayers.Take(maxRows)],
            TopMembers = [.. bestPlayers.Where(score => score.ClanId == member.ClanId).Take(maxRows)],
            TopWinStreaks = [.. bestPlayers.OrderByDescending(static score => score.MaxWinStreak).Take(maxRows)],
            OwnClan = CreateScore(member.ClanId),
            OwnScore = tour.ScoresByPlayer.GetValueOrDefault(playerId) ?? new(),
        };
    }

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

    /// <summary>Whether the tour is over, but its last matches may still be running.</summary>
    public bool IsResultPending(ClanTourTimes times) =>
        clans.Now >= times.End && clans.Now < times.End + MatchGracePeriod;

    /// <summary>Runs every second, and pays at most one tour at a time.</summary>
    void PayFinishedTours()
    {
        turns.RunLater(UpdateInterval, PayFinishedTours);
        UnpaidClanTours unpaidTours = store.Get<UnpaidClanTours>(UnpaidToursKey);
        int index = unpaidTours.TourNumbers.FindIndex(number =>
            clans.Now >= new ClanTourTimes(number).End + MatchGracePeriod
        );
        if (index < 0)
            return;
        int finishedTour = unpaidTours.TourNumbers[index];
        Pay(GetRecord(new(finishedTour)));
        if (unpaidTours.LastPaidTour is { } previousTour && previousTour != finishedTour)
            store.Delete<ClanTour>(new ClanTourTimes(previousTour).Key);
        unpaidTours.LastPaidTour = finishedTour;
        unpaidTours.TourNumbers.RemoveAt(index);
        store.Put(UnpaidToursKey, unpaidTours);
    }

    /// <summary>Stores the prizes of all real players, and sends them by mail.</summary>
    void Pay(ClanTour tour)
    {
        ReadClanTourLeaderboardsResponse boards = GetLeaderboards(tour, playerId: "", maxRows: int.MaxValue);
        tour.IsPaid = true;
        foreach ((string playerId, ClanTourPlayerScore score) in tour.ScoresByPlayer)
        {
            if (score.WinCount == 0)
                continue;
            // Places count from 1. A clan that no longer exists has place 0, which brings no prize.
            int clanPlace = 1 + boards.TopClans.FindIndex(clan => clan.ClanId == score.ClanId);
            int playerPlace = 1 + boards.TopPlayers.IndexOf(score);
            int streakPlace = 1 + boards.TopWinStreaks.IndexOf(score);
            ClanTourPrize[] prizes =
            [
                .. GetPrizes(ClanTourPrizeType.TopClan, clanPlace, score.WinCount),
                .. GetPrizes(ClanTourPrizeType.TopPlayer, playerPlace, score.WinCount),
                .. GetPrizes(ClanTourPrizeType.TopWinStreak, streakPlace, score.MaxWinStreak),
            ];
            foreach (ClanTourPrize prize in prizes)
            {
                prize.PlayerId = playerId;
                prize.TourStartTime = new ClanTourTimes(tour.Number).Start;
            }
            tour.Prizes.AddRange(prizes);
            if (prizes.Length == 0)
                continue;
            mail.Deliver(
                playerId,
                new()
                {
                    Title = "clan_tour",
                    Text = "mail_tour_text",
                    PlaceholderValues = [$"{score.WinCount}", $"{playerPlace}", clanPlace > 0 ? $"{clanPlace}" : "–"],
                    Items = [MailItem.Gold],
                    ItemAmounts = [prizes.Sum(static prize => prize.Gold)],
                }
            );
        }
        store.Put(new ClanTourTimes(tour.Number).Key, tour);
    }

    /// <summary>Returns the prize for a place on a leaderboard, or nothing.</summary>
    static IEnumerable<ClanTourPrize> GetPrizes(ClanTourPrizeType board, int place, int points)
    {
        if (ClanTourRules.GetPrize(board, place) is > 0 and var gold)
            yield return new()
            {
                Place = place,
                Points = points,
                Gold = gold,
                Board = board,
            };
    }
}

/// <summary>Requests from the screens of the clan tour.</summary>
sealed class ClanTourRequests(ClanRegistry clans, ClanTours tours) : RequestGroup
{
    public ReadClanTourTimesResponse ReadTimes(Sender sender, ReadClanTourTimesRequest request) =>
        new()
        {
            IsEnabled = true,
            IsRunning = tours.CurrentTimes.IsRunningAt(clans.Now),
            EndTime = tours.CurrentTimes.End,
            NextStartTime = tours.CurrentTimes.NextTourStart,
            StakeGold = ClanTourRules.StakeGold,
        };

    public ReadClanTourLeaderboardsResponse ReadLeaderboards(Sender sender, ReadClanTourLeaderboardsRequest request)
    {
        clans.RequireClan(sender);
        return tours.GetLeaderboards(tours.GetRecord(tours.CurrentTimes), sender.PlayerId);
    }

    public ReadClanTourPrizesResponse ReadPrizes(Sender sender, ReadClanTourPrizesRequest request) =>
        new()
        {
            IsResultPending = tours.IsResultPending(tours.CurrentTimes),
            Prizes = tours.GetRecord(tours.CurrentTimes).Prizes.FindAll(prize => prize.PlayerId == sender.PlayerId),
        };
}
