/*
 * Checks when a boss with BossTraps sends traps and that the ship's avoidance chance applies to
 * them. Shot changes are forced with Play(0) or a trap is sent directly, and the traps are then
 * counted in their pools. A fixed seed keeps the random choices repeatable.
 */
namespace Vantorix.Tests;

public class BossTrapTests : GameTest
{
    public BossTrapTests() => GameRandom.Seed(3);

    [Fact]
    public void Every_third_shot_change_sends_a_trap_and_none_repeats_before_all_have_been_used()
    {
        TinyBoss tiny = new([1]);
        tiny.Boss.GameObject.Add<BossTraps>().Traps = [TrapType.TrapGhostFly, TrapType.TrapWallArena];
        List<int> sent = [];
        for (int change = 1; change <= 6; change++)
        {
            tiny.Boss.Attacks.Play(0);
            Run(4);
            // Walls come in pairs, so count kinds of traps rather than objects.
            if (new[] { "Traps/Ghosts", "Traps/Wall" }.Count(static trap => Pools.CountInUse(trap) > 0) > sent.Count)
                sent.Add(change);
        }
        Assert.Equal([3, 6], sent);
        Assert.Equal(1, Pools.CountInUse("Traps/Ghosts"));
    }

    [Fact]
    public void Trap_avoidance_also_works_against_traps_sent_by_bosses()
    {
        TinyBoss tiny = new([1], static boss => boss.GameObject.Add<BossTraps>().Traps = [TrapType.TrapGhostFly]);
        // A bonus of 1 makes avoidance certain, so the result does not depend on a roll.
        tiny.Ship.Battle.Stats.TrapAvoidChance.AddBonus("test", 1, replace: true);
        tiny.Boss.Get<BossTraps>()!.SendTrap();
        Run(4);
        Assert.Equal(0, Pools.CountInUse("Traps/Ghosts"));
    }
}
