using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires one shot from several muzzles in turn.</summary>
public partial class MuzzleBarrage : Component
{
    public BaseShot Shot = null!;
    public List<Transform> Muzzles = [];
    public bool IsShuffled = true;

    /// <summary>Whether inactive muzzles do not fire. Their turn then passes without a shot.</summary>
    public bool ShouldSkipInactive = true;

    /// <summary>Seconds between two muzzles in an endless barrage; 0 if the barrage ends.</summary>
    public float EndlessBarrageGap;

    /// <summary>Duration of a barrage that ends.</summary>
    public float BarrageSeconds = 2;

    /// <summary>Seconds between two muzzles in the current barrage.</summary>
    public float CurrentGap = 0.2f;

    /// <summary>Minimum and maximum angle of each shot; empty for no random angle.</summary>
    public float[] RandomAngleRange = [];
    public bool ShouldUseMuzzleAngle;

    /// <summary>Degrees added to the muzzle's angle.</summary>
    public float RotationOffset;
    public bool HasMuzzleEffects;
    public readonly Dictionary<Transform, ParticleSystem> MuzzleEffects = [];
    public Signal BarrageFinished { get; } = new();
    public List<Transform> MuzzleOrder = [];

    protected override void Wake()
    {
        if (!HasMuzzleEffects)
            return;
        foreach (Transform muzzle in Muzzles)
        {
            if (muzzle.GameObject.Get<ParticleSystem>() is { } effect)
                MuzzleEffects[muzzle] = effect;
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
            foreach (Transform muzzle in MuzzleOrder)
            {
                if (muzzle.IsAlive() && (!ShouldSkipInactive || muzzle.GameObject.Active))
                    ShootFrom(muzzle);
                yield return Wait.Seconds(CurrentGap);
            }
        } while (EndlessBarrageGap > 0);
        BarrageFinished.Raise();
    }

    public void ShootFromIndex(int index) => ShootFrom(Muzzles[index]);

    public void ShootFrom(Transform muzzle)
    {
        Shot.Transform.Position = muzzle.Position;
        if (RandomAngleRange.Length == 2)
            Shot.Transform.LocalRotation = RandomAngleRange.GetRandomFloatWithin();
        else if (ShouldUseMuzzleAngle)
            Shot.Transform.Rotation = muzzle.Rotation + RotationOffset;
        Shot.FireShot();
        if (MuzzleEffects.TryGetValue(muzzle, out ParticleSystem? effect))
            effect.Play();
    }
}
