/*
 * Plays the end of match seasons with the game's own client code against a test server whose clock
 * the tests move. A season lasts one calendar month, and the clock starts on 30 January 2027, so
 * five days later the first season is over. The usual order is to report points, move the clock,
 * ask for the ended season and claim it; the next season then begins with half of the points. The
 * helpers keep the game running until the reply has arrived, because requests are answered only
 * while it runs.
 */
namespace Vantorix.Tests;

public sealed class SeasonTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public SeasonTests()
    {
        // Moves by the distance from the machine's time, at which the new server's clock is
        // expected to start. This happens before the client connects, so that its session begins
        // in January.
        server.Clock.Move(new DateTime(2027, 1, 30, 12, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow);
        server.Connect();
    }

    public void Dispose() => server.Dispose();

    /// <summary>Returns the ended season and its points, or null if no season has ended.</summary>
    static (int Season, int Points)? RequestEndedSeason()
    {
        (int, int)? ended = null;
        // The callback stays silent if no season has ended. There is nothing to wait for in that
        // case, so the game runs for a fixed 0.1 seconds.
        MatchSeasons.RequestUpdate((season, points) => ended = (season, points));
        TestServer.Run(0.1f);
        return ended;
    }

    /// <summary>
    /// Claims the season and returns the points with which the next one begins: 1200 after 2400, or
    /// 0 if it was already claimed.
    /// </summary>
    static int Claim(int season, int points)
    {
        // Null means that no reply has come yet; 0 would not do, because it is a possible answer.
        int? begins = null;
        MatchSeasons.Claim(season, new MatchSeasonAwards(season, points), (_, next) => begins = next);
        TestServer.RunUntil(() => begins != null);
        return begins!.Value;
    }

    /// <summary>The player now has so many points, and the server knows.</summary>
    static void WinPoints(int points)
    {
        // The report does not set the saved points, so both are needed to keep game and server
        // equal.
        ProtectedData.Set(SaveKeys.PvpPoints, points);
        bool isTold = false;
        MatchRequests.ReportPoints(points, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold);
    }

    [Fact]
    public void Player_who_was_away_for_two_seasons_gets_the_rewards_of_the_last_one_played()
    {
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        MatchRecords.CountMatch(MatchFormat.TwoPlayers, isWon: true);
        Assert.Null(RequestEndedSeason());
        // Waits until another player can see the points on the leaderboard, so that the server
        // knows them before the clock moves. Rivals may have 2400 points by chance, so their rows
        // do not count.
        TestServer.RunUntil(() =>
            server
                .Ask<ReadMatchLeaderboardResponse>(
                    "somebody",
                    new ReadMatchLeaderboardRequest { IsForAllLeagues = true, RowCount = 100 }
                )
                .Rows.Exists(static row =>
                    row.Points == 2400 && !row.PlayerId.StartsWith("rival", StringComparison.Ordinal)
                )
        );
        int season = MatchSeasons.CurrentSeason;
        // Leads to 5 April. February and March have then ended without a match, and the current
        // season is three after the first.
        server.Clock.Move(TimeSpan.FromDays(65));
        TestServer.RunUntil(static () => TrustedTime.Instance.UtcNow.Month == 4);
        // The ended season is January, the last one played, and not March.
        Assert.Equal((season, 2400), RequestEndedSeason());
        int gold = Rewards.GetOwnedAmount(RewardType.Gold);
        Assert.Equal(1200, Claim(season, 2400));
        Assert.Equal(
            (1200, season + 3, 2400),
            (ProtectedData.Get(SaveKeys.PvpPoints), MatchSeasons.CurrentSeason, MatchRecords.GetPastSeasonPoints(0))
        );
        Assert.True(Rewards.GetOwnedAmount(RewardType.Gold) >= gold + 6000);
        // Losing half of the points locks some levels again, but their rewards have been paid.
        Assert.True(MatchPointLevels.GetLevel(1200) < MatchPointLevels.GetLevel(2400));
        // The one-time rewards stay claimed for all levels up to the one reached with 2400 points,
        // while the seasonal ones are open again for the new season.
        Assert.All(
            Enumerable.Range(1, MatchPointLevels.GetLevel(2400)),
            static level =>
                Assert.Equal(
                    (true, false),
                    (MatchLevelRewards.IsOneTimeClaimed(level), MatchLevelRewards.IsSeasonalClaimed(level))
                )
        );
        Assert.Equal((0, 0), (MatchRecords.GetSeasonMatches(), MatchRecords.GetSeasonWins()));
        gold = Rewards.GetOwnedAmount(RewardType.Gold);
        // A repeated claim must neither report the season again nor pay any more gold.
        Assert.Null(RequestEndedSeason());
        Assert.Equal(0, Claim(season, 2400));
        Assert.Equal(gold, Rewards.GetOwnedAmount(RewardType.Gold));
        // The latest past season is the last one played, so it is January here, although March has
        // ended too.
        Assert.Equal("1/2027", MatchSeasons.GetMonthText(MatchSeasons.GetPastSeasonNumber(0)));
    }

    [Fact]
    public void Season_rewards_are_paid_after_a_lost_response_and_only_again_for_the_next_season_played()
    {
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        Assert.Null(RequestEndedSeason());
        bool isTaken = false;
        WinPoints(2400);
        int season = MatchSeasons.CurrentSeason;
        server.Clock.Move(TimeSpan.FromDays(5));
        // The game was closed between the claim and its response.
        SaveData.SetString("matchSeasonMark", $"5 {season} 2400");
        // Sends the claim without MatchSeasons, so the server records it but the game grants
        // nothing. The number 5 is the same as in the saved mark.
        MatchRequests.ClaimSeason(5, reply => isTaken = reply!.IsClaimed);
        TestServer.RunUntil(() => isTaken);
        // The server has accepted the claim, yet the season is still offered, because its rewards
        // have not reached the player.
        Assert.Equal((season, 2400), RequestEndedSeason());
        // The player claims a second time before the first response arrives.
        int gold = Rewards.GetOwnedAmount(RewardType.Gold),
            paid = 0;
        // Both claims are sent before the game runs again. A reply with rewards adds 1 and an
        // empty one adds 10, so 11 means exactly one of each; two payments would give 2.
        for (int press = 0; press < 2; press++)
            MatchSeasons.Claim(
                season,
                new MatchSeasonAwards(season, 2400),
                (rewards, _) => paid += rewards!.Ids.Count > 0 ? 1 : 10
            );
        TestServer.RunUntil(() => paid == 11);
        Assert.True(Rewards.GetOwnedAmount(RewardType.Gold) >= gold + 6000);

        // Now it is 6 March. Nothing was played in February, so its end brings no rewards.
        server.Clock.Move(TimeSpan.FromDays(30));
        Assert.Null(RequestEndedSeason());
        Assert.Equal((season + 2, false), (MatchSeasons.CurrentSeason, MatchLevelRewards.IsSeasonalClaimed(1)));
        gold = Rewards.GetOwnedAmount(RewardType.Gold);
        // Goes back to 4 February and forward to 6 March again. Passing the same end of a month
        // twice must not bring up a season or change the gold.
        foreach (int days in (int[])[-30, 30])
        {
            server.Clock.Move(TimeSpan.FromDays(days));
            Assert.Null(RequestEndedSeason());
        }
        Assert.Equal((season + 2, gold), (MatchSeasons.CurrentSeason, Rewards.GetOwnedAmount(RewardType.Gold)));

        // The next season in which he plays pays again.
        WinPoints(900);
        // Leads to 6 April, after the end of March, in which the 900 points were won.
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((season + 2, 900), RequestEndedSeason());
    }

    [Fact]
    public void Points_won_after_a_lost_response_are_kept_when_the_season_is_claimed_again()
    {
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        Assert.Null(RequestEndedSeason());
        Report(2400);
        int season = MatchSeasons.CurrentSeason;
        server.Clock.Move(TimeSpan.FromDays(5));
        SaveData.SetString("matchSeasonMark", $"5 {season} 2400");
        bool isClaimed = false;
        MatchRequests.ClaimSeason(5, reply => isClaimed = reply!.IsClaimed);
        TestServer.RunUntil(() => isClaimed);
        // Gives the server a won match, to which the following report of 60 more points refers by
        // its ID.
        server.RunInTurn<Vantorix.Server.MatchResults>(static results =>
            results.StoreResult(CurrentPlayer.PlayerId, new() { MatchId = "match", Outcome = MatchOutcome.Won })
        );
        Report(2460, "match", 60);
        // The ended season keeps its 2400 points, although the server has heard of 2460 since.
        Assert.Equal((season, 2400), RequestEndedSeason());
        // Half of 2400 plus the 60 points won later. Halving 2460 would give 1230 and lose half of
        // the new points.
        Assert.Equal(1260, Claim(season, 2400));

        // Unlike WinPoints, this leaves the saved points alone and can name the match that changed
        // them.
        static void Report(int points, string match = "", int change = 0)
        {
            bool isReceived = false;
            MatchRequests.ReportPoints(points, received => isReceived = received, match, change);
            TestServer.RunUntil(() => isReceived);
        }
    }

    /// <summary>The player claims while an earlier request of the hub is still unanswered.</summary>
    [Fact]
    public void Late_response_from_before_the_claim_does_not_report_the_ended_season_again()
    {
        Assert.Null(RequestEndedSeason());
        WinPoints(2400);
        int season = MatchSeasons.CurrentSeason;
        int ends = 0;
        server.Clock.Move(TimeSpan.FromDays(5));
        using NetworkProxy line = new(server.Address);
        // Connects the game again, now through the proxy, which can hold back a response.
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Assert.Equal((season, 2400), RequestEndedSeason());
        line.HoldNext();
        MatchSeasons.RequestUpdate((_, _) => ends++);
        // The response is on its way before the claim is sent, so it still describes the season as
        // unclaimed.
        TestServer.RunUntil(() => line.IsHolding);
        Assert.Equal(1200, Claim(season, 2400));
        line.ReleaseResponse();
        TestServer.Run(0.1f);
        // The late response must neither call back nor set the game back to the ended season.
        Assert.Equal((0, season + 1), (ends, MatchSeasons.CurrentSeason));
    }

    /// <summary>
    /// The popup waits until the pointer is at rest. Meanwhile, this player has opened the season and claimed the
    /// rewards there.
    /// </summary>
    [Fact]
    public void Popup_for_the_end_of_a_season_does_not_return_after_its_rewards_were_claimed()
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        SessionRunner.EnsureInstance();
        MatchRecords.MarkPlayed();
        Assert.Null(RequestEndedSeason());
        WinPoints(2400);
        server.Clock.Move(TimeSpan.FromDays(5));
        Scenes.Load(MatchHub.Scene);
        TakeRewards();
        TestServer.RunUntil(static () => MatchSeasonResultPopup.HasInstance);
        MatchSeasonResultPopup.Instance.Hide();
        Scenes.Load(MatchHub.Scene);
        // The pointer moves in every step, so the popup stays due but cannot open. The loop also
        // goes on until no response is pending, so that the game has heard of the ended season.
        for (int step = 0; step < 60 || ServerLink.HasPendingResponses; step++)
        {
            hand.Move(new Vector2(step % 100, 0));
            TestServer.RunUntil(() => hand.IsIdle);
        }
        Assert.False(MatchSeasonResultPopup.HasInstance);
        MatchEntries.Season.OpenIfAllowed();
        Assert.True(MatchSeasonResultPopup.HasInstance);
        MatchSeasonResultPopup.Instance.ClickClaim();
        // The pointer rests while the rewards are taken, which is when a popup that is still
        // waiting would open.
        TakeRewards();
        Assert.False(MatchSeasonResultPopup.HasInstance);

        // The end of the next season is announced, too.
        WinPoints(900);
        server.Clock.Move(TimeSpan.FromDays(31));
        Scenes.Load(MatchHub.Scene);
        TestServer.RunUntil(static () => MatchSeasonResultPopup.HasInstance);

        // Several rewards may follow one another in the popup, so it goes back until the popup has
        // closed.
        static void TakeRewards()
        {
            TestServer.Run(2);
            Assert.True(RewardPopup.Instance.IsOpen);
            while (RewardPopup.Instance.IsOpen)
            {
                RewardPopup.Instance.GoBack();
                TestServer.Run(2);
            }
        }
    }

    [Fact]
    public void Leaderboards_of_past_days_are_deleted_even_if_nobody_has_played_since()
    {
        int day = (int)(server.Clock.UtcNow.Ticks / TimeSpan.TicksPerDay);
        // The loop moves the clock by nine days after each report, so the second one arrives on
        // day + 9 and the check happens on day + 18.
        int[] days = [day, day + 9];
        foreach (int today in days)
        {
            server.Ask<ReportMatchPointsResponse>(
                "pilot",
                new ReportMatchPointsRequest
                {
                    LocalDay = today,
                    Score = new() { Name = "Pilot", PointsToday = 50 },
                }
            );
            server.Clock.Move(TimeSpan.FromDays(9));
        }
        int[] rows = [];
        server.RunInTurn<Server.Store>(store =>
            rows = [.. days.Select(day => store.GetTopPlaces($"matchday{day}", 9).Count)]
        );
        // The board of the first day is gone and the later one still has its row, so a board is
        // not deleted as soon as its day is over.
        Assert.Equal([0, 1], rows);
    }

    [Fact]
    public void New_player_cannot_enter_the_match_leaderboard_with_more_points_than_its_leader()
    {
        server.Ask<ReportMatchPointsResponse>(
            "nobody",
            new ReportMatchPointsRequest
            {
                Score = new() { Name = "Nobody", Points = 99_999 },
            }
        );
        ReadMatchLeaderboardResponse board = server.Ask<ReadMatchLeaderboardResponse>(
            "nobody",
            new ReadMatchLeaderboardRequest { IsForAllLeagues = true, RowCount = 3 }
        );
        // The player's own row is left out of the maximum; otherwise the claimed 99,999 points
        // would themselves be the limit, and the check could not fail.
        Assert.InRange(
            board.OwnScore!.Points,
            1,
            board.Rows.Where(static row => row.PlayerId != "nobody").Max(static row => row.Points)
        );
    }

    [Fact]
    public void Unclaimed_daily_match_rewards_are_paid_once_when_the_day_ends()
    {
        DailyMatchRewards.AddPoints(60);
        // 60 points reach two rewards. The first is claimed by hand, and the amounts are read
        // afterwards, so they already include it.
        Assert.NotNull(DailyMatchRewards.Claim(0));
        Assert.Null(DailyMatchRewards.Claim(0));
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        int gold = Rewards.GetOwnedAmount(RewardType.Gold);
        int day = DailyMatchRewards.Day;
        server.Clock.Move(TimeSpan.FromDays(2));
        TestServer.RunUntil(() => DailyMatchRewards.Day == day + 2);
        Assert.Equal(0, DailyMatchRewards.PointsToday);
        // Only the second reward was still open, and it pays one crystal. Paying the first one
        // again would show up as a difference here.
        Assert.Equal(
            (crystals + 1, gold),
            (Rewards.GetOwnedAmount(RewardType.Crystal), Rewards.GetOwnedAmount(RewardType.Gold))
        );
        Assert.Equal(0, DailyMatchRewards.ClaimableCount);
        // The ticket needs a match on the current day, and no points have been won since the day
        // changed.
        Assert.Null(DailyMatchRewards.ClaimFirstMatchTicket());

        DailyMatchRewards.AddPoints(60);
        Assert.Equal(2, DailyMatchRewards.ClaimableCount);
        Assert.NotNull(DailyMatchRewards.ClaimFirstMatchTicket());
        Assert.Null(DailyMatchRewards.ClaimFirstMatchTicket());
    }
}
