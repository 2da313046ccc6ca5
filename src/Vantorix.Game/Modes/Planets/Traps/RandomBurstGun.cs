/*
 * Draws the firing waves once in Start, and then leaves the work to an endless routine: wait,
 * check the wave, fire a burst. It moves its own object to a gun point before each shot of its
 * BaseShot.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bursts from random points, but only in three random waves of a battle.</summary>
public sealed class RandomBurstGun : Component
{
    const int FiringWaveCount = 3;
    const float ShotInterval = 0.1f;

    public float FirstDelay;
    public float MinBurstInterval;
    public float MaxBurstInterval;
    public int MinShotsPerBurst;
    public int MaxShotsPerBurst;
    public int MinBulletsPerShot;
    public int MaxBulletsPerShot;

    public Vector2[] GunPoints = [];

    /// <summary>The waves in which it fires.</summary>
    public int[] FiringWaves = [];

    protected override void Start()
    {
        // Shuffling the wave numbers and taking the first ones rules out duplicates. With only two
        // waves, both are chosen.
        FiringWaves =
        [
            .. Enumerable.Range(1, PlanetWaves.Count).OrderBy(static _ => GameRandom.Fraction).Take(FiringWaveCount),
        ];
        StartRoutine(FireBursts());
    }

    IEnumerator FireBursts()
    {
        BaseShot gun = Get<BaseShot>()!;
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinBurstInterval, MaxBurstInterval));
            // Checked only between bursts, so a burst that has begun is fired to its end. Skipping
            // leads back to the random wait.
            if (PlanetGroundTraps.IsPaused || !FiringWaves.Contains(LevelManager.CurrentOrNextWave))
                continue;
            // The upper end is exclusive, hence the + 1: limits of 2 and 4 give 2, 3 or 4 shots.
            int shots = GameRandom.Range(MinShotsPerBurst, MaxShotsPerBurst + 1);
            for (int shot = 0; shot < shots; shot++)
            {
                yield return Wait.Seconds(ShotInterval);
                gun.BulletCount = GameRandom.Range(MinBulletsPerShot, MaxBulletsPerShot + 1);
                Transform.Position = GameRandom.Pick(GunPoints);
                gun.FireShot();
            }
        }
    }
}
