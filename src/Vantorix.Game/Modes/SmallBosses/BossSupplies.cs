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

    int suppliedBossIndex = -1;

    protected override void Start() => StartRoutine(DropSupplies());

    protected override void Update()
    {
        if (
            BattleManager.State != BattleManager.BattleState.Playing
            || LevelManager.Instance.WaveIndex == suppliedBossIndex
        )
            return;
        suppliedBossIndex = LevelManager.Instance.WaveIndex;
        Vector2 position = new(GameRandom.Range(-1f, 1f), DropY);
        if (suppliedBossIndex > 0 && suppliedBossIndex % BossesPerSuper == 0)
            DropPickup(Pickup.SuperMode, position);
        else if (TheShip.Controller is { IsAtPowerCap: false })
            DropPickup(Pickup.PowerUp, position);
    }

    static void DropPickup(int kind, Vector2 position) => Pools.Spawn<Pickup>("Bonus", position).SetType(kind);

    IEnumerator DropSupplies()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinInterval, MaxInterval));
            if (BattleManager.State == BattleManager.BattleState.Playing && TheShip.Controller is { } ship)
                DropRandomSupply(
                    ship,
                    new Vector2(GameRandom.Range(-MaxDropX, MaxDropX), DropY),
                    GameRandom.Range(0, 100)
                );
        }
    }

    /// <summary>
    /// Drops power for half of the rolls, otherwise a ship or a drone. With full power, those two share its half.
    /// </summary>
    /// <param name="roll">Random number from 0 to 99.</param>
    static void DropRandomSupply(PlayerController ship, Vector2 position, int roll)
    {
        if (roll < 50 && !ship.IsAtPowerCap)
            DropPickup(Pickup.PowerUp, position);
        else if (roll is < 25 or (>= 50 and < 80))
            DropShip(ship, position);
        else if (roll >= 25 && PlayerState.DroppableDroneCount > 0)
            Pools
                .Spawn<DronePickup>("BonusMini", position)
                .SetDrone(GameRandom.Range(0, PlayerState.DroppableDroneCount));
    }

    static void DropShip(PlayerController ship, Vector2 position)
    {
        int kind = Pickup.PickOrdinaryDrop(ship.CurrentShipIndex, ship.WeaponPower);
        Enemy.DiscardShipByWave(ref kind);
        if (Pickup.IsNormalShip(kind))
            DropPickup(kind, position);
    }
}
