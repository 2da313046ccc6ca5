/*
 * Checks three ways in which an enemy leaves its routine to attack: a planned flight out of the
 * formation, a charge past the ship and a large strike at the ship's position. Enemies are spawned
 * from their templates and must receive their wave data before they act. The first test looks at
 * the plan alone, while the other two let time pass and compare positions and headings with those
 * of the ship.
 */
namespace Vantorix.Tests;

public class FlyAttackTests : GameTest
{
    readonly TestShip ship;

    public FlyAttackTests() => ship = new();

    [Fact]
    public void Only_as_many_enemies_as_the_wave_allows_leave_the_formation_side_by_side_and_with_more_health()
    {
        FlyAttackPlanner design = new GameObject("Design").Add<FlyAttackPlanner>();
        World.RunFrame();
        design.AttackerCount = 0;
        design.MaxAttackers = 3;
        // At 100 percent, chance plays no part, and the limit of three alone decides who attacks:
        // the first three of the five enemies that start.
        design.AttackChancePercent = 100;
        design.AreAttackersGrouped = true;
        design.PathIndex = 0;
        design.ChooseGroupPath();
        List<Enemy> enemies = [];
        for (int i = 0; i < 5; i++)
        {
            Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy");
            enemy.ApplyWaveData(new() { Health = 100, Kind = 3 });
            enemy.StartInWave();
            enemies.Add(enemy);
        }
        Assert.Equal([true, true, true, false, false], enemies.Select(enemy => enemy.FormationAttacks!.Fly.IsPlanned));
        // The last enemy stays in the formation and serves as the measure of ordinary health.
        Assert.All(enemies.Take(3), enemy => Assert.True(enemy.Health > enemies[^1].Health));
        Vector2 middle = design.Paths[0][0];
        // The first attacker takes the path itself, the second starts one unit to its left and the
        // third one unit to its right.
        Assert.Equal(
            [middle, middle - Vector2.UnitX, middle + Vector2.UnitX],
            enemies.Take(3).Select(enemy => enemy.FormationAttacks!.Fly.Path[0])
        );
    }

    [Fact]
    public void Charging_enemy_steers_towards_the_ship_until_it_has_passed_it()
    {
        Vector2 place = TheShip.Transform!.Position;
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", place + new Vector2(1, 4));
        enemy.ApplyWaveData(new() { Health = 100, Kind = 3 });
        EnemyFlight flight = enemy.Get<EnemyFlight>()!;
        flight.FlyPast.Start();
        Run(0.1f);
        Assert.NotEqual(0, enemy.Transform.Rotation);
        // Puts the enemy half a unit below the ship and one to its left, so it has passed it. The
        // ship is still off to one side, so any further steering would change the heading.
        enemy.Transform.Position = place - new Vector2(1, 0.5f);
        float heading = enemy.Transform.Rotation;
        Run(0.3f);
        Assert.Equal(heading, enemy.Transform.Rotation);
    }

    [Fact]
    public void Large_Hellion_enemies_strike_at_the_position_of_the_ship_until_it_is_destroyed()
    {
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/Hellion", new Vector2(0, 4));
        enemy.ApplyWaveData(
            new()
            {
                Health = 100,
                BulletSpeed = 4,
                Kind = 3,
                HasBigAttack = true,
            }
        );
        enemy.LargeAttack!.Begin();
        Run(3.5f);
        Assert.Equal(TheShip.Transform!.Position, GameObject.FindFirst<FlashGunStrike>()!.Transform.Position);
        ship.State.IsDead = true;
        // Long enough for the strike that is already there to vanish and for another to follow, if
        // a destroyed ship were still attacked.
        Run(5);
        Assert.Null(GameObject.FindFirst<FlashGunStrike>());
    }
}
