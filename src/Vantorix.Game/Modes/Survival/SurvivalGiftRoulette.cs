/*
 * Shows quickly changing decoy pictures, then puts a SurvivalGiftPickup with the real gift in the
 * same place. SurvivalGifts spawns one per gift and calls FlickerThenReveal, which runs the
 * routine that finally despawns this object.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Flickers through random gifts for a moment before the real one appears.</summary>
public sealed class SurvivalGiftRoulette : Component
{
    const float TotalSeconds = 1.1f;
    const float SecondsPerPicture = 0.07f;

    /// <summary>
    /// Only the pictures of these are used; the gift to reveal is already fixed when the flicker
    /// starts.
    /// </summary>
    static readonly SurvivalGift[] DecoyGifts =
    [
        new(SurvivalGiftType.Power),
        new(SurvivalGiftType.Ship) { Ship = 5 },
        new(SurvivalGiftType.Drone) { Drone = 4 },
        new(SurvivalGiftType.Trap) { Trap = 1 },
        new(SurvivalGiftType.Gold),
        new(SurvivalGiftType.Ship) { Ship = 9 },
        new(SurvivalGiftType.Shield),
        new(SurvivalGiftType.Crystal),
        new(SurvivalGiftType.Trap) { Trap = 6 },
        new(SurvivalGiftType.Ship) { Ship = 7 },
    ];

    public SpriteRenderer Picture = null!;

    public void FlickerThenReveal(SurvivalGift gift) => StartRoutine(RunFlicker(gift));

    IEnumerator RunFlicker(SurvivalGift gift)
    {
        // 1.1 / 0.07 is about 15.7, so 16 pictures appear and the reveal comes after about 1.12
        // seconds.
        for (float left = TotalSeconds; left > 0; left -= SecondsPerPicture)
        {
            GiftLook.Of(GameRandom.Pick(DecoyGifts)).ShowPicture(Picture);
            yield return Wait.Seconds(SecondsPerPicture);
        }
        // The battle can end during the waits, and then no pickup appears.
        if (SurvivalGifts.Current != null)
            Pools.Spawn<SurvivalGiftPickup>("Battle/SurvivalGiftPickup", Transform.Position).ShowGift(gift);
        Pools.Despawn(GameObject);
    }
}
