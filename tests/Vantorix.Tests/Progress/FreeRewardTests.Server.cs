using Vantorix.Server;

namespace Vantorix.Tests;

// Rewards that come from the server.
public sealed partial class FreeRewardTests
{
    static readonly InboxItem[] Letter = [.. Enum.GetValues<InboxItem>().Except([InboxItem.NOTHING])];

    static string Me => SyncUtils.GetDeviceId();

    TestServer? served;

    TestServer Server => served!;

    ClanMate? Mate => served?.Find<ClanMate>(Me);

    /// <summary>How to earn each reward, and how to open the screen where it is claimed.</summary>
    static readonly Dictionary<string, (Action<FreeRewardTests> Earn, Action Open)> Gifts = new()
    {
        ["a letter to him"] = (
            static test =>
                test.Server.RunInTurn<PostOffice>(static post =>
                    post.Deliver(
                        Me,
                        new()
                        {
                            title = "A gift",
                            text = "For you",
                            itemsType = Letter,
                            itemsAmount = [.. Letter.Select(static _ => 3)],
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
        ["a clan"] = (static test => test.JoinClan(), HomeEntries.Clan.Go),
        ["friends who came by his code"] = (
            static test => test.Invite(Invitation.ToGame),
            static () => InviteFriends.Show(isClan: false, null)
        ),
        ["members who came by his code"] = (
            static test => test.Invite(Invitation.ToClan),
            static () => InviteFriends.Show(isClan: true, null)
        ),
        ["a code"] = (static _ => { }, WriteCode),
        ["the world's boss"] = (static test => test.HitWorldBoss(), static () => Scenes.Load("BossWorldLoopy")),
        ["a tournament"] = (static test => test.WinTournament(), static () => Scenes.Load("Tournament")),
        ["the boss rush"] = (
            static test => test.EndRush(),
            static () => UIBossRushLeagueInfo.Instance.Show(isClaim: true)
        ),
        ["a season of matches"] = (static test => test.EndSeason(), EnterMatches),
        ["the levels of a season"] = (static _ => BeginSeason(), static () => UIPVPSeason.Instance.Show()),
        ["a day of matches"] = (static _ => DailyTrack.Count(600), static () => UIMatchToday.Instance.Show()),
        ["races"] = (static _ => WinRaces(), UISurvivalPlayCost.Open),
        ["the arena"] = (
            static _ => ArenaRun.StartWithState(ArenaRules.MostWins, ArenaRules.Hearts),
            static () => Scenes.Load(ArenaHome.Scene)
        ),
        ["the big event"] = (static test => test.EndEvent(), static () => Scenes.Load("Event")),
    };

    public static TheoryData<string> Names => [.. Gifts.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Rewards_from_the_server_are_shown_completely_when_they_are_claimed(string name)
    {
        (Action<FreeRewardTests> earn, Action open) = Gifts[name];
        using (served = new())
        {
            Server.Clock.Move(new DateTime(2027, 3, 9, 12, 0, 0, DateTimeKind.Utc) - Server.Clock.UtcNow);
            Begin("Home", Server);
            earn(this);
            List<string> wrong = [];
            Assert.True(
                PressFreeButtons(name, GoHome, open, [], wrong) > 0 && wrong.Count == 0,
                string.Join('\n', wrong)
            );
        }
    }

    static void GoHome()
    {
        Claim();
        PopupManager.Instance.HideAllPopup();
        TestServer.Run(0.5f);
        Scenes.Load("Home");
        // Waiting for the server here would give the home screen time to open a popup by itself.
        TestShip.Run(0.2f);
    }

    static void WriteCode()
    {
        UIDialogGiftCode.Instance.Show();
        UIDialogGiftCode.Instance.ifCode.Value = "SECONDWIND";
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
        HomeEntries.Mail.Go();
        TestServer.Run(1);
        PopupBoxInbox.Instance.tabs[page].button.Click();
        TestServer.Run(0.5f);
        GameObject.FindAll<ClanRow>().First(static row => row.GameObject.Active).btnFirst.Click();
    }

    static TReply Ask<TReply>(ClanRequest<TReply> request)
        where TReply : ClanBaseResponse
    {
        TReply? heard = null;
        GameRequests.SendClanRequest(request, reply => heard = reply, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => heard != null);
        return heard!;
    }

    /// <summary>Joins Anna's clan. She then fulfils the player's request for help.</summary>
    void JoinClan()
    {
        Server.JoinClanOf("anna");
        Ask(new AskClanAidRequest { aidType = ClanAidType._2000_GOLD });
        Server.AskClan<ClanBaseResponse>(
            "anna",
            new AcceptClanAidRequest
            {
                aidId = Server.AskClan<FetchClanAidResponse>("anna", new FetchClanAidRequest()).records[0].aidId,
            }
        );
        ClanMate mate = Server.Find<ClanMate>(Me)!;
        mate.member.point = ClanRules.Awards[^1];
        mate.claimed = 6;
        Server.Store(Me, mate);
    }

    void Invite(Invitation invitation)
    {
        if (invitation == Invitation.ToClan)
            JoinClan();
        bool isThere = false;
        invitation.RequestStatus(_ => isThere = true);
        TestServer.RunUntil(() => isThere);
        Server.Ask<GetGiftcodeAwardResponse>("bert", new GetGiftcodeAwardRequest { code = invitation.Code });
    }

    void MoveClock(TimeSpan by)
    {
        Server.Clock.Move(by);
        Server.Connect();
    }

    void HitWorldBoss()
    {
        MoveClock(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    Server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime
                )
                .AddHours(2) - Server.Clock.UtcNow
        );
        JoinWorldBossResponse? fight = null;
        GameRequests.SendWorldBossRequest<JoinWorldBossResponse>(
            new JoinWorldBossRequest { name = "Pilot" },
            answer => fight = answer
        );
        TestServer.RunUntil(() => fight != null);
        MoveClock(TimeSpan.FromMinutes(5));
        WorldBossFight.Enter(fight!);
        WorldBossFight.Report(500_000);
    }

    void WinTournament()
    {
        MoveClock(TournamentSchedule.Current(Server.Clock.UtcNow).Start.AddMinutes(31) - Server.Clock.UtcNow);
        TournamentHandler tour = TournamentHandler.Instance;
        tour.LoadCurrentState();
        TestServer.RunUntil(() => tour.mTourDetail != null);
        bool isIn = false;
        tour.JoinTournament(joined => isIn = joined);
        TestServer.RunUntil(() => isIn);
        MoveClock(TimeSpan.FromMinutes(20));
        tour.SendUserMatchInfo(60, "18:30");
        TestServer.RunUntil(() => tour.MyTopPosition > 0);
    }

    static void JoinRush()
    {
        bool isIn = false;
        GameRequests.JoinBossRushBehaviour.JoinBossRush(joined => isIn = joined);
        TestServer.RunUntil(() => isIn);
    }

    void EndRush()
    {
        JoinRush();
        MGEncryptedData.SetString("BRWAIT", $"{GAMESTATE.raidLeague.season} 1 100 1");
        JoinRush();
        MoveClock(TimeSpan.FromDays(7));
        JoinRush();
        GAMESTATE.raidLeague.seasonReward!.r = 1;
    }

    static void WinRaces()
    {
        // Its constructor starts a new day.
        _ = new SurvivalJoinCost();
        foreach (PvPSurvivalType kind in Enum.GetValues<PvPSurvivalType>())
            SurvivalAwards.RecordPlace(kind, 2);
    }

    static void BeginSeason()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, 2400);
        bool isTold = false;
        MatchSeasons.RequestUpdate(static (_, _) => { });
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, isHeard => isTold = isHeard);
        TestServer.RunUntil(() => isTold && MatchSeasons.Current > 0);
    }

    void EndSeason()
    {
        BeginSeason();
        MoveClock(TimeSpan.FromDays(31));
    }

    void EndEvent()
    {
        EventInfo next = Server.Ask<GetEventInfoResponse>("watcher", new GetEventInfoRequest()).info!;
        MoveClock(DateTime.UnixEpoch.AddMilliseconds(next.beginTime).AddDays(1) - Server.Clock.UtcNow);
        Follow();
        EventProgress.CompleteLevel(EventProgress.Levels);
        ItemManager.AddEventCoin(25_000, EventCoinSource.EventLevel, TransactionSource.None, null);
        bool isPushed = false;
        GameRequests.mPushEvent.Request(() => isPushed = true);
        TestServer.RunUntil(() => isPushed);
        MoveClock(DateTime.UnixEpoch.AddMilliseconds(next.endTime).AddDays(1) - Server.Clock.UtcNow);
        Follow();

        static void Follow()
        {
            bool isTold = false;
            GameRequests.mGetEventInfo.Request(_ => isTold = true);
            TestServer.RunUntil(() => isTold);
        }
    }
}
