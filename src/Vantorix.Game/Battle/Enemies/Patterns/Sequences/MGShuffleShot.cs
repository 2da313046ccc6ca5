/*
 * Moves one shared shot to each muzzle in turn and fires it there. StartShooting sets the gap and
 * runs Barrage, which makes one round, or repeats rounds until StopShooting if fixedGap is above
 * 0. The finish signal comes after a single round, on StopShooting, and at once when there are no
 * muzzles.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires one shot from several muzzles in turn.</summary>
public partial class MGShuffleShot : Component
{
    public SkarvelBaseShot shot = null!;
    public List<Transform> shotPoints = [];
    public bool isShuffled = true;

    /// <summary>Whether inactive muzzles do not fire. They still take up their turn.</summary>
    public bool skipInactive = true;

    /// <summary>
    /// Seconds between two muzzles in an endless barrage; 0 for a single barrage that takes <see cref="totalShotDur"/>.
    /// </summary>
    public float fixedGap;
    public float totalShotDur = 2;
    public float gap = 0.2f;
    public float[] randomAngle = [];
    public bool useLocalAngle;
    public float rotationOffset;
    public bool hasLinger;
    public readonly Dictionary<Transform, ParticleSystem> psLingers = [];
    public Signal onFinishBarrage { get; } = new();
    public List<Transform> curShotPoints = [];

    protected override void Wake()
    {
        if (!hasLinger)
            return;
        foreach (Transform point in shotPoints)
        {
            if (point.GameObject.Get<ParticleSystem>() is { } effect)
                psLingers[point] = effect;
        }
    }

    public void StartShooting()
    {
        // Ends a running barrage first, so that two never move the shared shot at the same time. A
        // barrage cut off here raises no finish signal.
        StopAllRoutines();
        if (shotPoints.Count == 0)
        {
            onFinishBarrage.Raise();
            return;
        }
        // Eight muzzles in 2 seconds give a gap of 0.25. The check above keeps the divisor from
        // being 0.
        gap = fixedGap > 0 ? fixedGap : totalShotDur / shotPoints.Count;
        StartRoutine(Barrage());
    }

    public void StopShooting()
    {
        StopAllRoutines();
        onFinishBarrage.Raise();
    }

    IEnumerator Barrage()
    {
        do
        {
            // Shuffling a copy leaves shotPoints in order, which ShootFromIndex relies on. Each
            // round copies and shuffles afresh.
            curShotPoints = [.. shotPoints];
            if (isShuffled)
                Rng.Shuffle(curShotPoints);
            foreach (Transform point in curShotPoints)
            {
                if (point.IsAlive() && (!skipInactive || point.GameObject.Active))
                    ShootFrom(point);
                // Also waits after the last muzzle, so the finish signal follows one gap later.
                yield return Wait.Seconds(gap);
            }
        } while (fixedGap > 0);
        onFinishBarrage.Raise();
    }

    public void ShootFromIndex(int index) => ShootFrom(shotPoints[index]);

    public void ShootFrom(Transform point)
    {
        shot.Transform.Position = point.Position;
        // A random angle wins over the muzzle's rotation. With neither, the shot keeps the
        // rotation it already has.
        if (randomAngle.Length == 2)
            shot.Transform.LocalRotation = randomAngle.GetRandomWithin();
        else if (useLocalAngle)
            shot.Transform.Rotation = point.Rotation + rotationOffset;
        shot.Shot();
        if (psLingers.TryGetValue(point, out ParticleSystem? effect))
            effect.Play();
    }
}
