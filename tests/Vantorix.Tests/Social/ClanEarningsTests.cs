namespace Vantorix.Tests;

public sealed class ClanEarningsTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static string Self => ServerIdentity.GetDeviceId();

    int Points => server.Find<Vantorix.Server.ClanPlayer>(Self)!.Member.ClanPoints;

    void CreateClan(string name)
    {
        server.Connect();
        server.CreateClan(name: name);
        OwnClan.Store(name, 0);
    }

    static void SendEarnings()
    {
        ClanEarnings.SendReports();
        TestServer.RunUntil(static () =>
            SaveData.GetString("ClanPointsOwed") + SaveData.GetString("ClanVipOwed") == ""
        );
    }

    [Fact]
    public void Clan_points_earned_offline_are_sent_after_the_reconnect_without_opening_the_clan_screen()
    {
        CreateClan("Comets");
        server.Stop();
        for (int quest = 0; quest < 5; quest++)
            ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        ClanPoints.Earn(ClanPointSource.WeeklyQuest, 500);
        ClanPoints.GiveVipBonus(9);
        Assert.Equal(750, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.HelpClan));
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        server.Resume();
        server.Connect();
        Scenes.Load("Home");
        TestServer.RunUntil(() => Points == 840);
        SendEarnings();
        Assert.Equal((840, 750), (Points, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.HelpClan)));
    }

    [Fact]
    public void Clan_points_whose_response_was_lost_count_once_and_do_not_block_later_ones()
    {
        CreateClan("Comets");
        ReportClanPointsRequest heard = new()
        {
            Source = ClanPointSource.DailyQuest,
            Points = 50,
            ReportId = "1",
            ClanName = "Comets",
        };
        TestServer.SendAndWait(heard);
        server.Restart();
        server.Connect();
        SaveData.SetString("ClanPointsOwed", Convert.ToBase64String(MessageFormat.Pack(heard)));
        ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        SendEarnings();
        Assert.Equal(150, Points);
    }

    [Fact]
    public void Clan_points_reported_again_by_another_device_count_once()
    {
        CreateClan("Comets");
        string left = string.Join(
            ' ',
            Enumerable
                .Range(1, 60)
                .Select(static number =>
                    Convert.ToBase64String(
                        MessageFormat.Pack(
                            new ReportClanPointsRequest
                            {
                                Source = ClanPointSource.DailyQuest,
                                Points = 5,
                                ReportId = $"{number}",
                                ClanName = "Comets",
                            }
                        )
                    )
                )
        );
        for (int device = 0; device < 2; device++)
        {
            SaveData.SetString("ClanPointsOwed", left);
            SendEarnings();
            Assert.Equal(300, Points);
        }
    }

    [Fact]
    public void Clan_points_count_even_if_the_game_does_not_know_yet_that_the_player_was_accepted()
    {
        CreateClan("Comets");
        OwnClan.Store("", 0);
        ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        ClanPoints.GiveVipBonus(9);
        TestServer.RunUntil(() =>
            Points == 140 && QuestManager.Instance.Daily.GetProgress((int)DailyQuest.HelpClan) == 50
        );
    }

    /// <summary>When a new day begins, all unclaimed quest rewards are claimed at once.</summary>
    [Fact]
    public void Many_clan_points_at_once_do_not_exhaust_the_request_limit_of_the_server()
    {
        using TestServer strict = new(limits: new());
        strict.Connect();
        strict.CreateClan();
        OwnClan.Store("Comets", 0);
        SaveData.SetString(
            "ClanPointsOwed",
            string.Join(
                ' ',
                Enumerable
                    .Range(1, 25)
                    .Select(static number =>
                        Convert.ToBase64String(
                            MessageFormat.Pack(
                                new ReportClanPointsRequest
                                {
                                    Source = ClanPointSource.DailyQuest,
                                    Points = 5,
                                    ReportId = $"{number}",
                                    ClanName = "Comets",
                                }
                            )
                        )
                    )
            )
        );
        for (int quest = 0; quest < 12; quest++)
            ClanPoints.Earn(ClanPointSource.DailyQuest, 10);
        TestServer.RunUntil(static () => SaveData.GetString("ClanPointsOwed") == "");
        TestServer.SendAndWait(new ClanCheckInRequest());
        Assert.Equal(345, strict.Find<Vantorix.Server.ClanPlayer>(Self)!.Member.ClanPoints);
    }

    [Theory]
    [InlineData(""), InlineData("Meteors")]
    public void Points_for_a_clan_that_the_player_has_left_count_nowhere(string next)
    {
        CreateClan("Comets");
        TestServer.SendAndWait(new LeaveClanRequest());
        if (next != "")
            CreateClan(next);
        OwnClan.Store("Comets", 0);
        ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        ClanPoints.GiveVipBonus(9);
        SendEarnings();
        Assert.Equal(0, Points);
    }

    /// <summary>
    /// Weekly limits, daily VIP points and the clan pass depend on the day on which the points were earned, even if the
    /// server learns of them later.
    /// </summary>
    [Fact]
    public void Late_points_count_by_the_day_on_which_they_were_earned()
    {
        int Try(ClanRequest<ClanBaseResponse> request) => server.AskClan("anna", request).Status;
        int Count() => server.Find<Vantorix.Server.ClanPlayer>("anna")!.Member.ClanPoints;
        int Today() => (int)(server.Clock.UtcNow - DateTime.UnixEpoch).TotalDays;
        server.CreateClan("anna");
        // Days before the player joined count as the day on which he joined, so they share one weekly limit.
        foreach (int day in (int[])[Today() - 14, Today() - 7, Today()])
        {
            Try(
                new ReportClanPointsRequest
                {
                    Source = ClanPointSource.DailyQuest,
                    Points = 5000,
                    Day = day,
                }
            );
            Try(new ClaimVipClanPointsRequest { VipLevel = 10, Day = day });
        }
        Assert.Equal(700, Count());
        server.Clock.Move(TimeSpan.FromDays(35 - Today() % 7 + 1));
        foreach (int day in (int[])[Today() - 21, Today() - 30, int.MinValue])
            Try(
                new ReportClanPointsRequest
                {
                    Source = ClanPointSource.DailyQuest,
                    Points = 5000,
                    Day = day,
                }
            );
        Assert.Equal(1900, Count());
        Try(new StartClanPassRequest { PurchaseId = "1" });
        server.Clock.Move(TimeSpan.FromDays(8));
        int today = Today();
        for (int i = 0; i < 2; i++)
        {
            Try(
                new ReportClanPointsRequest
                {
                    Source = ClanPointSource.DailyQuest,
                    Points = 5000,
                    Day = today,
                }
            );
            Assert.Equal(2500, Count());
        }
        for (int i = 0; i < 2; i++)
        {
            Try(
                new ReportClanPointsRequest
                {
                    Source = ClanPointSource.DailyQuest,
                    Points = 5000,
                    Day = today - 3,
                }
            );
            Assert.Equal(3700, Count());
        }
        foreach (
            (int day, int points) in ((int, int)[])
                [
                    (today - 6, 200),
                    (today - 1, 400),
                    (today - 1, 400),
                    (today, 500),
                    (0, 500),
                    (today + 5, 500),
                    (today - 1, 500),
                ]
        )
        {
            Try(new ClaimVipClanPointsRequest { VipLevel = 10, Day = day });
            Assert.Equal(3700 + points, Count());
        }
        server.Clock.Move(TimeSpan.FromDays(7));
        Try(new ClaimVipClanPointsRequest { VipLevel = 10 });
        for (int late = 0; late < 2; late++)
            Try(
                new ReportClanPointsRequest
                {
                    Source = ClanPointSource.DailyQuest,
                    Points = 5000,
                    Day = today + 7 * late,
                }
            );
        Assert.Equal(4900, Count());
    }
}
