using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What a server's date may do: stand still with a machine that sleeps, or run ahead for a while.</summary>
public sealed class ServerClockTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_machine_that_has_slept_goes_on_with_its_date()
    {
        DateTime evening = new(2031, 3, 3, 21, 0, 0, DateTimeKind.Utc), date = evening;
        ServerClock clock = new(TimeSpan.Zero, 1) { Machine = () => date };
        clock.Move(evening.AddDays(2) - clock.UtcNow, pace: 1);
        date = evening.AddHours(9);
        Assert.Equal(evening.AddDays(2).AddHours(9), clock.UtcNow);
    }

    [Fact]
    public void A_game_that_leaves_as_the_clock_is_set_keeps_nobody_from_hearing_of_it()
    {
        bool isHeard = false;
        server.Clock.Moved += static () =>
        {
            ServerLink.Close();
            Thread.Sleep(300);
        };
        TestProfile.Fresh();
        server.Connect();
        server.Clock.Moved += () => isHeard = true;
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.True(isHeard);
    }

    [Fact]
    public void What_began_while_the_clock_ran_ahead_never_has()
    {
        TimeSpan ahead = TimeSpan.FromDays(400);
        PvPUserScore told = new() { nickname = "Anna", pvpPoint = 500 };
        ReadPvPUserScoreResponse Season() => server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest());
        void Tell() => server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { score = told, season = Season().seasonId });
        ReadClanPvPInfoResponse Front() => server.AskClan<ReadClanPvPInfoResponse>("anna", new ReadClanPvPInfoRequest());
        ClanBossInfo Boss() => server.AskClan<ReadClanBossConfigResponse>("anna", new ReadClanBossConfigRequest()).boss;

        server.Clock.Move(ahead);
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Swallows" } });
        server.AskClan<ClanBaseResponse>("anna", new SendClanPvPRequest { opClanId = Front().free[0].clanId });
        TestServer.Until(() => Front().match != null);
        string battle = Front().match!.matchId, boss = Boss().bossId;
        Tell();

        server.Clock.Move(-ahead);
        TestServer.Until(() => Front().match == null);
        Assert.Equal(ClanStt.OK, (ClanStt)server.AskClan<ClanBaseResponse>("anna", new SendClanPvPRequest { opClanId = Front().free[0].clanId }).status);
        TestServer.Until(() => Front().match is { } next && next.matchId != battle);
        Assert.NotEqual(boss, Boss().bossId);
        Assert.True(Boss().nextTime - server.Clock.UtcMilliseconds <= TimeSpan.FromDays(1).TotalMilliseconds);
        Tell();
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.True(Season().claimable);
    }

    /// <summary>A computer without a clock of its own starts with any date, and is set right minutes later.</summary>
    [Theory]
    [InlineData(-31)]
    [InlineData(-7)]
    [InlineData(7)]
    [InlineData(31)]
    [InlineData(400)]
    public void A_wrong_date_ends_no_season(int days)
    {
        ReadPvPUserScoreResponse Season() => server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest());
        void Tell(int points) => server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { score = new() { nickname = "Anna", pvpPoint = points }, season = Season().seasonId });
        JoinBossRushResponse Rush() => server.Ask<JoinBossRushResponse>("anna", new JoinBossRushRequest { n = "Anna", lv = 10 });
        (int, int, bool, int, int, bool) Standing() => (Season().seasonId, Season().mine!.pvpPoint, Season().claimable, Rush().ss, Rush().p, Rush().cl);

        server.Clock.Move(new DateTime(2027, 3, 17, 12, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        Tell(900);
        server.Ask<DamageBossRushResponse>("anna", new DamageBossRushRequest { ss = Rush().ss, lv = 10, pc = 60, fight = 1 });
        (int, int, bool, int, int, bool) before = Standing();
        server.Clock.Move(TimeSpan.FromDays(days));
        Tell(Season().mine!.pvpPoint);
        Rush();
        server.Clock.Move(TimeSpan.FromDays(-days));
        Tell(Season().mine!.pvpPoint);
        Assert.Equal(before, Standing());
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((450, true, 0, true), (Season().mine!.pvpPoint, Season().claimable, Rush().p, Rush().cl));
    }

    [Fact]
    public void A_season_that_ends_while_the_date_is_wrong_is_paid()
    {
        ReadPvPUserScoreResponse Season() => server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest());
        JoinBossRushResponse Rush() => server.Ask<JoinBossRushResponse>("anna", new JoinBossRushRequest { n = "Anna", lv = 10 });
        int season = Season().seasonId, week = Rush().ss;
        server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { score = new() { nickname = "Anna", pvpPoint = 900 }, season = season });
        server.Ask<DamageBossRushResponse>("anna", new DamageBossRushRequest { ss = week, lv = 10, pc = 60, fight = 1 });
        server.Clock.Move(TimeSpan.FromDays(-400));
        server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { score = new() { nickname = "Anna", pvpPoint = 900 }, season = Season().seasonId });
        Rush();
        server.Clock.Move(TimeSpan.FromDays(431));
        Assert.Equal((season, 900, week, true), (Season().endedSeason, Season().endedPoint, Rush().aw!.ss, Rush().cl));
    }

    [Theory]
    [InlineData(31)]
    [InlineData(400)]
    public void A_season_that_was_paid_while_the_date_was_wrong_is_not_paid_again(int days)
    {
        ReadPvPUserScoreResponse Season() => server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest());
        void Tell(int points) => server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { score = new() { nickname = "Anna", pvpPoint = points }, season = Season().seasonId });
        server.Clock.Move(new DateTime(2027, 3, 17, 12, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        Tell(900);
        server.Clock.Move(TimeSpan.FromDays(days));
        Assert.True(server.Ask<ClaimPVPSeasonResponse>("anna", new ClaimPVPSeasonRequest { mark = 1 }).success);
        server.Clock.Move(TimeSpan.FromDays(-days));
        Tell(440);
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((440, false), (Season().mine!.pvpPoint, Season().claimable));
        Tell(430);
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal((215, true), (Season().mine!.pvpPoint, Season().claimable));
    }

    /// <summary>Points also come while the player never looks at his clan.</summary>
    [Theory]
    [InlineData(31, true)]
    [InlineData(62, true)]
    [InlineData(400, false)]
    public void What_a_month_in_the_clan_has_brought_waits_for_who_comes_late(int days, bool flies)
    {
        int Gold() => server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest()).member.gold;
        void Earn() => server.AskClan<ClanBaseResponse>("anna", new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest, point = 500 });
        server.Clock.Move(new DateTime(2027, 1, 10, 12, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Swallows" } });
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

        // A date that ran ahead meanwhile takes nothing away.
        Earn();
        server.Clock.Move(TimeSpan.FromDays(31));
        Earn();
        server.Clock.Move(TimeSpan.FromDays(-31));
        Assert.Equal(gold + 10, Gold());
        Assert.Equal(gold + 10, Gold());
    }

    [Fact]
    public void A_battle_between_clans_goes_on_when_the_date_is_set_right()
    {
        ReadClanPvPInfoResponse Front() => server.AskClan<ReadClanPvPInfoResponse>("anna", new ReadClanPvPInfoRequest());
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Swallows" } });
        server.AskClan<ClanBaseResponse>("anna", new SendClanPvPRequest { opClanId = Front().free[0].clanId });
        TestServer.Until(() => Front().match != null);
        string battle = Front().match!.matchId;
        server.Clock.Move(TimeSpan.FromMinutes(-10));
        Thread.Sleep(1500);
        Assert.Equal(battle, Front().match?.matchId);
    }

    [Theory]
    [InlineData("--port", "70000")]
    [InlineData("--port", "-1")]
    [InlineData("--hurry", "NaN")]
    [InlineData("--hurry", "0")]
    [InlineData("--hurry", "-5")]
    public void An_option_that_cannot_be_is_named(string option, string value) =>
        Assert.Contains(value, Assert.Throws<FormatException>(() => ServerOptions.Parse([option, value])).Message);

    [Fact]
    public void A_boss_that_fell_while_the_clock_ran_ahead_stands_again()
    {
        WorldBossConfig Boss() => server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss;
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(Boss().nextTime) - server.Clock.UtcNow);
        TimeSpan ahead = TimeSpan.FromDays(3);
        server.Clock.Move(ahead);
        Assert.Equal(0, Boss().currHp);
        server.Clock.Move(-ahead);
        Assert.True(Boss().currHp > 0);
    }
}
