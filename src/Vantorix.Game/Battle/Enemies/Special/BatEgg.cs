/*
 * Hatches bats one at a time beside the egg, then starts its gun. Each enabling resets the count
 * and starts Hatch, which makes one attempt per SecondsPerBat. An attempt outside the field or in
 * a crowd is not counted, so the gun waits until MaxBats have really hatched.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>An egg that hatches a few bats, and then begins to fire.</summary>
public sealed class BatEgg : Component
{
    const int BatsPerEgg = 3;
    const int BatHealthDivisor = 20;
    const int MaxBatsAndEggs = 8;

    public Enemy Enemy = null!;
    public PatternGun? Gun;
    public float SecondsPerBat = 1;
    public int MaxBats = BatsPerEgg;
    public int HatchedBats;

    /// <summary>Whether the egg is inside the field. It hatches nothing before that.</summary>
    bool IsInField => Transform.Position is { X: > -3.5f and < 3.5f, Y: > -2.5f and < 5 };

    /// <summary>
    /// Bats and eggs share one limit: 2 eggs and 6 bats in use already block the next hatching.
    /// </summary>
    static bool IsCrowded => Pools.CountInUse("Enemies/EggBat") + Pools.CountInUse("Enemies/Egg") >= MaxBatsAndEggs;

    protected override void OnSpawned() => MaxBats = BatsPerEgg;

    protected override void OnEnable()
    {
        HatchedBats = 0;
        StartRoutine(Hatch());
    }

    IEnumerator Hatch()
    {
        while (HatchedBats < MaxBats)
        {
            yield return Wait.Seconds(SecondsPerBat);
            if (!IsInField || IsCrowded)
                continue;
            Transform.BounceScale(new Vector2(0.25f, -0.2f), 0.4f, 4);
            EggBat bat = Pools.Spawn<EggBat>("Enemies/EggBat", Transform.Position, parent: Transform.Parent);
            // Health is read at each hatching: an egg with 200 gives a bat 10.
            bat.Enemy.SetFullHealth(Enemy.Health / BatHealthDivisor);
            HatchedBats++;
        }
        Gun?.StartShooting();
    }
}
