/*
 * Checks that the enemy "Enemies/Lucky" can be beaten by each ship, that it comes in from the left
 * even when it is reused from the pool, and that a bomb or a headshot destroys it. The tests begin
 * a battle and then disable the LevelManager, so that its waves do not interfere.
 */
namespace Vantorix.Tests;

public class PrizeEnemyTests : GameTest
{
    /// <summary>It leaves the screen after a short time.</summary>
    [Fact]
    public void Every_ship_can_destroy_the_prize_enemy_by_staying_below_it() =>
        Assert.All(
            Enumerable.Range(1, GameNumbers.ShipCount),
            static ship =>
            {
                TestProfile.CreatePlayer();
                TypicalPlayers.SetUpPlayer(30);
                TestBattle.Begin(30);
                // The ship must survive to the end, because the loop below ends just when the
                // enemy is gone or destroyed.
                LevelManager.Instance.Enabled = PlayerShip.Instance.CanDie = false;
                PlayerShip.Instance.ChangeShip(ship);
                PlayerController.Instance.Power.Level = PlayerController.Instance.Power.CollectedLevel = 4;
                Run(1);
                Enemy prize = Pools.Spawn<Enemy>("Enemies/Lucky", new Vector2(0, 5));
                World.RunFrame();
                while (prize.GameObject.IsActive && prize.Health > 0)
                {
                    // The movement during one frame, times 20, gives a lead of a third of a
                    // second. If the enemy moves 0.05 to the right per frame, the ship is placed 1
                    // unit ahead of it.
                    float before = prize.Transform.Position.X;
                    World.RunFrame();
                    // Aim a little ahead of the enemy.
                    float ahead = 20 * (prize.Transform.Position.X - before);
                    PlayerController.Instance.Transform.Position = new Vector2(prize.Transform.Position.X + ahead, -1);
                }
                // The loop also ends when the enemy escapes, so its remaining health decides.
                Assert.True(prize.Health <= 0, $"ship {ship}: {prize.Health} of {prize.MaxHealth} left");
            }
        );

    [Fact]
    public void Prize_enemy_enters_from_outside_the_screen_every_time()
    {
        TestBattle.Begin(30);
        LevelManager.Instance.Enabled = false;
        for (int time = 0; time < 2; time++)
        {
            GameObject prize = Pools.Spawn("Enemies/Lucky", new Vector2(0, 5));
            // The requested position has X 0, yet the enemy must start beyond the left edge and
            // still be there after 0.1 seconds.
            Assert.True(prize.Transform.Position.X < -4.2f);
            Run(0.1f);
            Assert.True(prize.Transform.Position.X < -4.2f);
            // Returns the enemy to the pool, so that the second round can meet a used one with
            // leftover state.
            Pools.Despawn(prize);
        }
    }

    /// <summary>Its endurance only resists continuous fire.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bomb_or_headshot_destroys_the_prize_enemy(bool isHeadshot)
    {
        TestBattle.Begin(30);
        LevelManager.Instance.Enabled = false;
        // The ship must not fire, so that its shots cannot take the credit for the kill.
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        // Its health depends on the player's ship, and is highest against the last one.
        PlayerShip.Instance.ChangeShip(GameNumbers.ShipCount);
        Enemy prize = Pools.Spawn<Enemy>("Enemies/Lucky", new Vector2(0, 5));
        World.RunFrame();
        if (isHeadshot)
            prize.TakeHeadshot();
        else
            BombAndShield.Instance.DetonateBomb(isFree: true);
        Run(1.1f);
        Assert.True(prize.Health <= 0);
    }
}
