/*
 * Starts an endless routine when enabled, which drops one item at a time from a fixed height at a
 * random x.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The bonus map: good things fall, and nobody shoots.</summary>
public sealed class FallingGifts : Component
{
    const float Every = 0.18f, Side = 3.2f, Above = 7.4f;
    const int PowerEvery = 18;

    protected override void OnEnable() => StartRoutine(Rain());

    IEnumerator Rain()
    {
        for (int fallen = 1; ; fallen++)
        {
            Vector2 place = new(Rng.Range(-Side, Side), Above);
            // Counting starts at 1, so drops 18, 36 and so on are bonuses, about one every 3.2
            // seconds.
            if (fallen % PowerEvery == 0)
                Pools.Spawn<BonusController>("Bonus", place).SetType(BonusController.BULLET_ITEM_INDEX, false, -1);
            else
                Pools.Spawn("BonusTreasure", place);
            yield return Wait.Seconds(Every);
        }
    }
}
