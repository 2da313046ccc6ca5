namespace Vantorix.Server;

/// <summary>
/// Requests of the boss rush: standings of the season, unlocked levels, and awards of finished seasons.
/// </summary>
public sealed class BossRushRequests(
    ServerClock clock,
    Store store,
    SimulatedPlayers simulatedPlayers,
    PlayerCards cards,
    Bans bans
) : RequestGroup
{
    const int MaxNameLength = 30;
    const int LevelsLostPerSeason = BossRushRules.LevelsPerBoss;
    const int MaxAwards = 5;

    /// <summary>More than all free, paid and video fights of a day.</summary>
    const int MaxFightsPerDay = 40;

    /// <summary>How long after the end of a season its last fights can still be reported.</summary>
    static readonly TimeSpan ReportGracePeriod = TimeSpan.FromMinutes(10);

    readonly BossRushLeagues leagues = new(store, simulatedPlayers, bans);

    BossRushSeasonTimes Season => BossRushSeasonTimes.At(clock.UtcNow);

    public JoinBossRushResponse Join(Call call, JoinBossRushRequest request)
    {
        BossRushPlayer player =
            store.Find<BossRushPlayer>(call.PlayerId)
            ?? new() { Level = Math.Clamp(request.SuggestedLevel, 1, BossRushRules.LevelCount) };
        player.Name = PlayerCards.CleanName(request.Name, MaxNameLength);
        player.Country = request.CountryCode.Length == 2 ? request.CountryCode : "";
        player.Avatar = Math.Clamp(request.Avatar, 0, 99);
        BossRushSeasonTimes season = Season;
        if (player.Season != season.Number)
            MoveToSeason(call.PlayerId, player, season);
        store.Put(call.PlayerId, player);
        // Skip seasons that only seemed to be over because the clock was ahead.
        BossRushAward? award = player.UnclaimedAwards.Find(award => award.Season < season.Number);
        return new()
        {
            Season = season.Number,
            League = player.League,
            Points = player.Points,
            HighestLevel = player.Level,
            HasUnclaimedAward = award != null,
            UnclaimedAward = award ?? new(),
            SeasonBegin = ServerClock.ToMilliseconds(season.Begin),
            SeasonEnd = ServerClock.ToMilliseconds(season.End),
        };
    }

    /// <summary>
    /// Moves the player to the running season. If he left a season too early, because the date was wrong for a while,
    /// he first gets back his standing in it.
    /// </summary>
    void MoveToSeason(string id, BossRushPlayer player, BossRushSeasonTimes season)
    {
        BossRushStanding lastStanding = new();
        lastStanding.CopyFrom(player);
        if (season.Number > player.Season)
            EndSeason(id, player);

        BossRushStanding earlier = player.PreviousStanding;
        bool isStillRunning = earlier.Season == season.Number;
        bool hasEndedSince = earlier.Season > lastStanding.Season && earlier.Season < season.Number;
        bool wasLeftTooEarly = earlier.Points > 0 && (isStillRunning || hasEndedSince);
        if (wasLeftTooEarly)
            player.CopyFrom(earlier);

        if (player.Season != season.Number)
        {
            if (wasLeftTooEarly)
                EndSeason(id, player);
            player.Level = Math.Max(player.Level, BossRushRules.FirstLevelFor(cards.Find(id)?.CampaignLevel ?? 0));
            if (player.Points == 0)
                player.League = Math.Max(player.League, BossRushRules.LeagueForLevel(player.Level));
            leagues.AssignGroup(id, player, season);
        }
        player.PreviousStanding = lastStanding;
    }

    /// <summary>
    /// Ends the season in which the player last fought: adds its award and sets the new league. A player without points
    /// is not relegated.
    /// </summary>
    void EndSeason(string id, BossRushPlayer player)
    {
        if (player.Points == 0)
            return;
        int place = leagues.PlaceOf(id, player, new BossRushSeasonTimes(player.Season).End);
        player.UnclaimedAwards.RemoveAll(award => award.Season == player.Season);
        if (player.ClaimedSeason != player.Season)
            player.UnclaimedAwards.Add(
                new()
                {
                    Season = player.Season,
                    League = player.League,
                    Place = place,
                    Points = player.Points,
                }
            );
        if (player.UnclaimedAwards.Count > MaxAwards)
            player.UnclaimedAwards.RemoveAt(0);
        player.League = BossRushRules.LeagueAfter(player.League, place);
        player.Level = Math.Max(1, player.Level - LevelsLostPerSeason);
    }

    /// <summary>
    /// Returns the player's record if he takes part in that season and it is still running. Refuses the request
    /// otherwise.
    /// </summary>
    BossRushPlayer GetActivePlayer(Call call, int season, TimeSpan grace = default)
    {
        bool isRunning = season == Season.Number || season == BossRushSeasonTimes.At(clock.UtcNow - grace).Number;
        if (!isRunning || store.Find<BossRushPlayer>(call.PlayerId) is not { } player || player.Season != season)
            throw new Refusal(ReplyStatus.Refused);
        return player;
    }

    public ReadTopBossRushResponse ReadLeague(Call call, ReadTopBossRushRequest request)
    {
        List<BossRushLeagues.Row> rows = leagues.LeagueTable(
            call.PlayerId,
            GetActivePlayer(call, request.Season),
            clock.UtcNow
        );
        return new()
        {
            LeaguePlayers = [.. rows.Select(static row => row.Score)],
            OwnPlace = rows.FindIndex(row => row.Id == call.PlayerId) + 1,
        };
    }

    public DamageBossRushResponse ReportDamage(Call call, DamageBossRushRequest request)
    {
        BossRushPlayer player = GetActivePlayer(call, request.Season, ReportGracePeriod);
        int percent = Math.Clamp(request.DamagePercent, 0, 100);
        int day = (int)(clock.UtcNow - Season.Begin).TotalDays;
        if (request.Level < 1 || request.Level > player.Level)
            throw new Refusal(ReplyStatus.Refused);
        if (request.FightNumber <= player.LastFightNumber)
            return new() { Points = player.Points };
        player.LastFightNumber = request.FightNumber;
        player.FightsOnLastDay = day == player.LastFightDay ? player.FightsOnLastDay + 1 : 1;
        player.LastFightDay = day;
        if (player.FightsOnLastDay > MaxFightsPerDay)
            throw new Refusal(ReplyStatus.Refused);
        player.Points += BossRushRules.PointsForLevel(request.Level, percent);
        if (percent == 100 && request.Level == player.Level)
            player.Level = Math.Min(BossRushRules.LevelCount, player.Level + 1);
        leagues.SetPoints(call.PlayerId, player);
        store.Put(call.PlayerId, player);
        return new() { DamagePercent = percent, Points = player.Points };
    }

    /// <summary>Grants an award once, but answers a repeated request in the same way.</summary>
    public ClaimBossRushResponse Claim(Call call, ClaimBossRushRequest request)
    {
        if (store.Find<BossRushPlayer>(call.PlayerId) is not { } player)
            return new();
        bool isRepeated =
            request.ClaimId != 0 && (player.ClaimedSeason, player.LastClaimId) == (request.Season, request.ClaimId);
        if (!isRepeated && player.UnclaimedAwards.RemoveAll(award => award.Season == request.Season) == 0)
            return new();
        player.ClaimedSeason = request.Season;
        player.LastClaimId = request.ClaimId;
        store.Put(call.PlayerId, player);
        return new() { IsClaimed = true, Place = leagues.PlaceOf(call.PlayerId, player, clock.UtcNow) };
    }
}
