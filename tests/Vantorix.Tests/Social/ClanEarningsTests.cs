namespace Vantorix.Tests;

public sealed class ClanEarningsTests : IDisposable
{
    readonly TestServer server = new();

    public ClanEarningsTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
    }

    public void Dispose() => server.Dispose();

    static string Self => SyncUtils.GetDeviceId();

    int Points => server.Find<Vantorix.Server.ClanMate>(Self)!.member.point;

    static void Ask(ClanRequest<ClanBaseResponse> request)
    {
        bool isDone = false;
        GameRequests.AskClan(request, _ => isDone = true, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => isDone);
    }

    void Found(string name)
    {
        server.Connect();
        Ask(new CreateClanRequest { clan = new() { name = name } });
        OwnClan.Sign(name, 0);
    }

    static void Tell()
    {
        ClanEarnings.Tell();
        TestServer.RunUntil(static () => MGEncryptedData.GetString("ClanPointsOwed") + MGEncryptedData.GetString("ClanVipOwed") == "");
    }

    [Fact]
    public void What_was_earned_while_the_server_was_away_comes_once_it_is_back_without_a_look_at_the_clan()
    {
        Found("Comets");
        server.Stop();
        for (int quest = 0; quest < 5; quest++)
            GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 50);
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.WeeklyQuest2, 500);
        GameRequests.Instance.VipBenefitClan(9);
        Assert.Equal(750, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.HelpClan));
        MGEncryptedData.WriteBeforeQuit();
        TestProfile.Restart();
        GameStart.Register();
        server.Resume();
        server.Connect();
        Scenes.Load("Home");
        TestServer.RunUntil(() => Points == 840);
        Tell();
        Assert.Equal((840, 750), (Points, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.HelpClan)));
    }

    [Fact]
    public void Points_whose_answer_got_lost_count_once_and_later_ones_beside_them()
    {
        Found("Comets");
        ContributeClanPointRequest heard = new() { supply = ClanPointSupply.DailyQuest, point = 50, report = "1", clan = "Comets" };
        Ask(heard);
        server.Restart();
        server.Connect();
        MGEncryptedData.SetString("ClanPointsOwed", Convert.ToBase64String(Messages.Pack(heard)));
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 50);
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 50);
        Tell();
        Assert.Equal(150, Points);
    }

    [Fact]
    public void All_that_a_long_absence_has_left_counts_once_though_another_device_took_over_the_save_and_tells_it_again()
    {
        Found("Comets");
        string left = string.Join(' ', Enumerable.Range(1, 60).Select(static number =>
            Convert.ToBase64String(Messages.Pack(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5, report = $"{number}", clan = "Comets" }))));
        for (int device = 0; device < 2; device++)
        {
            MGEncryptedData.SetString("ClanPointsOwed", left);
            Tell();
            Assert.Equal(300, Points);
        }
    }

    [Fact]
    public void Who_was_let_in_while_he_was_away_helps_his_clan_before_he_hears_of_it()
    {
        Found("Comets");
        OwnClan.Sign("", 0);
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 50);
        GameRequests.Instance.VipBenefitClan(9);
        TestServer.RunUntil(() => Points == 140 && NewQuestManager.instance.Daily.GetProgress(NewQuestManager.HelpClan) == 50);
    }

    /// <summary>A new day claims what waited on the boards, all at once.</summary>
    [Fact]
    public void However_many_points_come_at_once_after_a_long_absence_the_server_still_has_an_ear_for_the_player()
    {
        using TestServer strict = new(limits: new());
        strict.Connect();
        Ask(new CreateClanRequest { clan = new() { name = "Comets" } });
        OwnClan.Sign("Comets", 0);
        MGEncryptedData.SetString("ClanPointsOwed", string.Join(' ', Enumerable.Range(1, 25).Select(static number =>
            Convert.ToBase64String(Messages.Pack(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5, report = $"{number}", clan = "Comets" })))));
        for (int quest = 0; quest < 12; quest++)
            GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 10);
        TestServer.RunUntil(static () => MGEncryptedData.GetString("ClanPointsOwed") == "");
        Ask(new AttendClanRequest());
        Assert.Equal(345, strict.Find<Vantorix.Server.ClanMate>(Self)!.member.point);
    }

    [Theory]
    [InlineData(""), InlineData("Meteors")]
    public void Who_has_left_his_clan_meanwhile_brings_them_nowhere(string next)
    {
        Found("Comets");
        Ask(new LeaveClanRequest());
        if (next != "")
            Found(next);
        OwnClan.Sign("Comets", 0);
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.DailyQuest, 50);
        GameRequests.Instance.VipBenefitClan(9);
        Tell();
        Assert.Equal(0, Points);
    }

    /// <summary>Each week has its measure, each day its honour, and a pass holds for the days that it was paid for, also when the server hears of them later.</summary>
    [Fact]
    public void Late_points_count_by_the_day_on_which_they_were_earned()
    {
        int Try(ClanRequest<ClanBaseResponse> request) => server.AskClan<ClanBaseResponse>("anna", request).status;
        int Count() => server.Find<Vantorix.Server.ClanMate>("anna")!.member.point;
        int Today() => (int)(server.Clock.UtcNow - DateTime.UnixEpoch).TotalDays;
        Try(new CreateClanRequest { clan = new() { name = "Comets" } });
        // Before he came he has earned nothing here.
        foreach (int day in (int[])[Today() - 14, Today() - 7, Today()])
        {
            Try(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5000, day = day });
            Try(new VipDailyBenefitRequest { vip = 10, day = day });
        }
        Assert.Equal(700, Count());
        server.Clock.Move(TimeSpan.FromDays(35 - Today() % 7 + 1));
        foreach (int day in (int[])[Today() - 21, Today() - 30, int.MinValue])
            Try(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5000, day = day });
        Assert.Equal(1900, Count());
        Try(new RegisterClanSubRequest { purchase = "1" });
        server.Clock.Move(TimeSpan.FromDays(8));
        int today = Today();
        for (int i = 0; i < 2; i++)
        {
            Try(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5000, day = today });
            Assert.Equal(2500, Count());
        }
        for (int i = 0; i < 2; i++)
        {
            Try(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5000, day = today - 3 });
            Assert.Equal(3700, Count());
        }
        foreach ((int day, int points) in ((int, int)[])[(today - 6, 200), (today - 1, 400), (today - 1, 400), (today, 500), (0, 500), (today + 5, 500), (today - 1, 500)])
        {
            Try(new VipDailyBenefitRequest { vip = 10, day = day });
            Assert.Equal(3700 + points, Count());
        }
        server.Clock.Move(TimeSpan.FromDays(7));
        Try(new VipDailyBenefitRequest { vip = 10 });
        for (int late = 0; late < 2; late++)
            Try(new ContributeClanPointRequest { supply = ClanPointSupply.DailyQuest, point = 5000, day = today + 7 * late });
        Assert.Equal(4900, Count());
    }
}
