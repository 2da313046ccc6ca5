/*
 * Checks the hell mode: its gold, the choice of maps, the order of waves in a map, and enemies
 * that teleport, wander or cross the field. Begin sets up a player and a battle for one level;
 * tests that need no battle skip it. Single maps, groups and enemies are often created from
 * templates and driven directly, which avoids playing up to them. Where the ship would have to
 * survive for long, DeathSwitch keeps it alive.
 */
namespace Vantorix.Tests;

public sealed class HellTests : GameTest
{
    /// <summary>
    /// The saved number is one less than the level to play, so level 3 is begun with 2. The battle
    /// has to be set up before the scene is loaded. The level is also the random seed, which makes
    /// each level repeatable.
    /// </summary>
    static void Begin(int level)
    {
        GameRandom.Seed(level);
        TypicalPlayers.SetUpPlayer(HellLevels.GetEquivalentCampaignLevel(level) + 5);
        SaveData.SetInt("HellLevel", level - 1);
        new HellBattle(level).SetUpBattle();
        Scenes.Load("Hell");
        RunUntil(static () => PlayerShip.HasInstance && LevelManager.HasInstance);
    }

    [Fact]
    public void Gold_from_the_bonus_map_is_paid_once_on_top_of_the_usual_gold()
    {
        const int Collected = 50;
        HellLevels.BonusGold = Collected;
        // The first call pays the usual gold plus 50 and uses up the bonus, so the second call
        // pays the usual gold alone. The difference must be 50, and the wallet must hold the sum
        // of both.
        int withBonus = HellLevels.GrantRewards(isWon: false, passedMaps: 1);
        int withoutBonus = HellLevels.GrantRewards(isWon: false, passedMaps: 1);
        Assert.Equal((Collected, withBonus + withoutBonus), (withBonus - withoutBonus, Wallet.Gold));
    }

    /// <summary>
    /// Players who fly several levels in a row see new maps each time, and every level has its own final map.
    /// </summary>
    [Fact]
    public void Consecutive_hell_levels_share_no_map()
    {
        // Each map becomes one text made of its waves, so two maps are equal only if all their
        // waves are equal and in the same order.
        string[][] levels =
        [
            .. Enumerable
                .Range(1, HellLevels.LevelCount)
                .Select(static level =>
                    Enumerable
                        .Range(1, HellMode.MapCount)
                        .Select(map => string.Join('\n', HellLevels.GetWaves(level, map)))
                        .ToArray()
                ),
        ];
        // Pairs each level with the next one: 1 with 2, 2 with 3, and so on. The position of a map
        // within its level makes no difference.
        Assert.All(levels.Zip(levels.Skip(1)), static pair => Assert.Empty(pair.First.Intersect(pair.Second)));
        Assert.Equal(levels.Length, levels.Select(static maps => maps[^1]).Distinct().Count());
    }

    /// <summary>
    /// Enemies with a fixed position cannot be hit before they are there. The next wave waits until the group is
    /// destroyed.
    /// </summary>
    [Fact]
    public void Group_with_fixed_positions_teleports_in_and_the_map_ends_when_it_is_destroyed()
    {
        Begin(1);
        DeathSwitch.SetCanDie(false);
        // Created inactive, so that the group can be added and its enemies hidden before the map
        // starts.
        HellMap map = new GameObject("Map", active: false).Add<HellMap>();
        GameObject group = Templates.Create("Hell/Turrets", parent: map.Transform, active: false);
        map.Waves.Add(group);
        map.HidePlacedEnemies();
        map.GameObject.SetActive(true);
        Run(0.5f);
        Enemy first = group.GetInChildren<Enemy>()!;
        // Half a second in, the enemy still waits at a height of 14 and cannot be hit. Three
        // seconds later, it is at its own place with its collider on.
        Assert.Equal((14f, false), (first.Transform.Position.Y, first.Get<Collider>()!.Enabled));
        Run(3);
        Assert.Equal((new Vector2(-2.4f, 3.6f), true), (first.Transform.Position, first.Get<Collider>()!.Enabled));
        // The group is the only wave of this map, so the map ends with it.
        group.GetAllInChildren<Enemy>().ForEach(static enemy => enemy.Kill());
        Run(1);
        Assert.False(map.Exists());
    }

    [Fact]
    public void Group_destroyed_by_a_bomb_while_it_teleports_in_leaves_no_warning_marks_behind()
    {
        Begin(1);
        PlacedWave group = Templates.Create("Hell/Turrets").Get<PlacedWave>()!;
        // Without a map, the test has to hide the group and send its enemies itself, in this
        // order.
        group.Hide();
        group.SendEnemies();
        Run(0.2f);
        // The marks must be there before the bomb goes off, or finding none afterwards would prove
        // nothing.
        Assert.True(Pools.CountInUse("Traps/Mark") > 0);
        BombAndShield.Instance.DetonateBomb(isFree: true);
        Run(3);
        Assert.Equal((false, 0), (group.Exists(), Pools.CountInUse("Traps/Mark")));
    }

    /// <summary>The player must have time to leave the path of the laser.</summary>
    [Fact]
    public void Wandering_enemy_shows_a_warning_before_it_fires_its_laser()
    {
        Begin(3);
        WanderingEnemy blazer = Templates.Create("Hell/Blazer", new Vector2(2.8f, 3)).Get<WanderingEnemy>()!;
        // Makes the enemy attack at every opportunity. The high health below lets it outlast the
        // ship's guns.
        blazer.AttackPercent = 100;
        blazer.Get<Enemy>()!.Health = 10_000;
        float warned = 0;
        float burnt = 0;
        for (int frame = 0; frame < 900 && burnt < 0.5f; frame++)
        {
            World.RunFrame();
            // Adds up the time for which the line is visible. The laser may only be on once this
            // has reached 0.8 seconds.
            warned += blazer.WarningLine!.IsActiveSelf ? Time.Delta : 0;
            burnt += blazer.LaserBeam!.IsActiveSelf ? Time.Delta : 0;
            Assert.False(blazer.LaserBeam.IsActiveSelf && warned < 0.8f);
        }
        // The loop also ends after 900 frames, so this makes sure that the laser was seen at all.
        Assert.True(burnt >= 0.5f);
    }

    /// <summary>Effects that freeze all enemies or slow them down must affect these as well.</summary>
    [Theory]
    [InlineData("Imp")]
    [InlineData("Hopper")]
    [InlineData("Ghost")]
    public void Frozen_wandering_enemy_stays_in_place_until_the_ice_melts(string name)
    {
        Begin(3);
        Enemy wanderer = Templates.Create("Hell/" + name, new Vector2(0, 3)).Get<Enemy>()!;
        wanderer.SetFullHealth(10_000);
        // Lets the enemy start moving, so that staying in place is due to the ice.
        Run(1);
        wanderer.Flight!.Freeze(6);
        Vector2 place = wanderer.Transform.Position;
        // Just short of the 6 seconds of ice. The enemy must not have moved at all, but can still
        // be hit.
        Run(5.9f);
        Assert.Equal(
            (place, true, true),
            (wanderer.Transform.Position, wanderer.Get<Collider>()!.Enabled, wanderer.Ice!.GameObject.IsActive)
        );
        Run(8);
        Assert.NotEqual(place, wanderer.Transform.Position);
    }

    /// <summary>The mine game disables the ship's guns, so the enemies before it must be gone by then.</summary>
    [Fact]
    public void Waves_of_a_hell_map_start_one_after_the_other()
    {
        Begin(4);
        DeathSwitch.SetCanDie(false);
        // No enemy is killed by the test in this time, so time alone must not start the next wave.
        Run(6);
        GameObject[] later = [.. GameObject.FindFirst<HellMap>()!.Waves.Skip(1)];
        Assert.DoesNotContain(later, static wave => wave.IsActiveSelf);
        RunUntil(() =>
        {
            // Works on a copy, because killing an enemy can change the list. Enemies that arrive
            // later are caught by the next check.
            foreach (Enemy enemy in Battlefield.Enemies.ToArray())
                enemy.Kill();
            return later[0].IsActiveSelf;
        });
        // Only the second wave may have started; the third and all later ones still wait.
        Assert.DoesNotContain(later[1..], static wave => wave.IsActiveSelf);
    }

    /// <summary>The mine game disables the ship's guns, and the lord is a boss.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(10)]
    public void Light_enemies_cross_the_field_in_all_waves_but_the_mine_game_and_the_lord(int level)
    {
        Assert.Equal((true, false), (AreOthersComing(wavesBeforeLast: 1), AreOthersComing(wavesBeforeLast: 0)));

        // Begins a new battle for each call. With 0, it jumps to the last wave of the last map,
        // which is the mine game or the lord, and with 1 to the wave before it.
        bool AreOthersComing(int wavesBeforeLast)
        {
            Begin(level);
            Run(1);
            HellMap lastMap = LevelManager.Instance.WaveObjects[^1]!.Get<HellMap>()!;
            // In a map of six waves, 1 gives index 4 and 0 gives index 5. It must be set before
            // the map is activated, which starts that wave.
            lastMap.NextWaveIndex = lastMap.Waves.Count - 1 - wavesBeforeLast;
            lastMap.GameObject.SetActive(true);
            Run(3);
            Assert.True(lastMap.Waves[^(1 + wavesBeforeLast)].IsActiveSelf);
            return Battlefield.Enemies.Exists(static enemy => enemy.IsInExtraWave);
        }
    }

    /// <summary>Lasers do damage without firing any shots.</summary>
    [Fact]
    public void Mine_game_disables_the_lasers_of_a_ship_as_well()
    {
        const int LaserShip = 5;
        Begin(5);
        DeathSwitch.SetCanDie(false);
        Run(3);
        PlayerShip.Instance.ChangeShipAndLimitPower(LaserShip);
        // Half a second gives a beam time to appear or to vanish.
        bool Burns()
        {
            Run(0.5f);
            return GameObject.FindFirst<ShipBeam>() != null;
        }
        // Shows that this ship does fire a beam here. The result with the mine game would mean
        // nothing otherwise.
        Assert.True(Burns());
        GameObject circle = Templates.Create("Hell/MineGame");
        Assert.False(Burns());
        circle.Destroy();
        Assert.True(Burns());
    }
}
