using Vantorix.Server;

namespace Vantorix.Tests;

public sealed class PaidEntryTests : GameTest
{
    const int AdvancedLevel = 60;
    const int Pilot = 1;

    public PaidEntryTests()
    {
        TypicalPlayers.SetUpPlayer(AdvancedLevel);
        PilotManager.SetOwned(Pilot, true, PilotSource.None, null);
        PilotManager.SetCaptain(Pilot);
    }

    /// <summary>Every way into a battle that costs something, up to the last click.</summary>
    static readonly Dictionary<string, Action> PaidBattles = new()
    {
        ["a loadout"] = static () =>
        {
            LoadoutPopup.Instance.Show(false);
            Run(1);
            LoadoutBoosters.Find(RewardType.PowerBooster).TryTakeFromStock(0);
            ExtraShips.TryTakeFromStock(ExtraShips.FirstShip);
            LoadoutPopup.Instance.StartButton.Click();
        },
        ["a boss again"] = static () => BossRecord.Fight(1, 1),
        ["small bosses"] = static () =>
        {
            Assert.True(MiniBossStages.TryEnterStage(1));
            MiniBossStages.StartBattle();
        },
        ["the boss rush"] = static () => StartBossRush(freeTurns: 2),
        ["the boss rush for crystals"] = static () => StartBossRush(freeTurns: 0),
        ["the roguelite"] = static () => Assert.True(UniverseXManager.Instance.TryStartRun(1)),
    };

    public static TheoryData<string> Names => [.. PaidBattles.Keys];

    static void StartBossRush(int freeTurns)
    {
        ProtectedData.Set(SaveKeys.BossRushFreeTurnsLeft, freeTurns);
        ServerAnnouncements.BossRushSeason = new()
        {
            UnlockedLevel = 1,
            League = 1,
            EndMilliseconds = long.MaxValue / 1_000_000,
        };
        BossRushLobbyPopup.Instance.Show();
        Run(1);
        BossRushLobbyPopup.Instance.PlayButton.Click();
    }

    /// <summary>Includes the pilot's energy and the paid turns.</summary>
    static int[] Possessions() =>
        [
            .. Enum.GetValues<RewardType>().Select(Rewards.GetOwnedAmount),
            PilotManager.GetEnergy(Pilot),
            ExtraShips.GetStock(ExtraShips.FirstShip),
            BossRushState.GetCrystalTurns(),
        ];

    /// <summary>Runs twice, because a price that rises with each turn would only show the second time.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Closing_the_window_while_a_battle_loads_refunds_everything_it_cost(string way)
    {
        Rewards.Grant(RewardType.PowerBooster, 1, TransactionSource.None, null);
        Rewards.Grant(RewardType.UniverseXEnergy, 1, TransactionSource.None, null);
        PlayerHangar.AddExtraShips(ExtraShips.FirstShip, 1);
        ProtectedData.Set(SaveKeys.BossRushCrystalTurnsLeft, 9);
        for (int round = 0; round < 2; round++)
        {
            Scenes.Load("CampaignMap");
            Run(1);
            CloseWhileItLoads(PaidBattles[way]);
        }
    }

    /// <summary>New players start on the map and do not visit the home screen first.</summary>
    [Fact]
    public void Nothing_is_refunded_twice()
    {
        PaidEntry.Kind[] kinds =
        [
            .. typeof(PaidEntry)
                .GetFields()
                .Where(static field => field.FieldType == typeof(PaidEntry.Kind))
                .Select(static field => (PaidEntry.Kind)field.GetValue(null)!),
        ];
        Assert.NotEmpty(kinds);
        Assert.All(
            kinds,
            static kind =>
            {
                PaidEntry.AddPayment(kind, 1);
                PaidEntry.Refund();
                string data = SaveData.ToText();
                PaidEntry.Refund();
                Assert.Equal(data, SaveData.ToText());
            }
        );
    }

    [Fact]
    public void New_player_gets_the_refund_on_the_map()
    {
        TypicalPlayers.SetUpPlayer(4);
        Scenes.Load("CampaignMap");
        Run(1);
        int energy = PlayerEnergy.GetAmount();
        LoadoutPopup.Instance.Show(false);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName == "LoadingCampaign");
        World.Quit();
        TestProfile.Restart();
        Scenes.Load(LoadingScreen.GetFirstScene());
        Run(1);
        Assert.Equal(energy, PlayerEnergy.GetAmount());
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
        server.SkipTo(
            DateTime
                .UnixEpoch.AddMilliseconds(
                    server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss.NextBossTime
                )
                .AddHours(2)
        );
        server.SkipTo(TournamentSchedule.GetCurrentSlot(server.Clock.UtcNow).Start.AddMinutes(31));
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
    }

    [Fact]
    public void World_boss_fight_does_not_begin_if_its_price_cannot_be_paid_once_the_server_has_answered()
    {
        using TestServer server = new();
        ConnectDuringEvents(server);
        FightWorldBoss();
        Assert.True(OpenScreens.IsWaitingForServer);
        ProtectedData.Set(SaveKeys.Gold, 10);
        TestServer.RunUntil(static () => !OpenScreens.IsWaitingForServer);
        Run(1);
        Assert.Equal(
            ("WorldBoss", 10, ""),
            (Scenes.ActiveName, Rewards.GetOwnedAmount(RewardType.Gold), SaveData.GetString("PaidEntry"))
        );
    }

    /// <param name="flown">Number of today's fights against the clan boss.</param>
    static void JoinClan(TestServer server, int flown)
    {
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
        server.CreateClan();
        for (int fight = 0; fight < flown; fight++)
            TestServer.SendAndWait(new StartClanBossFightRequest());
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
        int free = TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft;
        CloseWhileItLoads(FightClanBoss);
        server.Connect();
        SendFightReports();
        Assert.Equal(free, TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft);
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
            (
                Rewards.GetOwnedAmount(RewardType.Crystal),
                TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft
            );
        (int crystals, int free) = Left();
        Scenes.Load("ClanBoss");
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBossScreen>() is { BossPanel.IsActiveSelf: true });
        GameObject.FindFirst<ClanBossScreen>()!.PlayButton.Click();
        Run(1);
        StartClanBossFightRequest first = new()
        {
            Entry = free > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal,
            DealId = "first",
        };
        TestServer.SendAndWait(first);
        SaveData.SetString("ClanDeal", "boss " + Convert.ToBase64String(MessageFormat.Pack(first)));
        server.Clock.Move(TimeSpan.FromDays(daysLater));
        if (pressesAgain)
            LoadoutPopup.Instance.StartButton.Click();
        else
            Scenes.Load("Clan");
        TestServer.RunUntil(() => ClanDeal.OpenDeal.Length == 0 && BattleManager.HasInstance == pressesAgain);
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
        server.CreateClan();
        int free = TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft;
        // Use up the daily limit, so that the server refuses the gold that is still owed.
        TestServer.SendAndWait(new CreditBoughtClanGoldRequest { Amount = 20_000 });
        ClanWallet.UnsentGold = ClanWallet.GoldPerPack;
        StartClanBossFightResponse unflown = TestServer.SendAndWait(new StartClanBossFightRequest());
        SaveData.SetString(
            "ClanBossReport",
            Convert.ToBase64String(
                MessageFormat.Pack(
                    new ReportClanBossDamageRequest
                    {
                        BossId = unflown.Boss.BossId,
                        FightNumber = unflown.FightNumber,
                        HasNotStarted = true,
                    }
                )
            )
        );
        bool isThere = false;
        ClanBossFight.EnterFight(ClanBossEntry.Free, () => isThere = true);
        TestServer.RunUntil(() => isThere);
        Assert.Equal(free - 1, TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft);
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
        ProgressStore.SetPlayerName("Anna");
        server.CreateClan();
        for (int fight = 0; fight < 3; fight++)
            TestServer.SendAndWait(new StartClanBossFightRequest());
        Scenes.Load("ClanBoss");
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanBossScreen>()
                is { BossPanel.IsActiveSelf: true, FreePlayButton.GameObject.IsActiveSelf: true }
        );
        GameObject.FindFirst<ClanBossScreen>()!.FreePlayButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        Assert.Equal([Pilot], PlayerEnergy.PilotsAboard);
    }

    static void FightClanBoss()
    {
        Scenes.Load("ClanBoss");
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBossScreen>() is { BossPanel.IsActiveSelf: true });
        GameObject.FindFirst<ClanBossScreen>()!.PlayButton.Click();
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
    }

    static void FlyTournament()
    {
        Scenes.Load("Tournament");
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<TournamentScreen>() is { } lobby && lobby.PlayButton.GameObject.IsActiveSelf
        );
        GameObject.FindFirst<TournamentScreen>()!.PlayButton.Click();
    }

    static void FightWorldBoss()
    {
        WorldBossStatus.Boss = null;
        Scenes.Load("WorldBoss");
        TestServer.RunUntil(static () => WorldBossStatus.Boss != null);
        while (WorldBossTurns.Count > 0)
            WorldBossTurns.UseOrBuyTurn();
        GameObject.FindFirst<WorldBossScreen>()!.PlayButton.Click();
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
    }

    /// <summary>Pilots recover until the refund, which only comes with the next visit to the home screen.</summary>
    [Fact]
    public void Refund_of_pilot_energy_keeps_what_the_pilot_has_recovered_meanwhile()
    {
        DateTime now = new(2031, 5, 5, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => now;
        PilotManager.AddEnergy(Pilot, -40, 0);
        Assert.True(PlayerEnergy.TryPay(5));
        now = now.AddHours(2).AddMinutes(1);
        PaidEntry.Refund();
        Assert.Equal(10 + 8, PilotManager.GetEnergy(Pilot));
    }

    static void CloseWhileItLoads(Action enter)
    {
        int[] before = Possessions();
        enter();
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        Assert.NotEqual(before, Possessions());
        World.Quit();
        TestProfile.Restart();
        // Another device may still run an older version, whose home screen does not open if it finds an unknown kind of
        // entry here.
        Assert.DoesNotContain(PaidEntry.ClanBoss.Name, SaveData.GetString("PaidEntry"));
        PaidEntry.Refund();
        Assert.Equal(before, Possessions());
    }
}
