namespace Vantorix.Server;

/// <summary>
/// Counts the wins of the running clan tour, keeps its leaderboards, and pays the prizes. Only matches that the server
/// has refereed count.
/// </summary>
sealed class ClanTours
{
    const string All = "all";
    const int LongestBoard = 20;

    /// <summary>How long after the end of a tour its last match may still be running.</summary>
    const long Grace = 6 * 60_000;

    /// <summary>
    /// Longest time from searching for a match to its start. Whoever began to search in time plays for the tour.
    /// </summary>
    const long MaxStartDelay = 30_000;

    static readonly TimeSpan Beat = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanBook book;
    readonly SimulatedPlayers rivals;
    readonly PostOffice post;
    readonly TurnQueue turns;

    public ClanTours(
        Store store,
        ServerClock clock,
        ClanBook book,
        SimulatedPlayers rivals,
        PostOffice post,
        MatchResults matches,
        TurnQueue turns
    )
    {
        this.store = store;
        this.clock = clock;
        this.book = book;
        this.rivals = rivals;
        this.post = post;
        this.turns = turns;
        matches.Written += CountMatch;
        turns.RunLater(Beat, Watch);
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
        long began = book.Now - (long)(1000 * record.playTime * clock.Pace);
        TourHours hours = TourHours.At(began);
        MemberInfo own = book.Mate(player).member;
        if (
            SimulatedPlayer.IsSimulated(player)
            || record.pvpType != PVPType.PVP1vs1ClanTour
            || record.outcome == MatchOutcome.CalledOff
            || began >= hours.End + MaxStartDelay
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

    static void Describe(ClanTourRecordUser card, MemberInfo own, Clan clan) =>
        (card.userId, card.name, card.avaOff, card.clanId, card.clanName, card.clanAvatar) = (
            own.userId,
            own.name,
            own.avaOff,
            clan.info.clanId,
            clan.info.name,
            clan.info.avatar
        );

    /// <summary>Returns all players who have won a match so far, unsorted.</summary>
    List<ClanTourRecordUser> WinnersOf(ClanTour tour)
    {
        const double Share = 0.2;
        const int MostWins = 6;
        TourHours hours = new(tour.number);
        List<ClanTourRecordUser> all = [.. tour.flyers.Values.Where(static card => card.winCount > 0)];
        DateTime Date(long time) => DateTime.UnixEpoch.AddMilliseconds(time);
        foreach (SimulatedPlayer rival in rivals.All.Where(rival => rival.Chance("tour", tour.number) < Share))
        {
            int wins = (int)
                rival.PointsAt(
                    Date(Math.Min(book.Now, hours.End)),
                    Date(hours.Begin),
                    Date(hours.End),
                    MostWins,
                    hours.Key
                );
            if (
                wins == 0
                || book.Mate(rival.Id).member is not { clanId: > 0 } own
                || book.Find(own.clanId) is not { } clan
            )
                continue;
            int row = 1 + (int)((wins - 1) * rival.Chance("row", tour.number));
            ClanTourRecordUser card = new()
            {
                winCount = wins,
                winStreak = row,
                maxWinStreak = row,
            };
            Describe(card, own, clan);
            all.Add(card);
        }
        return all;
    }

    /// <summary>Returns the leaderboards as they are, or as they were at the end of the tour.</summary>
    public ReadTopClanTourResponse Boards(ClanTour tour, string player, int longest = LongestBoard)
    {
        List<ClanTourRecordUser> flyers = WinnersOf(tour);
        MemberInfo own = book.Mate(player).member;
        Dictionary<int, int> wins = new(tour.wins);
        foreach (ClanTourRecordUser rival in flyers.Where(static card => SimulatedPlayer.IsSimulated(card.userId)))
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
        IEnumerable<int> places = wins
            .Keys.OrderByDescending(id => wins[id])
            .ThenByDescending(tour.wins.ContainsKey)
            .ThenBy(static id => id);
        List<ClanTourRecordUser> best =
        [
            .. flyers
                .OrderByDescending(static card => card.winCount)
                .ThenByDescending(static card => card.maxWinStreak),
        ];
        return new()
        {
            topClan = [.. places.Select(RecordOf).Where(static clan => clan.clanId > 0).Take(longest)],
            topUser = [.. best.Take(longest)],
            topMember = [.. best.Where(card => card.clanId == own.clanId).Take(longest)],
            topWinStreak = [.. best.OrderByDescending(static card => card.maxWinStreak).Take(longest)],
            myClan = RecordOf(own.clanId),
            mine = tour.flyers.GetValueOrDefault(player) ?? new(),
        };
    }

    public bool IsCounting(TourHours hours) => book.Now >= hours.End && book.Now < hours.End + Grace;

    void Watch()
    {
        turns.RunLater(Beat, Watch);
        ClanToursOpen open = store.Get<ClanToursOpen>(All);
        if (open.tours.FindIndex(number => book.Now >= new TourHours(number).End + Grace) is not (>= 0 and var due))
            return;
        Pay(Find(new(open.tours[due])));
        if (open.paid is { } old && old != open.tours[due])
            store.Delete<ClanTour>(new TourHours(old).Key);
        open.paid = open.tours[due];
        open.tours.RemoveAt(due);
        store.Put(All, open);
    }

    void Pay(ClanTour tour)
    {
        ReadTopClanTourResponse boards = Boards(tour, "", int.MaxValue);
        tour.isPaid = true;
        foreach (
            (string player, ClanTourRecordUser card) in tour.flyers.Where(static flyer => flyer.Value.winCount > 0)
        )
        {
            ClanTourHistoryUser[] prizes =
            [
                .. Prize(
                    ClanTourPrizeType.TOP_CLAN,
                    boards.topClan.FindIndex(clan => clan.clanId == card.clanId),
                    card.winCount
                ),
                .. Prize(ClanTourPrizeType.TOP_USER, boards.topUser.IndexOf(card), card.winCount),
                .. Prize(ClanTourPrizeType.TOP_WIN_STREAK, boards.topWinStreak.IndexOf(card), card.maxWinStreak),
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
                    values =
                    [
                        $"{card.winCount}",
                        $"{1 + boards.topUser.IndexOf(card)}",
                        $"{1 + boards.topClan.FindIndex(clan => clan.clanId == card.clanId)}",
                    ],
                    itemsType = [InboxItem.GOLD],
                    itemsAmount = [prizes.Sum(static prize => prize.gold)],
                }
            );
        }
        store.Put(new TourHours(tour.number).Key, tour);
    }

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
