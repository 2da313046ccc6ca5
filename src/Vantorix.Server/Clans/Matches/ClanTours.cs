namespace Vantorix.Server;

/// <summary>
/// Counts the wins of the running clan tour, keeps its leaderboards, and pays the prizes. Only matches that the server
/// has refereed count.
/// </summary>
sealed class ClanTours
{
    const string UnpaidToursKey = "all";
    const int MaxRows = 20;

    /// <summary>How long after the end of a tour its last match may still be running.</summary>
    const long MatchGracePeriod = 6 * 60_000;

    /// <summary>
    /// Longest time from searching for a match to its start. Whoever began to search in time plays for the tour.
    /// </summary>
    const long MaxStartDelay = 30_000;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanRegistry book;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MailService post;
    readonly TurnQueue turns;

    public ClanTours(
        Store store,
        ServerClock clock,
        ClanRegistry book,
        SimulatedPlayers simulatedPlayers,
        MailService post,
        MatchResults matches,
        TurnQueue turns
    )
    {
        this.store = store;
        this.clock = clock;
        this.book = book;
        this.simulatedPlayers = simulatedPlayers;
        this.post = post;
        this.turns = turns;
        matches.ResultAdded += CountMatch;
        turns.RunLater(UpdateInterval, PayFinishedTours);
    }

    public ClanTourTimes CurrentTimes => ClanTourTimes.At(book.Now);

    /// <summary>
    /// Returns the record of a tour. One that was paid before its end dates from a time when the clock was ahead, and
    /// is ignored.
    /// </summary>
    public ClanTour Find(ClanTourTimes hours) =>
        store.Find<ClanTour>(hours.Key) is { } tour && (!tour.IsPaid || book.Now >= hours.End)
            ? tour
            : new() { Number = hours.Number };

    /// <summary>
    /// Counts a match for the tour in which it started, or was about to start. Wins of simulated players come from <see
    /// cref="WinnersOf"/>.
    /// </summary>
    void CountMatch(string player, MatchHistoryEntry record)
    {
        long beganAt = book.Now - (long)(1000 * record.PlayedSeconds * clock.Speed);
        ClanTourTimes hours = ClanTourTimes.At(beganAt);
        ClanMember own = book.GetMate(player).Member;
        if (
            SimulatedPlayer.IsSimulated(player)
            || record.Kind != MatchKind.PVP1vs1ClanTour
            || record.Outcome == MatchOutcome.CalledOff
            || beganAt >= hours.End + MaxStartDelay
            || book.Find(own.ClanId) is not { } clan
        )
            return;
        ClanTour tour = Find(hours);
        if (tour.IsPaid)
            return;
        ClanTourPlayerScore card = tour.ScoresByPlayer.GetValueOrDefault(player) ?? new();
        Describe(card, own, clan);
        if (record.Outcome == MatchOutcome.Won)
        {
            card.WinCount++;
            card.MaxWinStreak = Math.Max(card.MaxWinStreak, ++card.WinStreak);
            tour.WinsByClan[clan.Info.Id] = tour.WinsByClan.GetValueOrDefault(clan.Info.Id) + 1;
        }
        else
        {
            card.WinStreak = 0;
        }
        tour.ScoresByPlayer[player] = card;
        store.Put(hours.Key, tour);
        store.Put(player, new ClanTourParticipant { TourKey = hours.Key });
        UnpaidClanTours open = store.Get<UnpaidClanTours>(UnpaidToursKey);
        if (open.TourNumbers.Contains(hours.Number))
            return;
        open.TourNumbers.Add(hours.Number);
        store.Put(UnpaidToursKey, open);
    }

    static void Describe(ClanTourPlayerScore card, ClanMember member, Clan clan)
    {
        card.UserId = member.UserId;
        card.Name = member.Name;
        card.Avatar = member.Avatar;
        card.ClanId = clan.Info.Id;
        card.ClanName = clan.Info.Name;
        card.ClanEmblem = clan.Info.Emblem;
    }

    /// <summary>Returns all players who have won a match so far, unsorted.</summary>
    List<ClanTourPlayerScore> WinnersOf(ClanTour tour)
    {
        const double ShareOfSimulated = 0.2;
        const int MaxWins = 6;
        ClanTourTimes hours = new(tour.Number);
        DateTime begin = DateTime.UnixEpoch.AddMilliseconds(hours.Begin);
        DateTime end = DateTime.UnixEpoch.AddMilliseconds(hours.End);
        DateTime until = DateTime.UnixEpoch.AddMilliseconds(Math.Min(book.Now, hours.End));
        List<ClanTourPlayerScore> winners = [.. tour.ScoresByPlayer.Values.Where(static card => card.WinCount > 0)];
        foreach (SimulatedPlayer rival in simulatedPlayers.All)
        {
            if (rival.StableRandom("tour", tour.Number) >= ShareOfSimulated)
                continue;
            int wins = (int)rival.PointsAt(until, begin, end, MaxWins, hours.Key);
            if (
                wins == 0
                || book.GetMate(rival.Id).Member is not { ClanId: > 0 } own
                || book.Find(own.ClanId) is not { } clan
            )
                continue;
            int streak = 1 + (int)((wins - 1) * rival.StableRandom("row", tour.Number));
            ClanTourPlayerScore card = new()
            {
                WinCount = wins,
                WinStreak = streak,
                MaxWinStreak = streak,
            };
            Describe(card, own, clan);
            winners.Add(card);
        }
        return winners;
    }

    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    public ReadTopClanTourResponse Boards(ClanTour tour, string player, int longest = MaxRows)
    {
        List<ClanTourPlayerScore> winners = WinnersOf(tour);
        ClanMember own = book.GetMate(player).Member;
        Dictionary<int, int> wins = new(tour.WinsByClan);
        foreach (ClanTourPlayerScore rival in winners.Where(static card => SimulatedPlayer.IsSimulated(card.UserId)))
            wins[rival.ClanId] = wins.GetValueOrDefault(rival.ClanId) + rival.WinCount;
        ClanTourClanScore RecordOf(int id) =>
            book.Find(id) is { } clan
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
                .OrderByDescending(static card => card.WinCount)
                .ThenByDescending(static card => card.MaxWinStreak),
        ];
        return new()
        {
            TopClans = [.. bestClans.Select(RecordOf).Where(static clan => clan.ClanId > 0).Take(longest)],
            TopPlayers = [.. bestPlayers.Take(longest)],
            TopMembers = [.. bestPlayers.Where(card => card.ClanId == own.ClanId).Take(longest)],
            TopWinStreaks = [.. bestPlayers.OrderByDescending(static card => card.MaxWinStreak).Take(longest)],
            OwnClan = RecordOf(own.ClanId),
            OwnScore = tour.ScoresByPlayer.GetValueOrDefault(player) ?? new(),
        };
    }

    public bool IsResultPending(ClanTourTimes hours) =>
        book.Now >= hours.End && book.Now < hours.End + MatchGracePeriod;

    void PayFinishedTours()
    {
        turns.RunLater(UpdateInterval, PayFinishedTours);
        UnpaidClanTours open = store.Get<UnpaidClanTours>(UnpaidToursKey);
        int index = open.TourNumbers.FindIndex(number => book.Now >= new ClanTourTimes(number).End + MatchGracePeriod);
        if (index < 0)
            return;
        int finished = open.TourNumbers[index];
        Pay(Find(new(finished)));
        if (open.LastPaidTour is { } previous && previous != finished)
            store.Delete<ClanTour>(new ClanTourTimes(previous).Key);
        open.LastPaidTour = finished;
        open.TourNumbers.RemoveAt(index);
        store.Put(UnpaidToursKey, open);
    }

    void Pay(ClanTour tour)
    {
        ReadTopClanTourResponse boards = Boards(tour, "", int.MaxValue);
        tour.IsPaid = true;
        foreach ((string player, ClanTourPlayerScore card) in tour.ScoresByPlayer)
        {
            if (card.WinCount == 0)
                continue;
            int clanIndex = boards.TopClans.FindIndex(clan => clan.ClanId == card.ClanId);
            int playerIndex = boards.TopPlayers.IndexOf(card);
            int streakIndex = boards.TopWinStreaks.IndexOf(card);
            ClanTourPrize[] prizes =
            [
                .. Prize(ClanTourPrizeType.TopClan, clanIndex, card.WinCount),
                .. Prize(ClanTourPrizeType.TopUser, playerIndex, card.WinCount),
                .. Prize(ClanTourPrizeType.TopWinStreak, streakIndex, card.MaxWinStreak),
            ];
            foreach (ClanTourPrize prize in prizes)
            {
                prize.UserId = player;
                prize.TourStartTime = new ClanTourTimes(tour.Number).Begin;
            }
            tour.Prizes.AddRange(prizes);
            if (prizes.Length == 0)
                continue;
            post.Deliver(
                player,
                new()
                {
                    Title = "clan_tour",
                    Text = "mail_tour_text",
                    PlaceholderValues = [$"{card.WinCount}", $"{1 + playerIndex}", $"{1 + clanIndex}"],
                    Items = [MailItem.GOLD],
                    ItemAmounts = [prizes.Sum(static prize => prize.Gold)],
                }
            );
        }
        store.Put(new ClanTourTimes(tour.Number).Key, tour);
    }

    /// <summary>Returns the prize for a place on a leaderboard, or nothing.</summary>
    static IEnumerable<ClanTourPrize> Prize(ClanTourPrizeType board, int index, int points)
    {
        if (ClanTourRules.PrizeOf(board, index + 1) is > 0 and var gold)
            yield return new()
            {
                Place = index + 1,
                Points = points,
                Gold = gold,
                Board = board,
            };
    }
}

/// <summary>Requests from the screens of the clan tour.</summary>
sealed class ClanTourRequests(ClanRegistry book, ClanTours tours) : RequestGroup
{
    public ReadClanTourConfigResponse ReadTimes(Call call, ReadClanTourConfigRequest request) =>
        new()
        {
            IsEnabled = true,
            IsRunning = tours.CurrentTimes.IsRunningAt(book.Now),
            EndTime = tours.CurrentTimes.End,
            NextStartTime = tours.CurrentTimes.NextTourBegin,
            StakeGold = ClanTourRules.StakeGold,
        };

    public ReadTopClanTourResponse ReadLeaderboards(Call call, ReadTopClanTourRequest request)
    {
        book.RequireClan(call);
        return tours.Boards(tours.Find(tours.CurrentTimes), call.PlayerId);
    }

    public ReadClanTourPrizesResponse ReadPrizes(Call call, ReadClanTourPrizesRequest request) =>
        new()
        {
            IsResultPending = tours.IsResultPending(tours.CurrentTimes),
            Prizes = tours.Find(tours.CurrentTimes).Prizes.FindAll(prize => prize.UserId == call.PlayerId),
        };
}
