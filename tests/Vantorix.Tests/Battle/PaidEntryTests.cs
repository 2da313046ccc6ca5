using Vantorix.Server;

namespace Vantorix.Tests;

public sealed class PaidEntryTests : IDisposable
{
    const int AdvancedLevel = 60;
    const int Pilot = 1;

    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public PaidEntryTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(AdvancedLevel);
        PilotManager.SetPilotUnlock(Pilot, 1, PilotSource.NONE, null);
        PilotManager.SetPilotUsing(Pilot);
    }

    public void Dispose()
    {
        GAMESTATE.raidLeague = new();
        GAMESTATE.bossWorld = null;
        DeviceClock.SystemClock = usualClock;
    }

    /// <summary>Every way into a battle that costs something, up to the last click.</summary>
    static readonly Dictionary<string, Action> PaidBattles = new()
    {
        ["a loadout"] = static () =>
        {
            UILoadout.Instance.Show(false);
            TestShip.Run(1);
            LoadoutBoosters.All[0].TryTake(0);
            ExtraShips.TryTake(ExtraShips.First);
            UILoadout.Instance.btnStart.Click();
        },
        ["a boss again"] = static () => BossRecord.Fight(1, 1),
        ["small bosses"] = static () =>
        {
            Assert.True(MiniBossLadder.TryPayEnergy(1));
            MiniBossLadder.StartBattle();
        },
        ["the boss rush"] = static () => StartBossRush(freeTurns: 2),
        ["the boss rush for crystals"] = static () => StartBossRush(freeTurns: 0),
        ["the roguelite"] = static () => Assert.True(UniverseXManager.Instance.TryPlay(0)),
    };

    public static TheoryData<string> Names => [.. PaidBattles.Keys];

    static void StartBossRush(int freeTurns)
    {
        DecodeData.Set(SaveKeys.BOSS_RUSH_FREE_TURN, freeTurns);
        GAMESTATE.raidLeague = new()
        {
            lvBoss = 1,
            league = 1,
            timeEnd = long.MaxValue / 1_000_000,
        };
        UIBossRush.Instance.Show();
        TestShip.Run(1);
        UIBossRush.Instance.btnPlay.Click();
    }

    /// <summary>Includes the pilot's energy and the paid turns.</summary>
    static int[] Possessions() =>
        [
            .. Enum.GetValues<TypeRewardAll>().Select(Rewards.Owned),
            PilotManager.GetPilotEnergy(Pilot),
            ExtraShips.Stock(ExtraShips.First),
            RushState.GetBossRushCrystalTurn(),
        ];

    /// <summary>Runs twice, because a price that rises with each turn would only show the second time.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Closing_the_window_while_a_battle_loads_refunds_everything_it_cost(string way)
    {
        Rewards.Grant(TypeRewardAll.ITEM_POWER, 1, TransactionSource.None, null);
        Rewards.Grant(TypeRewardAll.X_ENERGY, 1, TransactionSource.None, null);
        ItemManager.AddNumSpaceShip(ExtraShips.First, 1);
        DecodeData.Set(SaveKeys.BOSS_RUSH_CRYSTAL_TURN, 9);
        for (int round = 0; round < 2; round++)
        {
            Scenes.Load("ChoseLevel");
            TestShip.Run(1);
            CloseWhileItLoads(PaidBattles[way]);
        }
    }

    /// <summary>New players start on the map and do not visit the home screen first.</summary>
    [Fact]
    public void New_player_gets_the_refund_on_the_map()
    {
        TypicalPlayers.SetUpPlayer(4);
        Scenes.Load("ChoseLevel");
        TestShip.Run(1);
        int energy = ItemManager.GetPVPEnergy();
        UILoadout.Instance.Show(false);
        TestShip.Run(1);
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active == "Loading");
        World.Quit();
        TestProfile.Restart();
        Scenes.Load(LoadingController.FirstRealScene());
        TestShip.Run(1);
        Assert.Equal(energy, ItemManager.GetPVPEnergy());
    }

    /// <summary>The most expensive entries. The server has to approve them first.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_the_window_while_a_tournament_or_world_boss_fight_loads_refunds_it(bool isTournament)
    {
        using TestServer server = new();
        ConnectDuringEvents(server);
        CloseWhileItLoads(isTournament ? FlyTournament : FightWorldBoss);
    }

    /// <summary>Connects while both a world boss and a tournament are open.</summary>
    static void ConnectDuringEvents(TestServer server)
    {
        server.Clock.Move(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime
                )
                .AddHours(2) - server.Clock.UtcNow
        );
        server.Clock.Move(TournamentSchedule.Current(server.Clock.UtcNow).Start.AddMinutes(31) - server.Clock.UtcNow);
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
    }

    [Fact]
    public void World_boss_fight_does_not_begin_if_its_price_cannot_be_paid_once_the_server_has_answered()
    {
        using TestServer server = new();
        ConnectDuringEvents(server);
        FightWorldBoss();
        Assert.True(GAMESTATE.isWaiting);
        DecodeData.Set(SaveKeys.GOLD, 10);
        TestServer.RunUntil(static () => !GAMESTATE.isWaiting);
        TestShip.Run(1);
        Assert.Equal(
            ("BossWorldLoopy", 10, ""),
            (Scenes.Active, Rewards.Owned(TypeRewardAll.GOLD), MGEncryptedData.GetString("PaidEntry"))
        );
    }

    /// <param name="flown">Number of today's fights against the clan boss.</param>
    static void JoinClan(TestServer server, int flown)
    {
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        Request(new CreateClanRequest { clan = new() { name = "Comets" } });
        for (int fight = 0; fight < flown; fight++)
            Request(new JoinClanBossRequest());
    }

    static void SendFightReports()
    {
        bool isTold = false;
        ClanBossFight.SendReports(() => isTold = true);
        TestServer.RunUntil(() => isTold);
    }

    /// <summary>
    /// The server has already counted the fight, so it must be told that it did not take place. The fourth fight of a
    /// day costs a crystal.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Closing_the_window_while_a_clan_boss_fight_loads_refunds_it(int flown)
    {
        using TestServer server = new();
        JoinClan(server, flown);
        int free = Request(new ReadClanBossConfigRequest()).remainFree;
        CloseWhileItLoads(FightClanBoss);
        server.Connect();
        SendFightReports();
        Assert.Equal(free, Request(new ReadClanBossConfigRequest()).remainFree);
    }

    /// <summary>
    /// The server has counted the first click, but its response was lost. The fourth fight of a day costs a crystal.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, true)]
    [InlineData(0, false)]
    [InlineData(3, false)]
    [InlineData(0, true, 1)]
    public void Clan_boss_fight_with_a_lost_response_is_paid_once_after_a_retry_and_otherwise_refunded(
        int flown,
        bool pressesAgain,
        int daysLater = 0
    )
    {
        using TestServer server = new();
        JoinClan(server, flown);
        (int, int) Left() =>
            (Rewards.Owned(TypeRewardAll.CRYSTAL), Request(new ReadClanBossConfigRequest()).remainFree);
        (int crystals, int free) = Left();
        Scenes.Load("BossClan");
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBossHome>() is { body.ActiveSelf: true });
        GameObject.FindFirst<ClanBossHome>()!.btnPlay.Click();
        TestShip.Run(1);
        JoinClanBossRequest first = new()
        {
            entry = free > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal,
            deal = "first",
        };
        Request(first);
        MGEncryptedData.SetString("ClanDeal", "boss " + Convert.ToBase64String(Messages.Pack(first)));
        server.Clock.Move(TimeSpan.FromDays(daysLater));
        if (pressesAgain)
            UILoadout.Instance.btnStart.Click();
        else
            Scenes.Load("ClanHome");
        TestServer.RunUntil(() => ClanDeal.Open.Length == 0 && GameManager.hasInstance == pressesAgain);
        SendFightReports();
        Assert.Equal(
            !pressesAgain ? (crystals, free)
                : free > 0 ? (crystals, free - 1)
                : (crystals - 1, free),
            Left()
        );
    }

    /// <summary>
    /// The server can only refund a member's latest fight, and has not been told yet that this one did not take place.
    /// </summary>
    [Fact]
    public void Clan_boss_fight_that_did_not_take_place_is_refunded_before_the_next_one_is_counted()
    {
        using TestServer server = new();
        server.Connect();
        Request(new CreateClanRequest { clan = new() { name = "Comets" } });
        int free = Request(new ReadClanBossConfigRequest()).remainFree;
        // Use up the daily limit, so that the server refuses the gold that is still owed.
        Request(new IapClanGoldRequest { amount = 20_000 });
        ClanWallet.OwedGold = ClanWallet.GoldPerPack;
        JoinClanBossResponse unflown = Request(new JoinClanBossRequest());
        MGEncryptedData.SetString(
            "ClanBossReport",
            Convert.ToBase64String(
                Messages.Pack(
                    new DamageClanBossRequest
                    {
                        bossId = unflown.boss.bossId,
                        fight = unflown.fight,
                        isUnflown = true,
                    }
                )
            )
        );
        bool isThere = false;
        ClanBossFight.EnterFight(ClanBossEntry.Free, () => isThere = true);
        TestServer.RunUntil(() => isThere);
        Assert.Equal(free - 1, Request(new ReadClanBossConfigRequest()).remainFree);
    }

    /// <summary>
    /// Paying energy usually activates the pilots. This fight costs none, so they could keep the state of the last
    /// battle.
    /// </summary>
    [Fact]
    public void Pilots_take_part_in_a_free_extra_fight_against_the_clan_boss()
    {
        using TestServer server = new();
        server.Connect();
        SyncDataUtil.SetNameUser("Anna");
        Request(new CreateClanRequest { clan = new() { name = "Comets" } });
        for (int fight = 0; fight < 3; fight++)
            Request(new JoinClanBossRequest());
        Scenes.Load("BossClan");
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanBossHome>() is { body.ActiveSelf: true, btnVideo.GameObject.ActiveSelf: true }
        );
        GameObject.FindFirst<ClanBossHome>()!.btnVideo.Click();
        TestServer.RunUntil(static () => Scenes.Active.StartsWith("Loading", StringComparison.Ordinal));
        Assert.Equal([Pilot], ItemManager.PilotsAboard);
    }

    static TReply Request<TReply>(ClanRequest<TReply> request)
        where TReply : ClanBaseResponse
    {
        TReply? heard = null;
        GameRequests.SendClanRequest(request, reply => heard = reply);
        TestServer.RunUntil(() => heard != null);
        return heard!;
    }

    static void FightClanBoss()
    {
        Scenes.Load("BossClan");
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBossHome>() is { body.ActiveSelf: true });
        GameObject.FindFirst<ClanBossHome>()!.btnPlay.Click();
        TestShip.Run(1);
        UILoadout.Instance.btnStart.Click();
    }

    static void FlyTournament()
    {
        Scenes.Load("Tournament");
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<TournamentManager>() is { } lobby && lobby.playButton.GameObject.ActiveSelf
        );
        GameObject.FindFirst<TournamentManager>()!.playButton.Click();
    }

    static void FightWorldBoss()
    {
        GAMESTATE.bossWorld = null;
        Scenes.Load("BossWorldLoopy");
        TestServer.RunUntil(static () => GAMESTATE.bossWorld != null);
        while (WorldBossTurns.Count > 0)
            WorldBossTurns.UseTurn();
        GameObject.FindFirst<GameManagerWorldBoss>()!.btnPlay.Click();
        TestShip.Run(1);
        UILoadout.Instance.btnStart.Click();
    }

    /// <summary>Pilots recover until the refund, which only comes with the next visit to the home screen.</summary>
    [Fact]
    public void Refund_of_pilot_energy_keeps_what_the_pilot_has_recovered_meanwhile()
    {
        DateTime now = new(2031, 5, 5, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => now;
        PilotManager.AddPilotEnergy(Pilot, -40, 0);
        Assert.True(ItemManager.TryPayEnergy(5));
        now = now.AddHours(2).AddMinutes(1);
        PaidEntry.Refund();
        Assert.Equal(10 + 8, PilotManager.GetPilotEnergy(Pilot));
    }

    static void CloseWhileItLoads(Action enter)
    {
        int[] before = Possessions();
        enter();
        TestServer.RunUntil(static () => Scenes.Active.StartsWith("Loading", StringComparison.Ordinal));
        Assert.NotEqual(before, Possessions());
        World.Quit();
        TestProfile.Restart();
        // Another device may still run an older version, whose home screen does not open if it finds an unknown kind of
        // entry here.
        Assert.DoesNotContain(PaidEntry.ClanBoss, MGEncryptedData.GetString("PaidEntry"));
        PaidEntry.Refund();
        Assert.Equal(before, Possessions());
    }
}
