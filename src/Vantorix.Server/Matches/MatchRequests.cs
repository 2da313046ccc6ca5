using System.Globalization;

namespace Vantorix.Server;

/// <summary>What games ask around their matches: who may fly, whom they meet, and how they stand in the season.</summary>
sealed class MatchRequests(ServerClock clock, Store store, Standings standings, PlayerCards cards, RivalBook rivals, MatchBook book) : Requests
{
    const int LongestList = 100, LongestName = 30, MostPoints = 99_999, Suggestions = 2, Ships = 14;

    /// <summary>A room that a search may find carries the kind of its match. Those that are not searched this way have numbers of their own.</summary>
    const int FirstFilter = 1000, FilterStep = 10, RandomShips = 2000, Arena = 2001;

    MatchSeason Season => MatchSeason.At(clock.UtcNow);

    /// <summary>Everybody's, or a badge's. Each season begins empty: who does not come back leaves it.</summary>
    string BoardOf(PvPBadge badge = PvPBadge.None) => string.Create(CultureInfo.InvariantCulture, $"matches{Season.Number}/{badge}");

    public ValidatePvPPrivilegeResponse Validate(Call call, ValidatePvPPrivilegeRequest request) => new() { ok = true };

    /// <summary>Ships are drawn from Friday to Sunday. The champions' room is always open, to who has come that far.</summary>
    public ReadSettingResponse Settings(Call call, ReadSettingRequest request)
    {
        const int Days = 7, Open = 3;
        DateTime now = clock.UtcNow, friday = now.Date.AddDays(-(((int)now.DayOfWeek - (int)DayOfWeek.Friday + Days) % Days));
        return new()
        {
            pvpR = new()
            {
                enable = true,
                ontime = now < friday.AddDays(Open),
                tillEndMs = Math.Max(0, (long)(friday.AddDays(Open) - now).TotalMilliseconds),
                tillNextMs = (long)(friday.AddDays(Days) - now).TotalMilliseconds,
            },
            champ = new() { enable = true, pvpP = 800, cp = 500_000, vCp = 400_000 },
        };
    }

    public PvPBalanceTrafficResponse Balance(Call call, PvPBalanceTrafficRequest request)
    {
        if (Find(call.Id) is { } player && player.Penalty != request.pSync)
        {
            if (player.Penalty == 0)
                SetPoints(call.Id, player, player.Card.pvpPoint + Math.Min(0, request.pSync));
            player.Penalty = request.pSync;
            store.Put(call.Id, player);
        }
        Rival[] known = [.. rivals.Near(cards.Find(call.Id)?.c ?? 1, Suggestions, call.Id)];
        return new()
        {
            idx = FirstFilter + FilterStep * Math.Clamp(request.mode, 0, 99),
            sugIds = [.. known.Select(static r => r.Id)],
            sugName = [.. known.Select(static r => r.Name)],
            sugAvas = [.. known.Select(static r => r.Card.offlineAvatar)],
        };
    }

    /// <summary>One of the player's own ships.</summary>
    public PvPRandomTrafficResponse DrawShip(Call call, PvPRandomTrafficRequest request)
    {
        int[] owned = [.. Enumerable.Range(1, Ships).Where(ship => (request.data.ships >> (ship - 1) & 1) != 0)];
        return new() { idx = RandomShips, shipId = owned.Length == 0 ? 1 : Random.Shared.GetItems(owned, 1)[0] };
    }

    public PvPArenaMatchingResponse MatchArena(Call call, PvPArenaMatchingRequest request) => new() { idx = Arena };

    MatchPlayer? Find(string id)
    {
        MatchPlayer? player = store.Find<MatchPlayer>(id);
        player?.Settle(Season);
        return player;
    }

    public UpdatePvPLeaderboardResponse Update(Call call, UpdatePvPLeaderboardRequest request)
    {
        PvPUserScore told = request.score ?? throw new Refusal(ReplyStatus.Refused);
        MatchPlayer player = Find(call.Id) ?? new() { Season = Season.Number };
        player.Card.id = call.Id;
        player.Card.nickname = PlayerCards.Clean(told.nickname, LongestName);
        player.Card.idCountry = told.idCountry.Length == 2 ? told.idCountry : "";
        (player.Card.avaOff, player.Card.userLv) = (Math.Clamp(told.avaOff, 0, 99), Math.Clamp(told.userLv, 0, 999));
        if (request.match is { Length: > 0 } match)
            book.WriteChange(call.Id, match, request.change);
        // Points of the last season are claimed before new ones count.
        if (!player.IsOwed)
            SetPoints(call.Id, player, told.pvpPoint);
        store.Put(call.Id, player);
        return new();
    }

    /// <summary>Anybody's, as on his card.</summary>
    public ReadPvPUserHistoryResponse ReadHistory(Call call, ReadPvPUserHistoryRequest request)
    {
        IReadOnlyList<PvPUserHistory> all = book.Read(request.id == "" ? call.Id : request.id);
        return new() { records = [.. all.Skip(Math.Max(0, request.skip)).Take(Math.Clamp(request.limit, 1, LongestList))], total = all.Count };
    }

    void SetPoints(string id, MatchPlayer player, int points)
    {
        store.TakeOff(BoardOf(player.Card.badge), id);
        player.Card.pvpPoint = Math.Clamp(points, 0, MostPoints);
        player.Card.badge = MatchLevels.BadgeOf(player.Card.pvpPoint);
        if (player.IsOwed)
            return;
        store.SetScore(BoardOf(), id, player.Card.pvpPoint);
        store.SetScore(BoardOf(player.Card.badge), id, player.Card.pvpPoint);
    }

    public QueryPvPLeaderboardResponse Query(Call call, QueryPvPLeaderboardRequest request)
    {
        string board = BoardOf(request.global ? PvPBadge.None : request.badge);
        long PointsOf(Rival rival) => request.global || MatchLevels.BadgeOf(rival.Card.pvpPoint) == request.badge ? rival.Card.pvpPoint : 0;
        int place = standings.PlaceOf(board, call.Id, PointsOf);
        return new()
        {
            records = [.. standings.Top(board, Math.Clamp(request.size, 1, LongestList), PointsOf).Select(row => rivals.Find(row.Id) is { } rival ? CardOf(rival) : store.Get<MatchPlayer>(row.Id).Card)],
            rank = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            mine = Find(call.Id)?.Card,
        };
    }

    static PvPUserScore CardOf(Rival rival) => new()
    {
        id = rival.Id,
        nickname = rival.Name,
        idCountry = rival.Card.idCountry,
        avaOff = rival.Card.offlineAvatar,
        userLv = rival.Card.userLv,
        pvpPoint = rival.Card.pvpPoint,
        badge = MatchLevels.BadgeOf(rival.Card.pvpPoint),
    };

    public ReadPvPUserScoreResponse Read(Call call, ReadPvPUserScoreRequest request)
    {
        MatchPlayer? player = Find(call.Id);
        return new() { mine = player?.Card, claimable = player?.IsOwed == true, seasonId = Season.Number, tillEndSeasonMs = ServerClock.ToMilliseconds(Season.End) };
    }

    /// <summary>A new season begins with half of the points.</summary>
    public ClaimPVPSeasonResponse Claim(Call call, ClaimPVPSeasonRequest request)
    {
        if (Find(call.Id) is not { } player || !player.IsOwed && (request.mark == 0 || player.ClaimMark != request.mark))
            return new();
        if (player.IsOwed)
        {
            (player.IsOwed, player.ClaimMark, player.ClaimedPoints) = (false, request.mark, player.Card.pvpPoint);
            SetPoints(call.Id, player, player.Card.pvpPoint / 2);
            store.Put(call.Id, player);
        }
        int begins = player.ClaimedPoints / 2;
        return new() { success = true, oldPoint = player.ClaimedPoints, newPoint = begins, change = begins - player.ClaimedPoints };
    }

    public ReadPvPSeasonHistoryResponse History(Call call, ReadPvPSeasonHistoryRequest request) => new() { point = [.. Find(call.Id)?.Past ?? []] };
}
