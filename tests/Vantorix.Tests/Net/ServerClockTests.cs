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
