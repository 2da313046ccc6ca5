/*
 * Checks that clan points reach the server once, whatever happens to the connection, the clan or
 * the calendar. One group of tests goes through the game: ClanPoints earns, unsent reports wait in
 * the saved lists "ClanPointsOwed" and "ClanVipOwed", and ClanEarnings sends them. The other group
 * asks the server directly as the player "anna", with the clock moved, to test weekly limits and
 * daily claims. Both compare the points in the server's member record.
 */
namespace Vantorix.Tests;

public sealed class ClanEarningsTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static string Self => ServerIdentity.GetDeviceId();

    /// <summary>
    /// Reads the server's record, not the game's own view. The record must exist, so a test has to
    /// connect before it uses this.
    /// </summary>
    int Points => server.Find<Vantorix.Server.ClanPlayer>(Self)!.Member.ClanPoints;

    /// <summary>
    /// Also stores the name in the game at once, so that points can be earned for the clan without
    /// waiting for news from the server.
    /// </summary>
    void CreateClan(string name)
    {
        server.Connect();
        server.CreateClan(name: name);
        OwnClan.Store(name, 0);
    }

    /// <summary>
    /// The joined text is empty only if both lists are, so nothing is left to send when this
    /// returns and the points can be compared.
    /// </summary>
    static void SendEarnings()
    {
        ClanEarnings.SendReports();
        TestServer.RunUntil(static () =>
            SaveData.GetString("ClanPointsOwed") + SaveData.GetString("ClanVipOwed") == ""
        );
    }

    /// <summary>Reports that an earlier run of the game could not send.</summary>
    static string CreateUnsentReports(int count) =>
        string.Join(
            ' ',
            Enumerable
                .Range(1, count)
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

    [Fact]
    public void Clan_points_earned_offline_are_sent_after_the_reconnect_without_opening_the_clan_screen()
    {
        CreateClan("Comets");
        // The server stops before anything is earned, so the reports have to survive in the save,
        // through the restart, until the reconnect.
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
        // Five daily quests bring 250 points, the weekly one 500 and the VIP bonus 90, together
        // 840. The quest progress stays at 750 because the bonus does not count towards it.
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
        // The server has to recognise the report ID even after its own restart.
        server.Restart();
        server.Connect();
        // The game still owes the report that the server has already counted. Expected are 50 + 2
        // * 50 = 150 points; counting it twice would give 200, and a blocked list would stay at
        // 50.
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
        for (int device = 0; device < 2; device++)
        {
            // Both rounds store the same 60 reports, with IDs from 1 to 60. They are worth 60 * 5
            // = 300 points, and the second round must add nothing.
            SaveData.SetString("ClanPointsOwed", CreateUnsentReports(60));
            SendEarnings();
            Assert.Equal(300, Points);
        }
    }

    [Fact]
    public void Clan_points_count_even_if_the_game_does_not_know_yet_that_the_player_was_accepted()
    {
        CreateClan("Comets");
        // Clears the name in the game only; on the server the player is still a member. The points
        // must arrive without a call to SendReports: 50 + 90 = 140, of which the quest counts 50.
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
        // These bring 25 * 5 = 125 points and the quests below 12 * 10 = 120. The check-in adds
        // the remaining 100 of the expected 345.
        SaveData.SetString("ClanPointsOwed", CreateUnsentReports(25));
        for (int quest = 0; quest < 12; quest++)
            ClanPoints.Earn(ClanPointSource.DailyQuest, 10);
        TestServer.RunUntil(static () => SaveData.GetString("ClanPointsOwed") == "");
        // An ordinary request after the burst must still be answered, so the reports may not use
        // up what the server allows.
        TestServer.SendAndWait(new ClanCheckInRequest());
        Assert.Equal(345, strict.Find<Vantorix.Server.ClanPlayer>(Self)!.Member.ClanPoints);
    }

    /// <summary>
    /// The empty name leaves the player without a clan, the other one puts him into a new clan,
    /// which must not receive the points either.
    /// </summary>
    [Theory]
    [InlineData(""), InlineData("Meteors")]
    public void Points_for_a_clan_that_the_player_has_left_count_nowhere(string next)
    {
        CreateClan("Comets");
        TestServer.SendAndWait(new LeaveClanRequest());
        if (next != "")
            CreateClan(next);
        // The game still believes in the old clan, as if it had not heard of the change, so it
        // earns the points in that name.
        OwnClan.Store("Comets", 0);
        ClanPoints.Earn(ClanPointSource.DailyQuest, 50);
        ClanPoints.GiveVipBonus(9);
        SendEarnings();
        Assert.Equal(0, Points);
    }

    /// <summary>A day on which Anna has a clan. All others are counted from it.</summary>
    static readonly DateTime JoinDate = new(2027, 7, 2, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Returns how many points the server adds for a quest that brings more than a whole week may.</summary>
    int ReportLateQuest(int day) =>
        CountNewPoints(
            new ReportClanPointsRequest
            {
                Source = ClanPointSource.DailyQuest,
                Points = 5000,
                Day = GetDayNumber(day),
            }
        );

    int ClaimLateVipPoints(int day) =>
        CountNewPoints(new ClaimVipClanPointsRequest { VipLevel = 10, Day = GetDayNumber(day) });

    /// <summary>
    /// Whole days since the Unix epoch. The cast drops the half day that comes from noon, and
    /// negative offsets give earlier days.
    /// </summary>
    static int GetDayNumber(int day) => (int)(JoinDate.AddDays(day) - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Measures the change in points and ignores the response, so a refused request and one that
    /// adds nothing both count as 0.
    /// </summary>
    int CountNewPoints(ClanBaseRequest request)
    {
        int Count() => server.Find<Vantorix.Server.ClanPlayer>("anna")!.Member.ClanPoints;
        int before = Count();
        server.AskClan("anna", request);
        return Count() - before;
    }

    /// <summary>Somebody may play without a connection for longer than the server remembers the weeks.</summary>
    [Fact]
    public void Late_quest_points_are_limited_by_the_week_in_which_they_were_earned()
    {
        server.SkipTo(JoinDate);
        server.CreateClan("anna");
        server.SkipTo(JoinDate.AddDays(70));
        // Select sends each request as the assertion reaches it, so the order matters. Of 5000
        // points a week accepts 600 and then nothing more: days 70 and 56 each pay once. Day 7
        // still pays after nine weeks, but day 0, a week earlier, no longer does.
        Assert.Equal([600, 0, 600, 0, 600, 0], new[] { 70, 70, 56, 56, 7, 0 }.Select(ReportLateQuest));
    }

    /// <summary>
    /// Games claim them in the order of the days, and claim all of them again if the responses were lost. Days before
    /// Anna joined count as the day on which she joined, and no day is in the future.
    /// </summary>
    [Fact]
    public void Late_VIP_points_are_granted_once_for_each_day_in_the_clan()
    {
        server.SkipTo(JoinDate);
        server.CreateClan("anna");
        server.SkipTo(JoinDate.AddDays(3));
        // Today is day 3. Day -14 is taken as day 0 and pays, so day 0 itself brings nothing. Days
        // 2 and 3 pay once, and day 5 counts as today, which is already paid.
        Assert.Equal([100, 0, 100, 100, 0, 0, 0], new[] { -14, 0, 2, 3, 2, 3, 5 }.Select(ClaimLateVipPoints));
    }

    [Fact]
    public void Clan_pass_doubles_late_points_only_for_the_days_on_which_it_was_valid()
    {
        server.SkipTo(JoinDate);
        server.CreateClan("anna");
        server.AskClan("anna", new StartClanPassRequest { PurchaseId = "1" });
        server.SkipTo(JoinDate.AddDays(8));
        // Both reports arrive on day 8, so only the day they name can make the difference: the
        // pass still covered day 5, which doubles its limit to 1200, but no longer day 8.
        Assert.Equal([600, 1200], new[] { 8, 5 }.Select(ReportLateQuest));
        // The earlier day comes first, because claims are expected in the order of the days.
        Assert.Equal([200, 100], new[] { 5, 8 }.Select(ClaimLateVipPoints));
    }
}
