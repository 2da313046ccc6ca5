/*
 * Checks that closing the game window at an awkward moment of a battle leaves the save as it would
 * be if the battle had run on. Most tests play a situation twice through Begin, which creates a
 * new player and the same random seed each time: once until the game has saved the result by
 * itself, and once cut short by World.Quit. The two SavedNumbers dictionaries must then be equal.
 * LoseShip and BeginLastBossDeath build on Begin to reach a revive offer and a dying last boss.
 * Other tests call TestProfile.Restart after quitting and check what the next start makes of the
 * save.
 */
namespace Vantorix.Tests;

public sealed class ClosedWindowTests : GameTest
{
    const int AdvancedLevel = 40;

    static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The clock stands still, so numbers that depend on the time of day cannot differ between the
    /// two passes that a test compares.
    /// </summary>
    public ClosedWindowTests() => DeviceClock.SystemClock = static () => Noon;

    /// <summary>
    /// Endless modes are left out because they are ended through EndlessResult, which has its own
    /// test below.
    /// </summary>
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
        BattleManager.Instance.OnFieldCleared();
        // The first pass gets enough time for the result to appear and to be saved. Its numbers
        // are the reference for the second pass.
        Run(7);
        Assert.Equal(BattleOutcome.Won, BattleManager.Instance.Outcome);
        Dictionary<string, int> won = SavedNumbers();
        // Without this check, a victory that saved nothing at all would pass the comparisons
        // below.
        Assert.NotEqual(before, won);
        // Quitting after the result must not pay a second time, so the numbers have to stay as
        // they are.
        World.Quit();
        Assert.Equal(won, SavedNumbers());
        // The second pass differs only in its end: the window closes two seconds after the field
        // was cleared instead of seven.
        Begin(scene);
        BattleManager.Instance.OnFieldCleared();
        Run(2);
        World.Quit();
        // The restart comes before the comparison, so the numbers are those that the next start of
        // the game finds.
        TestProfile.Restart();
        Assert.Equal(won, SavedNumbers());
    }

    /// <summary>The roguelite mode has a result screen of its own, and shared bosses show the damage instead.</summary>
    public static TheoryData<string> ScenesThatPayAtOnce =>
        [
            .. BattleMode
                .All.Where(static mode => mode is { IsEndless: false } and not (UniverseXMode or SharedBossMode))
                .Select(static mode => mode.Scene),
        ];

    /// <summary>Also with purchased double gold, and in modes that pay in another currency.</summary>
    [Theory, MemberData(nameof(ScenesThatPayAtOnce))]
    public void Result_shows_the_amount_that_was_actually_paid(string scene)
    {
        foreach (bool isWon in new[] { true, false })
        {
            Begin(scene);
            BattleGold.IsDoubled = true;
            ServerAnnouncements.BossRushSeason = new() { League = 1 };
            CurrentChallenge.CollectedGold = 100;
            // The list covers several modes, so the wave is set only where the scene has a
            // LevelManager.
            if (LevelManager.HasInstance)
                LevelManager.Instance.WaveNumber = 6;
            // Counted after all preparations, so the difference taken later contains nothing but
            // the payment for this battle.
            int before = CountCoins();
            if (isWon)
                BattleManager.Instance.RecordWinAndShowResult();
            else
                BattleManager.Instance.RecordLossAndShowResult();
            Run(5);
            int paid = CountCoins() - before;
            // A victory has to pay something. A defeat may pay nothing, and then the screen must
            // show the formatted zero.
            Assert.True(paid > 0 || !isWon);
            // The text is compared with the growth of the player's stock rather than with a
            // calculated reward. Doubling that is shown but not paid, or paid but not shown,
            // therefore fails.
            Assert.Equal(Localizer.FormatNumber(paid), GameObject.FindFirst<BattleResult>()!.GoldText.Value);
        }

        // Adding up the three currencies lets one test serve modes that pay differently. If a mode
        // pays 30 event coins and no gold, the sum grows by 30.
        static int CountCoins() =>
            new[] { RewardType.Gold, RewardType.EventCoin, RewardType.BossRushCoin }.Sum(Rewards.GetOwnedAmount);
    }

    [Fact]
    public void Won_endless_stage_pays_the_same_if_the_window_closes_before_the_result()
    {
        Begin("Endless");
        BattleManager.Instance.EndlessResult.EndStage();
        Run(3);
        Dictionary<string, int> won = SavedNumbers();
        // The stage has already been paid here, so quitting must leave the numbers alone.
        World.Quit();
        Assert.Equal(won, SavedNumbers());
        Begin("Endless");
        BattleManager.Instance.EndlessResult.EndStage();
        // No frame runs between the end of the stage and the quit, so the payment cannot rely on a
        // later frame.
        World.Quit();
        Assert.Equal(won, SavedNumbers());
    }

    [Theory]
    [InlineData("Campaign")]
    [InlineData("Endless")]
    [InlineData("Hell")]
    [InlineData("BossRush")]
    [InlineData("DailyChallengeBattle")]
    public void Closing_the_window_during_a_revive_offer_counts_as_declining_it(string scene)
    {
        LoseShip(scene);
        // The reference pass declines the offer with a click and leaves one second for the defeat
        // to be saved. The second pass quits while the same offer is still open.
        ReviveOfferPanel.Instance!.ClickSkip();
        Run(1);
        Dictionary<string, int> declined = SavedNumbers();
        LoseShip(scene);
        World.Quit();
        Assert.Equal(declined, SavedNumbers());
    }

    /// <summary>
    /// Loses the ship in wave 6 with no lives remaining, which opens the revive dialog. The final
    /// assertion makes sure that callers really act during the offer and not after the battle has
    /// ended.
    /// </summary>
    static void LoseShip(string scene)
    {
        Begin(scene);
        LevelManager.Instance.WaveNumber = 6;
        BattleManager.Instance.Lives.Remaining = 0;
        TestBattle.LoseShip();
        Assert.True(BattleScreen.Instance!.ReviveDialog.IsOpen);
    }

    /// <summary>The boss takes a while to die, and enemies that it has summoned are still alive.</summary>
    [Theory]
    [InlineData("Campaign")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("Endless")]
    [InlineData("DailyChallengeBattle")]
    [InlineData("EventBattle")]
    [InlineData("ClanBossBattle")]
    [InlineData("WorldBossBattle")]
    public void Closing_the_window_while_the_last_boss_dies_counts_as_a_full_victory(string scene)
    {
        BeginLastBossDeath(scene);
        // Twelve seconds outlast the death of the boss, so this pass ends with a regular victory.
        Run(12);
        Assert.Equal(BattleOutcome.Won, BattleManager.Instance.Outcome);
        Dictionary<string, int> won = SavedNumbers();
        BeginLastBossDeath(scene);
        // The victory must still be open when the window closes. Otherwise this pass would only
        // repeat the case of a result that was already recorded.
        Assert.Equal((BattleState.Playing, BattleOutcome.None), (BattleManager.State, BattleManager.Instance.Outcome));
        World.Quit();
        Assert.Equal(won, SavedNumbers());
    }

    /// <summary>Summoned enemies may keep touching the ship all that time.</summary>
    [Theory]
    [InlineData("Campaign")]
    [InlineData("BossCampaign")]
    [InlineData("BossRush")]
    [InlineData("Endless")]
    [InlineData("ClanBossBattle")]
    [InlineData("WorldBossBattle")]
    public void Ship_cannot_be_lost_between_the_death_of_the_last_boss_and_the_victory(string scene)
    {
        BeginLastBossDeath(scene);
        // 720 frames at 60 per second are twelve seconds, the time in which the previous test
        // expects the victory. A hit in each of them leaves no gap in which the ship could be lost
        // unnoticed.
        for (int tick = 0; tick < 720; tick++)
        {
            PlayerShip.Instance.TakeHit(null, 1);
            World.RunFrame();
        }
        Assert.Equal((false, BattleOutcome.Won), (PlayerShip.Instance.IsDead, BattleManager.Instance.Outcome));
    }

    [Fact]
    public void Resumed_endless_run_does_not_repeat_a_boss_that_was_already_beaten()
    {
        const int Second = 2;
        const int Wave = 5;
        // Wave 5 makes the helper set the wave index to 5 - 2 = 3 and destroy that wave, so the
        // boss that follows is the one whose defeat has to be saved as wave 5.
        BeginLastBossDeath("Endless", Second, Wave);
        // The first round quits while the boss is dying, the second soon after the run was loaded
        // again. The saved run has to survive both with the same wave.
        for (int starts = 0; starts < 2; starts++)
        {
            World.Quit();
            Assert.Equal(
                (true, Wave, Wave),
                (SavedEndlessRun.Exists, SaveData.GetInt("EndlessWaveIndex"), EndlessProgress.GetMostPassedWaves())
            );
            // Close the window again before the run has continued.
            TestProfile.Restart();
            Scenes.Load("Endless");
            Run(0.5f);
        }
    }

    /// <summary>
    /// The costs are energy and a booster. An endless run is no longer refunded once it has waves, because it can then
    /// be resumed.
    /// </summary>
    [Theory]
    [InlineData("Campaign", 0.5f, false)]
    [InlineData("Endless", 0.5f, true)]
    [InlineData("Endless", 2, false)]
    public void Costs_of_a_battle_are_refunded_only_until_it_has_started(string scene, float seconds, bool comesBack)
    {
        LoadoutBooster life = LoadoutBoosters.Find(RewardType.ExtraLife);
        Begin("Campaign");
        // The battle only serves to set up an advanced player. The loadout is then opened from the
        // map.
        Scenes.Load("CampaignMap");
        Run(1);
        Rewards.Grant(RewardType.ExtraLife, 1, TransactionSource.None, null);
        (int, int) before = (life.OwnedPieces, PlayerEnergy.GetAmount());
        LoadoutPopup.Instance.Show(isEndless: scene == "Endless");
        Run(1);
        // The popup may open with the booster already selected, and taking it again would change
        // the cost.
        if (!life.IsSelected())
            Assert.True(life.TryTakeFromStock(0));
        LoadoutPopup.Instance.StartButton.Click();
        // The loading time varies, so the seconds of the test case are counted from the moment the
        // battle scene is active.
        RunUntil(() => Scenes.ActiveName == scene);
        Run(seconds);
        Assert.Equal(scene, Scenes.ActiveName);
        World.Quit();
        TestProfile.Restart();
        PaidEntry.Refund();
        // The pair is compared as a whole. A false result therefore shows that at least one of the
        // two costs is gone, not necessarily both.
        Assert.Equal(comesBack, before == (life.OwnedPieces, PlayerEnergy.GetAmount()));
    }

    /// <summary>For example, the shop has led the player from the loadout to another mode.</summary>
    [Fact]
    public void Booster_chosen_in_a_loadout_is_not_lost_to_a_mode_without_a_loadout()
    {
        LoadoutBooster life = LoadoutBoosters.Find(RewardType.ExtraLife);
        Begin("Campaign");
        Rewards.Grant(RewardType.ExtraLife, 1, TransactionSource.None, null);
        int before = life.OwnedPieces;
        Assert.True(life.TryTakeFromStock(0));
        // Universe X is entered with a payment of its own while the booster is still taken from
        // the stock.
        PaidEntry.AddPayment(PaidEntry.UniverseEnergy, 1);
        Scenes.Load("UniverseX");
        Run(1);
        World.Quit();
        TestProfile.Restart();
        LoadoutBoosters.RecoverAfterCrash();
        // The exact number is required, so a recovery that returned the booster twice would fail
        // as well.
        Assert.Equal(before, life.OwnedPieces);
    }

    [Fact]
    public void Endless_run_closed_while_loading_still_starts_after_the_last_beaten_boss()
    {
        const int Fourth = 4;
        const int Best = 20;
        const int Camp = 15;
        Begin("Endless", Fourth);
        // Begin creates a new player, so the record can only be set afterwards, and the scene has
        // to be loaded again to start with it.
        SaveData.SetInt("highestEndlessWave", Best);
        Scenes.Load("Endless");
        Run(0.5f);
        World.Quit();
        TestProfile.Restart();
        Scenes.Load("Endless");
        Run(3);
        // With a highest wave of 20, the run begins at wave index 15 and counts 15 waves as
        // skipped, although the earlier start was cut off after half a second.
        Assert.Equal((Camp, Camp), (EndlessLevelGenerator.Instance.ShownWaveIndex, EndlessProgress.SkippedWaves));
    }

    [Fact]
    public void Beating_two_bosses_at_once_is_no_victory_while_a_bigger_one_is_still_to_come()
    {
        const int Pair = 43;
        Begin("BossCampaign", Pair);
        Run(4);
        // Only bosses that are already active are defeated. FindAll returns a new list, so a
        // defeat may change AllBosses without disturbing the loop.
        BossController.AllBosses.FindAll(static boss => boss.GameObject.IsActive).ForEach(static boss => boss.Defeat());
        Run(0.5f);
        World.Quit();
        Assert.Equal(BattleOutcome.None, BattleManager.Instance.Outcome);
    }

    [Theory]
    [InlineData("BossRush")]
    [InlineData("WorldBossBattle")]
    public void Time_limit_that_expires_while_the_last_boss_dies_does_not_prevent_the_victory(string scene)
    {
        // The first pass does nothing but wait for the time limit, so the test measures the limit
        // instead of repeating its value.
        BeginWithToughBoss();
        RunUntil(static () => BattleManager.State != BattleState.Playing);
        float limit = BattleManager.Instance.SecondsPlayed;

        BeginWithToughBoss();
        // Begin has already used some of the time. With a limit of 60 seconds and 4 played, this
        // waits 55.5 and stops half a second before the end.
        Run(limit - 0.5f - BattleManager.Instance.SecondsPlayed);
        Assert.Equal((BattleState.Playing, BattleOutcome.None), (BattleManager.State, BattleManager.Instance.Outcome));
        BossController.AllBosses.ForEach(static boss => boss.PlayDeathAnimation());
        // This runs well past the limit, so the time expires while the boss is still dying.
        Run(12);
        Assert.Equal(BattleOutcome.Won, BattleManager.Instance.Outcome);

        void BeginWithToughBoss()
        {
            Begin(scene);
            // Neither side may end the fight early: the ship cannot die, and where there is a
            // LevelManager its boss gets far more health than usual.
            PlayerShip.Instance.CanDie = false;
            if (LevelManager.HasInstance)
                LevelManager.Instance.Boss.SetHealth(1_000_000, bulletSpeedFactor: 1, isShared: true);
        }
    }

    /// <summary>
    /// Stops half a second into the death of the last boss, with one summoned enemy alive and the
    /// ship unprotected. A null wave means the last one of the level.
    /// </summary>
    static void BeginLastBossDeath(string scene, int level = 1, int? wave = null)
    {
        Begin(scene, level);
        // Quest items only count if they are caught, which would make the results differ.
        BattleDrops.CanDropQuestItems = false;
        if (LevelManager.HasInstance && LevelManager.Instance is { WaveObjects.Count: > 1 } waves)
        {
            // Of ten waves, index 8 is the last but one. Destroying it brings on the final wave
            // without playing the others.
            waves.WaveIndex = (wave ?? waves.WaveObjects.Count) - 2;
            waves.CurrentWave!.Destroy();
        }
        Run(8);
        // This enemy cannot die, so the field is certain not to be empty when the boss is gone.
        Enemy called = TestBattle.AddEnemy(new Vector2(0, 3), 100);
        called.CanDie = false;
        // Removes the long invulnerability from Begin, which would otherwise hide a loss of the
        // ship.
        PlayerShip.Instance.Protection.Clear();
        BossController
            .AllBosses.FindAll(static boss => boss.GameObject.IsActive)
            .ForEach(static boss => boss.PlayDeathAnimation());
        Run(0.5f);
    }

    /// <summary>
    /// Starts a battle with a new player and returns the numbers saved by then. The level only
    /// matters for scenes in SideMode.All. All other scenes use the fixed advanced level and ignore
    /// it.
    /// </summary>
    static Dictionary<string, int> Begin(string scene, int level = 1)
    {
        TestProfile.CreatePlayer();
        // Equal seeds make drops and other random results agree between two passes, provided that
        // both take the same steps.
        GameRandom.Seed(1);
        if (Array.Find(SideMode.All, row => row.Scene == scene) is { } side)
        {
            side.StartLevel(level);
        }
        else
        {
            TypicalPlayers.SetUpPlayer(AdvancedLevel);
            CurrentBattle.Level = AdvancedLevel;
            BossRushState.Level = 1;
            Scenes.Load(scene);
        }
        Run(2);
        // The ship has to survive the waiting times of the tests, during which nobody steers it.
        PlayerShip.Instance.Protection.ExtendInvulnerability(60);
        Run(2);
        return SavedNumbers();
    }

    /// <summary>
    /// Returns all numbers in the save file, plain and encrypted, except best times and the hints that have been shown.
    /// </summary>
    static Dictionary<string, int> SavedNumbers() =>
        SaveData
            .OpenStore!.IntByKey.Concat(
                SaveData.OpenStore.TextByKey.Select(static row =>
                    KeyValuePair.Create(row.Key, ProtectedData.DecodeValue(row.Value))
                )
            )
            .Where(static row =>
                row.Value != 0
                && !row.Key.StartsWith("KnowsGuest", StringComparison.Ordinal)
                && !row.Key.StartsWith("BestTime", StringComparison.Ordinal)
            )
            .OrderBy(static row => row.Key, StringComparer.Ordinal)
            .ToDictionary();

    /// <summary>The server learns the result of the fight with the next connection.</summary>
    [Fact]
    public void Boss_rush_fight_counts_even_if_the_window_closes_during_it()
    {
        Begin("BossRush");
        // Checked during the fight, so the entry found after quitting must have been written by
        // the quit.
        Assert.Equal("", SaveData.GetString("BRWAIT"));
        World.Quit();
        Assert.NotEqual("", SaveData.GetString("BRWAIT"));
    }

    [Fact]
    public void Won_battle_cannot_be_paused_with_the_back_key()
    {
        BeginLastBossDeath("Campaign");
        // The victory is not recorded yet at this moment, since the boss has only begun to die,
        // but the key must already have no effect.
        SceneBackKey.Instance.HandleKey();
        Assert.False(CurrentBattle.IsPaused);
    }
}
