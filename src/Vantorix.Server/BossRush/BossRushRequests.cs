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
) : Requests
{
    const int MaxNameLength = 30;
    const int LevelsLostPerSeason = RushLadder.LevelsOfBoss;
    const int MaxAwards = 5;

    /// <summary>More than all free, paid and video fights of a day.</summary>
    const int MaxFightsPerDay = 40;

    /// <summary>How long after the end of a season its last fights can still be reported.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromMinutes(10);

    readonly RushLeagues leagues = new(store, simulatedPlayers, bans);

    RushSeason Season => RushSeason.At(clock.UtcNow);

    public JoinBossRushResponse Join(Call call, JoinBossRushRequest request)
    {
        RushPlayer player =
            store.Find<RushPlayer>(call.Id) ?? new() { Level = Math.Clamp(request.lv, 1, RushLadder.Levels) };
        player.Name = PlayerCards.CleanName(request.n, MaxNameLength);
        player.Country = request.cc.Length == 2 ? request.cc : "";
        player.Avatar = Math.Clamp(request.ava, 0, 99);
        RushSeason season = Season;
        if (player.Season != season.Number)
            MoveToSeason(call.Id, player, season);
        store.Put(call.Id, player);
        // Skip seasons that only seemed to be over because the clock was ahead.
        BossRushAward? award = player.Awards.Find(award => award.ss < season.Number);
        return new()
        {
            ss = season.Number,
            lg = player.League,
            p = player.Points,
            lv = player.Level,
            cl = award != null,
            aw = award ?? new(),
            tB = ServerClock.ToMilliseconds(season.Begin),
            tE = ServerClock.ToMilliseconds(season.End),
        };
    }

    /// <summary>
    /// Moves the player to the running season. If he was in it before, because the date was wrong for a while, he gets
    /// back his standing.
    /// </summary>
    void MoveToSeason(string id, RushPlayer player, RushSeason season)
    {
        RushStanding previous = new();
        previous.CopyFrom(player);
        if (season.Number > player.Season)
            EndSeason(id, player);
        int leftSeason = player.Left.Points > 0 ? player.Left.Season : previous.Season;
        bool isBetween = leftSeason > previous.Season && leftSeason < season.Number;
        if (leftSeason == season.Number || isBetween)
            player.CopyFrom(player.Left);
        if (player.Season != season.Number)
        {
            // The restored season has also ended, while the date was wrong.
            if (player.Season != previous.Season)
                EndSeason(id, player);
            player.Level = Math.Max(player.Level, RushLadder.StartOf(cards.Find(id)?.c ?? 0));
            if (player.Points == 0)
                player.League = Math.Max(player.League, RushLadder.LeagueOf(player.Level));
            leagues.Enter(id, player, season);
        }
        player.Left = previous;
    }

    /// <summary>
    /// Ends the season in which the player last fought: adds its award and sets the new league. A player without points
    /// is not relegated.
    /// </summary>
    void EndSeason(string id, RushPlayer player)
    {
        if (player.Points == 0)
            return;
        int place = leagues.PlaceOf(id, player, new RushSeason(player.Season).End);
        player.Awards.RemoveAll(award => award.ss == player.Season);
        if (player.ClaimedSeason != player.Season)
            player.Awards.Add(
                new()
                {
                    ss = player.Season,
                    lg = player.League,
                    r = place,
                    p = player.Points,
                }
            );
        if (player.Awards.Count > MaxAwards)
            player.Awards.RemoveAt(0);
        player.League = RushLadder.LeagueAfter(player.League, place);
        player.Level = Math.Max(1, player.Level - LevelsLostPerSeason);
    }

    /// <summary>
    /// Returns the player's record if he takes part in that season and it is still running. Refuses the request
    /// otherwise.
    /// </summary>
    RushPlayer GetActivePlayer(Call call, int season, TimeSpan grace = default)
    {
        bool isRunning = season == Season.Number || season == RushSeason.At(clock.UtcNow - grace).Number;
        if (!isRunning || store.Find<RushPlayer>(call.Id) is not { } player || player.Season != season)
            throw new Refusal(ReplyStatus.Refused);
        return player;
    }

    public ReadTopBossRushResponse Top(Call call, ReadTopBossRushRequest request)
    {
        List<RushLeagues.Row> rows = leagues.Rows(call.Id, GetActivePlayer(call, request.ss), clock.UtcNow);
        return new()
        {
            arr = [.. rows.Select(static row => row.Score)],
            r = rows.FindIndex(row => row.Id == call.Id) + 1,
        };
    }

    public DamageBossRushResponse Damage(Call call, DamageBossRushRequest request)
    {
        RushPlayer player = GetActivePlayer(call, request.ss, Grace);
        int percent = Math.Clamp(request.pc, 0, 100);
        int day = (int)(clock.UtcNow - Season.Begin).TotalDays;
        if (request.lv < 1 || request.lv > player.Level)
            throw new Refusal(ReplyStatus.Refused);
        if (request.fight <= player.Fight)
            return new() { p = player.Points };
        player.Fight = request.fight;
        player.Fights = day == player.Day ? player.Fights + 1 : 1;
        player.Day = day;
        if (player.Fights > MaxFightsPerDay)
            throw new Refusal(ReplyStatus.Refused);
        player.Points += RushLadder.PointsOf(request.lv, percent);
        if (percent == 100 && request.lv == player.Level)
            player.Level = Math.Min(RushLadder.Levels, player.Level + 1);
        leagues.SetPoints(call.Id, player);
        store.Put(call.Id, player);
        return new() { pc = percent, p = player.Points };
    }

    /// <summary>
    /// Grants an award once. If the response was lost, the game repeats the request with the same mark and gets the
    /// same response.
    /// </summary>
    public ClaimBossRushResponse Claim(Call call, ClaimBossRushRequest request)
    {
        if (store.Find<RushPlayer>(call.Id) is not { } player)
            return new();
        bool isRepeated = request.ts != 0 && (player.ClaimedSeason, player.ClaimMark) == (request.ss, request.ts);
        if (!isRepeated && player.Awards.RemoveAll(award => award.ss == request.ss) == 0)
            return new();
        player.ClaimedSeason = request.ss;
        player.ClaimMark = request.ts;
        store.Put(call.Id, player);
        return new() { ok = true, r = leagues.PlaceOf(call.Id, player, clock.UtcNow) };
    }
}
