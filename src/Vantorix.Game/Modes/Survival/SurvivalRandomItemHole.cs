/*
 * Shows random decoys in place of a gift, then spawns the real one at the same position and
 * despawns itself. The caller has already chosen the item, so the decoys don't affect it.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Flickers through random gifts for a moment before the real one appears.</summary>
public sealed class SurvivalRandomItemHole : Component
{
    const float FlickerSeconds = 1.1f;
    const float Flicker = 0.07f;

    static readonly SurvivalItemInfo[] DecoyItems =
    [
        new(SurvivalItem.Power),
        new(SurvivalItem.Ship, 5),
        new(SurvivalItem.Drone, 4),
        new(SurvivalItem.Trap, 1),
        new(SurvivalItem.GoldRightGroup),
        new(SurvivalItem.Ship, 9),
        new(SurvivalItem.Shield),
        new(SurvivalItem.Crystal),
        new(SurvivalItem.Trap, 6),
        new(SurvivalItem.Ship, 7),
    ];

    public SpriteRenderer picture = null!;

    public void StartRandom(SurvivalItemInfo item) => StartRoutine(Reveal(item));

    IEnumerator Reveal(SurvivalItemInfo item)
    {
        // Shows 16 decoys: after 15 steps, 1.1 - 15 * 0.07 leaves 0.05, still above zero. The
        // waits add up to about 1.12 seconds.
        for (float left = FlickerSeconds; left > 0; left -= Flicker)
        {
            GiftLook.Of(Rng.Pick(DecoyItems)).Show(picture);
            yield return Wait.Seconds(Flicker);
        }
        // The run may have ended during the waits; then no gift appears.
        if (SurvivalRun.Current != null)
            Pools.Spawn<SurvivalItemController>("MG/SurvivalItem", Transform.Position).SetType(item);
        Pools.Despawn(GameObject);
    }
}
