namespace Vantorix.Tests;

public class RingTests
{
    /// <summary>Each takes the place of the next one, so that places are shared and none stays empty.</summary>
    [Fact]
    public void Enemies_of_a_ring_go_on_to_the_place_of_the_next()
    {
        TestShip ship = new();
        GameStart.Register();
        (ship.Battle.Mode, ship.Controller.Enabled, ship.State.canDie) = (BattleMode.Campaign, false, false);
        WavePlan plan = WavePlan.Read("line5 move=ring");
        SpawnEnemy spawner = new GameObject("Wave").Add<SpawnEnemy>();
        WaveTemplates.Dress(spawner, plan);
        spawner.StartSpawn(WaveBuilder.Build(plan, 1000, 0, 1));
        TestShip.Run(7);
        Vector2[] Places() => [.. GameManager.aliveEnemies.Where(static enemy => enemy.eFly!.isSwappedEnemy).OrderBy(static enemy => enemy.eFly!.idSwapp).Select(static enemy => enemy.Transform.LocalPosition)];
        Vector2[] before = Places();
        Assert.Equal(5, before.Length);
        TestShip.Run(2.8f);
        Vector2[] after = Places();
        for (int i = 0; i < before.Length; i++)
            Assert.True(Vector2.Distance(before[(i + 1) % before.Length], after[i]) < 0.1f, $"{i}: {before[i]} {after[i]}");
    }
}
