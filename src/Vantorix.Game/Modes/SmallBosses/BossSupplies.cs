using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Drops power, ships and drones every few seconds, because mini-bosses drop nothing while they live. There is also
/// power before each boss, and the super mode before every second one.
/// </summary>
sealed class BossSupplies : Component
{
    const float DropY = 4;
    const float MaxDropX = 3;
    const float MinInterval = 4;
    const float MaxInterval = 8;

    /// <summary>Bosses between two drops of the super mode, which make long stages less exhausting.</summary>
    const int BossesPerSuper = 2;

    /// <summary>The last boss before which something was dropped.</summary>
    int suppliedBoss;

    protected override void Start() => StartRoutine(DropSupplies());

    protected override void Update()
    {
        if (BattleManager.State != BattleState.Playing || LevelManager.CurrentOrNextWave == suppliedBoss)
            return;
        suppliedBoss = LevelManager.CurrentOrNextWave;
        Vector2 position = new(GameRandom.Range(-1f, 1f), DropY);
        if (suppliedBoss > 1 && (suppliedBoss - 1) % BossesPerSuper == 0)
            DropPickup(Pickup.SuperMode, position);
        else if (TheShip.Controller is { Power.IsAtCap: false })
            DropPickup(Pickup.PowerUp, position);
    }

    static void DropPickup(int kind, Vector2 position) => Pools.Spawn<Pickup>("Bonus", position).SetType(kind);

    IEnumerator DropSupplies()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinInterval, MaxInterval));
            if (BattleManager.State == BattleState.Playing && TheShip.Controller is { } ship)
                DropRandomSupply(ship);
        }
    }

    /// <summary>Drops power half of the time, otherwise a ship or a drone.</summary>
    static void DropRandomSupply(PlayerController ship)
    {
        Vector2 position = new(GameRandom.Range(-MaxDropX, MaxDropX), DropY);
        int percent = GameRandom.Range(0, 100);
        bool isPowerHalf = percent < 50;
        if (isPowerHalf && !ship.Power.IsAtCap)
        {
            DropPickup(Pickup.PowerUp, position);
            return;
        }
        // With full power, ships and drones share the other half, too.
        bool isShip = isPowerHalf ? percent < 25 : percent < 80;
        if (isShip)
            DropShip(ship, position);
        else if (DropCounters.DroppableDroneCount > 0)
            Pools.Spawn<DronePickup>("BonusMini", position).SetDrone(DropCounters.PickDrone());
    }

    static void DropShip(PlayerController ship, Vector2 position)
    {
        int kind = Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level);
        EnemyDrops.DiscardShipByWave(ref kind);
        if (Pickup.IsNormalShip(kind))
            DropPickup(kind, position);
    }
}
