/*
 * Checks that the price of a battle comes back if the window closes while the battle is still
 * loading. CloseWhileItLoads is the shared path: it records Possessions, runs an entry action,
 * waits for a loading scene, quits, restarts the profile, calls PaidEntry.Refund and compares. The
 * constructor prepares an advanced player with a captain before each case, as xUnit creates a new
 * instance for each. The tournament and the world boss also need a TestServer, which
 * ConnectDuringEvents moves to a time when both are open.
 */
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
            // Both come out of a stock that the test has filled beforehand, so the refund has to
            // return goods as well as the price of the start.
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
        // Decides how the entry is paid: with 2 a free turn is available, with 0 it has to be a
        // crystal turn. It is set again on each call, so both rounds start alike.
        ProtectedData.Set(SaveKeys.BossRushFreeTurnsLeft, freeTurns);
        // The season ends at about 9.2 × 10^12 ms, far ahead of the clock, yet a million times
        // below the largest long, which leaves room for calculations without an overflow.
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
        // Grants what the different ways may spend, so that one setup serves all of them.
        Rewards.Grant(RewardType.PowerBooster, 1, TransactionSource.None, null);
        Rewards.Grant(RewardType.UniverseXEnergy, 1, TransactionSource.None, null);
        PlayerHangar.AddExtraShips(ExtraShips.FirstShip, 1);
        ProtectedData.Set(SaveKeys.BossRushCrystalTurnsLeft, 9);
        for (int round = 0; round < 2; round++)
        {
            // The previous round ended with a quit and a restart, so each one has to enter from
            // the map again.
            Scenes.Load("CampaignMap");
            Run(1);
            CloseWhileItLoads(PaidBattles[way]);
        }
    }

    [Fact]
    public void Nothing_is_refunded_twice()
    {
        // Reflection finds the kinds among the public fields, so a new kind is tested without a
        // change here. GetValue(null) works because the fields are static.
        PaidEntry.Kind[] kinds =
        [
            .. typeof(PaidEntry)
                .GetFields()
                .Where(static field => field.FieldType == typeof(PaidEntry.Kind))
                .Select(static field => (PaidEntry.Kind)field.GetValue(null)!),
        ];
        // Assert.All passes on an empty list, so a filter that matches nothing would go unnoticed
        // without this.
        Assert.NotEmpty(kinds);
        Assert.All(
            kinds,
            static kind =>
            {
                PaidEntry.AddPayment(kind, 1);
                PaidEntry.Refund();
                // The whole save after the first refund is the reference. Anything that the second
                // refund gave back would change this text.
                string data = SaveData.ToText();
                PaidEntry.Refund();
                Assert.Equal(data, SaveData.ToText());
            }
        );
    }

    /// <summary>New players start on the map and do not visit the home screen first.</summary>
    [Fact]
    public void New_player_gets_the_refund_on_the_map()
    {
        // Replaces the level 60 player from the constructor.
        TypicalPlayers.SetUpPlayer(4);
        Scenes.Load("CampaignMap");
        Run(1);
        // Read before the start button is clicked, because that click takes the energy.
        int energy = PlayerEnergy.GetAmount();
        LoadoutPopup.Instance.Show(false);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName == "LoadingCampaign");
        World.Quit();
        TestProfile.Restart();
        // The test does not call Refund itself, so the energy has to come back through the scene
        // that the game opens first.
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
        // Has to come before CloseWhileItLoads, which records the possessions at once. Whatever
        // connecting changes would otherwise look like a part of the price.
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
        // The slot is looked up only after the first jump in time, because it depends on the
        // server's clock. The order of the two jumps therefore matters.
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
        // The gold is taken away in the gap between the click and the server's answer, when the
        // first check of the price is already over.
        ProtectedData.Set(SaveKeys.Gold, 10);
        TestServer.RunUntil(static () => !OpenScreens.IsWaitingForServer);
        Run(1);
        Assert.Equal(
            ("WorldBoss", 10, ""),
            (Scenes.ActiveName, Rewards.GetOwnedAmount(RewardType.Gold), SaveData.GetString("PaidEntry"))
        );
    }

    static void FlyTournament()
    {
        Scenes.Load("Tournament");
        // Waits for the screen and for its button to become active, since a click before that
        // would come too early.
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<TournamentScreen>() is { } lobby && lobby.PlayButton.GameObject.IsActiveSelf
        );
        GameObject.FindFirst<TournamentScreen>()!.PlayButton.Click();
    }

    static void FightWorldBoss()
    {
        // Forgets the known boss, so that the wait below ends only when the server has sent one.
        WorldBossStatus.Boss = null;
        Scenes.Load("WorldBoss");
        TestServer.RunUntil(static () => WorldBossStatus.Boss != null);
        // Uses up the turns that are left, so that the fight itself has to buy one.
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
        // The clock reads the local variable each time, so assigning a new value to it later moves
        // the time of the device.
        DeviceClock.SystemClock = () => now;
        PilotManager.AddEnergy(Pilot, -40, 0);
        Assert.True(PlayerEnergy.TryPay(5));
        now = now.AddHours(2).AddMinutes(1);
        PaidEntry.Refund();
        // 10 is the energy before the payment, and 8 is what two hours bring. Restoring the old
        // amount would give only 10.
        Assert.Equal(10 + 8, PilotManager.GetEnergy(Pilot));
    }

    /// <summary>Closes the window while the battle loads, and checks that nothing was lost.</summary>
    internal static void CloseWhileItLoads(Action enter)
    {
        int[] before = Possessions();
        enter();
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        // Without a price, the comparison at the end would pass and prove nothing.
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
