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

    static void DropPickup(int kind, Vector2 position) => Pools.Spawn<Pickup>("Pickup", position).SetType(kind);

    IEnumerator DropSupplies()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinInterval, MaxInterval));
            if (BattleManager.State == BattleState.Playing && TheShip.Controller is { } ship)
                DropRandomSupply(ship);
        }
    }

    /// <summary>
    /// Drops power (50 %), a ship (30 %) or a drone (20 %). If the ship has full power, ships and drones share the 50 %
    /// equally.
    /// </summary>
    static void DropRandomSupply(PlayerController ship)
    {
        Vector2 position = new(GameRandom.Range(-MaxDropX, MaxDropX), DropY);
        int percent = GameRandom.Range(0, 100);
        switch (percent)
        {
            case < 50 when !ship.Power.IsAtCap:
                DropPickup(Pickup.PowerUp, position);
                break;
            case < 25 or (>= 50 and < 80):
                DropShip(ship, position);
                break;
            default:
                DropDrone(position);
                break;
        }
    }

    static void DropShip(PlayerController ship, Vector2 position)
    {
        int kind = Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level);
        // Before the first bosses, this often replaces a strong ship by nothing.
        EnemyDrops.DiscardShipByWave(ref kind);
        if (Pickup.IsNormalShip(kind))
            DropPickup(kind, position);
    }

    static void DropDrone(Vector2 position)
    {
        if (BattleDrops.DroppableDroneCount > 0)
            Pools.Spawn<DronePickup>("DronePickup", position).SetDrone(BattleDrops.PickDrone());
    }
}
