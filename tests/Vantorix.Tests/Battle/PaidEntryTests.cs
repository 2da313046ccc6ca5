namespace Vantorix.Tests;

public sealed class PaidEntryTests : IDisposable
{
    const int Far = 60, Pilot = 1;

    public void Dispose() => GAMESTATE.raidLeague = new();

    /// <summary>Each way into a battle that costs something, from its last press.</summary>
    static readonly Dictionary<string, Action> Ways = new()
    {
        ["a loadout"] = static () =>
        {
            UICustomItem.Instance.Show(false);
            TestShip.Run(1);
            LoadoutBoosters.All[0].TryTake(0);
            ExtraShips.TryTake(ExtraShips.First);
            UICustomItem.Instance.btnStart.Click();
        },
        ["a boss again"] = static () => BossRecord.Fight(1, 1),
        ["small bosses"] = static () =>
        {
            Assert.True(MiniBossLadder.TryPay(1));
            MiniBossLadder.Fly();
        },
        ["the boss rush"] = static () => Rush(freeTurns: 2),
        ["the boss rush for crystals"] = static () => Rush(freeTurns: 0),
        ["the roguelite"] = static () => Assert.True(UniverseXManager.Instance.TryPlay(0)),
    };

    public static TheoryData<string> Names => [.. Ways.Keys];

    static void Rush(int freeTurns)
    {
        DecodeData.Set(GAMESTATE.BOSS_RUSH_FREE_TURN, freeTurns);
        GAMESTATE.raidLeague = new() { lvBoss = 1, league = 1, timeEnd = long.MaxValue / 1_000_000 };
        UIBossRush.Instance.Show();
        TestShip.Run(1);
        UIBossRush.Instance.btnPlay.Click();
    }

    /// <summary>The pilots' energy and the turns, too.</summary>
    static int[] Possessions() =>
    [
        .. Enum.GetValues<TypeRewardAll>().Select(Rewards.Owned), PilotManager.GetPilotEnergy(Pilot), ExtraShips.Stock(ExtraShips.First), NewbieEventManager.GetBossRushCrystalTurn(),
    ];

    /// <summary>The second time after the first: a price that rises with each turn would show.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Whoever_closes_the_window_while_a_battle_loads_has_what_he_had(string way)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(Far);
        PilotManager.SetPilotUnlock(Pilot, 1, PilotSource.NONE, null);
        PilotManager.SetPilotUsing(Pilot);
        Rewards.Grant(TypeRewardAll.ITEM_POWER, 1, TransactionSource.None, null);
        Rewards.Grant(TypeRewardAll.X_ENERGY, 1, TransactionSource.None, null);
        ItemManager.AddNumSpaceShip(ExtraShips.First, 1);
        DecodeData.Set(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, 9);
        int[] before = Possessions();
        for (int round = 0; round < 2; round++)
        {
            Scenes.Load("ChoseLevel");
            TestShip.Run(1);
            Ways[way]();
            for (int i = 0; i < 600 && !Scenes.Active.StartsWith("Loading", StringComparison.Ordinal); i++)
                World.Tick();
            Assert.StartsWith("Loading", Scenes.Active);
            Assert.NotEqual(before, Possessions());
            World.Quit();
            TestProfile.Restart();
            PaidEntry.GiveBack();
            Assert.Equal(before, Possessions());
        }
    }
}
