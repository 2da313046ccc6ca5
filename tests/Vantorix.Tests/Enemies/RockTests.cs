/*
 * Covers the rules for rocks: when an explosive one fires, how a thrown one falls, how health
 * grows, what iron resists and what a shining one drops. Simple tests take a rock from the pool
 * and apply wave data directly. Those for shining rocks begin a battle, read a plan, build the
 * wave and let a RockSpawner send it, then pick the rocks with an active PowerUpEffect from
 * Battlefield.
 */
namespace Vantorix.Tests;

public class RockTests : GameTest
{
    /// <summary>
    /// An idle ship in the lower right. The test of explosive rocks moves it to the distance it
    /// needs.
    /// </summary>
    readonly TestShip ship;

    public RockTests() => ship = TestShip.CreateIdle(new Vector2(3, -6));

    [Theory]
    [InlineData(4, true)]
    [InlineData(2, false)]
    public void Explosive_rock_does_not_fire_when_the_ship_is_too_close_to_dodge(float distance, bool fires)
    {
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 2));
        // Places the ship straight below the rock: a distance of 4 puts it at Y -2, where the rock
        // may fire, and 2 puts it at Y 0, where it may not.
        ship.Controller.Transform.Position = new Vector2(0, 2 - distance);
        rock.IsExplosive = true;
        // A chance above 100 takes luck out of the test, so that the distance alone decides.
        rock.DeathShotChance = 101;
        rock.FireDeathShot();
        Run(0.5f);
        Assert.Equal(fires, PatternField.Bullets.Length > 0);
    }

    [Fact]
    public void Thrown_rock_hovers_for_a_while_and_then_falls_once()
    {
        ThrownRock rock = Pools.Spawn<ThrownRock>("ThrownRock", new Vector2(0, 4));
        rock.FlyTo(new Vector2(1, 3));
        Run(1.9f);
        // After 1.9 seconds the rock must rest exactly at its goal. One second later it must be
        // below that but still on its way, and after 3.9 seconds it must be inactive instead of
        // hovering again.
        Assert.Equal(new Vector2(1, 3), rock.Transform.Position);
        Run(1);
        Assert.InRange(rock.Transform.Position.Y, -8.9f, 2.9f);
        Run(1);
        Assert.False(rock.GameObject.IsActive);
    }

    [Fact]
    public void Rocks_get_tougher_with_each_difficulty_and_in_later_waves()
    {
        LevelManager level = new GameObject("Level").Add<LevelManager>();
        float normal = MeasureHealth(Difficulties.Normal, wave: 5);
        float hard = MeasureHealth(Difficulties.Hard, wave: 5);
        Assert.True(hard > normal);
        Assert.True(MeasureHealth(Difficulties.Crazy, wave: 5) > hard);
        Assert.True(MeasureHealth(Difficulties.Hard, wave: 8) > hard);

        // Difficulty and wave number must be set before ApplyWaveData, which works out the health
        // from them. The base health is 100 each time, so differences come from these two values.
        float MeasureHealth(int difficulty, int wave)
        {
            CurrentBattle.CampaignDifficulty = difficulty;
            level.WaveNumber = wave;
            Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 4));
            rock.ApplyWaveData(new() { Size = 1, Health = 100 });
            return rock.Health;
        }
    }

    [Fact]
    public void Iron_rock_takes_damage_from_beams_but_not_from_shots()
    {
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 4));
        rock.ApplyWaveData(
            new()
            {
                Size = 3,
                Health = 100,
                Speed = 1,
                IsIron = true,
            }
        );
        // A bare object with the tag and damage of a shot is enough, because OnHitBy is called
        // directly instead of through a collision.
        GameObject other = new("Shot") { Tag = "PlayerBullet" };
        other.Add<PlayerBullet>().Damage = 30;
        rock.OnHitBy(other);
        Assert.Equal(100, rock.Health);
        // Uses the same 30 damage as the shot, so that the kind of hit makes the difference.
        rock.TakeAreaDamage(30, DamageType.Laser);
        Assert.True(rock.Health < 100);
    }

    [Fact]
    public void Shining_rock_drops_a_power_up()
    {
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        WaveData field = WaveBuilder.Build(WavePlan.Read("rocks=8 tough=1 every=1 speed=1"), 10, 0, 1);
        new GameObject("Rocks").Add<RockSpawner>().SpawnWave(field);
        Run(1);
        // Single also checks that exactly one of the rocks shines, and throws otherwise.
        Rock rock = Battlefield.Rocks.Single(static stone => stone.PowerUpEffect is { IsActive: true });
        rock.TakeAreaDamage(1000, DamageType.None);
        Assert.Contains(GameObject.FindAll<Pickup>(), static bonus => bonus.Type == Pickup.PowerUp);
    }

    /// <summary>
    /// Other rocks may be iron, which no shot damages, or so tough that only sustained fire destroys them.
    /// </summary>
    [Fact]
    public void Shining_rock_can_be_destroyed_at_every_difficulty()
    {
        TestBattle.Begin(150);
        LevelManager.Instance.Enabled = false;
        // Wave number and difficulty are raised before the wave is built, because both make
        // ordinary rocks tougher.
        LevelManager.Instance.WaveNumber = 8;
        CurrentBattle.CampaignDifficulty = Difficulties.Crazy;
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        // Wait until the last shots are gone.
        Run(1.5f);
        // The gift option lists the numbers 1 to 60, so that all 60 rocks shine and a rare iron or
        // explosive one would show up.
        WaveData field = WaveBuilder.Build(
            WavePlan.Read("rocks=60 kind=2 every=0.1 speed=1 gift=" + string.Join(',', Enumerable.Range(1, 60))),
            10,
            0,
            1
        );
        new GameObject("Rocks").Add<RockSpawner>().SpawnWave(field);
        Run(1);
        Rock[] shining = [.. Battlefield.Rocks.Where(static stone => stone.PowerUpEffect is { IsActive: true })];
        Assert.Equal(60, shining.Length);
        // Health must be exactly 30, despite the high difficulty and the late wave.
        Assert.All(
            shining,
            static stone => Assert.Equal((false, false, 30f), (stone.IsIron, stone.IsExplosive, stone.Health))
        );
    }
}
