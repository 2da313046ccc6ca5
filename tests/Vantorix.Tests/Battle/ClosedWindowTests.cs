namespace Vantorix.Tests;

public sealed class ClosedWindowTests : IDisposable
{
    const int Far = 40;

    static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> usualClock = DeviceClock.Device;

    public ClosedWindowTests() => DeviceClock.Device = static () => Noon;

    public void Dispose() => DeviceClock.Device = usualClock;

    public static TheoryData<string> Decided => [.. BattleMode.All.Where(static mode => !mode.IsEndless).Select(static mode => mode.Scene)];

    /// <summary>What the result writes down is there at the next start, too, if the window was closed before it came.</summary>
    [Theory, MemberData(nameof(Decided))]
    public void Who_has_won_keeps_all_of_it_when_he_closes_the_window_before_the_result(string scene)
    {
        Dictionary<string, int> before = Begin(scene);
        GameManager.Instance.ClearField();
        TestShip.Run(7);
        Assert.Equal(BattleEnd.Won, GameManager.Instance.Ended);
        Dictionary<string, int> won = Stored();
        Assert.NotEqual(before, won);
        World.Quit();
        Assert.Equal(won, Stored());
        Begin(scene);
        GameManager.Instance.ClearField();
        TestShip.Run(2);
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(won, Stored());
    }

    /// <summary>Also to who has bought double gold, and where it is no gold.</summary>
    [Theory, MemberData(nameof(Decided))]
    public void The_result_says_how_much_has_come(string scene)
    {
        foreach (bool isWon in new[] { true, false })
        {
            Begin(scene);
            MGEncryptedData.SetInt("x2Gold", 1);
            if (LevelManager.instanceExists)
                LevelManager.Instance.countWave = 6;
            int gold = DecodeData.Get(GAMESTATE.GOLD);
            if (isWon)
                GameManager.Instance.ShowWin();
            else
                GameManager.Instance.ShowLose();
            TestShip.Run(5);
            int came = GameManager.Instance.Mode.PaysGold ? DecodeData.Get(GAMESTATE.GOLD) - gold : GameManager.goldMake;
            Assert.Equal(Words.Number(came), GameObject.FindFirst<BattleResult>()!.gold.Value);
        }
    }

    [Fact]
    public void A_stage_that_is_won_pays_whether_its_result_is_waited_for_or_not()
    {
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        TestShip.Run(3);
        Dictionary<string, int> won = Stored();
        World.Quit();
        Assert.Equal(won, Stored());
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        World.Quit();
        Assert.Equal(won, Stored());
    }

    [Theory]
    [InlineData("Level")]
    [InlineData("EndLess")]
    [InlineData("LevelHell")]
    [InlineData("BossRush")]
    [InlineData("LevelDailyChalenge")]
    public void A_window_that_is_closed_over_the_offer_of_a_life_has_said_no(string scene)
    {
        LoseShip(scene);
        UISaveMe.instance!.ClickSkip();
        TestShip.Run(1);
        Dictionary<string, int> declined = Stored();
        LoseShip(scene);
        World.Quit();
        Assert.Equal(declined, Stored());
    }

    static void LoseShip(string scene)
    {
        Begin(scene);
        LevelManager.Instance.countWave = 6;
        GameManager.Instance.endlessLife = 0;
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(2);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
    }

    /// <summary>He takes his time to fall apart, and whom he has called still flies about.</summary>
    [Theory]
    [InlineData("Level")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("EndLess")]
    [InlineData("LevelDailyChalenge")]
    [InlineData("LevelEvent")]
    [InlineData("ClanBossPlay")]
    [InlineData("BossWorldPlay")]
    public void Who_closes_the_window_while_the_last_boss_falls_apart_has_won_as_if_he_had_waited(string scene)
    {
        FellLastBoss(scene);
        TestShip.Run(12);
        Assert.Equal(BattleEnd.Won, GameManager.Instance.Ended);
        Dictionary<string, int> won = Stored();
        FellLastBoss(scene);
        Assert.Equal((GameManager.State.Playing, BattleEnd.None), (GameManager.state, GameManager.Instance.Ended));
        World.Quit();
        Assert.Equal(won, Stored());
    }

    /// <summary>Whom he has called may hang on the ship all the while.</summary>
    [Theory]
    [InlineData("Level")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("EndLess")]
    [InlineData("ClanBossPlay")]
    [InlineData("BossWorldPlay")]
    public void Nothing_takes_the_ship_between_the_fall_of_the_last_boss_and_the_victory(string scene)
    {
        FellLastBoss(scene);
        for (int tick = 0; tick < 720; tick++)
        {
            Player.Instance.TakeHit(null, 1);
            World.Tick();
        }
        Assert.Equal((false, BattleEnd.Won), (Player.Instance.isDead, GameManager.Instance.Ended));
    }

    [Fact]
    public void A_boss_who_was_beaten_on_the_way_is_not_met_again()
    {
        const int Second = 2, Wave = 5;
        FellLastBoss("EndLess", Second, Wave);
        for (int starts = 0; starts < 2; starts++)
        {
            World.Quit();
            Assert.Equal((1, Wave, Wave), (MGEncryptedData.GetInt("SaveGameNew"), MGEncryptedData.GetInt("EndlessWaveIndex"), EndlessLevelGenerator.GetHighestWave()));
            // Closed again before it has gone on.
            TestProfile.Restart();
            Scenes.Load("EndLess");
            TestShip.Run(0.5f);
        }
    }

    /// <summary>Energy and a booster that was taken along. An endless run can wait once it has waves.</summary>
    [Theory]
    [InlineData(false, "Loading", 0, true)]
    [InlineData(false, "Level", 0.5f, false)]
    [InlineData(true, "EndLess", 0.5f, true)]
    [InlineData(true, "EndLess", 2, false)]
    public void What_a_battle_costs_comes_back_if_the_window_closes_before_it_stands(bool isEndless, string scene, float seconds, bool comesBack)
    {
        const int Life = 2;
        Begin("Level");
        Scenes.Load("ChoseLevel");
        TestShip.Run(1);
        Rewards.Grant(TypeRewardAll.ITEM_LIFE, 1, TransactionSource.None, null);
        (int, int) before = (LoadoutBoosters.All[Life].Owned, ItemManager.GetPVPEnergy());
        UILoadout.Instance.Show(isEndless);
        TestShip.Run(1);
        if (!LoadoutBoosters.All[Life].IsChosen())
            Assert.True(LoadoutBoosters.All[Life].TryTake(0));
        UILoadout.Instance.btnStart.Click();
        for (int i = 0; i < 600 && Scenes.Active != scene; i++)
            World.Tick();
        TestShip.Run(seconds);
        Assert.Equal(scene, Scenes.Active);
        World.Quit();
        TestProfile.Restart();
        PaidEntry.GiveBack();
        Assert.Equal(comesBack, before == (LoadoutBoosters.All[Life].Owned, ItemManager.GetPVPEnergy()));
    }

    /// <summary>The shop, say, has led from it to another mode.</summary>
    [Fact]
    public void What_lies_in_a_loadout_is_not_lost_to_a_battle_that_has_none()
    {
        const int Life = 2;
        Begin("Level");
        Rewards.Grant(TypeRewardAll.ITEM_LIFE, 1, TransactionSource.None, null);
        int before = LoadoutBoosters.All[Life].Owned;
        Assert.True(LoadoutBoosters.All[Life].TryTake(0));
        PaidEntry.Note(PaidEntry.UniverseEnergy, 1);
        Scenes.Load("UniverseX");
        TestShip.Run(1);
        World.Quit();
        TestProfile.Restart();
        LoadoutBoosters.Recover();
        Assert.Equal(before, LoadoutBoosters.All[Life].Owned);
    }

    [Fact]
    public void A_run_that_is_closed_before_its_waves_are_there_still_begins_behind_the_last_beaten_boss()
    {
        const int Fourth = 4, Best = 20, Camp = 15;
        Begin("EndLess", Fourth);
        MGEncryptedData.SetInt("highestEndlessWave", Best);
        Scenes.Load("EndLess");
        TestShip.Run(0.5f);
        World.Quit();
        TestProfile.Restart();
        Scenes.Load("EndLess");
        TestShip.Run(3);
        Assert.Equal((Camp, Camp), (EndlessLevelGenerator.Instance.waveIndex, EndlessLevelGenerator.PaidWaves));
    }

    [Fact]
    public void Who_fells_a_pair_at_once_has_not_won_while_a_greater_one_is_to_come()
    {
        const int Pair = 43;
        Begin("BossCampaign", Pair);
        TestShip.Run(4);
        MGBossController.instances.FindAll(static boss => boss.GameObject.Active).ForEach(static boss => boss.BossDes());
        TestShip.Run(0.5f);
        World.Quit();
        Assert.Equal(BattleEnd.None, GameManager.Instance.Ended);
    }

    [Theory]
    [InlineData("BossRush", 92)]
    [InlineData("BossWorldPlay", 600)]
    public void Time_that_runs_out_while_the_last_boss_falls_apart_takes_nothing(string scene, float limit)
    {
        const float Before = 0.5f, Tough = 1_000_000;
        Begin(scene);
        Player.Instance.SetInvul(limit);
        if (LevelManager.instanceExists)
            LevelManager.Instance.ChangeBossHP(Tough, 1, true, 0);
        TestShip.Run(limit - Before - GameManager.Instance.timebonus);
        Assert.Equal((GameManager.State.Playing, BattleEnd.None), (GameManager.state, GameManager.Instance.Ended));
        MGBossController.instances.ForEach(static boss => boss.PlayDieAnim());
        TestShip.Run(12);
        Assert.Equal(BattleEnd.Won, GameManager.Instance.Ended);
    }

    [Fact]
    public void What_is_won_cannot_be_left_any_more()
    {
        FellLastBoss("Level");
        ((IBackStep)UIGameplay.instance!).GoBack();
        Assert.False(ItemManager.isPause);
    }

    static void FellLastBoss(string scene, int level = 1, int? wave = null)
    {
        Begin(scene, level);
        if (LevelManager.instanceExists && LevelManager.Instance is { levelWaveObjs.Count: > 1 } waves)
        {
            waves.waveIndex = (wave ?? waves.levelWaveObjs.Count) - 2;
            waves.assignedWaveObj!.Destroy();
        }
        TestShip.Run(8);
        Enemy called = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 3));
        called.SetHp(100);
        called.canDie = false;
        // What he drops has to be caught.
        ItemManager.isQuestAvailable = false;
        Player.Instance.ClearInvulStatus();
        MGBossController.instances.FindAll(static boss => boss.GameObject.Active).ForEach(static boss => boss.PlayDieAnim());
        TestShip.Run(0.5f);
    }

    static Dictionary<string, int> Begin(string scene, int level = 1)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(1);
        if (Array.Find(SideLevels.All, row => row.Scene == scene) is { } side)
        {
            side.Begin(level);
        }
        else
        {
            TypicalPlayers.Become(Far);
            (GameManager.levelScene, RushState.bossRushLevel, RushState.bossRushNum) = (Far, 1, 1);
            Scenes.Load(scene);
        }
        TestShip.Run(2);
        Player.Instance.SetInvul(60);
        TestShip.Run(2);
        return Stored();
    }

    /// <summary>All numbers of the player's data, plain and coded, but for whom he has met and how long he took.</summary>
    static Dictionary<string, int> Stored() => MGEncryptedData.encData!.ints.Concat(MGEncryptedData.encData.strings.Select(static row => KeyValuePair.Create(row.Key, DecodeData.DecodeValue(row.Value))))
        .Where(static row => row.Value != 0 && !row.Key.StartsWith("KnowsGuest", StringComparison.Ordinal) && !row.Key.StartsWith("BestTime", StringComparison.Ordinal)).OrderBy(static row => row.Key, StringComparer.Ordinal).ToDictionary();
}
