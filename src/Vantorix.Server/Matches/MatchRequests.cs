namespace Vantorix.Server;

/// <summary>Requests about matches: who may take part, which modes are open, and how past matches ended.</summary>
sealed class MatchRequests(ServerClock clock, SimulatedPlayers rivals, MatchResults book, Bans bans) : Requests
{
    const int LongestList = 100;

    public ValidatePvPPrivilegeResponse Validate(Call call, ValidatePvPPrivilegeRequest request) =>
        bans.Has(call.Id, BFlag.pvp) ? new() { msgCode = "closed_pvp" } : new() { ok = true };

    /// <summary>
    /// The mode with randomly drawn ships is open from Friday to Sunday. The champions' room is always open to players
    /// with enough points and power.
    /// </summary>
    public ReadSettingResponse Settings(Call call, ReadSettingRequest request)
    {
        const int Days = 7;
        const int Open = 3;
        DateTime now = clock.UtcNow;
        DateTime friday = now.Date.AddDays(-(((int)now.DayOfWeek - (int)DayOfWeek.Friday + Days) % Days));
        return new()
        {
            pvpR = new()
            {
                enable = true,
                ontime = now < friday.AddDays(Open),
                tillEndMs = Math.Max(0, (long)(friday.AddDays(Open) - now).TotalMilliseconds),
                tillNextMs = (long)(friday.AddDays(Days) - now).TotalMilliseconds,
            },
            champ = new()
            {
                enable = true,
                pvpP = 800,
                cp = 500_000,
                vCp = 400_000,
            },
        };
    }

    /// <summary>
    /// Returns any player's match history, as shown on his card. Details of his account at that time are visible only
    /// to himself.
    /// </summary>
    public ReadPvPUserHistoryResponse ReadHistory(Call call, ReadPvPUserHistoryRequest request)
    {
        IReadOnlyList<PvPUserHistory> all = book.Read(request.id == "" ? call.Id : request.id);
        foreach (PvPUserHistory match in request.id == "" || request.id == call.Id ? [] : all)
            match.uf = null;
        if (rivals.Find(request.id) is { } rival)
            all =
            [
                .. all.Concat(SimulatedMatchHistory.Of(rival, rivals, clock.UtcNow))
                    .OrderByDescending(static match => match.timestamp),
            ];
        return new()
        {
            records = [.. all.Skip(Math.Max(0, request.skip)).Take(Math.Clamp(request.limit, 1, LongestList))],
            total = all.Count,
        };
    }
}
