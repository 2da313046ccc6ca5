namespace Vantorix.Tests;

public class FlyAttackTests
{
    [Fact]
    public void Only_as_many_enemies_as_the_wave_allows_leave_the_formation_and_they_fly_side_by_side()
    {
        TestShip ship = new();
        GameStart.Register();
        EnemyAttackDesign design = new GameObject("Design").Add<EnemyAttackDesign>();
        World.Tick();
        design.countEnemy = 0;
        design.maxEnemyFly = 3;
        design.maxFlyAttack = 100;
        design.goGroup = 1;
        design.typeFlyPath = 0;
        design.SetPosGroup(false);
        List<Enemy> enemies = [];
        for (int i = 0; i < 5; i++)
        {
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew");
            enemy.SetInfo(new() { hp = 100, typeEnemy = 3 });
            enemy.StartNew(0, 0);
            enemies.Add(enemy);
        }
        Assert.Equal([true, true, true, false, false], enemies.Select(enemy => enemy.isFlyAttack));
        Assert.Equal([200f, 200, 200, 100, 100], enemies.Select(enemy => enemy.hp));
        Vector2 middle = design.path[0][0];
        Assert.Equal(
            [middle, middle - Vector2.UnitX, middle + Vector2.UnitX],
            enemies.Take(3).Select(enemy => enemy.posRandomFly[0])
        );
    }

    [Fact]
    public void Charging_enemy_steers_towards_the_ship_until_it_has_passed_it()
    {
        TestShip ship = new();
        GameStart.Register();
        Vector2 place = TheShip.Transform!.Position;
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", place + new Vector2(1, 4));
        enemy.SetInfo(new() { hp = 100, typeEnemy = 3 });
        EnemyFly flight = enemy.Get<EnemyFly>()!;
        flight.MoveAroundChar();
        TestShip.Run(0.1f);
        Assert.NotEqual(0, enemy.Transform.Rotation);
        enemy.Transform.Position = place - new Vector2(1, 0.5f);
        float heading = enemy.Transform.Rotation;
        TestShip.Run(0.3f);
        Assert.Equal(heading, enemy.Transform.Rotation);
    }

    [Fact]
    public void Large_Hellion_enemies_strike_at_the_position_of_the_ship_until_it_is_destroyed()
    {
        TestShip ship = new();
        GameStart.Register();
        Enemy enemy = Pools.Spawn<Enemy>("EnemyHellion", new Vector2(0, 4));
        enemy.SetInfo(
            new()
            {
                hp = 100,
                speedBullet = 4,
                typeEnemy = 3,
                bigEnemy = 1,
            }
        );
        enemy.BigEnemyAttack();
        TestShip.Run(3.5f);
        Assert.Equal(TheShip.Transform!.Position, GameObject.FindFirst<BulletFlashGun>()!.Transform.Position);
        ship.State.isDead = true;
        TestShip.Run(5);
        Assert.Null(GameObject.FindFirst<BulletFlashGun>());
    }
}
