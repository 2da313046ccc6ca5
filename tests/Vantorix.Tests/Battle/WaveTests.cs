/*
 * Checks how waves run in a live battle: when enemies and formations appear, what a wave waits for
 * before the next one comes, and how formations move. Many tests begin a battle with TestBattle,
 * advance it with Run or frame by frame with World.RunFrame, and read shared state such as
 * Battlefield.Enemies and the wave index of the level manager. Tests that send a plan of their own
 * first disable the level manager, so that its waves do not mix with theirs. Where enemies have to
 * live until the test removes them, the ship is kept from firing.
 */
namespace Vantorix.Tests;

public class WaveTests : GameTest
{
    static LevelManager Waves => LevelManager.Instance;

    /// <summary>Runs the battle and kills all enemies as soon as they appear.</summary>
    static void ClearWaves(float seconds)
    {
        // Sixty frames make one second, so 25 seconds are 1500 frames.
        for (int i = 0; i < seconds * 60; i++)
        {
            World.RunFrame();
            // Killing an enemy can change the list of the battlefield, so the loop runs over a
            // copy.
            foreach (Enemy enemy in Battlefield.Enemies.ToArray())
                enemy.Kill();
        }
    }

    [Fact]
    public void Missing_wave_is_skipped_and_the_others_keep_their_positions()
    {
        // A level number that no other test uses.
        const int Own = 99;
        // Must be registered before the battle begins, because the battle looks up its level by
        // this number.
        Templates.Register(
            "EventLevels/Level" + Own,
            static thing =>
            {
                LevelManager waves = thing.Add<LevelManager>();
                waves.WaveCount = 4;
                waves.ListedWaves = ["1-1", "never made", "1-2", "3-3"];
            }
        );
        TestBattle.Begin(Own, "EventBattle");
        Run(2.5f);
        // The ids skip the unknown name, whereas the objects keep an empty place for it. Level1-2
        // is therefore at position 1 in the one list and at position 2 in the other.
        Assert.Equal(["Level1-1", "Level1-2"], Waves.WaveIds);
        Assert.Null(Waves.WaveObjects[1]);
        Assert.NotNull(Waves.WaveObjects[2]);
        // There is no reward for the own level.
        CurrentBattle.Level = 1;
        ClearWaves(25);
        // The four waves have the indexes 0 to 3, so 4 means that all of them are over and the
        // empty place did not hold up the battle.
        Assert.Equal(
            (4, true),
            (Waves.WaveIndex, BattleManager.State is BattleState.WaitingForWin or BattleState.Survived)
        );
    }

    [Fact]
    public void Wave_waits_for_enemies_still_to_come_but_not_for_those_of_a_mini_wave()
    {
        TestBattle.Begin(3);
        GameObject miniWave = WaveTemplates.Create("Level1-1")!;
        Run(2.5f);
        EnemySpawner spawner = miniWave.Get<EnemySpawner>()!;
        // Set before spawning starts, because the enemies take their own extra-wave mark from it.
        spawner.IsExtraWave = true;
        miniWave.SetActive(true);
        spawner.StartSpawning();
        Run(1);
        Assert.Contains(Battlefield.Enemies, static enemy => enemy.IsInExtraWave);
        // Both numbers are noted before the kills and must be the same afterwards: the deaths of
        // extra enemies neither end the current wave nor count towards the enemies it still has to
        // send.
        int wave = Waves.WaveIndex;
        int left = EnemySpawner.RemainingCount;
        foreach (Enemy enemy in Battlefield.Enemies.Where(static enemy => enemy.IsInExtraWave).ToArray())
            enemy.Kill();
        Assert.Equal((wave, left), (Waves.WaveIndex, EnemySpawner.RemainingCount));
    }

    /// <summary>No shot reaches the enemy there.</summary>
    [Fact]
    public void Wave_does_not_wait_forever_for_an_enemy_lost_outside_the_screen()
    {
        TestBattle.Begin(3);
        PlayerShip.Instance.CanDie = false;
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        Run(10);
        Enemy lost = Battlefield.Enemies[0];
        int wave = Waves.WaveIndex;
        foreach (Enemy other in Battlefield.Enemies.Where(other => other != lost).ToArray())
            other.Kill();
        // The flight, its pending calls and the tweens could each move the enemy back into view,
        // so all three are stopped before it is put at x = 30.
        lost.Flight!.Enabled = false;
        lost.Flight.CancelCalls();
        Tweens.StopAll(lost.GameObject);
        lost.Transform.Position = new(30, 0);
        // The wave still waits after 200 seconds and has moved on after 260, so the time limit has
        // to lie between the two.
        Run(200);
        Assert.Equal(wave, Waves.WaveIndex);
        Run(60);
        Assert.True(Waves.WaveIndex > wave);
    }

    [Fact]
    public void Enemies_take_several_times_the_damage_after_a_long_fight_but_not_after_a_long_pause()
    {
        TestBattle.Begin(3);
        PlayerController.Instance.Enabled = false;
        PlayerShip.Instance.CanDie = false;
        // Sets the health to 1000 before a hit of 10, so that the loss shows the current damage
        // factor: a loss of 30 would mean three times the nominal damage.
        float LostAfter(float seconds)
        {
            Run(seconds);
            Enemy enemy = Battlefield.Enemies[0];
            enemy.Health = 1000;
            enemy.ChangeHealth(-10, DamageType.None);
            return 1000 - enemy.Health;
        }
        float fresh = LostAfter(12);
        PausePopup.PauseBattle();
        // If this minute in the pause counted as fighting, the next hit would do more damage than
        // the fresh one. Only the 50 seconds of fighting further down may raise it.
        Run(60);
        PausePopup.Instance.ClickResume();
        Assert.Equal(fresh, LostAfter(0.1f), 0.1f);
        Assert.InRange(LostAfter(50) / fresh, 3, 6);
    }

    [Fact]
    public void Next_formation_comes_when_few_enemies_are_left_or_after_a_time_limit()
    {
        static int Flying(int from) =>
            Battlefield.Enemies.Count(enemy =>
                enemy is { IsBossOrPart: false, IsInExtraWave: false } && enemy.Kind == from
            );
        static void Send(string plan)
        {
            GameObject thing = new("Wave");
            thing.Add<EnemySpawner>().SpawnWave(WaveBuilder.Build(WavePlan.Read(plan), 1000, 0, 1));
        }
        TestBattle.Begin();
        // Keep the level's own waves away.
        Waves.Enabled = false;
        // The two kinds go to the two formations, which lets Flying tell them apart: seven enemies
        // of kind 2 first, then five of kind 3.
        Send("line7+line5 kind=2/3 few=2 after=20");
        Run(4);
        Assert.Equal((7, 0), (Flying(2), Flying(3)));
        foreach (Enemy enemy in Battlefield.Enemies.Where(static enemy => enemy.Kind == 2).Take(5).ToArray())
            enemy.Kill();
        // Five of seven are dead, so two are left and few=2 is met. The second formation comes
        // after about 6 seconds, long before after=20.
        Run(2);
        Assert.Equal((2, 5), (Flying(2), Flying(3)));
        // Nobody is killed this time, so only after=3 can bring the second formation while all
        // seven of the first are still flying.
        Send("line7+line5 kind=4/6 few=2 after=3");
        Run(5);
        Assert.Equal((7, 5), (Flying(4), Flying(6)));
    }

    [Fact]
    public void Light_enemies_cross_the_field_once_few_enemies_of_the_wave_are_left()
    {
        static int Riders() => Battlefield.Enemies.Count(static enemy => enemy.IsInExtraWave);
        TestBattle.Begin(21);
        // Otherwise, the ship would shoot the enemies that have to stay.
        PlayerShip.Instance.CanDie = false;
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        Run(4);
        Assert.Equal(0, Riders());
        int most = 0;
        for (int frame = 0; frame < 20 * 60; frame++)
        {
            World.RunFrame();
            // The highest count is kept, because riders leave the field again and a count at the
            // end could miss them.
            most = Math.Max(most, Riders());
            // Keep three of them alive.
            foreach (Enemy enemy in Battlefield.Enemies.Where(static enemy => !enemy.IsInExtraWave).Skip(3).ToArray())
                enemy.Kill();
        }
        // The three enemies kept alive hold the battle in its first wave, although riders come and
        // go meanwhile.
        Assert.Equal(0, Waves.WaveIndex);
        Assert.InRange(most, 5, 17);
    }

    [Fact]
    public void Wave_ends_when_enemies_that_only_pass_through_have_left()
    {
        TestBattle.Begin();
        Waves.Enabled = false;
        PlayerShip.Instance.CanDie = false;
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        GameObject wave = new("Wave");
        wave.Add<EnemySpawner>()
            .SpawnWave(WaveBuilder.Build(WavePlan.Read("couriers+press kind=3/0 few=0 riders=0 gift=1"), 1000, 0, 1));
        Run(3);
        Assert.Equal(
            [EnemyDrop.PowerUp, EnemyDrop.None],
            Battlefield.Enemies.Select(static enemy => enemy.Drops.CarriedDrop)
        );
        // Nobody fires, so the enemies can vanish only by flying out. That alone must bring the
        // count to 0 and remove the wave's object.
        Run(20);
        Assert.Equal((0, true), (WaveTracker.Count, wave.IsDestroyed));
    }

    /// <summary>The game takes longer to load for some players, and a match may begin with a single life.</summary>
    [Theory]
    [InlineData("TwoPlayerMatch")]
    [InlineData("Survival")]
    public void No_enemy_appears_before_all_players_have_started(string scene)
    {
        // The waves exist before the battle begins, so an empty field is not due to a lack of
        // them. The end of the test confirms this by starting them.
        MatchLevelGenerator.Instance.CreateWaves(CombatPowerRange.Range2, isSurvival: false);
        TestBattle.Begin(scene: scene);
        int most = 0;
        for (int second = 0; second < 15; second++)
        {
            Run(1);
            most = Math.Max(most, Battlefield.Enemies.Count);
        }
        Assert.Equal(0, most);
        Waves.StartEndless();
        Run(15);
        Assert.NotEmpty(Battlefield.Enemies);
    }

    [Fact]
    public void Fast_and_still_waves_have_no_fly_attacks()
    {
        TestBattle.Begin(50);
        FlyAttackPlanner attacks = FlyAttackPlanner.Instance!;
        Waves.Enabled = false;
        // Number and index must both point to the first wave: the number matches the planned
        // attacks below, and the index matches the spawner that the loop replaces.
        Waves.WaveNumber = 1;
        Waves.WaveIndex = 0;
        attacks.PlannedWaves = [new WaveFlyAttacks { WaveNumber = 1, MaxAttackers = 3 }];
        List<int> most = [];
        foreach (string sky in new[] { "plain", "fast", "still", "dark" })
        {
            Waves.Spawners[0] = BaseSpawner
                .CreateHolder<EnemySpawner>("Wave", WaveBuilder.Build(WavePlan.Read("line7 sky=" + sky), 10, 0, 1))
                .Get<EnemySpawner>();
            attacks.ApplyWaveSettings();
            most.Add(attacks.MaxAttackers);
        }
        // The order matters as well: after two skies that set the maximum to 0, the dark one must
        // get the planned 3 back.
        Assert.Equal([3, 0, 0, 3], most);
    }

    /// <summary>
    /// Half of 12 is 6, which gives 18. Half of 4 would add only 2, yet the result is 10, so a
    /// small chance gains more than its share. A chance of 0 stays 0, so a bonus does not make an
    /// impossible drop possible.
    /// </summary>
    [Theory]
    [InlineData(12, 0.5f, 18)]
    [InlineData(4, 0.5f, 10)]
    [InlineData(0, 0.5f, 0)]
    public void Drop_bonus_has_a_noticeable_effect_even_on_small_chances(int chance, float bonus, int expected) =>
        Assert.Equal(expected, EnemyDrops.AddChanceBonus(chance, bonus));

    /// <summary>
    /// With the outermost enemy at 2.4, the formation sways by 0.42 and that enemy gets to 2.82. At
    /// 3.15 the sway shrinks to 0.15, so it gets no further than 3.3.
    /// </summary>
    [Theory]
    [InlineData(2.4f, 0.42f)]
    [InlineData(3.15f, 0.15f)]
    public void Formation_sways_only_as_far_as_the_field_has_room(float outermost, float reach)
    {
        GameObject formation = new("Formation");
        foreach (float x in new[] { -outermost, 0, outermost })
            new GameObject("Enemy", parent: formation.Transform).Transform.LocalPosition = new Vector2(x, 3);
        formation.Add<WaveFormation>();
        float most = 0;
        for (int i = 0; i < 600; i++)
        {
            World.RunFrame();
            most = Math.Max(most, formation.Transform.Position.X);
        }
        Assert.Equal(reach, most, 0.005f);
    }

    [Fact]
    public void Formation_starts_to_sweep_once_all_enemies_are_in_place_and_stays_within_the_field()
    {
        GameObject formation = new("Formation");
        WaveFormation sway = formation.Add<WaveFormation>();
        // Disabled so that it does not sway the formation itself. It only supplies the number of
        // enemies still to come, which the sweep waits for.
        sway.Enabled = false;
        sway.UnspawnedCount = 1;
        foreach (float x in new[] { -2.4f, 0, 2.4f })
            new GameObject("Enemy", parent: formation.Transform).Transform.LocalPosition = new Vector2(x, 3);
        formation.Add<FormationSweep>().CanMoveSideways = true;
        Run(1);
        Assert.Equal(Vector2.Zero, formation.Transform.Position);
        sway.UnspawnedCount = 0;
        float least = 0;
        float most = 0;
        for (int i = 0; i < 600; i++)
        {
            World.RunFrame();
            least = Math.Min(least, formation.Transform.Position.X);
            most = Math.Max(most, formation.Transform.Position.X);
        }
        // The outer enemies at 2.4 get as far as 2.4 + 0.8 = 3.2 on either side.
        Assert.Equal((-0.8f, 0.8f), (MathF.Round(least, 2), MathF.Round(most, 2)));
    }
}
