/*
 * Moves the server's clock forwards and backwards and checks that seasons, boss rushes, clan
 * battles and rewards survive it. Most tests send requests as the player "anna" directly to the
 * server, without the game's client. They note the state, move the clock, send requests at the
 * wrong date, move it back and compare. The requests in between matter, because they let the
 * server handle the player while its date is wrong.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests servers whose date was wrong for a while, or whose machine was asleep.</summary>
public sealed class ServerClockTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    ReadSeasonStateResponse ReadSeason() => server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());

    /// <summary>
    /// Reads the running season first, so that the report fits the season at the server's present
    /// date, even after the clock has moved.
    /// </summary>
    void ReportPoints(int points) =>
        server.Ask<ReportMatchPointsResponse>(
            "anna",
            new ReportMatchPointsRequest
            {
                Score = new() { Name = "Anna", Points = points },
                Season = ReadSeason().RunningSeason,
            }
        );

    /// <summary>
    /// Also serves to read the player's standing, so joining again must not change points or
    /// season.
    /// </summary>
    JoinBossRushResponse JoinBossRush() =>
        server.Ask<JoinBossRushResponse>("anna", new JoinBossRushRequest { Name = "Anna", SuggestedLevel = 10 });

    /// <summary>
    /// Joins first, because the report must name the current season. The fight number is fixed, so
    /// the tests call this once per season.
    /// </summary>
    void FightInBossRush() =>
        server.Ask<ReportBossRushFightResponse>(
            "anna",
            new ReportBossRushFightRequest
            {
                Season = JoinBossRush().Season,
                Level = 10,
                DamagePercent = 60,
                FightNumber = 1,
            }
        );

    ReadClanBattleResponse ReadClanBattle() => server.AskClan("anna", new ReadClanBattleRequest());

    int ReadClanGold() => server.AskClan("anna", new ReadClanInfoRequest()).Member.ClanGold;

    void EarnClanPoints() =>
        server.AskClan("anna", new ReportClanPointsRequest { Source = ClanPointSource.WeeklyHunt, Points = 500 });

    [Fact]
    public void Server_clock_includes_the_time_for_which_its_machine_was_asleep()
    {
        DateTime evening = new(2031, 3, 3, 21, 0, 0, DateTimeKind.Utc);
        // The clock reads this variable through MachineTime, so assigning it later acts like a
        // machine that wakes up with a new time.
        DateTime date = evening;
        ServerClock clock = new(TimeSpan.Zero, 1) { MachineTime = () => date };
        clock.Move(evening.AddDays(2) - clock.UtcNow, speed: 1);
        // Nine hours pass on the machine while hardly any time passes for the process. The
        // server's clock must go from 21:00 to exactly 06:00 the next morning.
        date = evening.AddHours(9);
        Assert.Equal(evening.AddDays(2).AddHours(9), clock.UtcNow);
    }

    [Fact]
    public void Client_that_disconnects_during_a_clock_change_does_not_keep_others_from_being_notified()
    {
        bool isHeard = false;
        // Handlers run in the order in which they were added. This one closes the connection in
        // the middle of the notification and gives the server 300 ms to notice.
        server.Clock.Moved += static () =>
        {
            ServerLink.Close();
            Thread.Sleep(300);
        };
        server.Connect();
        // Added last, so it is not reached if an earlier handler throws. Move must have called it
        // by the time it returns.
        server.Clock.Moved += () => isHeard = true;
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.True(isHeard);
    }

    [Fact]
    public void Battles_and_seasons_begun_while_the_clock_ran_ahead_do_not_count_after_its_correction()
    {
        TimeSpan ahead = TimeSpan.FromDays(400);
        ClanBossInfo Boss() => server.AskClan("anna", new ReadClanBossRequest()).Boss;

        server.Clock.Move(ahead);
        server.CreateClan("anna", "Swallows");
        server.AskClan(
            "anna",
            new SendClanChallengeRequest { OpponentClanId = ReadClanBattle().ChallengeableClans[0].Id }
        );
        // The battle does not begin within the reply to the challenge, so the test has to wait for
        // it.
        TestServer.WaitUntil(() => ReadClanBattle().CurrentBattle != null);
        string battle = ReadClanBattle().CurrentBattle!.Id;
        string boss = Boss().BossId;
        ReportPoints(500);

        server.Clock.Move(-ahead);
        // The battle began 400 days in the future and must disappear, or the clan could not begin
        // another one.
        TestServer.WaitUntil(() => ReadClanBattle().CurrentBattle == null);
        Assert.Equal(
            ClanStatusCode.Ok,
            (ClanStatusCode)
                server
                    .AskClan(
                        "anna",
                        new SendClanChallengeRequest { OpponentClanId = ReadClanBattle().ChallengeableClans[0].Id }
                    )
                    .Status
        );
        TestServer.WaitUntil(() => ReadClanBattle().CurrentBattle is { } next && next.Id != battle);
        Assert.NotEqual(boss, Boss().BossId);
        // The next boss must be due within a day; a time kept from the wrong date would be more
        // than a year away.
        Assert.True(Boss().NextBossTime - server.Clock.UtcMilliseconds <= TimeSpan.FromDays(1).TotalMilliseconds);
        ReportPoints(500);
        // No month is longer than 31 days, so the season has surely ended.
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.True(ReadSeason().HasUnclaimedSeason);
    }

    /// <summary>
    /// A machine without a battery-backed clock starts with any date, and is corrected minutes later.
    /// </summary>
    [Theory]
    [InlineData(-31)]
    [InlineData(-7)]
    [InlineData(7)]
    [InlineData(31)]
    [InlineData(400)]
    public void Temporarily_wrong_date_does_not_end_a_season(int days)
    {
        (int, int, bool, int, int, bool) Standing() =>
            (
                ReadSeason().RunningSeason,
                ReadSeason().OwnScore!.Points,
                ReadSeason().HasUnclaimedSeason,
                JoinBossRush().Season,
                JoinBossRush().Points,
                JoinBossRush().HasUnclaimedAward
            );

        // In the middle of March, 7 days either way stay within the month, while 31 days lead to
        // 14 February or 17 April, and 400 days to April of the next year.
        server.SkipTo(new(2027, 3, 17, 12, 0, 0));
        ReportPoints(900);
        FightInBossRush();
        (int, int, bool, int, int, bool) before = Standing();
        server.Clock.Move(TimeSpan.FromDays(days));
        // Reports the points that the server shows at the wrong date, as a client would that has
        // accepted them. The same happens after the correction.
        ReportPoints(ReadSeason().OwnScore!.Points);
        JoinBossRush();
        server.Clock.Move(TimeSpan.FromDays(-days));
        ReportPoints(ReadSeason().OwnScore!.Points);
        Assert.Equal(before, Standing());
        // Now the season really ends: 900 points are halved to 450, and both the season and the
        // boss rush have a reward to claim.
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal(
            (450, true, 0, true),
            (
                ReadSeason().OwnScore!.Points,
                ReadSeason().HasUnclaimedSeason,
                JoinBossRush().Points,
                JoinBossRush().HasUnclaimedAward
            )
        );
    }

    [Fact]
    public void Season_that_ends_while_the_date_is_wrong_still_pays_its_rewards()
    {
        int season = ReadSeason().RunningSeason;
        int week = JoinBossRush().Season;
        ReportPoints(900);
        FightInBossRush();
        server.Clock.Move(TimeSpan.FromDays(-400));
        ReportPoints(900);
        JoinBossRush();
        // 400 days back and 431 forward make 31 days after the start, so the season noted at the
        // beginning has ended by now.
        server.Clock.Move(TimeSpan.FromDays(431));
        Assert.Equal(
            (season, 900, week, true),
            (
                ReadSeason().EndedSeason,
                ReadSeason().EndedSeasonPoints,
                JoinBossRush().UnclaimedAward!.Season,
                JoinBossRush().HasUnclaimedAward
            )
        );
    }

    [Theory]
    [InlineData(31)]
    [InlineData(400)]
    public void Season_rewards_claimed_while_the_date_was_wrong_are_not_paid_again(int days)
    {
        server.SkipTo(new(2027, 3, 17, 12, 0, 0));
        ReportPoints(900);
        server.Clock.Move(TimeSpan.FromDays(days));
        // At the wrong date the season seems to be over, so the server accepts the claim.
        Assert.True(server.Ask<ClaimSeasonResponse>("anna", new ClaimSeasonRequest { ClaimId = 1 }).IsClaimed);
        server.Clock.Move(TimeSpan.FromDays(-days));
        ReportPoints(440);
        server.Clock.Move(TimeSpan.FromDays(31));
        // The season that now ends was already claimed, so nothing is offered and the 440 points
        // are not halved.
        Assert.Equal((440, false), (ReadSeason().OwnScore!.Points, ReadSeason().HasUnclaimedSeason));
        ReportPoints(430);
        server.Clock.Move(TimeSpan.FromDays(31));
        // The following season was not claimed early, so it pays as usual and 430 points become
        // 215.
        Assert.Equal((215, true), (ReadSeason().OwnScore!.Points, ReadSeason().HasUnclaimedSeason));
    }

    /// <summary>Members also earn clan points without ever opening the clan screen.</summary>
    [Theory]
    [InlineData(1, true, 5)]
    [InlineData(2, true, 10)]
    [InlineData(13, false, 5)]
    public void Monthly_clan_rewards_are_kept_for_members_who_return_late(int months, bool fliesEachMonth, int gold)
    {
        server.SkipTo(new(2027, 1, 10, 12, 0, 0));
        server.CreateClan("anna");
        EarnClanPoints();
        // Steps of 31 days from 10 January lead into a new month each time, up to 17 February of
        // the next year for 13 steps.
        for (int month = 0; month < months; month++)
        {
            server.Clock.Move(TimeSpan.FromDays(31));
            if (fliesEachMonth)
                EarnClanPoints();
        }
        // A month with points pays 5 gold once it is over. Two months with points give 10, and 13
        // months in which only the first had points give 5. The second reading shows that asking
        // again does not pay again.
        Assert.Equal((gold, gold), (ReadClanGold(), ReadClanGold()));
    }

    [Fact]
    public void Date_that_was_ahead_for_a_while_costs_no_monthly_clan_rewards()
    {
        server.SkipTo(new(2027, 1, 10, 12, 0, 0));
        server.CreateClan("anna");
        EarnClanPoints();
        server.Clock.Move(TimeSpan.FromDays(31));
        EarnClanPoints();
        server.Clock.Move(TimeSpan.FromDays(-31));
        // 5 gold for each of the two months with points, although the date is back in January.
        Assert.Equal((10, 10), (ReadClanGold(), ReadClanGold()));
    }

    [Fact]
    public void Clan_battle_continues_when_the_date_is_corrected_by_some_minutes()
    {
        server.CreateClan("anna", "Swallows");
        server.AskClan(
            "anna",
            new SendClanChallengeRequest { OpponentClanId = ReadClanBattle().ChallengeableClans[0].Id }
        );
        TestServer.WaitUntil(() => ReadClanBattle().CurrentBattle != null);
        string battle = ReadClanBattle().CurrentBattle!.Id;
        server.Clock.Move(TimeSpan.FromMinutes(-10));
        // Nothing is expected to happen, so there is no event to wait for; the pause gives the
        // server time in which it could wrongly end the battle.
        Thread.Sleep(1500);
        Assert.Equal(battle, ReadClanBattle().CurrentBattle?.Id);
    }

    [Fact]
    public void World_boss_defeated_while_the_clock_ran_ahead_is_alive_again_after_the_correction()
    {
        WorldBoss Boss() => server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss;
        // Starts at the arrival of a new boss, so that the correction below leads back to a time
        // when it has only just come.
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(Boss().NextBossTime));
        TimeSpan ahead = TimeSpan.FromDays(3);
        server.Clock.Move(ahead);
        // After three days the boss has no health left, without any fight by this player.
        Assert.Equal(0, Boss().CurrentHealth);
        server.Clock.Move(-ahead);
        Assert.True(Boss().CurrentHealth > 0);
    }
}
