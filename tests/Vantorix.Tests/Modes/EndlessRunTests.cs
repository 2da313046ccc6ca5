/*
 * Checks endless runs from the generated waves to the state that survives leaving, quitting and
 * restarting the game. Most tests first write static state, such as SavedEndlessRun,
 * EndlessProgress or ActiveBoosters, and then call TestBattle.Begin with the "Endless" scene,
 * because the run takes its starting wave and boosters from that state. Values that should count
 * as found during a run are set after the beginning instead. The tests of a restart call
 * World.Quit, then TestProfile.Restart, and then load a scene, in this order. Wave indexes count
 * from zero and wave numbers from one, so wave 5 has index 4.
 */
namespace Vantorix.Tests;

public class EndlessRunTests : GameTest
{
    /// <summary>
    /// Stage numbers begin at one. The range follows the length of EndlessStage.All, so a stage
    /// added there is tested without a change here.
    /// </summary>
    public static TheoryData<int> Stages => [.. Enumerable.Range(1, EndlessStage.All.Length)];

    [Theory]
    [MemberData(nameof(Stages))]
    public void Endless_stage_has_all_its_waves_in_order_of_difficulty_and_ends_with_a_boss(int number)
    {
        EndlessStage stage = EndlessStage.Get(number);
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        // The generator is a shared instance, so this call has to come before its waves are read.
        run.GenerateRun(number, isResumed: false);

        Assert.Equal(stage.LastWave, run.Waves.Count);
        // Index() counts from zero and the waves of the bosses from one, hence the + 1. Comparing
        // the whole sequences also rules out boss waves at places that the stage does not name.
        Assert.Equal(
            stage.Bosses.Select(b => b.Wave),
            run.Waves.Index().Where(w => w.Item.IsBossWave).Select(w => w.Index + 1)
        );
        Assert.True(run.Waves[^1].IsBossWave);
        Assert.Equal([1, 2, 3], run.Waves.Take(3).Select(w => w.WaveNumber));
        // The last wave of a boss level in the campaign is not allowed as an ordinary wave.
        // Earlier waves of such a level are fine, as are all waves of levels without a boss. The
        // level name is only the message for a failure.
        Assert.All(
            run.Waves.Where(w => !w.IsBossWave),
            w =>
                Assert.True(
                    w.WaveNumber < LevelLibrary.GetWaveCount(w.CampaignLevel)
                        || !LevelLibrary.IsBossLevel(w.CampaignLevel),
                    w.LevelName
                )
        );
        // The three opening waves and the boss waves are left out, so only the remaining waves
        // must never become weaker. Two neighbours of equal strength pass.
        int[] sums = [.. run.Waves.Skip(3).Where(w => !w.IsBossWave).Select(w => w.Strength)];
        Assert.Equal(sums.Order(), sums);
    }

    /// <summary>
    /// With runs saved by older versions, the loadout lets the player bring boosters that the run still has.
    /// </summary>
    [Fact]
    public void Booster_brought_again_into_a_run_that_still_has_it_is_returned_to_stock()
    {
        LoadoutBooster bomb = LoadoutBoosters.Find(RewardType.BombBooster);
        int owned = 0;
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.Lives = 2;
        SavedEndlessRun.HasBomb = true;
        Rewards.Grant(bomb.Item, 1, TransactionSource.None, null);
        // Counted after the grant and before the piece is taken, so this is the stock that must be
        // restored.
        owned = bomb.OwnedPieces;
        Assert.True(bomb.TryTakeFromStock(0));
        TestBattle.Begin(scene: "Endless");
        // The bomb stays selected because the saved run has one, while the piece taken above is
        // back in stock.
        Assert.Equal((true, owned), (bomb.IsSelected(), bomb.OwnedPieces));
    }

    /// <summary>Older versions do not write these keys, so the values are left over from an earlier run.</summary>
    [Fact]
    public void Run_saved_by_an_older_version_does_not_get_the_boosters_of_an_earlier_run()
    {
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.Lives = 1;
        // All three leftovers differ from the expected false, false and 0, so loading any one of
        // them makes the test fail.
        SavedEndlessRun.HasPowerBooster = true;
        SavedEndlessRun.HasSuperBooster = true;
        SavedEndlessRun.SlowMotionFuel = 20;
        TestBattle.Begin(scene: "Endless");
        Assert.Equal(
            (false, false, 0),
            (
                ActiveBoosters.HasPowerBooster,
                ActiveBoosters.HasSuperBooster,
                BattleManager.Instance.SlowMotion.FuelSeconds
            )
        );
    }

    /// <summary>
    /// A run can hold only one booster of each kind. This one was found during the run, and another one is in stock.
    /// </summary>
    [Fact]
    public void Resumed_run_does_not_take_a_booster_from_stock_that_it_still_has()
    {
        // Position of the extra life among the booster buttons of the loadout.
        const int Life = 2;
        LoadoutBooster life = LoadoutBoosters.Find(RewardType.ExtraLife);
        TypicalPlayers.SetUpPlayer(60);
        BattleManager run = TestBattle.Begin(scene: "Endless");
        Run(1);
        // Set after the battle has begun, so this extra life belongs to the run and did not come
        // from stock.
        ActiveBoosters.HasExtraLife = true;
        run.EndUnfinishedBattle();
        Scenes.Load("CampaignMap");
        Run(1);
        // Granted only after the run was left. Without a piece in stock, there would be nothing
        // that the loadout could wrongly take.
        Rewards.Grant(life.Item, 1, TransactionSource.None, null);
        int owned = life.OwnedPieces;
        LoadoutPopup.Instance.Show(true);
        Run(1);
        // Selects the booster directly instead of clicking its button. A disabled button alone is
        // therefore not enough: the selection itself must refuse, too.
        LoadoutPopup.Instance.Boosters.SelectBought(life);
        Assert.Equal(
            (false, false, owned),
            (
                LoadoutPopup.Instance.Boosters.BoosterButtons[Life].Button.Interactable,
                life.IsSelected(),
                life.OwnedPieces
            )
        );
    }

    /// <summary>After choosing a new run, the player can still go back, or close the game while it loads.</summary>
    [Fact]
    public void Saved_run_is_kept_until_a_new_one_has_actually_begun()
    {
        // Position of the super booster among the booster buttons of the loadout.
        const int Super = 1;
        TypicalPlayers.SetUpPlayer(60);
        BattleManager run = TestBattle.Begin(scene: "Endless");
        ActiveBoosters.HasSuperBooster = true;
        run.EndUnfinishedBattle();
        AskForAnother();
        // Going back at this point must not cost the player the saved run. The next AskForAnother
        // proves it, since OpenLoadout expects the panel of the saved run.
        LoadoutPopup.Instance.Hide();
        AskForAnother();
        LoadoutPopup.Instance.StartButton.Click();
        // Stops while the loading scene is active, when the new run has been started from the
        // loadout but has not begun yet.
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        World.Quit();
        TestProfile.Restart();
        OpenLoadout();
        // The panel alone would only show that some run is saved. The locked super booster shows
        // that it is the first run, which still has this booster.
        Assert.False(LoadoutPopup.Instance.Boosters.BoosterButtons[Super].Button.Interactable);

        // Also an assertion: each call requires that a saved run is still offered.
        static void OpenLoadout()
        {
            Scenes.Load("Home");
            Run(1);
            LoadoutPopup.Instance.Show(true);
            Run(1);
            Assert.True(LoadoutPopup.Instance.Endless.SavedRunPanel.IsActiveSelf);
        }

        // With a saved run, the start button opens a question first. "No" turns to a new run and
        // hides the panel, but must leave the saved run itself alone.
        static void AskForAnother()
        {
            OpenLoadout();
            LoadoutPopup.Instance.StartButton.Click();
            Run(1);
            ConfirmPopup.Instance.NoButton.Click();
            Run(1);
            Assert.False(LoadoutPopup.Instance.Endless.SavedRunPanel.IsActiveSelf);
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
        // Reads the instance anew on each call, so no reference from before the battle is kept.
        static EndlessLevelGenerator Generator() => EndlessLevelGenerator.Instance;
        SaveData.SetInt(EndlessProgress.StageNumberKey, 2);
        TestBattle.Begin(scene: "Endless");
        // Index 4 is wave 5, the first boss. The list has a single entry, so no mine game is due
        // before the boss at wave 15, which has index 14.
        Assert.Equal([4], Enumerable.Range(0, Generator().Waves.Count).Where(Generator().IsMineGameDue));
        LevelManager waves = LevelManager.Instance;
        waves.WaveIndex = 4;
        waves.ShownEndlessWaves = 2;
        // With all spins of the day used up, the wheel must be left out and the boss must follow
        // the mine game directly.
        SaveData.SetInt(SaveKeys.EndlessWheelSpinsToday, hasWheel ? 0 : GameNumbers.MaxBattleGiftsPerDay);
        BattleManager.State = BattleState.Playing;
        // Asks for the boss wave, but the mine game has to come in between. ShownWaveIndex must
        // not be 4 until everything before the boss is over.
        BattleMode.Endless.ShowNextWave(waves);
        Run(3);
        Assert.NotNull(GameObject.FindFirst<MineGameTarget>());
        Assert.False(EndlessWheelPopup.HasInstance);
        Assert.NotEqual(4, Generator().ShownWaveIndex);
        // Destroying the root ends the mine game. ShowNextWave is not called again, so the wheel
        // or the boss must follow by itself.
        GameObject.FindFirst<MineGameTarget>()!.MineGameRoot.Destroy();
        Run(3);
        Assert.Equal(hasWheel, EndlessWheelPopup.HasInstance);
        if (hasWheel)
        {
            Assert.NotEqual(4, Generator().ShownWaveIndex);
            EndlessWheelPopup.Instance.SkipButton.Click();
            Run(1);
        }
        // Both cases end here: with the wheel after it was skipped, and without it right after the
        // mine game.
        Assert.Equal(4, Generator().ShownWaveIndex);
    }

    [Fact]
    public void Last_endless_stage_can_be_repeated_and_all_points_are_kept()
    {
        // Advances once per stage, so the last call finds no further stage. The number must stay
        // at the last stage while the points for it are still added.
        for (int stage = 1; stage <= EndlessStage.All.Length; stage++)
            EndlessProgress.AdvanceStage();
        int all = EndlessProgress.Points;
        EndlessProgress.SaveMostPassedWaves(9);
        // The result screen can repeat the stage before the map is opened.
        BattleMode.Endless.Replay();
        // Accepted although 7 is less than 9, because Replay has cleared the earlier record. The 5
        // after it is ignored, as only a better result replaces a record.
        EndlessProgress.SaveMostPassedWaves(7);
        EndlessProgress.SaveMostPassedWaves(5);
        // The stage is already being repeated, so this second request must not clear the new
        // record: 9, cleared, 7, still 7.
        EndlessProgress.RepeatLastStage();
        Assert.Equal(
            (EndlessStage.All.Length, 7, all),
            (EndlessProgress.StageNumber, EndlessProgress.GetMostPassedWaves(), EndlessProgress.Points)
        );
    }

    /// <summary>Begins a run of stage 7, whose bosses come at waves 10, 20, 30 and 40. The second was beaten before.</summary>
    static void BeginAfterSecondBoss()
    {
        SaveData.SetInt(EndlessProgress.StageNumberKey, 7);
        // 26 lies between the bosses at 20 and 30, so 20 is the last one beaten. This and the
        // stage must be written before the battle begins, which reads them.
        EndlessProgress.SaveMostPassedWaves(26);
        TestBattle.Begin(scene: "Endless");
    }

    [Fact]
    public void New_endless_run_starts_after_the_last_defeated_boss_and_pays_only_for_further_waves()
    {
        BeginAfterSecondBoss();
        // Twenty waves are skipped, and index 20 is wave 21.
        Assert.Equal((20, 20), (LevelManager.Instance.WaveIndex, EndlessProgress.SkippedWaves));
        // The two skipped bosses do not count as passed in this run.
        Assert.Empty(EndlessLevelGenerator.PassedBosses);
        int before = ProtectedData.Get(SaveKeys.Gold);
        // Reaching wave 21 means that no wave of this run has been passed yet, so nothing is paid.
        // At wave 23, waves 21 and 22 are behind the player and must bring gold.
        LevelManager.Instance.WaveNumber = 21;
        EndlessResult.PayGold();
        Assert.Equal(before, ProtectedData.Get(SaveKeys.Gold));
        LevelManager.Instance.WaveNumber = 23;
        EndlessResult.PayGold();
        Assert.True(ProtectedData.Get(SaveKeys.Gold) > before);
    }

    [Fact]
    public void Run_that_was_lost_cannot_be_resumed()
    {
        BattleManager run = TestBattle.Begin(scene: "Endless");
        // Saved explicitly, and checked on the next line, so that the defeat has a saved run to
        // delete.
        EndlessRun.Save(run);
        Assert.True(SavedEndlessRun.Exists);
        run.EndLostBattle();
        Assert.False(SavedEndlessRun.Exists);
    }

    [Fact]
    public void Wave_display_of_a_run_that_starts_late_shows_no_other_wave_before_its_own()
    {
        BeginAfterSecondBoss();
        Text waveLabel = GameObject.FindFirst<LevelLabel>()!.Get<Text>()!;
        HashSet<string> shownWaves = [];
        // The label is read after every single frame, because a wrong number could be visible for
        // just one of them. The set keeps each different text once.
        for (int tick = 0; tick < 300; tick++)
        {
            World.RunFrame();
            shownWaves.Add(waveLabel.Value);
        }
        // The label may be blank until the first wave is announced, but wave 1 or 20 must never
        // appear.
        Assert.Equal(["", Localizer.Localize("battle_wave", "21")], shownWaves);
    }

    /// <summary>A run that starts after a late boss has full power from the beginning.</summary>
    [Fact]
    public void Power_booster_is_not_used_up_while_the_ship_has_full_power()
    {
        TestBattle.Begin(scene: "Endless");
        PlayerController ship = PlayerController.Instance;
        ship.Power.Raise(WeaponPower.MaxLevel);
        ActiveBoosters.HasPowerBooster = true;
        KillOne();
        Assert.True(ActiveBoosters.HasPowerBooster);
        // Takes the ship below full power, so the booster has a use again and the next kill must
        // spend it.
        ship.Power.LowerAfterDeath(0);
        KillOne();
        Assert.False(ActiveBoosters.HasPowerBooster);

        // Waits for an enemy that carries nothing, since only such a kill gives the booster a
        // chance to act, and then destroys it at once.
        static void KillOne()
        {
            // Enemies that carry a pickup drop that one instead.
            static bool IsPlain(Enemy enemy) => enemy.Drops.CarriedDrop == EnemyDrop.None;
            RunUntil(static () => Battlefield.Enemies.Exists(IsPlain));
            Battlefield.Enemies.Find(IsPlain)!.TakePureDamage(1_000_000);
        }
    }

    [Fact]
    public void Run_resumed_after_a_restart_still_has_its_unused_boosters()
    {
        const float Fuel = 20;
        // Set before the battle, unlike the others, so that the battle begins with slow motion.
        // Its fuel is then lowered to 20 to differ from a full booster.
        ActiveBoosters.SlowMotionSeconds = SlowMotion.BoosterFuelSeconds;
        TestBattle.Begin(scene: "Endless");
        Run(2);
        ActiveBoosters.HasPowerBooster = true;
        ActiveBoosters.HasSuperBooster = true;
        ActiveBoosters.HasBomb = true;
        ActiveBoosters.BombType = (int)BombType.Electro;
        ActiveBoosters.HasExtraLife = true;
        BattleManager.Instance.SlowMotion.FuelSeconds = Fuel;
        // The number of revival offers belongs to the run as well. If it were lost, a restart
        // would begin counting again.
        BattleManager.Instance.Revives.OffersMade = 1;
        // No save method is called in this test, so quitting itself has to store the run.
        World.Quit();
        TestProfile.Restart();
        Scenes.Load("Endless");
        Run(1.5f);
        // The expected 1 is the number of BombType.Electro. The fuel must be exactly 20, so it is
        // neither refilled by the restart nor used up in the first 1.5 seconds.
        Assert.Equal(
            (true, true, true, 1, Fuel, 1),
            (
                ActiveBoosters.HasPowerBooster,
                ActiveBoosters.HasSuperBooster,
                ActiveBoosters.HasBomb,
                ActiveBoosters.BombType,
                BattleManager.Instance.SlowMotion.FuelSeconds,
                BattleManager.Instance.Revives.OffersMade
            )
        );
        // Restored flags are not enough: the ship must also carry the right bomb and show its
        // ring.
        Assert.Equal(
            (BombType.Electro, true),
            (PlayerController.Instance.BombType, PlayerShip.Instance.SafeZone.Ring!.IsActiveSelf)
        );
    }
}
