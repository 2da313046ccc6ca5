namespace Vantorix.Server;

/// <summary>
/// Requests of the boss rush, in which players compete for points in weekly seasons. Depending on their places, they
/// get an award at the end, and change to another league.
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

    /// <summary>More than the game allows, with all free and paid fights.</summary>
    const int MaxFightsPerDay = 40;

    /// <summary>How long after the end of a season its last fights can still be reported.</summary>
    static readonly TimeSpan ReportGracePeriod = TimeSpan.FromMinutes(10);

    readonly BossRushLeagues leagues = new(store, simulatedPlayers, bans);

    BossRushSeasonTimes Season => BossRushSeasonTimes.At(clock.UtcNow);

    /// <summary>Enters the running season if the player has not done so yet, and describes his standing.</summary>
    public JoinBossRushResponse Join(Sender sender, JoinBossRushRequest request)
    {
        BossRushPlayer player =
            store.Find<BossRushPlayer>(sender.PlayerId)
            ?? new() { Level = Math.Clamp(request.SuggestedLevel, 1, BossRushRules.LevelCount) };
        player.Name = PlayerCards.CleanName(request.Name, MaxNameLength);
        player.CountryCode = request.CountryCode.Length == 2 ? request.CountryCode : "";
        player.Avatar = Math.Clamp(request.Avatar, 0, 99);
        BossRushSeasonTimes season = Season;
        if (player.Season != season.Number)
            MoveToSeason(sender.PlayerId, player, season);
        store.Put(sender.PlayerId, player);
        // Skip awards of seasons that only seemed to be over while the clock was ahead.
        BossRushAward? award = player.UnclaimedAwards.Find(award => award.Season < season.Number);
        return new()
        {
            Season = season.Number,
            League = player.League,
            Points = player.Points,
            HighestLevel = player.Level,
            HasUnclaimedAward = award != null,
            UnclaimedAward = award ?? new(),
            SeasonStart = ServerClock.ToMilliseconds(season.Start),
            SeasonEnd = ServerClock.ToMilliseconds(season.End),
        };
    }

    /// <summary>
    /// Ends the player's last season, and moves him to the running one. A wrong date may have made him leave a season
    /// too early. He then continues it, or gets his award for it. Two examples, with a player who has points in season
    /// 10:
    /// <list type="bullet">
    /// <item>The clock jumps ahead, and he enters season 15. When the clock is right again, he returns to season 10
    /// with all his points.</item>
    /// <item>The clock is set back, and he enters season 8. When it is right again, season 11 has begun. Season 10 ends
    /// for him with an award, and then he enters season 11.</item>
    /// </list>
    /// </summary>
    void MoveToSeason(string id, BossRushPlayer player, BossRushSeasonTimes season)
    {
        BossRushStanding lastStanding = new();
        lastStanding.CopyFrom(player);
        if (season.Number > player.Season)
            EndSeason(id, player);
        if (HasLeftTooEarly(player.PreviousStanding, lastStanding.Season, season.Number))
        {
            player.CopyFrom(player.PreviousStanding);
            bool isStillRunning = player.Season == season.Number;
            if (!isStillRunning)
                EndSeason(id, player);
        }
        if (player.Season != season.Number)
            EnterSeason(id, player, season);
        player.PreviousStanding = lastStanding;
    }

    /// <summary>
    /// Whether a wrong date has made the player leave a season too early. It is then still running, or has ended after
    /// the season that he wrongly entered.
    /// </summary>
    /// <param name="previousStanding">His standing in the season that he has left.</param>
    /// <param name="enteredSeason">The season that he has entered instead.</param>
    static bool HasLeftTooEarly(BossRushStanding previousStanding, int enteredSeason, int runningSeason)
    {
        bool isStillRunning = previousStanding.Season == runningSeason;
        bool hasEndedSince = previousStanding.Season > enteredSeason && previousStanding.Season < runningSeason;
        return previousStanding.Points > 0 && (isStillRunning || hasEndedSince);
    }

    /// <summary>
    /// Level and league rise with the player's progress in the campaign, but never fall because of it.
    /// </summary>
    void EnterSeason(string id, BossRushPlayer player, BossRushSeasonTimes season)
    {
        player.Level = Math.Max(player.Level, BossRushRules.GetFirstLevel(cards.Find(id)?.CampaignLevel ?? 0));
        if (player.Points == 0)
            player.League = Math.Max(player.League, BossRushRules.GetStartingLeague(player.Level));
        leagues.AssignGroup(id, player, season);
    }

    /// <summary>
    /// Ends the season that the player is in: adds its award, and sets his league and level for the next one. A player
    /// without points gets no award, but is not relegated either.
    /// </summary>
    void EndSeason(string id, BossRushPlayer player)
    {
        if (player.Points == 0)
            return;
        int place = leagues.GetPlace(id, player, new BossRushSeasonTimes(player.Season).End);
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
        player.League = BossRushRules.GetNextLeague(player.League, place);
        player.Level = Math.Max(1, player.Level - LevelsLostPerSeason);
    }

    /// <summary>
    /// Returns the player's record if he takes part in that season and it is still running. Refuses the request
    /// otherwise.
    /// </summary>
    /// <param name="grace">How long after its end the season still counts as running.</param>
    BossRushPlayer GetActivePlayer(Sender sender, int season, TimeSpan grace = default)
    {
        bool isRunning = season == Season.Number || season == BossRushSeasonTimes.At(clock.UtcNow - grace).Number;
        if (!isRunning || store.Find<BossRushPlayer>(sender.PlayerId) is not { } player || player.Season != season)
            throw new Refusal(ReplyStatus.Refused);
        return player;
    }

    public ReadBossRushLeagueResponse ReadLeague(Sender sender, ReadBossRushLeagueRequest request)
    {
        BossRushPlayer player = GetActivePlayer(sender, request.Season);
        List<BossRushScore> table = leagues.GetLeagueTable(sender.PlayerId, player, clock.UtcNow);
        return new()
        {
            LeaguePlayers = table,
            OwnPlace = table.FindIndex(score => score.PlayerId == sender.PlayerId) + 1,
        };
    }

    public ReportBossRushFightResponse ReportFight(Sender sender, ReportBossRushFightRequest request)
    {
        BossRushPlayer player = GetActivePlayer(sender, request.Season, ReportGracePeriod);
        if (request.Level < 1 || request.Level > player.Level)
            throw new Refusal(ReplyStatus.Refused);
        bool isRepeated = request.FightNumber <= player.LastFightNumber;
        if (isRepeated)
            return new() { Points = player.Points };
        player.LastFightNumber = request.FightNumber;
        int day = (int)(clock.UtcNow - Season.Start).TotalDays;
        player.FightsOnLastDay = day == player.LastFightDay ? player.FightsOnLastDay + 1 : 1;
        player.LastFightDay = day;
        if (player.FightsOnLastDay > MaxFightsPerDay)
            throw new Refusal(ReplyStatus.Refused);
        int percent = Math.Clamp(request.DamagePercent, 0, 100);
        player.Points += BossRushRules.GetFightPoints(request.Level, percent);
        bool hasBeatenHighestLevel = percent == 100 && request.Level == player.Level;
        if (hasBeatenHighestLevel)
            player.Level = Math.Min(BossRushRules.LevelCount, player.Level + 1);
        leagues.SetPoints(sender.PlayerId, player);
        store.Put(sender.PlayerId, player);
        return new() { DamagePercent = percent, Points = player.Points };
    }

    /// <summary>Grants an award once, but answers a repeated request in the same way.</summary>
    public ClaimBossRushAwardResponse Claim(Sender sender, ClaimBossRushAwardRequest request)
    {
        if (store.Find<BossRushPlayer>(sender.PlayerId) is not { } player)
            return new();
        bool isRepeated =
            request.ClaimId != 0 && (player.ClaimedSeason, player.LastClaimId) == (request.Season, request.ClaimId);
        if (!isRepeated && player.UnclaimedAwards.RemoveAll(award => award.Season == request.Season) == 0)
            return new();
        player.ClaimedSeason = request.Season;
        player.LastClaimId = request.ClaimId;
        store.Put(sender.PlayerId, player);
        return new() { IsClaimed = true, Place = leagues.GetPlace(sender.PlayerId, player, clock.UtcNow) };
    }
}
