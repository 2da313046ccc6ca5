namespace Vantorix.Tests;

public sealed class SeasonTests : IDisposable
{
    readonly TestServer server = new();

    public SeasonTests()
    {
        server.Clock.Move(new DateTime(2027, 1, 30, 12, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow);
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
    }

    public void Dispose()
    {
        Input.Backend = null;
        server.Dispose();
    }

    /// <summary>None when nothing has ended.</summary>
    static (int Season, int Points)? Ask()
    {
        (int, int)? ended = null;
        MatchSeasons.Ask((season, points) => ended = (season, points));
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
    public void Who_was_away_for_two_seasons_is_paid_for_the_one_that_he_has_flown()
    {
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        Assert.Null(Ask());
        TestServer.RunUntil(() => server.Ask<QueryPvPLeaderboardResponse>("somebody", new QueryPvPLeaderboardRequest { global = true, size = 100 }).records.Exists(static row => row.pvpPoint == 2400 && !row.id.StartsWith("rival", StringComparison.Ordinal)));
        int season = MatchSeasons.Current;
        server.Clock.Move(TimeSpan.FromDays(65));
        TestServer.RunUntil(static () => TrustedTime.Instance.UtcNow.Month == 4);
        Assert.Equal((season, 2400), Ask());
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        Assert.Equal(1200, Claim(season, 2400));
        Assert.Equal((1200, season + 3, 2400), (DecodeData.Get(GAMESTATE.PVP_POINT), MatchSeasons.Current, ItemManager.GetSeasonHistoryPoint(0)));
        Assert.True(Rewards.Owned(TypeRewardAll.GOLD) >= gold + 6000);
        // Half of the points close some levels again, but what was reached there is paid.
        Assert.True(MatchLevels.Of(1200) < MatchLevels.Of(2400));
        Assert.All(Enumerable.Range(1, MatchLevels.Of(2400)), static level => Assert.True(SeasonTrack.IsOnceClaimed(level)));
        gold = Rewards.Owned(TypeRewardAll.GOLD);
        Assert.Null(Ask());
        Assert.Equal(0, Claim(season, 2400));
        Assert.Equal(gold, Rewards.Owned(TypeRewardAll.GOLD));
        Assert.Equal("1/2027", MatchSeasons.MonthOf(MatchSeasons.PastSeason(0)));
    }

    [Fact]
    public void Awards_whose_answer_was_never_heard_are_paid_later_and_a_clock_set_back_pays_none_again()
    {
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        Assert.Null(Ask());
        bool isTold = false, isTaken = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        int season = MatchSeasons.Current;
        server.Clock.Move(TimeSpan.FromDays(5));
        // The game ended between its wish and the answer.
        MGEncryptedData.SetString("matchSeasonMark", $"5 {season} 2400");
        GameRequests.ClaimPvPSeason.ClaimPVP(5, reply => isTaken = reply!.success);
        TestServer.RunUntil(() => isTaken);
        Assert.Equal((season, 2400), Ask());
        // A second press before the first one is answered.
        int gold = Rewards.Owned(TypeRewardAll.GOLD), paid = 0;
        for (int press = 0; press < 2; press++)
            MatchSeasons.Claim(season, new SeasonAwards(season, 2400), (rewards, _) => paid += rewards!.Ids.Count > 0 ? 1 : 10);
        TestServer.RunUntil(() => paid == 11);
        Assert.True(Rewards.Owned(TypeRewardAll.GOLD) >= gold + 6000);

        server.Clock.Move(TimeSpan.FromDays(30));
        Assert.Null(Ask());
        Assert.Equal(season + 2, MatchSeasons.Current);
        gold = Rewards.Owned(TypeRewardAll.GOLD);
        foreach (int days in (int[])[-30, 30])
        {
            server.Clock.Move(TimeSpan.FromDays(days));
            Assert.Null(Ask());
        }
        Assert.Equal((season + 2, gold), (MatchSeasons.Current, Rewards.Owned(TypeRewardAll.GOLD)));
    }

    /// <summary>He presses while the hall still asks.</summary>
    [Fact]
    public void An_answer_from_before_the_awards_of_a_season_were_taken_does_not_bring_its_end_again()
    {
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        Assert.Null(Ask());
        bool isTold = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        int season = MatchSeasons.Current, ends = 0;
        server.Clock.Move(TimeSpan.FromDays(5));
        using Line line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Assert.Equal((season, 2400), Ask());
        line.HoldNext();
        MatchSeasons.Ask((_, _) => ends++);
        TestServer.RunUntil(() => line.IsHolding);
        Assert.Equal(1200, Claim(season, 2400));
        line.LetGo();
        TestServer.Run(0.1f);
        Assert.Equal((0, season + 1), (ends, MatchSeasons.Current));
    }

    [Fact]
    public void Who_looks_twice_at_the_awards_of_a_season_sees_the_same_stones()
    {
        Prize[] first = [.. new SeasonAwards(31, 40_000).Prizes];
        Assert.All(Enumerable.Range(0, 9), _ => Assert.Equal(first, new SeasonAwards(31, 40_000).Prizes));
    }

    [Fact]
    public void Awards_that_wait_for_the_end_of_a_season_are_not_locked_by_it()
    {
        const int Reached = 4;
        DecodeData.Set(GAMESTATE.PVP_POINT, MatchLevels.StartOf(Reached));
        ItemManager.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddHours(1));
        UIPVPSeason.Instance.Show();
        TestShip.Run(0.5f);
        StageCell award = UIPVPSeason.Instance.levels.GetAllInChildren<SeasonLevel>()[Reached - 1].each;
        Assert.True(award.glow.ActiveSelf);
        ItemManager.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddSeconds(-1));
        TestShip.Run(0.5f);
        Assert.Equal((false, false), (award.padlock.ActiveSelf, award.glow.ActiveSelf));
    }

    /// <summary>Its window waits for a hand to rest, and his has gone straight to the season.</summary>
    [Fact]
    public void The_end_of_a_season_does_not_come_again_to_who_has_taken_its_awards()
    {
        ScriptedInput hand = new();
        Input.Backend = hand;
        GameStart.Register();
        ItemManager.InitInstance();
        MatchGate.MarkFlown();
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        Assert.Null(Ask());
        bool isTold = false;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
        server.Clock.Move(TimeSpan.FromDays(5));
        Scenes.Load(MatchHub.Scene);
        TakeRewards();
        TestServer.RunUntil(static () => UIPVPSeasonClaim.hasInstance);
        UIPVPSeasonClaim.Instance.Hide();
        Scenes.Load(MatchHub.Scene);
        for (int step = 0; step < 60 || ServerLink.IsAwaited; step++)
        {
            hand.Move(new Vector2(step % 100, 0));
            TestServer.RunUntil(() => hand.IsIdle);
        }
        Assert.False(UIPVPSeasonClaim.hasInstance);
        MatchWays.Season.Go();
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
    public void Nobody_comes_from_nowhere_and_stands_before_all_others()
    {
        server.Ask<UpdatePvPLeaderboardResponse>("nobody", new UpdatePvPLeaderboardRequest { score = new() { nickname = "Nobody", pvpPoint = 99_999 } });
        QueryPvPLeaderboardResponse board = server.Ask<QueryPvPLeaderboardResponse>("nobody", new QueryPvPLeaderboardRequest { global = true, size = 3 });
        Assert.InRange(board.mine!.pvpPoint, 1, board.records.Where(static row => row.id != "nobody").Max(static row => row.pvpPoint));
    }

    [Fact]
    public void A_good_season_wins_the_twin_power_of_its_ship_for_good()
    {
        int[] Ships() => [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(static ship => ItemManager.GetTwinPower(ship) == 1)];
        new SeasonAwards(29, TwinPower.Points - 1).Grant();
        Assert.Empty(Ships());
        new SeasonAwards(29, TwinPower.Points).Grant();
        Assert.Equal([5], Ships());
        Assert.Equal([TypeRewardAll.TWIN_POWER_5], new SeasonAwards(29, TwinPower.Points).Grant().StandsFor.Values);
        Assert.Equal([5], Ships());
    }

    [Fact]
    public void What_a_day_has_brought_is_paid_when_it_turns_and_only_once()
    {
        TodayLadder.Count(60);
        Assert.NotNull(TodayLadder.Claim(0));
        Assert.Null(TodayLadder.Claim(0));
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL), gold = Rewards.Owned(TypeRewardAll.GOLD), day = TodayLadder.Day;
        server.Clock.Move(TimeSpan.FromDays(2));
        TestServer.RunUntil(() => TodayLadder.Day == day + 2);
        Assert.Equal(0, TodayLadder.Points);
        Assert.Equal((crystals + 1, gold), (Rewards.Owned(TypeRewardAll.CRYSTAL), Rewards.Owned(TypeRewardAll.GOLD)));
        Assert.Equal(0, TodayLadder.Claimable);
    }
}
