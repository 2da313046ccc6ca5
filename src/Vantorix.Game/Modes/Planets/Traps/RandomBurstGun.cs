using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bursts from random points, but only in three random waves of a battle.</summary>
public sealed class RandomBurstGun : Component
{
    const int WaveCount = 10;
    const int FiringWaveCount = 3;
    const float ShotInterval = 0.1f;

    public float MinBurstInterval;
    public float MaxBurstInterval;
    public float FirstDelay;

    // The maxima are one more than the largest number that can occur.
    public int MinShotsPerBurst;
    public int MaxShotsPerBurst;
    public int MinBulletsPerShot;
    public int MaxBulletsPerShot;

    public Vector2[] GunPoints = [];

    /// <summary>The waves in which it fires.</summary>
    public int[] FiringWaves = [];

    protected override void Start()
    {
        FiringWaves =
        [
            .. Enumerable.Range(1, WaveCount).OrderBy(static _ => GameRandom.Fraction).Take(FiringWaveCount),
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
            if (PlanetGroundTraps.IsPaused || !FiringWaves.Contains(LevelManager.CurrentOrNextWave))
                continue;
            int shots = Math.Max(MinShotsPerBurst, GameRandom.Range(MinShotsPerBurst, MaxShotsPerBurst));
            for (int shot = 0; shot < shots; shot++)
            {
                yield return Wait.Seconds(ShotInterval);
                gun.BulletCount = GameRandom.Range(MinBulletsPerShot, MaxBulletsPerShot);
                Transform.Position = GameRandom.Pick(GunPoints);
                gun.FireShot();
            }
        }
    }
}
