namespace Vantorix.Tests;

public sealed class ClosedWindowTests : IDisposable
{
    const int AdvancedLevel = 40;

    static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public ClosedWindowTests() => DeviceClock.SystemClock = static () => Noon;

    public void Dispose() => DeviceClock.SystemClock = usualClock;

    public static TheoryData<string> FiniteModeScenes =>
        [.. BattleMode.All.Where(static mode => !mode.IsEndless).Select(static mode => mode.Scene)];

    /// <summary>
    /// Everything that the result would save must also be there after a restart if the window was closed before the
    /// result appeared.
    /// </summary>
    [Theory, MemberData(nameof(FiniteModeScenes))]
    public void Victory_is_saved_completely_if_the_window_closes_before_the_result(string scene)
    {
        Dictionary<string, int> before = Begin(scene);
        GameManager.Instance.OnFieldCleared();
        TestShip.Run(7);
        Assert.Equal(BattleOutcome.Won, GameManager.Instance.Outcome);
        Dictionary<string, int> won = SavedNumbers();
        Assert.NotEqual(before, won);
        World.Quit();
        Assert.Equal(won, SavedNumbers());
        Begin(scene);
        GameManager.Instance.OnFieldCleared();
        TestShip.Run(2);
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(won, SavedNumbers());
    }

    /// <summary>Also with purchased double gold, and in modes that pay in another currency.</summary>
    [Theory, MemberData(nameof(FiniteModeScenes))]
    public void Result_shows_the_amount_that_was_actually_paid(string scene)
    {
        foreach (bool isWon in new[] { true, false })
        {
            Begin(scene);
            GameManager.IsGoldDoubled = true;
            if (LevelManager.instanceExists)
                LevelManager.Instance.countWave = 6;
            int gold = DecodeData.Get(SaveKeys.GOLD);
            if (isWon)
                GameManager.Instance.ShowWin();
            else
                GameManager.Instance.ShowLose();
            TestShip.Run(5);
            int came = GameManager.Instance.Mode.PaysGold ? DecodeData.Get(SaveKeys.GOLD) - gold : GameManager.goldMake;
            Assert.Equal(Localizer.Number(came), GameObject.FindFirst<BattleResult>()!.gold.Value);
        }
    }

    [Fact]
    public void Won_endless_stage_pays_the_same_if_the_window_closes_before_the_result()
    {
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        TestShip.Run(3);
        Dictionary<string, int> won = SavedNumbers();
        World.Quit();
        Assert.Equal(won, SavedNumbers());
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        World.Quit();
        Assert.Equal(won, SavedNumbers());
    }

    [Theory]
    [InlineData("Level")]
    [InlineData("EndLess")]
    [InlineData("LevelHell")]
    [InlineData("BossRush")]
    [InlineData("LevelDailyChalenge")]
    public void Closing_the_window_during_a_revive_offer_counts_as_declining_it(string scene)
    {
        LoseShip(scene);
        UISaveMe.instance!.ClickSkip();
        TestShip.Run(1);
        Dictionary<string, int> declined = SavedNumbers();
        LoseShip(scene);
        World.Quit();
        Assert.Equal(declined, SavedNumbers());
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

    /// <summary>The boss takes a while to die, and enemies that it has summoned are still alive.</summary>
    [Theory]
    [InlineData("Level")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("EndLess")]
    [InlineData("LevelDailyChalenge")]
    [InlineData("LevelEvent")]
    [InlineData("ClanBossPlay")]
    [InlineData("BossWorldPlay")]
    public void Closing_the_window_while_the_last_boss_dies_counts_as_a_full_victory(string scene)
    {
        BeginLastBossDeath(scene);
        TestShip.Run(12);
        Assert.Equal(BattleOutcome.Won, GameManager.Instance.Outcome);
        Dictionary<string, int> won = SavedNumbers();
        BeginLastBossDeath(scene);
        Assert.Equal(
            (GameManager.State.Playing, BattleOutcome.None),
            (GameManager.state, GameManager.Instance.Outcome)
        );
        World.Quit();
        Assert.Equal(won, SavedNumbers());
    }

    /// <summary>Summoned enemies may keep touching the ship all that time.</summary>
    [Theory]
    [InlineData("Level")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("EndLess")]
    [InlineData("ClanBossPlay")]
    [InlineData("BossWorldPlay")]
    public void Ship_cannot_be_lost_between_the_death_of_the_last_boss_and_the_victory(string scene)
    {
        BeginLastBossDeath(scene);
        for (int tick = 0; tick < 720; tick++)
        {
            Player.Instance.TakeHit(null, 1);
            World.Tick();
        }
        Assert.Equal((false, BattleOutcome.Won), (Player.Instance.isDead, GameManager.Instance.Outcome));
    }

    [Fact]
    public void Resumed_endless_run_does_not_repeat_a_boss_that_was_already_beaten()
    {
        const int Second = 2;
        const int Wave = 5;
        BeginLastBossDeath("EndLess", Second, Wave);
        for (int starts = 0; starts < 2; starts++)
        {
            World.Quit();
            Assert.Equal(
                (true, Wave, Wave),
                (
                    SavedEndlessRun.Exists,
                    MGEncryptedData.GetInt("EndlessWaveIndex"),
                    EndlessLevelGenerator.GetHighestWave()
                )
            );
            // Close the window again before the run has continued.
            TestProfile.Restart();
            Scenes.Load("EndLess");
            TestShip.Run(0.5f);
        }
    }

    /// <summary>
    /// The costs are energy and a booster. An endless run is no longer refunded once it has waves, because it can then
    /// be resumed.
    /// </summary>
    [Theory]
    [InlineData(false, "Loading", 0, true)]
    [InlineData(false, "Level", 0.5f, false)]
    [InlineData(true, "EndLess", 0.5f, true)]
    [InlineData(true, "EndLess", 2, false)]
    public void Battle_costs_are_refunded_if_the_window_closes_before_the_battle_has_started(
        bool isEndless,
        string scene,
        float seconds,
        bool comesBack
    )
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
        PaidEntry.Refund();
        Assert.Equal(comesBack, before == (LoadoutBoosters.All[Life].Owned, ItemManager.GetPVPEnergy()));
    }

    /// <summary>For example, the shop has led the player from the loadout to another mode.</summary>
    [Fact]
    public void Booster_chosen_in_a_loadout_is_not_lost_to_a_mode_without_a_loadout()
    {
        const int Life = 2;
        Begin("Level");
        Rewards.Grant(TypeRewardAll.ITEM_LIFE, 1, TransactionSource.None, null);
        int before = LoadoutBoosters.All[Life].Owned;
        Assert.True(LoadoutBoosters.All[Life].TryTake(0));
        PaidEntry.AddPayment(PaidEntry.UniverseEnergy, 1);
        Scenes.Load("UniverseX");
        TestShip.Run(1);
        World.Quit();
        TestProfile.Restart();
        LoadoutBoosters.RefundReservations();
        Assert.Equal(before, LoadoutBoosters.All[Life].Owned);
    }

    [Fact]
    public void Endless_run_closed_while_loading_still_starts_after_the_last_beaten_boss()
    {
        const int Fourth = 4;
        const int Best = 20;
        const int Camp = 15;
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
    public void Beating_two_bosses_at_once_is_no_victory_while_a_bigger_one_is_still_to_come()
    {
        const int Pair = 43;
        Begin("BossCampaign", Pair);
        TestShip.Run(4);
        MGBossController
            .instances.FindAll(static boss => boss.GameObject.Active)
            .ForEach(static boss => boss.BossDes());
        TestShip.Run(0.5f);
        World.Quit();
        Assert.Equal(BattleOutcome.None, GameManager.Instance.Outcome);
    }

    [Theory]
    [InlineData("BossRush", 92)]
    [InlineData("BossWorldPlay", 600)]
    public void Time_limit_that_expires_while_the_last_boss_dies_does_not_prevent_the_victory(string scene, float limit)
    {
        const float Before = 0.5f;
        const float Tough = 1_000_000;
        Begin(scene);
        Player.Instance.SetInvul(limit);
        if (LevelManager.instanceExists)
            LevelManager.Instance.ChangeBossHP(Tough, 1, true, 0);
        TestShip.Run(limit - Before - GameManager.Instance.timebonus);
        Assert.Equal(
            (GameManager.State.Playing, BattleOutcome.None),
            (GameManager.state, GameManager.Instance.Outcome)
        );
        MGBossController.instances.ForEach(static boss => boss.PlayDieAnim());
        TestShip.Run(12);
        Assert.Equal(BattleOutcome.Won, GameManager.Instance.Outcome);
    }

    [Fact]
    public void Won_battle_cannot_be_paused_with_the_back_key()
    {
        BeginLastBossDeath("Level");
        ((IBackStep)UIGameplay.instance!).GoBack();
        Assert.False(ItemManager.isPause);
    }

    static void BeginLastBossDeath(string scene, int level = 1, int? wave = null)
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
        // Quest items only count if they are caught, which would make the results differ.
        ItemManager.isQuestAvailable = false;
        Player.Instance.ClearInvulStatus();
        MGBossController
            .instances.FindAll(static boss => boss.GameObject.Active)
            .ForEach(static boss => boss.PlayDieAnim());
        TestShip.Run(0.5f);
    }

    static Dictionary<string, int> Begin(string scene, int level = 1)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(1);
        if (Array.Find(SideLevels.All, row => row.Scene == scene) is { } side)
        {
            side.Begin(level);
        }
        else
        {
            TypicalPlayers.SetUpPlayer(AdvancedLevel);
            GameManager.levelScene = AdvancedLevel;
            RushState.bossRushLevel = 1;
            RushState.bossRushNum = 1;
            Scenes.Load(scene);
        }
        TestShip.Run(2);
        Player.Instance.SetInvul(60);
        TestShip.Run(2);
        return SavedNumbers();
    }

    /// <summary>
    /// Returns all numbers in the save file, plain and encrypted, except best times and the hints that have been shown.
    /// </summary>
    static Dictionary<string, int> SavedNumbers() =>
        MGEncryptedData
            .encData!.ints.Concat(
                MGEncryptedData.encData.strings.Select(static row =>
                    KeyValuePair.Create(row.Key, DecodeData.DecodeValue(row.Value))
                )
            )
            .Where(static row =>
                row.Value != 0
                && !row.Key.StartsWith("KnowsGuest", StringComparison.Ordinal)
                && !row.Key.StartsWith("BestTime", StringComparison.Ordinal)
            )
            .OrderBy(static row => row.Key, StringComparer.Ordinal)
            .ToDictionary();
}
