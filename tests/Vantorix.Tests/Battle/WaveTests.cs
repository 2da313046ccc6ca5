namespace Vantorix.Tests;

public class WaveTests : GameTest
{
    static LevelManager Waves => LevelManager.Instance;

    /// <summary>Runs the battle and kills all enemies as soon as they appear.</summary>
    static void ClearWaves(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            World.RunFrame();
            foreach (Enemy enemy in Battlefield.Enemies.ToArray())
                enemy.Kill();
        }
    }

    /// <summary>Otherwise, enemies would jump back to its beginning again and again.</summary>
    [Fact]
    public void Looping_flight_path_within_the_screen_ends_where_it_begins() =>
        Assert.Empty(
            LevelLibrary
                .Paths.Values.Where(static path =>
                    path.IsLoop
                    && path.GetPoints(default, false) is var points
                    && points[0] != points[^1]
                    && MathF.Abs(points[0].X) < 3.6f
                    && MathF.Abs(points[0].Y) < 6.4f
                )
                .Select(static path => path.Name)
        );

    [Fact]
    public void Missing_wave_is_skipped_and_the_others_keep_their_positions()
    {
        // A level number that no other test uses.
        const int Own = 99;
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
        Assert.Equal(["Level1-1", "Level1-2"], Waves.WaveIds);
        Assert.Null(Waves.WaveObjects[1]);
        Assert.NotNull(Waves.WaveObjects[2]);
        // There is no reward for the own level.
        CurrentBattle.Level = 1;
        ClearWaves(25);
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
        spawner.IsExtraWave = true;
        miniWave.SetActive(true);
        spawner.StartSpawning();
        Run(1);
        Assert.Contains(Battlefield.Enemies, static enemy => enemy.IsInExtraWave);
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
        lost.Flight!.Enabled = false;
        lost.Flight.CancelCalls();
        Tweens.StopAll(lost.GameObject);
        lost.Transform.Position = new(30, 0);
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
        Send("line7+line5 kind=2/3 few=2 after=20");
        Run(4);
        Assert.Equal((7, 0), (Flying(2), Flying(3)));
        foreach (Enemy enemy in Battlefield.Enemies.Where(static enemy => enemy.Kind == 2).Take(5).ToArray())
            enemy.Kill();
        Run(2);
        Assert.Equal((2, 5), (Flying(2), Flying(3)));
        Send("line7+line5 kind=4/6 few=2 after=3");
        Run(5);
        Assert.Equal((7, 5), (Flying(4), Flying(6)));
    }

    [Fact]
    public void All_enemies_of_a_chorus_fire_at_the_same_moment_however_late_they_came()
    {
        WaveData wave = WaveBuilder.Build(WavePlan.Read("roof+line5 kind=0 appear=fly/teleport chorus=5"), 10, 0, 1);
        Assert.All(
            wave.Enemies.Zip(wave.Flights),
            static pair => Assert.Equal(5, pair.First.FireStartDelay + pair.Second.SpawnDelay, 0.2f)
        );
        Assert.All(wave.Enemies, static enemy => Assert.Equal((true, 5), (enemy.IsShooter, enemy.FireInterval)));
        Assert.Equal(
            ["0 FliesIn", "1 TeleportsIn"],
            wave.Flights.Select(static flight => $"{flight.FormationIndex} {flight.Appearance}").Distinct()
        );
    }

    /// <summary>Even if the wave fires little, there must be bullets while its first formation is in place.</summary>
    [Fact]
    public void Early_enemies_fire_in_turns_as_soon_as_they_are_in_position()
    {
        EnemyData[] early =
        [
            .. WaveBuilder
                .Build(WavePlan.Read("line7+line5 kind=0 fire=0 early=2 speed=3 every=4"), 10, 0, 1)
                .Enemies.Where(static enemy => enemy.IsShooter),
        ];
        Assert.Equal([0.2f, 2.2f], early.Select(static enemy => enemy.FireStartDelay));
        Assert.All(early, static enemy => Assert.InRange(enemy.BulletSpeed, 1, 2.5f));
    }

    /// <summary>
    /// Enemies that overlap can be neither distinguished nor aimed at, and enemies beyond the edge can hardly be hit.
    /// </summary>
    [Fact]
    public void Enemies_of_a_formation_do_not_overlap_and_stay_within_the_field()
    {
        HashSet<string> flown = [];
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
        {
            for (int wave = 1; wave <= LevelLibrary.GetOrdinaryWaveCount(level); wave++)
                flown.UnionWith(LevelLibrary.GetPlan(level, wave).Formations);
        }
        foreach (Formation figure in flown.Select(static name => LevelLibrary.Formations[name]))
        {
            Vector2[] places =
            [
                .. figure
                    .Groups.Where(static group => !LevelLibrary.Paths[group.Path].IsLoop)
                    .SelectMany(static group => group.Slots)
                    .Where(static place => MathF.Abs(place.X) < 4 && MathF.Abs(place.Y) < 7),
            ];
            Assert.All(places, place => Assert.True(MathF.Abs(place.X) < 3.25f, $"{figure.Name}: {place}"));
            for (int i = 0; i < places.Length; i++)
                Assert.All(
                    places[..i],
                    other =>
                        Assert.True(Vector2.Distance(places[i], other) > 1.03f, $"{figure.Name}: {places[i]}, {other}")
                );
        }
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
            most = Math.Max(most, Riders());
            // Keep three of them alive.
            foreach (Enemy enemy in Battlefield.Enemies.Where(static enemy => !enemy.IsInExtraWave).Skip(3).ToArray())
                enemy.Kill();
        }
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
        Run(20);
        Assert.Equal((0, true), (WaveTracker.Count, wave.IsDestroyed));
    }

    [Fact]
    public void Enemies_that_cross_the_field_neither_fire_nor_explode()
    {
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
        {
            for (int wave = 1; wave <= LevelLibrary.GetWaveCount(level); wave++)
            {
                Assert.DoesNotContain(
                    LevelLibrary.BuildCampaignReinforcements(level, wave, group: wave).Enemies,
                    static enemy => enemy.IsShooter || enemy.IsBomber || enemy.Kind is Enemy.Sniper or Enemy.Burster
                );
            }
        }
    }

    /// <summary>The game takes longer to load for some players, and a match may begin with a single life.</summary>
    [Theory]
    [InlineData("TwoPlayerMatch")]
    [InlineData("Survival")]
    public void No_enemy_appears_before_all_players_have_started(string scene)
    {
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
    public void Wave_plan_sets_which_rocks_carry_power_and_how_tough_a_guest_is()
    {
        WaveData field = WaveBuilder.Build(WavePlan.Read("rocks=8 gift=3,8"), 10, 2, 1);
        Assert.Equal(
            [4, 14],
            field.Rocks.Select(static (rock, place) => rock.HasPowerUp ? place : -1).Where(static place => place >= 0)
        );
        Assert.Equal(20, WaveBuilder.Build(WavePlan.Read("line7 tough=5 guest=egg*2"), 10, 2, 1).SpecialEnemyStrength);
    }

    [Fact]
    public void Courier_that_carries_power_is_no_tougher_than_enemies_of_an_ordinary_wave()
    {
        Assert.Equal(
            [100, 300],
            WaveBuilder
                .Build(WavePlan.Read("couriers tough=3 gift=1"), 100, 0, 1)
                .Enemies.Select(static enemy => enemy.Health)
        );
        Assert.All(
            WaveBuilder.Build(WavePlan.Read("line5 tough=3 gift=1"), 100, 0, 1).Enemies,
            static enemy => Assert.Equal(300, enemy.Health)
        );
    }

    [Fact]
    public void Fast_and_still_waves_have_no_fly_attacks()
    {
        TestBattle.Begin(50);
        FlyAttackPlanner attacks = FlyAttackPlanner.Instance!;
        Waves.Enabled = false;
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
        Assert.Equal([3, 0, 0, 3], most);
    }

    [Theory]
    [InlineData(12, 0.5f, 18)]
    [InlineData(4, 0.5f, 10)]
    [InlineData(0, 0.5f, 0)]
    public void Drop_bonus_has_a_noticeable_effect_even_on_small_chances(int chance, float bonus, int expected) =>
        Assert.Equal(expected, EnemyDrops.AddChanceBonus(chance, bonus));

    [Fact]
    public void Every_level_begins_with_a_weak_wave() =>
        Assert.All(
            Enumerable.Range(2, GameNumbers.CampaignLevelCount - 1),
            static level =>
            {
                int last = LevelLibrary.GetOrdinaryWaveCount(level);
                Assert.True(LevelLibrary.GetStrength(level, 1) < 0.5f * LevelLibrary.GetStrength(level, last));
            }
        );

    [Fact]
    public void First_wave_of_a_level_drops_power_ups_unless_its_plan_says_otherwise()
    {
        IEnumerable<int> levels = Enumerable
            .Range(1, GameNumbers.CampaignLevelCount)
            .Where(static level => LevelLibrary.GetPlan(level, 1).PowerUpCarriers == null);
        Assert.NotEmpty(levels);
        Assert.All(
            levels,
            static level =>
            {
                WaveData wave = LevelLibrary.BuildWave(level, 1);
                Assert.True(
                    wave.Enemies.Exists(static enemy => enemy.CarriedDrop == EnemyDrop.PowerUp)
                        || wave.Rocks.Exists(static rock => rock.HasPowerUp)
                );
            }
        );
    }

    [Fact]
    public void Enemies_on_planets_get_tougher_with_each_wave_and_level()
    {
        foreach (Planet planet in Planet.All)
        {
            AssertRises(Enumerable.Range(1, PlanetWaves.Count).Select(wave => GetHealth(planet, 1, wave)));
            AssertRises(Enumerable.Range(1, Planet.LevelCount).Select(level => GetHealth(planet, level, 5)));
        }

        static void AssertRises(IEnumerable<int> healths)
        {
            Assert.Equal(healths.Order(), healths);
            Assert.True(healths.Last() > healths.First());
        }
        // The health of light enemies does not depend on how tough the others of the same wave are.
        static int GetHealth(Planet planet, int level, int wave) =>
            PlanetWaves.BuildReinforcements(planet, level, wave).Enemies[0].Health;
    }

    [Fact]
    public void Skilled_players_face_stronger_enemies()
    {
        EnemyData expert = Adapt(PlayerSkill.Expert2);
        EnemyData normal = Adapt(PlayerSkill.Normal);
        Assert.True(expert.Health > normal.Health);
        Assert.True(expert.BulletSpeed > normal.BulletSpeed);
        Assert.True(expert.FireInterval < normal.FireInterval);

        static EnemyData Adapt(PlayerSkill skill)
        {
            EnemyData enemy = new()
            {
                Health = 55,
                FireInterval = 10,
                BulletSpeed = 3,
            };
            WaveAdjustments.Apply(DifficultyDefaults.Default.GetDifficulty(20, skill), enemy, new FlightData());
            return enemy;
        }
    }

    [Fact]
    public void Wave_data_is_read_whether_its_values_are_strings_or_numbers()
    {
        const string Enemies =
            """[{"Hp":"12","point":5,"isDrop":"TRUE","percentDrop":10,"isFire":true,"isLoop":"false","timeLoop":"1.5","delayStartFire":1,"speedBullet":15,"typeEnemy":22}]""";
        const string Rocks =
            """[{"x":1,"isDrop":true,"point":1,"type":2,"percentDrop":10,"hp":"7.9","speed":2,"delayTime":0}]""";
        EnemyData enemy = EnemyListReader.ReadEnemies(Enemies, "test").Single();
        RockData rock = EnemyListReader.ReadRocks(Rocks, "test").Single();
        Assert.Equal(
            (12, true, false, 1.5f, 0, 100),
            (
                enemy.Health,
                enemy.IsShooter,
                enemy.ShouldFireRepeatedly,
                enemy.FireInterval,
                enemy.Kind,
                enemy.FireChancePercent
            )
        );
        Assert.Equal((16, 7), (rock.DropChancePercent, rock.Health));
        Assert.Empty(EnemyListReader.ReadEnemies("[{", "test"));
    }

    [Fact]
    public void Formation_mirrored_twice_is_the_original() =>
        Assert.All(
            LevelLibrary.Formations.Values,
            static formation =>
                Assert.Equal(
                    formation.Groups.Select(static group => (group.IsMirrored, group.Slots[0])),
                    formation.Mirror().Mirror().Groups.Select(static group => (group.IsMirrored, group.Slots[0]))
                )
        );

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
        Assert.Equal((-0.8f, 0.8f), (MathF.Round(least, 2), MathF.Round(most, 2)));
    }
}
