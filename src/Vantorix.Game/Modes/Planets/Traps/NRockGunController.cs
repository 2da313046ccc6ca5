using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bursts from random points, but only in three random waves of a battle.</summary>
public sealed class NRockGunController : Component
{
    const int Waves = 10;
    const int FiringWaves = 3;
    const float ShotInterval = 0.1f;

    public float minTimeShot;
    public float maxTimeShot;
    public float timeStartShot;

    // Shots in a burst, and bullets in a shot. The maximum is exclusive.
    public int minShot;
    public int maxShot;
    public int minBulletNum;
    public int maxBulletNum;
    public Vector2[] listGunPoint = [];

    /// <summary>Waves in which it fires, counted from 0.</summary>
    public int[] listWaveIndex = [];

    protected override void Start()
    {
        listWaveIndex = [.. Enumerable.Range(0, Waves).OrderBy(static _ => Rng.Value).Take(FiringWaves)];
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        SkarvelBaseShot gun = Get<SkarvelBaseShot>()!;
        yield return Wait.Seconds(timeStartShot);
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(minTimeShot, maxTimeShot));
            if (NTrapController.IsPaused || !listWaveIndex.Contains(LevelManager.GetWaveIndex()))
                continue;
            for (int shots = Math.Max(minShot, Rng.Range(minShot, maxShot)); shots > 0; shots--)
            {
                yield return Wait.Seconds(ShotInterval);
                gun._BulletNum = Rng.Range(minBulletNum, maxBulletNum);
                Transform.Position = Rng.Pick(listGunPoint);
                gun.Shot();
            }
        }
    }
}
