/*
 * Checks that enemy fire stays fair to the player. One test fires a volley of each enemy kind and
 * records where its bullets cross the height of the ship. The other lets an enemy shoot from
 * different heights above the ship and counts the bullets. Both switch off the LevelManager, so
 * that no regular wave adds bullets of its own.
 */
namespace Vantorix.Tests;

public class VolleyTests : GameTest
{
    public static TheoryData<int> Kinds => [.. Enumerable.Range(0, EnemyLook.KindCount)];

    /// <summary>
    /// The bullets of a volley must leave a gap near the ship, even if all of them reached its height at once.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Volleys_of_every_enemy_kind_leave_a_gap_that_a_ship_can_slip_through(int kind)
    {
        const float ShipHeight = -3;
        const float Reach = 1.2f;
        const float HalfShip = 0.3f;
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        PlayerShip.Instance.CanDie = false;
        // The player's ship must not shoot the enemy down or disturb the volley.
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 3.5f));
        enemy.Kind = kind;
        enemy.Fire.IsShooter = true;
        EnemyShots.Fire(enemy, 2.2f);
        Dictionary<int, float> heights = [];
        List<float> passed = [];
        for (int frame = 0; frame < 20 * 60; frame++)
        {
            World.RunFrame();
            foreach (Bullet bullet in PatternField.Bullets)
            {
                // A crossing needs a last height above -3 and a new one at or below it. A bullet
                // seen for the first time counts as being at -3, so it cannot cross in that frame.
                if (heights.GetValueOrDefault(bullet.Id, ShipHeight) > ShipHeight && bullet.Position.Y <= ShipHeight)
                    passed.Add(bullet.Position.X);
                heights[bullet.Id] = bullet.Position.Y;
            }
        }
        Assert.NotEmpty(passed);
        // Tries 25 places from -1.2 to 1.2 in steps of 0.1. One of them must be more than 0.3 away
        // from every crossing, which means a gap wider than 0.6.
        Assert.Contains(
            Enumerable.Range(-12, 25).Select(static step => step * Reach / 12),
            place => passed.TrueForAll(x => MathF.Abs(x - place) > HalfShip)
        );
    }

    [Theory]
    [InlineData(5, 1)]
    [InlineData(1.5f, 0)]
    [InlineData(-1, 0)]
    public void Enemies_do_not_fire_from_so_close_that_the_player_could_not_react(float above, int bullets)
    {
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        Enemy enemy = Pools.Spawn<Enemy>(
            "Enemies/WaveEnemy",
            PlayerShip.Instance.Transform.Position + new Vector2(2, above)
        );
        enemy.Fire.IsShooter = true;
        enemy.Fire.BaseBulletSpeed = 3;
        // Above 100, so that chance cannot hold the shot back and the distance alone decides.
        enemy.Fire.ChancePercent = 101;
        enemy.Fire.Shoot();
        World.RunFrame();
        Assert.Equal(bullets, PatternField.Count);
    }
}
