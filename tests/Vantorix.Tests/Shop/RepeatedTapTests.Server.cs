using Vantorix.Server;

namespace Vantorix.Tests;

// Repeated taps in clans and matches, which need a server.
public sealed partial class RepeatedTapTests
{
    /// <summary>How many times faster than usual matches run.</summary>
    const double MatchPace = 20;

    TestServer? server;
    int players;

    Action[] Clans =>
        [
            static () =>
            {
                GoHome();
                Scenes.Load(HomeEntries.Clan.Scene);
            },
            static () =>
            {
                GoHome();
                ClanScreen.OpenClansPage();
            },
            .. Enumerable.Range(0, 4).Select(page => (Action)(() => OpenClan(page))),
            () =>
            {
                OpenClan(0);
                GameObject.FindFirst<ClanScreen>()!.ClickMarket();
            },
            () =>
            {
                OpenClan(0);
                ClanBattlePopup.Instance.Open();
            },
            () =>
            {
                CreateClan();
                Scenes.Load("ClanBoss");
            },
            () =>
            {
                CreateClan();
                Scenes.Load(ClanTourScreen.SceneName);
            },
            OpenLobby,
        ];

    Action[] Matches =>
        [
            OpenMatches,
            static () =>
            {
                OpenMatches();
                MatchSetupPopup.Open(withFriends: false);
            },
            static () =>
            {
                OpenMatches();
                MatchSetupPopup.Open(withFriends: true);
            },
            static () =>
            {
                OpenMatches();
                Scenes.Load(ArenaScreen.Scene);
            },
            static () =>
            {
                OpenMatches();
                MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1));
                TestServer.RunUntil(static () =>
                    MatchFlow.Current!.Me != null && Scenes.ActiveName == MatchFlow.RoomScene
                );
            },
            () => FlyMatch(),
            () =>
            {
                FlyMatch().LeaveRoom();
                TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
            },
        ];

    /// <summary>Covers every clan page, the market, boss and tour, and the lobby of a clan battle.</summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Repeated_taps_in_clan_screens_do_no_more_than_the_first_tap() => TryWithOthers(Clans);

    /// <summary>Covers everything from the match hub to a won match.</summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Repeated_taps_in_match_screens_do_no_more_than_the_first_tap() => TryWithOthers(Matches);

    void TryWithOthers(Action[] places)
    {
        server = new(MatchPace);
        // The top bar needs no server, so it is tested elsewhere.
        TryAll(
            [
                .. new[] { "Gold icons/gold", "Crystal icons/crystal", "Energy icons/energy" }.Select(static kind =>
                    (0, "TopBar/" + kind)
                ),
            ],
            places
        );
    }

    /// <summary>
    /// Runs the game until no response is pending, so that the result of a tap does not depend on the server's speed.
    /// </summary>
    static void RunOnline(float seconds)
    {
        for (int frame = 0; frame < seconds * 60 || ServerLink.HasPendingResponses; frame++)
        {
            World.RunFrame();
            // Wait only for a moment, because some responses need the game to tick.
            SpinWait.SpinUntil(static () => !ServerLink.HasPendingResponses, 200);
        }
    }

    int ClanGold => server?.Find<ClanPlayer>(ServerIdentity.GetDeviceId())?.Member.ClanGold ?? 0;

    /// <summary>
    /// Describes the player's clan relations. For a leader: the members' ranks and the open requests. Otherwise: the
    /// number of clans that he has joined or asked, counted together because a clan may accept him at any time. Also
    /// whether a clan battle was requested or agreed.
    /// </summary>
    string ClanRelations
    {
        get
        {
            string ties = "";
            server?.RunInTurn<ClanRegistry>(book =>
            {
                ClanPlayer own = book.GetPlayer(ServerIdentity.GetDeviceId());
                ties =
                    own.Member.Role == ClanRole.Leader && book.Find(own.Member.ClanId) is { } clan
                        ? $"{string.Join(' ', book.UpdateAndGetMembers(clan).Select(static mate => mate.Member.Role))}, {clan.ApplicantIds.Count} ask, {clan.AskedItems.Count} wishes"
                        : $"{own.JoinRequestTimesByClan.Count + Math.Min(own.Member.ClanId, 1)} clans";
            });
            return $"{ties}, {OwnClanBattle.State?.SentChallenges.Count > 0}, {OwnClanBattle.State?.CurrentBattle != null}";
        }
    }

    /// <summary>Returns to the home screen after claiming what would open there by itself.</summary>
    static void GoHome()
    {
        ProgressStore.SetPlayerName("Pilot");
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        Scenes.Load("Home");
        RunOnline(0.1f);
    }

    /// <summary>Creates a clan with a second member, who asks for aid, and with a request to join.</summary>
    void CreateClan()
    {
        GoHome();
        string mate = "mate" + ++players;
        string guest = "guest" + players;
        ClanWallet.AddGold(ClanWallet.GoldPerPack);
        int clan = server!.CreateClan(name: "Clan " + players);
        server.AskClan(guest, new AskToJoinClanRequest { ClanId = clan });
        server.RunInTurn<ClanRegistry>(book => book.Admit(book.Get(clan), book.GetPlayer(mate)));
        server.AskClan(mate, new AskClanAidRequest { Item = ClanAidType.Gold2000 });
    }

    void OpenClan(int page)
    {
        CreateClan();
        Scenes.Load(HomeEntries.Clan.Scene);
        RunOnline(1);
        GameObject.FindFirst<ClanScreen>()!.Tabs[page].Button.Click();
        RunOnline(1);
    }

    void OpenLobby()
    {
        CreateClan();
        server!.BeginOwnClanBattle(opponent: "rival" + players);
        Scenes.Load(ClanBattleScreen.SceneName);
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBattleMemberRow>() != null);
    }

    static void OpenMatches()
    {
        GoHome();
        MatchRecords.MarkPlayed();
        Scenes.Load(MatchHub.Scene);
        RunOnline(0.5f);
        ScreenVisitor.CloseRewards(RunOnline);
    }

    TestClient FlyMatch()
    {
        OpenMatches();
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1));
        return server!.StartMatch("rival" + ++players);
    }
}
