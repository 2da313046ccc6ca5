using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Drops power, ships and drones every few seconds, because mini-bosses drop nothing while they live. There is also
/// power before each boss, and the super mode before every second one.
/// </summary>
sealed class BossSupplies : Component
{
    const float Top = 4;
    const float Side = 3;
    const float MinInterval = 4;
    const float MaxInterval = 8;

    /// <summary>Bosses between two drops of the super mode, which make long stages less exhausting.</summary>
    const int BossesPerSuper = 2;

    int boss = -1;

    protected override void Start() => StartRoutine(DropSupplies());

    protected override void Update()
    {
        if (GameManager.state != GameManager.State.Playing || LevelManager.Instance.waveIndex == boss)
            return;
        boss = LevelManager.Instance.waveIndex;
        Vector2 position = new(Rng.Range(-1f, 1f), Top);
        if (boss > 0 && boss % BossesPerSuper == 0)
            Send(BonusController.SUPER_ITEM_INDEX, position);
        else if (TheShip.Controller is { isMaxLevelBull: false })
            Send(BonusController.BULLET_ITEM_INDEX, position);
    }

    static void Send(int kind, Vector2 position) => Pools.Spawn<BonusController>("Bonus", position).SetType(kind);

    IEnumerator DropSupplies()
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(MinInterval, MaxInterval));
            if (GameManager.state == GameManager.State.Playing && TheShip.Controller is { } ship)
                Drop(ship, new Vector2(Rng.Range(-Side, Side), Top), Rng.Range(0, 100));
        }
    }

    /// <summary>
    /// Drops power for half of the rolls, otherwise a ship or a drone. With full power, those two share its half.
    /// </summary>
    /// <param name="roll">Random number from 0 to 99.</param>
    static void Drop(PlayerController ship, Vector2 position, int roll)
    {
        if (roll < 50 && !ship.isMaxLevelBull)
            Send(BonusController.BULLET_ITEM_INDEX, position);
        else if (roll is < 25 or (>= 50 and < 80))
            DropShip(ship, position);
        else if (roll >= 25 && ItemManager.countAvailableMini > 0)
            Pools
                .Spawn<BonusMiniController>("BonusMini", position)
                .SetType(Rng.Range(0, ItemManager.countAvailableMini));
    }

    static void DropShip(PlayerController ship, Vector2 position)
    {
        int kind = BonusController.GetRandomType(ship.typeBull, ship.levelBull);
        Enemy.AddFilterShipByWave(ref kind);
        if (BonusController.IsShip(kind))
            Send(kind, position);
    }
}
