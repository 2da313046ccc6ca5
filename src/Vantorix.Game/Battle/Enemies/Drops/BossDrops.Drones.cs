using System.Collections;

namespace Vantorix.Game;

// Drones that drop during the fight: from time to time, or when a part of the boss is hit. A boss that is made of parts
// drops none. All present bosses are, so the timers below only draw random numbers.
public sealed partial class BossDrops
{
    /// <summary>Whether the next hit may drop a drone.</summary>
    bool isDroneDropDue;

    /// <summary>A random number of seconds before the boss can drop the next drone.</summary>
    static float RollDroneDelay() => GameRandom.Range(1, PilotManager.GetBonus(PilotSkill.DroneDrop) * 0.4f + 40);

    internal void StartDroneDrops() =>
        boss.StartRoutine(boss.IsBoss ? RepeatDroneDrops() : AllowDroneDropLater(RollDroneDelay()));

    IEnumerator RepeatDroneDrops()
    {
        while (true)
        {
            yield return Wait.Seconds(RollDroneDelay());
            TryDropDrone();
        }
    }

    IEnumerator AllowDroneDropLater(float delay)
    {
        yield return Wait.Seconds(delay);
        isDroneDropDue = true;
    }

    /// <summary>Called after each hit.</summary>
    internal void DropDroneIfDue()
    {
        if (!isDroneDropDue || !boss.GameObject.IsActive)
            return;
        isDroneDropDue = false;
        TryDropDrone();
        boss.StartRoutine(AllowDroneDropLater(RollDroneDelay()));
    }

    void TryDropDrone()
    {
        if (boss is not BossPart && Battle is { } battle && EnemyDrops.CanDropDrone())
            boss.Drops.DropDrone(battle, 0);
    }
}
