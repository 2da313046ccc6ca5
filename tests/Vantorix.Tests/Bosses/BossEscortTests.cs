/*
 * Checks how jets and escort ships that accompany a boss are replaced, return and are removed. The
 * spawners keep their own lists, while Pools counts the objects in use, and the tests compare both
 * where a leak could hide. All tests share the idle ship and seed from the constructor.
 */
namespace Vantorix.Tests;

public class BossEscortTests : GameTest
{
    readonly TestShip ship;

    public BossEscortTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    [Fact]
    public void Jet_spawner_replaces_lost_jets_up_to_its_limit_and_removes_all_jets_when_disabled()
    {
        JetSpawner bay = new GameObject("Bay", active: false)
        {
            Transform = { Position = new Vector2(0, 3) },
        }.Add<JetSpawner>();
        bay.MaxJets = 2;
        bay.SpawnIntervalRange = [0.5f, 0.5f];
        bay.StartDelay = 0;
        bay.GameObject.SetActive(true);
        Run(3);
        Assert.Equal(2, bay.Jets.Count);
        bay.Jets[0].Enemy.Kill();
        // No time passes after the kill, so the list must drop the jet at once, before the spawner
        // refills it.
        Assert.Single(bay.Jets);
        Run(1);
        Assert.Equal(2, bay.Jets.Count);
        bay.GameObject.SetActive(false);
        Assert.Equal((0, 0), (bay.Jets.Count, Pools.CountInUse("Bosses/Common/JetPlane")));
    }

    [Fact]
    public void Jet_that_leaves_the_screen_returns_from_the_top()
    {
        JetPlane jet = Pools.Spawn<JetPlane>("Bosses/Common/JetPlane", new Vector2(3, -6), 180);
        jet.BeginFlight(ship.State.Transform, isReturning: false);
        Run(2);
        Assert.Equal((jet.ReturnHeight, false), (jet.Transform.Position.Y, jet.IsLaunched));
        int frames = 0;
        // The limit of 400 frames ends the loop if the jet never comes down; the lower bound of
        // 100 rejects a sudden jump into view.
        for (; frames < 400 && jet.Transform.Position.Y > 6; frames++)
            World.RunFrame();
        Assert.InRange(frames, 100, 399);
    }

    [Fact]
    public void Lost_escort_of_a_boss_is_replaced_every_time()
    {
        TinyBoss tiny = new([1]);
        EscortSpawner escort = Templates
            .Create("Bosses/Common/Escort", parent: tiny.Boss.Transform)
            .Get<EscortSpawner>()!;
        escort.GameObject.SetActive(true);
        for (int loss = 0; loss < 3; loss++)
        {
            Run(escort.LossPauseSeconds + 5);
            Assert.Equal(escort.MaxShipCount, Pools.CountInUse(escort.ShipTemplate));
            // The copy keeps the loop valid if a kill changes the list of spawned ships.
            foreach (ReusableMiniBoss guard in escort.SpawnedShips.ToArray())
                guard.Kill();
        }
    }
}
