using System.Text.Json;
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
                ClanHomeManager.ShowClans();
            },
            .. Enumerable.Range(0, 4).Select(page => (Action)(() => OpenClan(page))),
            () =>
            {
                OpenClan(0);
                GameObject.FindFirst<ClanHomeManager>()!.ClickMarket();
            },
            () =>
            {
                OpenClan(0);
                PopupPvPClan.Instance.Open();
            },
            () =>
            {
                CreateClan();
                Scenes.Load("BossClan");
            },
            () =>
            {
                CreateClan();
                Scenes.Load(ClanTourManager.Scene);
            },
            OpenLobby,
        ];

    Action[] Matches =>
        [
            OpenMatches,
            static () =>
            {
                OpenMatches();
                UIMatchTable.Open(isFriend: false);
            },
            static () =>
            {
                OpenMatches();
                UIMatchTable.Open(isFriend: true);
            },
            static () =>
            {
                OpenMatches();
                Scenes.Load(ArenaHome.Scene);
            },
            static () =>
            {
                OpenMatches();
                MatchFlow.Search(new(PVPType.PvP1vs1));
                TestServer.RunUntil(static () => MatchFlow.Current!.Me != null && Scenes.Active == MatchFlow.Room);
            },
            () => FlyMatch(),
            () =>
            {
                FlyMatch().Send(new RoomWish(RoomDoor.Leave));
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
    static void Run(float seconds)
    {
        for (int frame = 0; frame < seconds * 60 || ServerLink.HasPendingResponses; frame++)
        {
            World.Tick();
            // Wait only for a moment, because some responses need the game to tick.
            SpinWait.SpinUntil(static () => !ServerLink.HasPendingResponses, 200);
        }
    }

    int ClanGold => server?.Find<ClanMate>(SyncUtils.GetDeviceId())?.member.gold ?? 0;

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
            server?.RunInTurn<ClanBook>(book =>
            {
                ClanMate own = book.GetMate(SyncUtils.GetDeviceId());
                ties =
                    own.member.memberType == MemberType.LEADER && book.Find(own.member.clanId) is { } clan
                        ? $"{string.Join(' ', book.GetMates(clan).Select(static mate => mate.member.memberType))}, {clan.asking.Count} ask, {clan.aids.Count} wishes"
                        : $"{own.asked.Count + Math.Min(own.member.clanId, 1)} clans";
            });
            return $"{ties}, {ClanMatches.Now?.sent.Count > 0}, {ClanMatches.Now?.match != null}";
        }
    }

    /// <summary>Returns to the home screen after claiming what would open there by itself.</summary>
    static void GoHome()
    {
        SyncDataUtil.SetNameUser("Pilot");
        ItemManager.countGoHome = 1;
        HomeController.CheckDailyGift(isHere: false);
        UnclaimedRewards.TakeGift();
        Scenes.Load("Home");
        Run(0.1f);
    }

    /// <summary>
    /// Creates a clan with a second member, who asks for aid, and with a request to join. Returns its id.
    /// </summary>
    int CreateClan()
    {
        GoHome();
        string mate = "mate" + ++players;
        string guest = "guest" + players;
        ClanWallet.AddGold(ClanWallet.GoldPerPack);
        int clan = 0;
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Clan " + players } },
            _ => clan = server!.Find<ClanMate>(SyncUtils.GetDeviceId())!.member.clanId
        );
        TestServer.RunUntil(() => clan > 0);
        server!.AskClan<ClanBaseResponse>(guest, new AskJoinClanRequest { clanId = clan });
        server.RunInTurn<ClanBook>(book => book.Admit(book.Get(clan), book.GetMate(mate)));
        server.AskClan<ClanBaseResponse>(mate, new AskClanAidRequest { aidType = ClanAidType._2000_GOLD });
        return clan;
    }

    void OpenClan(int page)
    {
        CreateClan();
        Scenes.Load(HomeEntries.Clan.Scene);
        Run(1);
        GameObject.FindFirst<ClanHomeManager>()!.tabs[page].button.Click();
        Run(1);
    }

    void OpenLobby()
    {
        int clan = CreateClan();
        string rival = "rival" + players;
        server!.AskClan<ClanBaseResponse>(rival, new CreateClanRequest { clan = new() { name = "Rivals " + players } });
        server.AskClan<ClanBaseResponse>(rival, new SendClanPvPRequest { opClanId = clan });
        GameRequests.SendClanRequest(
            new SendClanPvPRequest { opClanId = server.Find<ClanMate>(rival)!.member.clanId },
            static _ => Scenes.Load(ClanPvPManager.Scene)
        );
        TestServer.RunUntil(static () => GameObject.FindFirst<PvPClanUser>() != null);
    }

    static void OpenMatches()
    {
        GoHome();
        MatchGate.MarkPlayed();
        Scenes.Load(MatchHub.Scene);
        Run(0.5f);
        while (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen)
        {
            UIRewardAll.instance.GoBack();
            Run(0.2f);
        }
    }

    TestClient FlyMatch()
    {
        OpenMatches();
        MatchTerms terms = new(PVPType.PvP1vs1);
        MatchFlow.Search(terms);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        TestClient rival = server!.ConnectAs(RoomDoor.Path, "rival" + ++players);
        rival.Send(
            new RoomWish(RoomDoor.Search, version: RoomLink.Version, seats: 2, filters: [(int)terms.kind], terms: terms)
        );
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        rival.Send(
            new RoomWish(
                RoomDoor.ChangeSelf,
                values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(MatchFlow.Current!.State.id) }
            )
        );
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        return rival;
    }
}
