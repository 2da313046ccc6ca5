using System.Collections;

namespace Vantorix.Game;

/// <summary>The burst of a bullet, which fires a pattern of its own.</summary>
public partial class MGEBullExplosion : Component
{
    /// <summary>
    /// Last rotation by <see cref="explosionId"/>. Each burst continues from the previous one with the same id, even
    /// across battles.
    /// </summary>
    public static readonly Dictionary<string, float> currentRotation = [];

    public bool useDespawn;
    public float explosionRotateStep;
    public string explosionId = "";
    public ParticleSystem? ps;
    public AudioSource? aSrc;
    public SkarvelShotCtrl? ctrl;
    public SkarvelBaseShot? shot;

    /// <summary>Seconds that the burst object remains after firing.</summary>
    public float disableDelay;
    public MGEBull? owner;
    public float shotOriSpeed;

    public void Explode()
    {
        if (explosionRotateStep != 0 && explosionId != "")
        {
            float angle = currentRotation.TryGetValue(explosionId, out float last) ? last + explosionRotateStep : 0;
            Transform.Rotation = currentRotation[explosionId] = angle;
        }
        if (ctrl.IsAlive())
            ctrl.StartShotRoutine();
        else if (shot.IsAlive())
            FireShot(shot);
        aSrc?.Play();
        ps?.Play();
        if (disableDelay > 0)
            StartRoutine(EndLater());
        else
            End();
    }

    void FireShot(SkarvelBaseShot shot)
    {
        if (shotOriSpeed == 0)
            shotOriSpeed = shot._BulletSpeed;
        shot._BulletSpeed = shotOriSpeed * (owner?.speedMult ?? 1);
        if (owner is { expBullNumOverride: > 0 })
            shot._BulletNum = owner.expBullNumOverride;
        shot.Shot();
    }

    IEnumerator EndLater()
    {
        yield return Wait.Seconds(disableDelay);
        End();
    }

    void End()
    {
        if (owner is { reuseExp: true })
            GameObject.SetActive(false);
        else
            SkarvelObjectPool.ReleasePooledObject(GameObject);
    }
}
