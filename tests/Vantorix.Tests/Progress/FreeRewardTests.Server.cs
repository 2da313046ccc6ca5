/*
 * Earns each kind of reward that comes from the server and checks that claiming it shows
 * everything. For each name in Gifts, the theory starts a TestServer, begins a game at home, runs
 * the Earn step and hands the Open step to PressFreeButtons. Requests are answered only while the
 * server runs, so the helpers set a flag in the callback and wait for it before the next step.
 * Other players, such as anna and bert, act directly through Server. Skipping the server's clock
 * brings seasons and events to their start or end.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

// Rewards that come from the server.
public sealed partial class FreeRewardTests
{
    /// <summary>
    /// Taken from the enum, so that a new kind of item is put into the letter without a change
    /// here.
    /// </summary>
    static readonly MailItem[] Letter = [.. Enum.GetValues<MailItem>().Except([MailItem.Nothing])];

    static string Me => ServerIdentity.GetDeviceId();

    /// <summary>
    /// Null until the theory starts a server. Server may be used only after that, while Mate then
    /// simply gives null.
    /// </summary>
    TestServer? served;

    TestServer Server => served!;

    ClanPlayer? Mate => served?.Find<ClanPlayer>(Me);

    /// <summary>How to earn each reward, and how to open the screen where it is claimed.</summary>
    static readonly Dictionary<string, (Action<FreeRewardTests> Earn, Action Open)> Gifts = new()
    {
        ["a letter to him"] = (
            static test =>
                test.Server.RunInTurn<MailService>(static post =>
                    post.Deliver(
                        Me,
                        new()
                        {
                            Title = "A gift",
                            Text = "For you",
                            Items = Letter,
                            ItemAmounts = [.. Letter.Select(static _ => 3)],
                        }
                    )
                ),
            static () => OpenLetter(0)
        ),
        ["a letter to all"] = (
            static test =>
                test.Server.WriteSetting(
                    "Mail",
                    """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "GOLD": 7, "CLAN_GOLD": 5, "SPIN_TICKET": 2 } }]"""
                ),
            static () => OpenLetter(1)
        ),
        ["a clan"] = (static test => test.JoinClan(), HomeEntries.Clan.Open),
        ["friends who came by his code"] = (
            static test => test.Invite(Invitation.ToGame),
            static () => InviteFriendsPopup.Show(Invitation.ToGame)
        ),
        ["members who came by his code"] = (
            static test => test.Invite(Invitation.ToClan),
            static () => InviteFriendsPopup.Show(Invitation.ToClan)
        ),
        ["a code"] = (static _ => { }, WriteCode),
        ["the world's boss"] = (static test => test.HitWorldBoss(), static () => Scenes.Load("WorldBoss")),
        ["a tournament"] = (static test => test.WinTournament(), static () => Scenes.Load("Tournament")),
        ["the boss rush"] = (static test => test.EndRush(), static () => BossRushAwardsPopup.Instance.ShowLastSeason()),
        ["a season of matches"] = (static test => test.EndSeason(), EnterMatches),
        ["the levels of a season"] = (static _ => BeginSeason(), static () => MatchSeasonPopup.Instance.Show()),
        ["a day of matches"] = (
            static _ => DailyMatchRewards.AddPoints(600),
            static () => MatchTodayPopup.Instance.Show()
        ),
        ["races"] = (static _ => WinRaces(), SurvivalEntryPopup.RequestAndShow),
        ["the arena"] = (
            static _ => ArenaRun.StartWithState(ArenaRules.MaxWins, ArenaRules.HeartCount),
            static () => Scenes.Load(ArenaScreen.Scene)
        ),
        ["the big event"] = (static test => test.EndEvent(), static () => Scenes.Load("Event")),
    };

    /// <summary>
    /// The keys are the test cases, so a new entry in Gifts is tested without further changes.
    /// </summary>
    public static TheoryData<string> Names => [.. Gifts.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Rewards_from_the_server_are_shown_completely_when_they_are_claimed(string name)
    {
        (Action<FreeRewardTests> earn, Action open) = Gifts[name];
        using (served = new())
        {
            // A fixed moment before the game begins makes the later skips repeatable.
            Server.SkipTo(new(2027, 3, 9, 12, 0, 0));
            Begin("Home", Server);
            earn(this);
            List<string> wrong = [];
            // At least one button must have been pressed, or a screen that offers nothing to claim
            // would pass.
            Assert.True(
                PressFreeButtons(name, GoHome, open, [], wrong) > 0 && wrong.Count == 0,
                string.Join('\n', wrong)
            );
        }
    }

    static void GoHome()
    {
        Claim();
        PopupManager.Instance.HideAllPopups();
        TestServer.Run(0.5f);
        Scenes.Load("Home");
        // Waiting for the server here would give the home screen time to open a popup by itself.
        Run(0.2f);
    }

    static void WriteCode()
    {
        GiftCodePopup.Instance.Show();
        // The code is only typed in here. Sending it is left to the button that the test presses.
        GiftCodePopup.Instance.CodeInput.Value = "SECONDWIND";
    }

    /// <summary>The first visit brings rewards of its own, so claim these first.</summary>
    static void EnterMatches()
    {
        Scenes.Load(MatchHub.Scene);
        TestServer.Run(1);
        Claim();
        TestServer.Run(1);
    }

    static void OpenLetter(int page)
    {
        HomeEntries.Mail.Open();
        TestServer.Run(1);
        MailboxPopup.Instance.Tabs[page].Button.Click();
        TestServer.Run(0.5f);
        // Rows can exist without being active, so the first active one is taken.
        GameObject.FindAll<ListRow>().First(static row => row.GameObject.IsActive).FirstButton.Click();
    }

    /// <summary>Joins Anna's clan. She then fulfils the player's request for help.</summary>
    void JoinClan()
    {
        Server.JoinClan("anna");
        // The request must be answered before Anna reads the list, because she helps with the
        // first item she finds there.
        TestServer.SendAndWait(new AskClanAidRequest { Item = ClanAidType.Gold2000 });
        Server.AskClan(
            "anna",
            new GiveClanAidRequest { AidId = Server.AskClan("anna", new ReadClanAidRequest()).AskedItems[0].Id }
        );
        ClanPlayer mate = Server.Find<ClanPlayer>(Me)!;
        // The points are set to the last entry of PointsByAward instead of being earned, and the
        // changed record is then stored under the player's id.
        mate.Member.ClanPoints = ClanRules.PointsByAward[^1];
        mate.ClaimedAwardCount = 6;
        Server.Store(Me, mate);
    }

    void Invite(Invitation invitation)
    {
        // An invitation to a clan needs a clan to invite to.
        if (invitation == Invitation.ToClan)
            JoinClan();
        bool isThere = false;
        // Bert redeems the invitation's code only after this answer has arrived.
        invitation.RequestStatus(_ => isThere = true);
        TestServer.RunUntil(() => isThere);
        Server.Ask<RedeemGiftCodeResponse>("bert", new RedeemGiftCodeRequest { Code = invitation.Code });
    }

    void HitWorldBoss()
    {
        // Anna's answer gives the time of the next boss in milliseconds since 1970, and the clock
        // goes to two hours after it.
        Server.SkipTo(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    Server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss.NextBossTime
                )
                .AddHours(2)
        );
        StartWorldBossFightResponse? fight = null;
        WorldBossConnection.SendRequest<StartWorldBossFightResponse>(
            new StartWorldBossFightRequest { Name = "Pilot" },
            answer => fight = answer
        );
        TestServer.RunUntil(() => fight != null);
        Server.Skip(TimeSpan.FromMinutes(5));
        // The report below passes only the damage, so the fight it belongs to must be stored
        // first.
        WorldBossConnection.StoreFight(fight!);
        WorldBossConnection.ReportDamage(500_000);
    }

    void WinTournament()
    {
        // For a slot that starts at 12:00 the player joins at 12:31 and reports the result at
        // 12:51.
        Server.SkipTo(TournamentSchedule.GetCurrentSlot(Server.Clock.UtcNow).Start.AddMinutes(31));
        CurrentTournament tour = CurrentTournament.Instance;
        tour.LoadLeague();
        TestServer.RunUntil(() => tour.Ranking != null);
        bool isIn = false;
        tour.Join(joined => isIn = joined);
        TestServer.RunUntil(() => isIn);
        Server.Skip(TimeSpan.FromMinutes(20));
        tour.ReportResult(60, "18:30");
        // A place above 0 shows that the result has been ranked.
        TestServer.RunUntil(() => tour.OwnPlace > 0);
    }

    static void JoinRush()
    {
        bool isIn = false;
        BossRushRequests.Join(joined => isIn = joined);
        TestServer.RunUntil(() => isIn);
    }

    void EndRush()
    {
        JoinRush();
        // The entry needs the number of the current season, which the first join has made known.
        // The second join follows while that season still runs.
        SaveData.SetString("BRWAIT", $"{ServerAnnouncements.BossRushSeason.Number} 1 100 1");
        JoinRush();
        Server.Skip(TimeSpan.FromDays(7));
        JoinRush();
        // The last join, a week later, must have brought an award. Its place is overwritten, so
        // the popup shows first place whatever the real result was.
        ServerAnnouncements.BossRushSeason.Award!.Place = 1;
    }

    static void WinRaces()
    {
        // Its constructor starts a new day.
        SurvivalPricing.GetForToday();
        // Comes after the new day has started, so that the places recorded here belong to it.
        foreach (SurvivalRaceKind kind in Enum.GetValues<SurvivalRaceKind>())
            SurvivalAwards.RecordPlace(kind, 2);
    }

    static void BeginSeason()
    {
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        bool isTold = false;
        MatchSeasons.RequestUpdate(static (_, _) => { });
        MatchRequests.ReportPoints(2400, isHeard => isTold = isHeard);
        // Waits for two answers. The flag is set only if the report was heard, and the season's
        // own callback is empty, so its arrival is seen by the number above 0.
        TestServer.RunUntil(() => isTold && MatchSeasons.CurrentSeason > 0);
    }

    void EndSeason()
    {
        BeginSeason();
        // From noon on 9 March this leads to noon on 9 April.
        Server.Skip(TimeSpan.FromDays(31));
    }

    void EndEvent()
    {
        // The times are read under another name, before the player himself has asked about the
        // event.
        EventInfo next = Server.Ask<ReadBigEventResponse>("watcher", new ReadBigEventRequest()).Info!;
        Server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(next.StartTime).AddDays(1));
        // The game must learn that the event has begun before progress is made in it, and again
        // below that it has ended.
        Follow();
        EventProgress.CompleteLevel(EventProgress.LevelCount);
        EventCounters.AddCoins(25_000, EventCoinSource.EventLevel, TransactionSource.None, null);
        bool isPushed = false;
        EventRequests.ReportProgress(() => isPushed = true);
        // The progress has to reach the server before the clock passes the end of the event.
        TestServer.RunUntil(() => isPushed);
        Server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(next.EndTime).AddDays(1));
        Follow();

        static void Follow()
        {
            bool isTold = false;
            EventRequests.ReadInfo(_ => isTold = true);
            TestServer.RunUntil(() => isTold);
        }
    }
}
