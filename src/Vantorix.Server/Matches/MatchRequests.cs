namespace Vantorix.Server;

/// <summary>Requests about matches: who may take part, which modes are open, and how past matches ended.</summary>
sealed class MatchRequests(ServerClock clock, SimulatedPlayers simulatedPlayers, MatchResults results, Bans bans)
    : RequestGroup
{
    const int MaxRows = 100;

    public AskToPlayMatchesResponse AskToPlay(Sender sender, AskToPlayMatchesRequest request) =>
        bans.IsBanned(sender.PlayerId, ClosableFeatures.pvp)
            ? new() { RefusalTextKey = "closed_pvp" }
            : new() { IsAllowed = true };

    /// <summary>
    /// The mode with randomly drawn ships is open from Friday to Sunday. The champions' room is always open to players
    /// with enough points and power.
    /// </summary>
    public ReadMatchSettingsResponse ReadSettings(Sender sender, ReadMatchSettingsRequest request)
    {
        const int DaysPerWeek = 7;
        const int OpenDays = 3;
        DateTime now = clock.UtcNow;
        int daysSinceFriday = ((int)now.DayOfWeek - (int)DayOfWeek.Friday + DaysPerWeek) % DaysPerWeek;
        DateTime start = now.Date.AddDays(-daysSinceFriday);
        DateTime end = start.AddDays(OpenDays);
        return new()
        {
            RandomShipMatches = new()
            {
                IsEnabled = true,
                IsOpen = now < end,
                MillisecondsUntilClosing = Math.Max(0, (long)(end - now).TotalMilliseconds),
                MillisecondsUntilOpening = (long)(start.AddDays(DaysPerWeek) - now).TotalMilliseconds,
            },
            ChampionRoom = new()
            {
                IsEnabled = true,
                RequiredMatchPoints = 800,
                RequiredCombatPower = 500_000,
                VisibleFromCombatPower = 400_000,
            },
        };
    }

    /// <summary>
    /// Returns any player's match history, as shown on his card. Only he himself receives the summaries of his account
    /// in it.
    /// </summary>
    public ReadPlayedMatchesResponse ReadHistory(Sender sender, ReadPlayedMatchesRequest request)
    {
        string id = request.PlayerId == "" ? sender.PlayerId : request.PlayerId;
        IReadOnlyList<MatchHistoryEntry> matches = results.GetHistory(id);
        if (id != sender.PlayerId)
        {
            // These are copies, so the stored matches keep their summaries.
            foreach (MatchHistoryEntry match in matches)
                match.AccountSummary = null;
        }
        if (simulatedPlayers.Find(id) is { } simulated)
        {
            IEnumerable<MatchHistoryEntry> simulatedMatches = SimulatedMatchHistory.Create(
                simulated,
                simulatedPlayers,
                clock.UtcNow
            );
            matches = [.. matches.Concat(simulatedMatches).OrderByDescending(static match => match.Timestamp)];
        }
        int skippedCount = Math.Max(0, request.SkippedCount);
        int rowCount = Math.Clamp(request.MaxCount, 1, MaxRows);
        return new() { Matches = [.. matches.Skip(skippedCount).Take(rowCount)], TotalCount = matches.Count };
    }
}
