namespace Vantorix.Server;

/// <summary>
/// Counts the wins of the running clan tour, and pays the prizes. Only matches that the server has refereed count.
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
    readonly MailService mail;
    readonly TurnQueue turns;
    readonly ClanTourLeaderboards leaderboards;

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
        this.mail = mail;
        this.turns = turns;
        leaderboards = new(clans, simulatedPlayers);
        matches.ResultAdded += CountMatch;
        turns.RunLater(UpdateInterval, PayFinishedTours);
    }

    public ClanTourTimes CurrentTimes => ClanTourTimes.At(clans.Now);

    /// <summary>
    /// Returns the record of a tour. It is empty if nobody has won a match yet. If the tour is still running but was
    /// paid already, the clock was ahead for a while. The tour then begins again with an empty record.
    /// </summary>
    public ClanTour GetRecord(ClanTourTimes times)
    {
        ClanTour? tour = store.Find<ClanTour>(times.Key);
        bool wasPaidTooEarly = tour is { IsPaid: true } && clans.Now < times.End;
        return tour == null || wasPaidTooEarly ? new() { Number = times.Number } : tour;
    }

    /// <summary>
    /// Counts a player's result of a match for the tour in which it started, or was about to start. Wins of simulated
    /// players are not counted here, but calculated by <see cref="ClanTourLeaderboards"/>.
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
        ClanTourLeaderboards.SetPlayerAndClan(score, member, clan);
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

    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    /// <param name="playerId">The player who reads them. Some are about his own clan.</param>
    public ReadClanTourLeaderboardsResponse GetLeaderboards(ClanTour tour, string playerId) =>
        leaderboards.Create(tour, playerId, MaxRows);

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
        ReadClanTourLeaderboardsResponse boards = leaderboards.Create(tour, playerId: "", maxRows: int.MaxValue);
        tour.IsPaid = true;
        foreach ((string playerId, ClanTourPlayerScore score) in tour.ScoresByPlayer)
        {
            if (score.WinCount > 0)
                PayPlayer(tour, playerId, score, boards);
        }
        store.Put(new ClanTourTimes(tour.Number).Key, tour);
    }

    /// <param name="boards">All rows of the leaderboards at the end of the tour.</param>
    void PayPlayer(ClanTour tour, string playerId, ClanTourPlayerScore score, ReadClanTourLeaderboardsResponse boards)
    {
        // Places count from 1. A clan that no longer exists has place 0, which brings no prize.
        int clanPlace = 1 + boards.TopClans.FindIndex(clan => clan.ClanId == score.ClanId);
        int playerPlace = 1 + boards.TopPlayers.IndexOf(score);
        int streakPlace = 1 + boards.TopWinStreaks.IndexOf(score);
        ClanTourPrize[] prizes =
        [
            .. GetPrizes(ClanTourBoard.TopClan, clanPlace, score.WinCount),
            .. GetPrizes(ClanTourBoard.TopPlayer, playerPlace, score.WinCount),
            .. GetPrizes(ClanTourBoard.TopWinStreak, streakPlace, score.MaxWinStreak),
        ];
        if (prizes.Length == 0)
            return;
        foreach (ClanTourPrize prize in prizes)
        {
            prize.PlayerId = playerId;
            prize.TourStartTime = new ClanTourTimes(tour.Number).Start;
        }
        tour.Prizes.AddRange(prizes);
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

    /// <summary>Returns the prize for a place on a leaderboard, or nothing.</summary>
    static IEnumerable<ClanTourPrize> GetPrizes(ClanTourBoard board, int place, int points)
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
