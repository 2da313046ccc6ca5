/*
 * Checks the data that waves are made of, without advancing any simulated time. WavePlan.Read
 * turns a short text into a plan, and WaveBuilder.Build turns the plan into enemies, flights and
 * rocks; LevelLibrary and PlanetWaves do the same job for the campaign and the planets. Some tests
 * build one small plan and compare exact numbers. Others go through whole sets of levels, paths or
 * formations, so they can fail after a change to the level data as well as after a change to the
 * code.
 */
namespace Vantorix.Tests;

public class WavePlanTests : GameTest
{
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
    public void All_enemies_of_a_chorus_fire_at_the_same_moment_however_late_they_came()
    {
        WaveData wave = WaveBuilder.Build(WavePlan.Read("roof+line5 kind=0 appear=fly/teleport chorus=5"), 10, 0, 1);
        // The fire delay counts from the enemy's own appearance, so the spawn delay is added to
        // it: an enemy that comes after 1.5 seconds must wait another 3.5 to join in at 5.
        Assert.All(
            wave.Enemies.Zip(wave.Flights),
            static pair => Assert.Equal(5, pair.First.FireStartDelay + pair.Second.SpawnDelay, 0.2f)
        );
        // An interval equal to the chorus time keeps later volleys together too.
        Assert.All(wave.Enemies, static enemy => Assert.Equal((true, 5), (enemy.IsShooter, enemy.FireInterval)));
        // The two values of appear go to the two formations in order. A formation that mixed them
        // would add a third entry here.
        Assert.Equal(
            ["0 FliesIn", "1 TeleportsIn"],
            wave.Flights.Select(static flight => $"{flight.FormationIndex} {flight.Appearance}").Distinct()
        );
    }

    /// <summary>Even if the wave fires little, there must be bullets while its first formation is in place.</summary>
    [Fact]
    public void Early_enemies_fire_in_turns_as_soon_as_they_are_in_position()
    {
        // With fire=0, the shooters that remain are those that early=2 asks for.
        EnemyData[] early =
        [
            .. WaveBuilder
                .Build(WavePlan.Read("line7+line5 kind=0 fire=0 early=2 speed=3 every=4"), 10, 0, 1)
                .Enemies.Where(static enemy => enemy.IsShooter),
        ];
        // The two starts lie 2 seconds apart, half of every=4, so the enemies take turns instead
        // of firing together.
        Assert.Equal([0.2f, 2.2f], early.Select(static enemy => enemy.FireStartDelay));
        Assert.All(early, static enemy => Assert.InRange(enemy.BulletSpeed, 1, 2.5f));
    }

    /// <summary>
    /// Enemies that overlap can be neither distinguished nor aimed at, and enemies beyond the edge can hardly be hit.
    /// </summary>
    [Fact]
    public void Enemies_of_a_formation_do_not_overlap_and_stay_within_the_field()
    {
        // Collects the formations that ordinary campaign waves use. As a set, it holds a formation
        // shared by several levels only once.
        HashSet<string> flown = [];
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
        {
            for (int wave = 1; wave <= LevelLibrary.GetOrdinaryWaveCount(level); wave++)
                flown.UnionWith(LevelLibrary.GetPlan(level, wave).Formations);
        }
        foreach (Formation figure in flown.Select(static name => LevelLibrary.Formations[name]))
        {
            // Enemies on looping paths keep moving, so their slots are no resting places and are
            // left out. Slots far outside the field are dropped too: one at x = 4.5 is ignored,
            // while one at x = 3.5 is kept and then fails the limit of 3.25.
            Vector2[] places =
            [
                .. figure
                    .Groups.Where(static group => !LevelLibrary.Paths[group.Path].IsLoop)
                    .SelectMany(static group => group.Slots)
                    .Where(static place => MathF.Abs(place.X) < 4 && MathF.Abs(place.Y) < 7),
            ];
            Assert.All(places, place => Assert.True(MathF.Abs(place.X) < 3.25f, $"{figure.Name}: {place}"));
            // Comparing each place only with those before it covers each pair once. For the first
            // place the range is empty, and Assert.All passes.
            for (int i = 0; i < places.Length; i++)
                Assert.All(
                    places[..i],
                    other =>
                        Assert.True(Vector2.Distance(places[i], other) > 1.03f, $"{figure.Name}: {places[i]}, {other}")
                );
        }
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

    [Fact]
    public void Wave_plan_sets_which_rocks_carry_power_and_how_tough_a_guest_is()
    {
        // Gifts are counted from 1 among the eight planned rocks, whereas positions in the built
        // list start at 0 and lie twice as far apart here: (3 - 1) * 2 = 4 and (8 - 1) * 2 = 14.
        WaveData field = WaveBuilder.Build(WavePlan.Read("rocks=8 gift=3,8"), 10, 2, 1);
        Assert.Equal(
            [4, 14],
            field.Rocks.Select(static (rock, place) => rock.HasPowerUp ? place : -1).Where(static place => place >= 0)
        );
        // The guest's own factor replaces the toughness of the wave: 10 * 2 = 20, not 10 * 5 = 50.
        Assert.Equal(20, WaveBuilder.Build(WavePlan.Read("line7 tough=5 guest=egg*2"), 10, 2, 1).SpecialEnemyStrength);
    }

    [Fact]
    public void Courier_that_carries_power_is_no_tougher_than_enemies_of_an_ordinary_wave()
    {
        // The courier with the gift keeps the base health of 100, and the other gets 100 * 3. In
        // the ordinary line below, the carrier is as tough as the rest.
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

    /// <summary>
    /// The range starts at 2 and is one shorter than the number of levels, so it leaves out level 1
    /// and still ends at the last level.
    /// </summary>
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
        // Assert.All passes on an empty sequence, so without this line the test would prove
        // nothing if each plan named its own carriers.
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
            // Only one number varies in each series: first the wave at level 1, then the level at
            // wave 5.
            AssertRises(Enumerable.Range(1, PlanetWaves.Count).Select(wave => GetHealth(planet, 1, wave)));
            AssertRises(Enumerable.Range(1, Planet.LevelCount).Select(level => GetHealth(planet, level, 5)));
        }

        // Neighbours may be equal, because the series is only compared with its sorted self; the
        // second check then demands a real rise. So 10, 10, 12 passes, but 10, 10, 10 does not.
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

        // Apply changes the enemy it is given, so each skill needs a fresh one with the same
        // starting values.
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
        // The text gives no chance to fire, and the reader fills in 100. The typeEnemy of 22
        // arrives as kind 0.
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
        // Health given as a fraction is cut off, not rounded: 7.9 becomes 7. The drop chance of 10
        // is raised to 16 while reading.
        Assert.Equal((16, 7), (rock.DropChancePercent, rock.Health));
        // Broken JSON must give an empty list instead of an exception.
        Assert.Empty(EnemyListReader.ReadEnemies("[{", "test"));
    }

    /// <summary>
    /// Groups are compared in order by their mirror flag and first slot, so mirroring twice must
    /// also keep the order of the groups.
    /// </summary>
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
}
