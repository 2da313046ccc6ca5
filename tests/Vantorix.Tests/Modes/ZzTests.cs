/*
 * Runs a battle in hell mode for 24 steps of half a second and ends by failing with a log, which
 * shows a ghost's position, collider, opacity and hp after each step.
 */
namespace Vantorix.Tests;
public class ZzTests
{
    [Fact]
    public void Look()
    {
        TestShip ship = new();
        GameStart.Register();
        ship.Battle.Mode = BattleMode.Hell;
        ship.Controller.Enabled = false;
        ship.State.canDie = false;
        GameObject ghost = Templates.Create("Hell/Ghost", new Vector2(0, 2));
        string log = "";
        for (int i = 0; i < 24; i++)
        {
            TestShip.Run(0.5f);
            log += $"{i * 0.5f}: {ghost.Transform.Position} {ghost.Get<Collider>()!.Enabled} {ghost.GetInChildren<SpriteRenderer>()!.Color.A} hp {ghost.Get<Enemy>()!.hp}\n";
        }
        Assert.Fail(log);
    }
}
