using System.Collections;

namespace Vantorix.Game;

/// <summary>The burst of a bullet, which fires a pattern of its own.</summary>
public partial class BulletBurst : Component
{
    /// <summary>
    /// Last rotation by <see cref="RotationId"/>. Each burst continues from the previous one with the same id, even
    /// across battles.
    /// </summary>
    public static readonly Dictionary<string, float> LastRotationsById = [];

    public bool ShouldDespawn;
    public float RotationStep;
    public string RotationId = "";
    public ParticleSystem? Particles;
    public AudioSource? Sound;
    public ShotController? ShotController;
    public BaseShot? Shot;

    /// <summary>Seconds that the burst object remains after firing.</summary>
    public float DespawnDelay;
    public BurstingBullet? SourceBullet;
    public float OriginalBulletSpeed;

    public void Explode()
    {
        if (RotationStep != 0 && RotationId != "")
        {
            bool isFirst = !LastRotationsById.TryGetValue(RotationId, out float lastRotation);
            Transform.Rotation = LastRotationsById[RotationId] = isFirst ? 0 : lastRotation + RotationStep;
        }
        if (ShotController.IsAlive())
            ShotController.StartShooting();
        else if (Shot.IsAlive())
            FireShot(Shot);
        Sound?.Play();
        Particles?.Play();
        if (DespawnDelay > 0)
            StartRoutine(DespawnLater());
        else
            Despawn();
    }

    void FireShot(BaseShot shot)
    {
        if (OriginalBulletSpeed == 0)
            OriginalBulletSpeed = shot.BulletSpeed;
        shot.BulletSpeed = OriginalBulletSpeed * (SourceBullet?.BurstSpeedFactor ?? 1);
        if (SourceBullet is { BurstBulletCountOverride: > 0 })
            shot.BulletCount = SourceBullet.BurstBulletCountOverride;
        shot.FireShot();
    }

    IEnumerator DespawnLater()
    {
        yield return Wait.Seconds(DespawnDelay);
        Despawn();
    }

    void Despawn()
    {
        if (SourceBullet is { ShouldReuseBurst: true })
            GameObject.SetActive(false);
        else
            PatternPool.Release(GameObject);
    }
}
