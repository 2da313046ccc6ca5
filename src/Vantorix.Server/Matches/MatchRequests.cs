namespace Vantorix.Server;

/// <summary>Requests about matches: who may take part, which modes are open, and how past matches ended.</summary>
sealed class MatchRequests(ServerClock clock, SimulatedPlayers simulatedPlayers, MatchResults results, Bans bans)
    : Requests
{
    const int MaxRows = 100;

    public ValidatePvPPrivilegeResponse Validate(Call call, ValidatePvPPrivilegeRequest request) =>
        bans.Has(call.Id, BFlag.pvp) ? new() { msgCode = "closed_pvp" } : new() { ok = true };

    /// <summary>
    /// The mode with randomly drawn ships is open from Friday to Sunday. The champions' room is always open to players
    /// with enough points and power.
    /// </summary>
    public ReadSettingResponse Settings(Call call, ReadSettingRequest request)
    {
        const int DaysPerWeek = 7;
        const int OpenDays = 3;
        DateTime now = clock.UtcNow;
        int daysSinceFriday = ((int)now.DayOfWeek - (int)DayOfWeek.Friday + DaysPerWeek) % DaysPerWeek;
        DateTime begin = now.Date.AddDays(-daysSinceFriday);
        DateTime end = begin.AddDays(OpenDays);
        return new()
        {
            pvpR = new()
            {
                enable = true,
                ontime = now < end,
                tillEndMs = Math.Max(0, (long)(end - now).TotalMilliseconds),
                tillNextMs = (long)(begin.AddDays(DaysPerWeek) - now).TotalMilliseconds,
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
        string id = request.id == "" ? call.Id : request.id;
        IReadOnlyList<PvPUserHistory> all = results.Read(id);
        if (id != call.Id)
        {
            foreach (PvPUserHistory match in all)
                match.uf = null;
        }
        if (simulatedPlayers.Find(id) is { } simulated)
        {
            IEnumerable<PvPUserHistory> simulatedMatches = SimulatedMatchHistory.Of(
                simulated,
                simulatedPlayers,
                clock.UtcNow
            );
            all = [.. all.Concat(simulatedMatches).OrderByDescending(static match => match.timestamp)];
        }
        return new()
        {
            records = [.. all.Skip(Math.Max(0, request.skip)).Take(Math.Clamp(request.limit, 1, MaxRows))],
            total = all.Count,
        };
    }
}
