using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>An explosion with a growing hit shape. The player bullet on that shape sets the damage.</summary>
public class MGBombExplosion : Component
{
    const float MinScale = 0.01f;

    public bool explodeOnEnable = true;

    /// <summary>
    /// Seconds until the object despawns, until the hit shape is disabled, and until the shape has reached its full
    /// size.
    /// </summary>
    public float lifeTime = 3;
    public float colLifeTime = 0.5f;
    public float colExpandTime = 0.25f;
    public Collider? col;
    public BulletController? bulletCtrl;
    public BulletController? bulletCtrlCenter;
    public ParticleSystem? psExplosion;
    public ParticleSystem? psExpCenter;
    public string? acExp;
    public float centerDmgMult = 1;
    public bool usePool = true;

    protected override void OnEnable()
    {
        if (explodeOnEnable)
            Explode();
    }

    public void Explode()
    {
        if (bulletCtrlCenter != null && bulletCtrl != null)
            bulletCtrlCenter.dmg = centerDmgMult * bulletCtrl.dmg;
        if (col != null)
        {
            Tweens.KillAll(col);
            col.Transform.LocalScale = new Vector2(MinScale);
            col.Enabled = true;
            col.Transform.TweenScale(1, colExpandTime);
        }
        psExplosion?.Play();
        psExpCenter?.Play();
        if (acExp != null)
            SoundManager.instance.PlaySoundFx(acExp, side: SoundManager.PanOf(Transform.Position));
        StopAllRoutines();
        StartRoutine(BurnOut());
    }

    IEnumerator BurnOut()
    {
        yield return Wait.Seconds(colLifeTime);
        if (col != null)
            col.Enabled = false;
        yield return Wait.Seconds(lifeTime - colLifeTime);
        if (usePool)
            Pools.Despawn(GameObject);
        else
            GameObject.SetActive(false);
    }
}
