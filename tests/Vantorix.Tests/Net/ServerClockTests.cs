using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests servers whose date was wrong for a while, or whose machine was asleep.</summary>
public sealed class ServerClockTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Server_clock_includes_the_time_for_which_its_machine_was_asleep()
    {
        DateTime evening = new(2031, 3, 3, 21, 0, 0, DateTimeKind.Utc);
        DateTime date = evening;
        ServerClock clock = new(TimeSpan.Zero, 1) { MachineTime = () => date };
        clock.Move(evening.AddDays(2) - clock.UtcNow, speed: 1);
        date = evening.AddHours(9);
        Assert.Equal(evening.AddDays(2).AddHours(9), clock.UtcNow);
    }

    [Fact]
    public void Client_that_disconnects_during_a_clock_change_does_not_keep_others_from_being_notified()
    {
        bool isHeard = false;
        server.Clock.Moved += static () =>
        {
            ServerLink.Close();
            Thread.Sleep(300);
        };
        server.Connect();
        server.Clock.Moved += () => isHeard = true;
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.True(isHeard);
    }

    [Fact]
    public void Battles_and_seasons_begun_while_the_clock_ran_ahead_do_not_count_after_its_correction()
    {
        TimeSpan ahead = TimeSpan.FromDays(400);
        MatchPointsScore told = new() { Name = "Anna", Points = 500 };
        ReadSeasonStateResponse Season() => server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());
        void Tell() =>
            server.Ask<ReportMatchPointsResponse>(
                "anna",
                new ReportMatchPointsRequest { Score = told, Season = Season().RunningSeason }
            );
        ReadClanBattleResponse Front() => server.AskClan("anna", new ReadClanBattleRequest());
        ClanBossInfo Boss() => server.AskClan("anna", new ReadClanBossRequest()).Boss;

        server.Clock.Move(ahead);
        server.CreateClan("anna", "Swallows");
        server.AskClan("anna", new SendClanChallengeRequest { OpponentClanId = Front().ChallengeableClans[0].Id });
        TestServer.WaitUntil(() => Front().CurrentBattle != null);
        string battle = Front().CurrentBattle!.Id;
        string boss = Boss().BossId;
        Tell();

        server.Clock.Move(-ahead);
        TestServer.WaitUntil(() => Front().CurrentBattle == null);
        Assert.Equal(
            ClanStatusCode.Ok,
            (ClanStatusCode)
                server
                    .AskClan("anna", new SendClanChallengeRequest { OpponentClanId = Front().ChallengeableClans[0].Id })
                    .Status
        );
        TestServer.WaitUntil(() => Front().CurrentBattle is { } next && next.Id != battle);
        Assert.NotEqual(boss, Boss().BossId);
        Assert.True(Boss().NextBossTime - server.Clock.UtcMilliseconds <= TimeSpan.FromDays(1).TotalMilliseconds);
        Tell();
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.True(Season().HasUnclaimedSeason);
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
        ReadSeasonStateResponse Season() => server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());
        void Tell(int points) =>
            server.Ask<ReportMatchPointsResponse>(
                "anna",
                new ReportMatchPointsRequest
                {
                    Score = new() { Name = "Anna", Points = points },
                    Season = Season().RunningSeason,
                }
            );
        JoinBossRushResponse Rush() =>
            server.Ask<JoinBossRushResponse>("anna", new JoinBossRushRequest { Name = "Anna", SuggestedLevel = 10 });
        (int, int, bool, int, int, bool) Standing() =>
            (
                Season().RunningSeason,
                Season().OwnScore!.Points,
                Season().HasUnclaimedSeason,
                Rush().Season,
                Rush().Points,
                Rush().HasUnclaimedAward
            );

        server.SkipTo(new(2027, 3, 17, 12, 0, 0));
        Tell(900);
        server.Ask<ReportBossRushFightResponse>(
            "anna",
            new ReportBossRushFightRequest
            {
                Season = Rush().Season,
                Level = 10,
                DamagePercent = 60,
                FightNumber = 1,
            }
        );
        (int, int, bool, int, int, bool) before = Standing();
        server.Clock.Move(TimeSpan.FromDays(days));
        Tell(Season().OwnScore!.Points);
        Rush();
        server.Clock.Move(TimeSpan.FromDays(-days));
        Tell(Season().OwnScore!.Points);
        Assert.Equal(before, Standing());
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal(
            (450, true, 0, true),
            (Season().OwnScore!.Points, Season().HasUnclaimedSeason, Rush().Points, Rush().HasUnclaimedAward)
        );
    }

    [Fact]
    public void Season_that_ends_while_the_date_is_wrong_still_pays_its_rewards()
    {
        ReadSeasonStateResponse Season() => server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());
        JoinBossRushResponse Rush() =>
            server.Ask<JoinBossRushResponse>("anna", new JoinBossRushRequest { Name = "Anna", SuggestedLevel = 10 });
        int season = Season().RunningSeason;
        int week = Rush().Season;
        server.Ask<ReportMatchPointsResponse>(
            "anna",
            new ReportMatchPointsRequest
            {
                Score = new() { Name = "Anna", Points = 900 },
                Season = season,
            }
        );
        server.Ask<ReportBossRushFightResponse>(
            "anna",
            new ReportBossRushFightRequest
            {
                Season = week,
                Level = 10,
                DamagePercent = 60,
                FightNumber = 1,
            }
        );
        server.Clock.Move(TimeSpan.FromDays(-400));
        server.Ask<ReportMatchPointsResponse>(
            "anna",
            new ReportMatchPointsRequest
            {
                Score = new() { Name = "Anna", Points = 900 },
                Season = Season().RunningSeason,
            }
        );
        Rush();
        server.Clock.Move(TimeSpan.FromDays(431));
        Assert.Equal(
            (season, 900, week, true),
            (Season().EndedSeason, Season().EndedSeasonPoints, Rush().UnclaimedAward!.Season, Rush().HasUnclaimedAward)
        );
    }

    [Theory]
    [InlineData(31)]
    [InlineData(400)]
    public void Season_rewards_claimed_while_the_date_was_wrong_are_not_paid_again(int days)
    {
        ReadSeasonStateResponse Season() => server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());
        void Tell(int points) =>
            server.Ask<ReportMatchPointsResponse>(
                "anna",
                new ReportMatchPointsRequest
                {
                    Score = new() { Name = "Anna", Points = points },
                    Season = Season().RunningSeason,
                }
            );
        server.SkipTo(new(2027, 3, 17, 12, 0, 0));
        Tell(900);
        server.Clock.Move(TimeSpan.FromDays(days));
        Assert.True(server.Ask<ClaimSeasonResponse>("anna", new ClaimSeasonRequest { ClaimId = 1 }).IsClaimed);
        server.Clock.Move(TimeSpan.FromDays(-days));
        Tell(440);
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((440, false), (Season().OwnScore!.Points, Season().HasUnclaimedSeason));
        Tell(430);
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((215, true), (Season().OwnScore!.Points, Season().HasUnclaimedSeason));
    }

    /// <summary>Members also earn clan points without ever opening the clan screen.</summary>
    [Theory]
    [InlineData(31, true)]
    [InlineData(62, true)]
    [InlineData(400, false)]
    public void Monthly_clan_rewards_are_kept_for_members_who_return_late(int days, bool flies)
    {
        int Gold() => server.AskClan("anna", new ReadClanInfoRequest()).Member.ClanGold;
        void Earn() =>
            server.AskClan("anna", new ReportClanPointsRequest { Source = ClanPointSource.WeeklyHunt, Points = 500 });
        server.SkipTo(new(2027, 1, 10, 12, 0, 0));
        server.CreateClan("anna", "Swallows");
        Earn();
        Assert.Equal(0, Gold());
        for (int day = 31; day <= days; day += 31)
        {
            server.Clock.Move(TimeSpan.FromDays(31));
            if (flies)
                Earn();
        }
        Assert.Equal(flies ? 5 * days / 31 : 5, Gold());
        Assert.Equal(flies ? 5 * days / 31 : 5, Gold());
        server.Clock.Move(TimeSpan.FromDays(31));
        int gold = flies ? 5 * days / 31 + 5 : 5;
        Assert.Equal(gold, Gold());

        // A date that was ahead for a while must not cost any rewards.
        Earn();
        server.Clock.Move(TimeSpan.FromDays(31));
        Earn();
        server.Clock.Move(TimeSpan.FromDays(-31));
        Assert.Equal(gold + 10, Gold());
        Assert.Equal(gold + 10, Gold());
    }

    [Fact]
    public void Clan_battle_continues_when_the_date_is_corrected_by_some_minutes()
    {
        ReadClanBattleResponse Front() => server.AskClan("anna", new ReadClanBattleRequest());
        server.CreateClan("anna", "Swallows");
        server.AskClan("anna", new SendClanChallengeRequest { OpponentClanId = Front().ChallengeableClans[0].Id });
        TestServer.WaitUntil(() => Front().CurrentBattle != null);
        string battle = Front().CurrentBattle!.Id;
        server.Clock.Move(TimeSpan.FromMinutes(-10));
        Thread.Sleep(1500);
        Assert.Equal(battle, Front().CurrentBattle?.Id);
    }

    [Theory]
    [InlineData("--port", "70000")]
    [InlineData("--port", "-1")]
    [InlineData("--hurry", "NaN")]
    [InlineData("--hurry", "0")]
    [InlineData("--hurry", "-5")]
    public void Invalid_command_line_option_is_reported_with_its_value(string option, string value) =>
        Assert.Contains(value, Assert.Throws<FormatException>(() => ServerOptions.Parse([option, value])).Message);

    [Fact]
    public void World_boss_defeated_while_the_clock_ran_ahead_is_alive_again_after_the_correction()
    {
        WorldBoss Boss() => server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss;
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(Boss().NextBossTime));
        TimeSpan ahead = TimeSpan.FromDays(3);
        server.Clock.Move(ahead);
        Assert.Equal(0, Boss().CurrentHealth);
        server.Clock.Move(-ahead);
        Assert.True(Boss().CurrentHealth > 0);
    }
}
