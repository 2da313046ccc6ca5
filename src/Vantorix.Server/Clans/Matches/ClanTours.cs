namespace Vantorix.Server;

/// <summary>
/// Counts the wins of the running clan tour, keeps its leaderboards, and pays the prizes. Only matches that the server
/// has refereed count.
/// </summary>
sealed class ClanTours
{
    const string All = "all";
    const int MaxRows = 20;

    /// <summary>How long after the end of a tour its last match may still be running.</summary>
    const long Grace = 6 * 60_000;

    /// <summary>
    /// Longest time from searching for a match to its start. Whoever began to search in time plays for the tour.
    /// </summary>
    const long MaxStartDelay = 30_000;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanBook book;
    readonly SimulatedPlayers simulatedPlayers;
    readonly PostOffice post;
    readonly TurnQueue turns;

    public ClanTours(
        Store store,
        ServerClock clock,
        ClanBook book,
        SimulatedPlayers simulatedPlayers,
        PostOffice post,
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
        matches.Written += CountMatch;
        turns.RunLater(UpdateInterval, Watch);
    }

    public TourHours Hours => TourHours.At(book.Now);

    /// <summary>
    /// Returns the record of a tour. One that was paid before its end dates from a time when the clock was ahead, and
    /// is ignored.
    /// </summary>
    public ClanTour Find(TourHours hours) =>
        store.Find<ClanTour>(hours.Key) is { } tour && (!tour.isPaid || book.Now >= hours.End)
            ? tour
            : new() { number = hours.Number };

    /// <summary>
    /// Counts a match for the tour in which it started, or was about to start. Wins of simulated players come from <see
    /// cref="WinnersOf"/>.
    /// </summary>
    void CountMatch(string player, PvPUserHistory record)
    {
        long beganAt = book.Now - (long)(1000 * record.playTime * clock.Pace);
        TourHours hours = TourHours.At(beganAt);
        MemberInfo own = book.GetMate(player).member;
        if (
            SimulatedPlayer.IsSimulated(player)
            || record.pvpType != PVPType.PVP1vs1ClanTour
            || record.outcome == MatchOutcome.CalledOff
            || beganAt >= hours.End + MaxStartDelay
            || book.Find(own.clanId) is not { } clan
        )
            return;
        ClanTour tour = Find(hours);
        if (tour.isPaid)
            return;
        ClanTourRecordUser card = tour.flyers.GetValueOrDefault(player) ?? new();
        Describe(card, own, clan);
        if (record.outcome == MatchOutcome.Won)
        {
            card.winCount++;
            card.maxWinStreak = Math.Max(card.maxWinStreak, ++card.winStreak);
            tour.wins[clan.info.clanId] = tour.wins.GetValueOrDefault(clan.info.clanId) + 1;
        }
        else
        {
            card.winStreak = 0;
        }
        tour.flyers[player] = card;
        store.Put(hours.Key, tour);
        store.Put(player, new ClanTourist { tour = hours.Key });
        ClanToursOpen open = store.Get<ClanToursOpen>(All);
        if (open.tours.Contains(hours.Number))
            return;
        open.tours.Add(hours.Number);
        store.Put(All, open);
    }

    static void Describe(ClanTourRecordUser card, MemberInfo member, Clan clan)
    {
        card.userId = member.userId;
        card.name = member.name;
        card.avaOff = member.avaOff;
        card.clanId = clan.info.clanId;
        card.clanName = clan.info.name;
        card.clanAvatar = clan.info.avatar;
    }

    /// <summary>Returns all players who have won a match so far, unsorted.</summary>
    List<ClanTourRecordUser> WinnersOf(ClanTour tour)
    {
        const double ShareOfSimulated = 0.2;
        const int MaxWins = 6;
        TourHours hours = new(tour.number);
        DateTime begin = DateTime.UnixEpoch.AddMilliseconds(hours.Begin);
        DateTime end = DateTime.UnixEpoch.AddMilliseconds(hours.End);
        DateTime until = DateTime.UnixEpoch.AddMilliseconds(Math.Min(book.Now, hours.End));
        List<ClanTourRecordUser> winners = [.. tour.flyers.Values.Where(static card => card.winCount > 0)];
        foreach (SimulatedPlayer rival in simulatedPlayers.All)
        {
            if (rival.Chance("tour", tour.number) >= ShareOfSimulated)
                continue;
            int wins = (int)rival.PointsAt(until, begin, end, MaxWins, hours.Key);
            if (
                wins == 0
                || book.GetMate(rival.Id).member is not { clanId: > 0 } own
                || book.Find(own.clanId) is not { } clan
            )
                continue;
            int streak = 1 + (int)((wins - 1) * rival.Chance("row", tour.number));
            ClanTourRecordUser card = new()
            {
                winCount = wins,
                winStreak = streak,
                maxWinStreak = streak,
            };
            Describe(card, own, clan);
            winners.Add(card);
        }
        return winners;
    }

    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    public ReadTopClanTourResponse Boards(ClanTour tour, string player, int longest = MaxRows)
    {
        List<ClanTourRecordUser> winners = WinnersOf(tour);
        MemberInfo own = book.GetMate(player).member;
        Dictionary<int, int> wins = new(tour.wins);
        foreach (ClanTourRecordUser rival in winners.Where(static card => SimulatedPlayer.IsSimulated(card.userId)))
            wins[rival.clanId] = wins.GetValueOrDefault(rival.clanId) + rival.winCount;
        ClanTourRecord RecordOf(int id) =>
            book.Find(id) is { } clan
                ? new()
                {
                    clanId = id,
                    name = clan.info.name,
                    avatar = clan.info.avatar,
                    winCount = wins.GetValueOrDefault(id),
                }
                : new();
        // If wins are equal, clans with wins by real players come first.
        IEnumerable<int> bestClans = wins
            .Keys.OrderByDescending(id => wins[id])
            .ThenByDescending(tour.wins.ContainsKey)
            .ThenBy(static id => id);
        List<ClanTourRecordUser> bestPlayers =
        [
            .. winners
                .OrderByDescending(static card => card.winCount)
                .ThenByDescending(static card => card.maxWinStreak),
        ];
        return new()
        {
            topClan = [.. bestClans.Select(RecordOf).Where(static clan => clan.clanId > 0).Take(longest)],
            topUser = [.. bestPlayers.Take(longest)],
            topMember = [.. bestPlayers.Where(card => card.clanId == own.clanId).Take(longest)],
            topWinStreak = [.. bestPlayers.OrderByDescending(static card => card.maxWinStreak).Take(longest)],
            myClan = RecordOf(own.clanId),
            mine = tour.flyers.GetValueOrDefault(player) ?? new(),
        };
    }

    public bool IsCounting(TourHours hours) => book.Now >= hours.End && book.Now < hours.End + Grace;

    void Watch()
    {
        turns.RunLater(UpdateInterval, Watch);
        ClanToursOpen open = store.Get<ClanToursOpen>(All);
        int index = open.tours.FindIndex(number => book.Now >= new TourHours(number).End + Grace);
        if (index < 0)
            return;
        int finished = open.tours[index];
        Pay(Find(new(finished)));
        if (open.paid is { } previous && previous != finished)
            store.Delete<ClanTour>(new TourHours(previous).Key);
        open.paid = finished;
        open.tours.RemoveAt(index);
        store.Put(All, open);
    }

    void Pay(ClanTour tour)
    {
        ReadTopClanTourResponse boards = Boards(tour, "", int.MaxValue);
        tour.isPaid = true;
        foreach ((string player, ClanTourRecordUser card) in tour.flyers)
        {
            if (card.winCount == 0)
                continue;
            int clanIndex = boards.topClan.FindIndex(clan => clan.clanId == card.clanId);
            int playerIndex = boards.topUser.IndexOf(card);
            int streakIndex = boards.topWinStreak.IndexOf(card);
            ClanTourHistoryUser[] prizes =
            [
                .. Prize(ClanTourPrizeType.TOP_CLAN, clanIndex, card.winCount),
                .. Prize(ClanTourPrizeType.TOP_USER, playerIndex, card.winCount),
                .. Prize(ClanTourPrizeType.TOP_WIN_STREAK, streakIndex, card.maxWinStreak),
            ];
            foreach (ClanTourHistoryUser prize in prizes)
            {
                prize.userId = player;
                prize.time = new TourHours(tour.number).Begin;
            }
            tour.prizes.AddRange(prizes);
            if (prizes.Length == 0)
                continue;
            post.Deliver(
                player,
                new()
                {
                    title = "clan_tour",
                    text = "mail_tour_text",
                    values = [$"{card.winCount}", $"{1 + playerIndex}", $"{1 + clanIndex}"],
                    itemsType = [InboxItem.GOLD],
                    itemsAmount = [prizes.Sum(static prize => prize.gold)],
                }
            );
        }
        store.Put(new TourHours(tour.number).Key, tour);
    }

    /// <summary>Returns the prize for a place on a leaderboard, or nothing.</summary>
    static IEnumerable<ClanTourHistoryUser> Prize(ClanTourPrizeType board, int index, int points)
    {
        if (ClanTourRules.PrizeOf(board, index + 1) is > 0 and var gold)
            yield return new()
            {
                rank = index + 1,
                point = points,
                gold = gold,
                prizeType = board,
            };
    }
}

/// <summary>Requests from the screens of the clan tour.</summary>
sealed class ClanTourRequests(ClanBook book, ClanTours tours) : Requests
{
    public ReadClanTourConfigResponse Config(Call call, ReadClanTourConfigRequest request) =>
        new()
        {
            enable = true,
            ontime = tours.Hours.IsOn(book.Now),
            tillEndMs = tours.Hours.End,
            tillNextMs = tours.Hours.Next,
            goldCost = ClanTourRules.Stake,
        };

    public ReadTopClanTourResponse Top(Call call, ReadTopClanTourRequest request)
    {
        book.Own(call);
        return tours.Boards(tours.Find(tours.Hours), call.Id);
    }

    public ReadClanTourHistoryResponse History(Call call, ReadClanTourHistoryRequest request) =>
        new()
        {
            isCounting = tours.IsCounting(tours.Hours),
            userRecs = tours.Find(tours.Hours).prizes.FindAll(prize => prize.userId == call.Id),
        };
}
