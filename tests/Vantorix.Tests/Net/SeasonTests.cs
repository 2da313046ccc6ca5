namespace Vantorix.Tests;

public sealed class SeasonTests : IDisposable
{
    readonly TestServer server = new();

    public SeasonTests()
    {
        server.Clock.Move(new DateTime(2027, 1, 30, 12, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow);
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
    }

    public void Dispose()
    {
        Input.Backend = null;
        server.Dispose();
    }

    /// <summary>Returns the ended season and its points, or null if no season has ended.</summary>
    static (int Season, int Points)? RequestEndedSeason()
    {
        (int, int)? ended = null;
        MatchSeasons.RequestUpdate((season, points) => ended = (season, points));
        TestServer.Run(0.1f);
        return ended;
    }

    static int Claim(int season, int points)
    {
        int? begins = null;
        MatchSeasons.Claim(season, new SeasonAwards(season, points), (_, next) => begins = next);
        TestServer.RunUntil(() => begins != null);
        return begins!.Value;
    }

    [Fact]
    public void Player_who_was_away_for_two_seasons_gets_the_rewards_of_the_last_one_played()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, 2400);
        Assert.Null(RequestEndedSeason());
        TestServer.RunUntil(() =>
            server
                .Ask<QueryPvPLeaderboardResponse>(
                    "somebody",
                    new QueryPvPLeaderboardRequest { global = true, size = 100 }
                )
                .records.Exists(static row =>
                    row.pvpPoint == 2400 && !row.id.StartsWith("rival", StringComparison.Ordinal)
                )
        );
        int season = MatchSeasons.Current;
        server.Clock.Move(TimeSpan.FromDays(65));
        TestServer.RunUntil(static () => TrustedTime.Instance.UtcNow.Month == 4);
        Assert.Equal((season, 2400), RequestEndedSeason());
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        Assert.Equal(1200, Claim(season, 2400));
        Assert.Equal(
            (1200, season + 3, 2400),
            (DecodeData.Get(SaveKeys.PVP_POINT), MatchSeasons.Current, ItemManager.GetSeasonHistoryPoint(0))
        );
        Assert.True(Rewards.Owned(TypeRewardAll.GOLD) >= gold + 6000);
        // Losing half of the points locks some levels again, but their rewards have been paid.
        Assert.True(MatchLevels.Of(1200) < MatchLevels.Of(2400));
        Assert.All(
            Enumerable.Range(1, MatchLevels.Of(2400)),
            static level => Assert.True(SeasonTrack.IsOneTimeClaimed(level))
        );
        gold = Rewards.Owned(TypeRewardAll.GOLD);
        Assert.Null(RequestEndedSeason());
        Assert.Equal(0, Claim(season, 2400));
        Assert.Equal(gold, Rewards.Owned(TypeRewardAll.GOLD));
        Assert.Equal("1/2027", MatchSeasons.MonthOf(MatchSeasons.PastSeason(0)));
    }

    [Fact]
    public void Season_rewards_are_paid_after_a_lost_response_but_not_again_after_a_clock_change()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, 2400);
        Assert.Null(RequestEndedSeason());
        bool isTold = false;
        bool isTaken = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        int season = MatchSeasons.Current;
        server.Clock.Move(TimeSpan.FromDays(5));
        // The game was closed between the claim and its response.
        MGEncryptedData.SetString("matchSeasonMark", $"5 {season} 2400");
        GameRequests.ClaimPvPSeason.ClaimPVP(5, reply => isTaken = reply!.success);
        TestServer.RunUntil(() => isTaken);
        Assert.Equal((season, 2400), RequestEndedSeason());
        // The player claims a second time before the first response arrives.
        int gold = Rewards.Owned(TypeRewardAll.GOLD),
            paid = 0;
        for (int press = 0; press < 2; press++)
            MatchSeasons.Claim(
                season,
                new SeasonAwards(season, 2400),
                (rewards, _) => paid += rewards!.Ids.Count > 0 ? 1 : 10
            );
        TestServer.RunUntil(() => paid == 11);
        Assert.True(Rewards.Owned(TypeRewardAll.GOLD) >= gold + 6000);

        server.Clock.Move(TimeSpan.FromDays(30));
        Assert.Null(RequestEndedSeason());
        Assert.Equal(season + 2, MatchSeasons.Current);
        gold = Rewards.Owned(TypeRewardAll.GOLD);
        foreach (int days in (int[])[-30, 30])
        {
            server.Clock.Move(TimeSpan.FromDays(days));
            Assert.Null(RequestEndedSeason());
        }
        Assert.Equal((season + 2, gold), (MatchSeasons.Current, Rewards.Owned(TypeRewardAll.GOLD)));
    }

    /// <summary>The player claims while an earlier request of the hub is still unanswered.</summary>
    [Fact]
    public void Late_response_from_before_the_claim_does_not_report_the_ended_season_again()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, 2400);
        Assert.Null(RequestEndedSeason());
        bool isTold = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        int season = MatchSeasons.Current;
        int ends = 0;
        server.Clock.Move(TimeSpan.FromDays(5));
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Assert.Equal((season, 2400), RequestEndedSeason());
        line.HoldNext();
        MatchSeasons.RequestUpdate((_, _) => ends++);
        TestServer.RunUntil(() => line.IsHolding);
        Assert.Equal(1200, Claim(season, 2400));
        line.ReleaseResponse();
        TestServer.Run(0.1f);
        Assert.Equal((0, season + 1), (ends, MatchSeasons.Current));
    }

    [Fact]
    public void Random_stones_among_the_season_rewards_stay_the_same_each_time_they_are_shown()
    {
        Prize[] first = [.. new SeasonAwards(31, 40_000).Prizes];
        Assert.All(Enumerable.Range(0, 9), _ => Assert.Equal(first, new SeasonAwards(31, 40_000).Prizes));
    }

    [Fact]
    public void Season_reward_that_can_be_claimed_shows_no_padlock_when_the_season_ends()
    {
        const int Reached = 4;
        DecodeData.Set(SaveKeys.PVP_POINT, MatchLevels.StartOf(Reached));
        ItemManager.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddHours(1));
        UIPVPSeason.Instance.Show();
        TestShip.Run(0.5f);
        StageCell award = UIPVPSeason.Instance.levels.GetAllInChildren<SeasonLevel>()[Reached - 1].seasonalReward;
        Assert.True(award.glow.ActiveSelf);
        ItemManager.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddSeconds(-1));
        TestShip.Run(0.5f);
        Assert.Equal((false, false), (award.padlock.ActiveSelf, award.glow.ActiveSelf));
    }

    /// <summary>
    /// The popup waits until the pointer is at rest. Meanwhile, this player has opened the season and claimed the
    /// rewards there.
    /// </summary>
    [Fact]
    public void Popup_for_the_end_of_a_season_does_not_return_after_its_rewards_were_claimed()
    {
        ScriptedInput hand = new();
        Input.Backend = hand;
        GameStart.Register();
        ItemManager.InitInstance();
        MatchGate.MarkPlayed();
        DecodeData.Set(SaveKeys.PVP_POINT, 2400);
        Assert.Null(RequestEndedSeason());
        bool isTold = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        server.Clock.Move(TimeSpan.FromDays(5));
        Scenes.Load(MatchHub.Scene);
        TakeRewards();
        TestServer.RunUntil(static () => UIPVPSeasonClaim.hasInstance);
        UIPVPSeasonClaim.Instance.Hide();
        Scenes.Load(MatchHub.Scene);
        for (int step = 0; step < 60 || ServerLink.HasPendingResponses; step++)
        {
            hand.Move(new Vector2(step % 100, 0));
            TestServer.RunUntil(() => hand.IsIdle);
        }
        Assert.False(UIPVPSeasonClaim.hasInstance);
        MatchEntries.Season.Go();
        Assert.True(UIPVPSeasonClaim.hasInstance);
        UIPVPSeasonClaim.Instance.ClickClaim();
        TakeRewards();
        Assert.False(UIPVPSeasonClaim.hasInstance);

        static void TakeRewards()
        {
            TestServer.Run(2);
            Assert.True(UIRewardAll.instance.IsOpen);
            while (UIRewardAll.instance.IsOpen)
            {
                UIRewardAll.instance.GoBack();
                TestServer.Run(2);
            }
        }
    }

    [Fact]
    public void New_player_cannot_enter_the_match_leaderboard_with_more_points_than_its_leader()
    {
        server.Ask<UpdatePvPLeaderboardResponse>(
            "nobody",
            new UpdatePvPLeaderboardRequest
            {
                score = new() { nickname = "Nobody", pvpPoint = 99_999 },
            }
        );
        QueryPvPLeaderboardResponse board = server.Ask<QueryPvPLeaderboardResponse>(
            "nobody",
            new QueryPvPLeaderboardRequest { global = true, size = 3 }
        );
        Assert.InRange(
            board.mine!.pvpPoint,
            1,
            board.records.Where(static row => row.id != "nobody").Max(static row => row.pvpPoint)
        );
    }

    [Fact]
    public void Enough_season_points_win_the_twin_power_of_the_featured_ship_permanently()
    {
        int[] Ships() =>
            [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(static ship => ItemManager.GetTwinPower(ship) == 1)];
        new SeasonAwards(29, TwinPower.Points - 1).Grant();
        Assert.Empty(Ships());
        new SeasonAwards(29, TwinPower.Points).Grant();
        Assert.Equal([5], Ships());
        Assert.Equal([TypeRewardAll.TWIN_POWER_5], new SeasonAwards(29, TwinPower.Points).Grant().ReplacedItems.Values);
        Assert.Equal([5], Ships());
    }

    [Fact]
    public void Unclaimed_daily_match_rewards_are_paid_once_when_the_day_ends()
    {
        DailyTrack.Count(60);
        Assert.NotNull(DailyTrack.Claim(0));
        Assert.Null(DailyTrack.Claim(0));
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        int day = DailyTrack.Day;
        server.Clock.Move(TimeSpan.FromDays(2));
        TestServer.RunUntil(() => DailyTrack.Day == day + 2);
        Assert.Equal(0, DailyTrack.Points);
        Assert.Equal((crystals + 1, gold), (Rewards.Owned(TypeRewardAll.CRYSTAL), Rewards.Owned(TypeRewardAll.GOLD)));
        Assert.Equal(0, DailyTrack.ClaimableCount);
    }
}
