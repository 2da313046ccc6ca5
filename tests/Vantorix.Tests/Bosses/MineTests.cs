/*
 * Follows homing mines from being thrown to their end: they merge, are set off by the ship or a
 * boss, or are removed. The constructor moves the ship far away, so that it touches a mine only
 * when a test brings it there. Mines come from the pool, and most tests let them age before they
 * check flags such as IsArmed and HasExploded.
 */
namespace Vantorix.Tests;

public class MineTests : GameTest
{
    readonly TestShip ship;

    public MineTests()
    {
        ship = TestShip.CreateIdle();
        // The ship flies into the battle first, and must not touch any mine on its way.
        Run(1.5f);
        ship.Controller.Transform.Position = new Vector2(0, -20);
    }

    /// <summary>
    /// A level-1 mine takes 10 of the boss's 1000 health and stuns it for a second; a level-2 mine takes 30 and stuns
    /// for two. This also holds if it hits a part of a later phase.
    /// </summary>
    [Theory]
    [InlineData(1, 10, 0)]
    [InlineData(2, 30, 1)]
    public void Mine_that_explodes_at_its_own_boss_damages_and_stuns_it(int level, float loss, int phaseMet)
    {
        TinyBoss tiny = new([1, 1]);
        // A part of a later phase is made solid by hand, so that the mine can hit it while the
        // boss is still in its first phase.
        tiny.GetPart(phaseMet).Get<CircleCollider>()!.Enabled = true;
        tiny.GetPart(phaseMet).GameObject.Layer = CollisionLayers.Enemy;
        HomingMine mine = Pools.Spawn<HomingMine>("Bosses/Common/Mine", tiny.GetPart(0).Transform.Position);
        Run(0.1f);
        mine.Level = level;
        mine.Explode();
        // The level equals the expected stun in seconds. Without a stun SecondsLeft is null and
        // counts as 0, which fails.
        Assert.Equal(
            (1000 - loss, level),
            (MathF.Round(tiny.Boss.Health), MathF.Round(tiny.Boss.Stun.SecondsLeft ?? 0))
        );
    }

    [Fact]
    public void Mines_are_spread_evenly_over_both_sides_of_the_field()
    {
        const int AllPlaces = 8;
        MineThrower thrower = Templates.Create("Bosses/MiniMineThrower").GetInChildren<MineThrower>()!;
        thrower.MineCount = AllPlaces;
        thrower.ThrowMines();
        // Places in mirrored pairs cancel each other out, so the mean of all eight must be zero.
        Assert.Equal(0, thrower.Mines.Average(static mine => mine.Transform.Position.X), 0.01f);
    }

    /// <summary>
    /// With no frame in between, both mines have the same age, so age alone cannot decide which one
    /// absorbs the other.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Nearby_mines_merge_even_if_they_were_thrown_at_the_same_time(int framesBetween)
    {
        HomingMine first = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        RunFrames(framesBetween);
        HomingMine second = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0.5f, 0));
        Run(2.2f);
        HomingMine[] mines = [first, second];
        // Exactly one mine remains, and it has gained the level of the other.
        Assert.Equal(2, Assert.Single(mines, static mine => !mine.HasVanished).Level);
    }

    [Fact]
    public void Ship_that_touches_a_mine_sets_it_off()
    {
        HomingMine mine = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        Run(2.2f);
        Assert.False(mine.IsArmed);
        ship.Controller.Transform.Position = mine.Transform.Position;
        Run(0.1f);
        // Contact only arms the mine; the explosion follows within the next second, which gives
        // the player time to get away.
        Assert.Equal((true, false), (mine.IsArmed, mine.HasExploded));
        Run(1);
        Assert.True(mine.HasExploded);
        Run(3);
        Assert.False(mine.GameObject.IsActive);
    }

    /// <summary>
    /// Covers a mine that has just been thrown and one that has been lying there for a while.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(2.2f)]
    public void Mines_are_gone_for_good_once_the_mini_boss_is_beaten(float mineAge)
    {
        HomingMine mine = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        Run(mineAge);
        MineAttraction.RemoveAllMines();
        Run(1.6f);
        // The mines must vanish without exploding, or they could still hurt the ship after the
        // victory.
        Assert.Equal((false, false), (mine.HasExploded, mine.Visual.IsActive));
    }
}
