namespace Vantorix.Tests;

public class EndlessRunTests
{
    public EndlessRunTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
    }

    public static TheoryData<int> Stages => [.. Enumerable.Range(1, EndlessMilestone.All.Length)];

    [Theory]
    [MemberData(nameof(Stages))]
    public void Endless_stage_has_all_its_waves_in_order_of_difficulty_and_ends_with_a_boss(int number)
    {
        EndlessMilestone stage = EndlessMilestone.All[number - 1];
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        run.GenerateLevel(number - 1, fromLastSave: false);

        Assert.Equal(stage.Target, run.levels.Count);
        Assert.Equal(
            stage.Bosses.Select(b => b.Wave),
            run.levels.Index().Where(w => w.Item.isBossWave).Select(w => w.Index + 1)
        );
        Assert.True(run.levels[^1].isBossWave);
        Assert.Equal([1, 2, 3], run.levels.Take(3).Select(w => w.wave));
        Assert.All(
            run.levels.Where(w => !w.isBossWave),
            w =>
                Assert.True(w.wave < LevelLibrary.WaveCount(w.level) || !LevelLibrary.IsBossLevel(w.level), w.LevelName)
        );
        int[] sums = [.. run.levels.Skip(3).Where(w => !w.isBossWave).Select(w => w.SumWaveLevel)];
        Assert.Equal(sums.Order(), sums);
    }

    /// <summary>
    /// With runs saved by older versions, the loadout lets the player bring boosters that the run still has.
    /// </summary>
    [Fact]
    public void Booster_brought_again_into_a_run_that_still_has_it_is_returned_to_stock()
    {
        LoadoutBooster bomb = LoadoutBoosters.All[3];
        int owned = 0;
        TestBattle.Begin(
            scene: "EndLess",
            before: () =>
            {
                SavedEndlessRun.Exists = true;
                SavedEndlessRun.Lives = 2;
                SavedEndlessRun.HasBomb = true;
                Rewards.Grant(bomb.Stock, 1, TransactionSource.None, null);
                owned = bomb.Owned;
                Assert.True(bomb.TryTake(0));
            }
        );
        Assert.Equal((true, owned), (bomb.IsChosen(), bomb.Owned));
    }

    /// <summary>Older versions do not write these keys, so the values are left over from an earlier run.</summary>
    [Fact]
    public void Run_saved_by_an_older_version_does_not_get_the_boosters_of_an_earlier_run()
    {
        TestBattle.Begin(
            scene: "EndLess",
            before: static () =>
            {
                SavedEndlessRun.Exists = true;
                SavedEndlessRun.Lives = 1;
                SavedEndlessRun.HasPowerBooster = true;
                SavedEndlessRun.HasSuperBooster = true;
                SavedEndlessRun.SlowMotionFuel = 20;
            }
        );
        Assert.Equal((false, false, 0), (ItemManager.powerUp, ItemManager.superPower, GameManager.Instance.timeFuel));
    }

    /// <summary>
    /// A run can hold only one booster of each kind. This one was found during the run, and another one is in stock.
    /// </summary>
    [Fact]
    public void Resumed_run_does_not_take_a_booster_from_stock_that_it_still_has()
    {
        const int Life = 2;
        LoadoutBooster life = LoadoutBoosters.All[Life];
        GameManager run = TestBattle.Begin(scene: "EndLess", before: static () => TypicalPlayers.SetUpPlayer(60));
        TestShip.Run(1);
        ItemManager.life = true;
        run.AbandonBattle();
        Scenes.Load("ChoseLevel");
        TestShip.Run(1);
        Rewards.Grant(life.Stock, 1, TransactionSource.None, null);
        int owned = life.Owned;
        UILoadout.Instance.Show(true);
        TestShip.Run(1);
        UILoadout.Instance.SelectBought(life);
        Assert.Equal(
            (false, false, owned),
            (UILoadout.Instance.boosters[Life].button.Interactable, life.IsChosen(), life.Owned)
        );
    }

    /// <summary>After choosing a new run, the player can still go back, or close the game while it loads.</summary>
    [Fact]
    public void Saved_run_is_kept_until_a_new_one_has_actually_begun()
    {
        const int Super = 1;
        GameManager run = TestBattle.Begin(scene: "EndLess", before: static () => TypicalPlayers.SetUpPlayer(60));
        ItemManager.superPower = true;
        run.AbandonBattle();
        AskForAnother();
        UILoadout.Instance.Hide();
        AskForAnother();
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active.StartsWith("Loading", StringComparison.Ordinal));
        World.Quit();
        TestProfile.Restart();
        OpenLoadout();
        Assert.False(UILoadout.Instance.boosters[Super].button.Interactable);

        static void OpenLoadout()
        {
            Scenes.Load("Home");
            TestShip.Run(1);
            UILoadout.Instance.Show(true);
            TestShip.Run(1);
            Assert.True(UILoadout.Instance.savedRun.ActiveSelf);
        }

        static void AskForAnother()
        {
            OpenLoadout();
            UILoadout.Instance.btnStart.Click();
            TestShip.Run(1);
            DialogConfirm.Instance.NoButton.Click();
            TestShip.Run(1);
            Assert.False(UILoadout.Instance.savedRun.ActiveSelf);
        }
    }

    /// <summary>
    /// Stage 2 has its bosses at waves 5 and 15. The wheel comes after the mine game, which would use up its prizes.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Mine_game_and_then_the_wheel_come_before_the_first_boss_of_an_endless_run(bool hasWheel)
    {
        static EndlessLevelGenerator Run() => EndlessLevelGenerator.Instance;
        TestBattle.Begin(
            scene: "EndLess",
            before: static () => MGEncryptedData.SetInt(EndlessLevelGenerator.MilestoneKey, 2)
        );
        Assert.Equal([4], Enumerable.Range(0, Run().levels.Count).Where(Run().IsMineGameDue));
        LevelManager waves = LevelManager.Instance;
        waves.waveIndex = 4;
        waves.startEndlessWaveCount = 2;
        MGEncryptedData.SetInt(SaveKeys.SPIN_ENDLESS_SUCCESS, hasWheel ? 0 : GameNumbers.MAX_VIDEO_INGAME);
        GameManager.state = GameManager.State.Playing;
        waves.ShowEndlessModeWave(checkWin: true);
        TestShip.Run(3);
        Assert.NotNull(GameObject.FindFirst<HeroCircle>());
        Assert.False(UISpinEndless.hasInstance);
        Assert.NotEqual(4, Run().waveIndex);
        GameObject.FindFirst<HeroCircle>()!.parentCircle.Destroy();
        TestShip.Run(3);
        Assert.Equal(hasWheel, UISpinEndless.hasInstance);
        if (hasWheel)
        {
            Assert.NotEqual(4, Run().waveIndex);
            UISpinEndless.Instance.btnSkip.Click();
            TestShip.Run(1);
        }
        Assert.Equal(4, Run().waveIndex);
    }

    [Fact]
    public void Last_endless_stage_can_be_repeated_and_all_points_are_kept()
    {
        for (int stage = 1; stage <= EndlessMilestone.All.Length; stage++)
            EndlessLevelGenerator.Instance.SaveMileStone();
        int all = EndlessLevelGenerator.Points;
        // The result screen can repeat the stage before the map is opened.
        BattleMode.Endless.Replay();
        EndlessLevelGenerator.SaveHighestWave(7);
        EndlessLevelGenerator.SaveHighestWave(5);
        EndlessLevelGenerator.RepeatLastStage();
        Assert.Equal(
            (EndlessMilestone.All.Length, 7, all),
            (
                EndlessLevelGenerator.GetSaveMileStone,
                EndlessLevelGenerator.GetHighestWave(),
                EndlessLevelGenerator.Points
            )
        );
    }

    /// <summary>Stage 7 has bosses at waves 10, 20, 30 and 40.</summary>
    [Fact]
    public void New_endless_run_starts_after_the_last_defeated_boss_and_pays_only_for_further_waves()
    {
        TestBattle.Begin(
            scene: "EndLess",
            before: static () =>
            {
                MGEncryptedData.SetInt(EndlessLevelGenerator.MilestoneKey, 7);
                EndlessLevelGenerator.SaveHighestWave(26);
            }
        );
        Assert.Equal((20, 20), (LevelManager.Instance.waveIndex, EndlessLevelGenerator.PaidWaves));
        Assert.Equal(6, PlayerController.Instance.levelBull);
        Assert.Empty(EndlessLevelGenerator.PassedBosses);
        int before = DecodeData.Get(SaveKeys.GOLD);
        LevelManager.Instance.countWave = 21;
        GameManager.Instance.RewardGoldEndless();
        Assert.Equal(before, DecodeData.Get(SaveKeys.GOLD));
        EndlessLevelGenerator.Instance.ResetHighestWave();
        Assert.Equal(0, EndlessLevelGenerator.RunStartWave(EndlessLevelGenerator.GetHighestWave()));
    }

    [Fact]
    public void Wave_display_of_a_run_that_starts_late_shows_no_other_wave_before_its_own()
    {
        TestBattle.Begin(
            scene: "EndLess",
            before: static () =>
            {
                MGEncryptedData.SetInt(EndlessLevelGenerator.MilestoneKey, 7);
                EndlessLevelGenerator.SaveHighestWave(26);
            }
        );
        Text where = GameObject.FindFirst<LevelController>()!.Get<Text>()!;
        HashSet<string> told = [];
        for (int tick = 0; tick < 300; tick++)
        {
            World.Tick();
            told.Add(where.Value);
        }
        Assert.Equal(["", Localizer.Localize("txt_wave_x", "21")], told);
    }

    /// <summary>A run that starts after a late boss has full power from the beginning.</summary>
    [Fact]
    public void Power_booster_is_not_used_up_while_the_ship_has_full_power()
    {
        TestBattle.Begin(scene: "EndLess");
        PlayerController ship = PlayerController.Instance;
        ship.LevelBullUp(PlayerController.MaxPower);
        ItemManager.powerUp = true;
        KillOne();
        Assert.True(ItemManager.powerUp);
        ship.DownBull(0);
        KillOne();
        Assert.False(ItemManager.powerUp);

        static void KillOne()
        {
            // Enemies that carry a pickup drop that one instead.
            static bool IsPlain(Enemy enemy) => enemy.dropBonusEnemy == DropBonusEnemy.normal;
            while (!GameManager.aliveEnemies.Exists(IsPlain))
                World.Tick();
            GameManager.aliveEnemies.Find(IsPlain)!.TakePureDamage(1_000_000);
        }
    }

    [Fact]
    public void Run_resumed_after_a_restart_still_has_its_unused_boosters()
    {
        const float Fuel = 20;
        TestBattle.Begin(scene: "EndLess", before: static () => ItemManager.maxTimeFuel = ItemManager.timeSlowFuel);
        TestShip.Run(2);
        ItemManager.powerUp = true;
        ItemManager.superPower = true;
        ItemManager.activeBoom = true;
        ItemManager.typeActiveBomb = (int)BombType.Electro;
        ItemManager.life = true;
        GameManager.Instance.timeFuel = Fuel;
        World.Quit();
        TestProfile.Restart();
        Scenes.Load("EndLess");
        TestShip.Run(1.5f);
        Assert.Equal(
            (true, true, true, 1, Fuel),
            (
                ItemManager.powerUp,
                ItemManager.superPower,
                ItemManager.activeBoom,
                ItemManager.typeActiveBomb,
                GameManager.Instance.timeFuel
            )
        );
        Assert.Equal(
            (BombType.Electro, true),
            (PlayerController.Instance.bombType, Player.Instance.safeZone!.ActiveSelf)
        );
    }
}
