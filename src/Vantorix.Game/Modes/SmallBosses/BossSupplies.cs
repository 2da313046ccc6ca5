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
    const float Soonest = 4;
    const float Latest = 8;

    /// <summary>Bosses between two drops of the super mode, which make long stages less exhausting.</summary>
    const int BossesOfSuper = 2;

    int boss = -1;

    protected override void Start() => StartRoutine(Send());

    protected override void Update()
    {
        if (GameManager.state != GameManager.State.Playing || LevelManager.Instance.waveIndex == boss)
            return;
        boss = LevelManager.Instance.waveIndex;
        Vector2 before = new(Rng.Range(-1f, 1f), Top);
        if (boss > 0 && boss % BossesOfSuper == 0)
            Send(BonusController.SUPER_ITEM_INDEX, before);
        else if (TheShip.Controls is { isMaxLevelBull: false })
            Send(BonusController.BULLET_ITEM_INDEX, before);
    }

    static void Send(int kind, Vector2 at) => Pools.Spawn<BonusController>("Bonus", at).SetType(kind);

    IEnumerator Send()
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(Soonest, Latest));
            if (GameManager.state == GameManager.State.Playing && TheShip.Controls is { } ship)
                Drop(ship, new Vector2(Rng.Range(-Side, Side), Top), Rng.Range(0, 100));
        }
    }

    static void Drop(PlayerController ship, Vector2 at, int draw)
    {
        if (draw < 50 && !ship.isMaxLevelBull)
            Send(BonusController.BULLET_ITEM_INDEX, at);
        else if (draw is < 25 or (>= 50 and < 80))
            DropShip(ship, at);
        else if (draw >= 25 && ItemManager.countAvailableMini > 0)
            Pools.Spawn<BonusMiniController>("BonusMini", at).SetType(Rng.Range(0, ItemManager.countAvailableMini));
    }

    static void DropShip(PlayerController ship, Vector2 at)
    {
        int kind = BonusController.GetRandomType(ship.typeBull, ship.levelBull);
        Enemy.AddFilterShipByWave(ref kind);
        if (BonusController.IsShip(kind))
            Send(kind, at);
    }
}
