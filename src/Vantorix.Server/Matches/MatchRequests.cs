namespace Vantorix.Server;

/// <summary>What games ask around their matches: who may fly, whom they meet, and how their matches ended.</summary>
sealed class MatchRequests(ServerClock clock, Store store, SeasonBook seasons, PlayerCards cards, RivalBook rivals, MatchBook book, Bans bans) : Requests
{
    const int LongestList = 100, Suggestions = 2, Ships = 14;

    /// <summary>A room that a search may find carries the kind of its match. Those that are not searched this way have numbers of their own.</summary>
    const int FirstFilter = 1000, FilterStep = 10, RandomShips = 2000;

    public ValidatePvPPrivilegeResponse Validate(Call call, ValidatePvPPrivilegeRequest request) =>
        bans.Has(call.Id, BFlag.pvp) ? new() { msgCode = "closed_pvp" } : new() { ok = true };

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
        if (seasons.Find(call.Id) is { } player && player.Penalty != request.pSync)
        {
            if (player.Penalty == 0)
                seasons.SetPoints(call.Id, player, player.Card.pvpPoint + Math.Min(0, request.pSync));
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

    /// <summary>Anybody's, as on his card.</summary>
    public ReadPvPUserHistoryResponse ReadHistory(Call call, ReadPvPUserHistoryRequest request)
    {
        IReadOnlyList<PvPUserHistory> all = book.Read(request.id == "" ? call.Id : request.id);
        if (rivals.Find(request.id) is { } rival)
            all = [.. all.Concat(RivalMatches.Of(rival, rivals, clock.UtcNow)).OrderByDescending(static match => match.timestamp)];
        return new() { records = [.. all.Skip(Math.Max(0, request.skip)).Take(Math.Clamp(request.limit, 1, LongestList))], total = all.Count };
    }
}
