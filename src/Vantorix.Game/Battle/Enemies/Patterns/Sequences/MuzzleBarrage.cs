using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires one shot from several muzzles in turn.</summary>
public partial class MuzzleBarrage : Component
{
    public BaseShot Shot = null!;
    public List<Transform> Muzzles = [];
    public bool IsShuffled = true;

    /// <summary>Whether inactive muzzles do not fire. They still take up their turn.</summary>
    public bool ShouldSkipInactive = true;

    /// <summary>
    /// Seconds between two muzzles in an endless barrage; 0 for a single barrage that takes <see cref="BarrageSeconds"/>.
    /// </summary>
    public float EndlessBarrageGap;
    public float BarrageSeconds = 2;
    public float CurrentGap = 0.2f;
    public float[] RandomAngleRange = [];
    public bool ShouldUseMuzzleAngle;
    public float RotationOffset;
    public bool HasMuzzleEffects;
    public readonly Dictionary<Transform, ParticleSystem> MuzzleEffects = [];
    public Signal BarrageFinished { get; } = new();
    public List<Transform> MuzzleOrder = [];

    protected override void Wake()
    {
        if (!HasMuzzleEffects)
            return;
        foreach (Transform point in Muzzles)
        {
            if (point.GameObject.Get<ParticleSystem>() is { } effect)
                MuzzleEffects[point] = effect;
        }
    }

    public void StartShooting()
    {
        StopAllRoutines();
        if (Muzzles.Count == 0)
        {
            BarrageFinished.Raise();
            return;
        }
        CurrentGap = EndlessBarrageGap > 0 ? EndlessBarrageGap : BarrageSeconds / Muzzles.Count;
        StartRoutine(FireBarrage());
    }

    public void StopShooting()
    {
        StopAllRoutines();
        BarrageFinished.Raise();
    }

    IEnumerator FireBarrage()
    {
        do
        {
            MuzzleOrder = [.. Muzzles];
            if (IsShuffled)
                GameRandom.Shuffle(MuzzleOrder);
            foreach (Transform point in MuzzleOrder)
            {
                if (point.IsAlive() && (!ShouldSkipInactive || point.GameObject.Active))
                    ShootFrom(point);
                yield return Wait.Seconds(CurrentGap);
            }
        } while (EndlessBarrageGap > 0);
        BarrageFinished.Raise();
    }

    public void ShootFromIndex(int index) => ShootFrom(Muzzles[index]);

    public void ShootFrom(Transform point)
    {
        Shot.Transform.Position = point.Position;
        if (RandomAngleRange.Length == 2)
            Shot.Transform.LocalRotation = RandomAngleRange.GetRandomFloatWithin();
        else if (ShouldUseMuzzleAngle)
            Shot.Transform.Rotation = point.Rotation + RotationOffset;
        Shot.FireShot();
        if (MuzzleEffects.TryGetValue(point, out ParticleSystem? effect))
            effect.Play();
    }
}
