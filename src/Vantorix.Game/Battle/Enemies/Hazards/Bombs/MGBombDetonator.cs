/*
 * Collects bombs while a shot spawns them, and later blows them up in the order in which they
 * came. Wake hooks into the launcher's onGetBullet, which fills the list; DetonateAll starts a
 * routine that takes bombs off its front and runs Strike on each. Strike holds the beam on the
 * bomb, then calls the bomb's Explode, which spawns the explosion and releases the pooled object.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A bomb that only explodes when its detonator sets it off.</summary>
public partial class MGBomb : Component
{
    public string templateExplosion = "";
    public GameObject? container;

    public void Explode()
    {
        if (templateExplosion != "")
            Pools.Spawn(templateExplosion, Transform.Position);
        SkarvelObjectPool.ReleasePooledObject(container ?? GameObject);
    }
}

/// <summary>
/// Sets off the bombs scattered by a shot, one after another, with a beam that can kill the ship on its way.
/// </summary>
public partial class MGBombDetonator : Component
{
    public bool laserCanKill = true;
    public SkarvelBaseShot? bombLauncher;
    public List<MGBomb> bombs = [];

    /// <summary>Seconds that the beam stays on each bomb, and a factor on them.</summary>
    public float gap = 0.05f;
    public float gapMult = 1;
    public string acShot = "";
    public AudioSource? aSrcShot;
    public ParticleSystem? fxMuzzle;
    public ParticleSystem? fxImpact;
    public LineRenderer? lrLaser;
    public float laserRadius = 0.1f;
    public MGLiteExplosion? liteExp;
    public Animator? anim;
    public string endAnimId = "";

    protected override void Wake() => bombLauncher?.onGetBullet.Add(OnSkarvelSpawnBomb);

    /// <summary>Also removes the bombs that have not been set off yet.</summary>
    protected override void OnDisable()
    {
        ShowLaser(false);
        foreach (MGBomb bomb in bombs.Where(IsWaiting))
            SkarvelObjectPool.ReleasePooledObject(bomb.container ?? bomb.GameObject);
        bombs.Clear();
    }

    /// <summary>
    /// A bomb can be released while it is still listed. An inactive one counts as gone, so it is
    /// neither struck nor released again.
    /// </summary>
    static bool IsWaiting(MGBomb bomb) => bomb.IsAlive() && bomb.GameObject.Active;

    public void OnSkarvelSpawnBomb(PatternBullet bullet)
    {
        // The search includes inactive objects, so a bomb is found even if its part of the bullet
        // is switched off.
        if (bullet.Object?.GetInChildren<MGBomb>(inactive: true) is { } bomb)
            bombs.AddDistinct(bomb);
    }

    public void DetonateAll() => DetonateAll(null);

    public void DetonateAll(Action? onDone) => StartRoutine(Detonate(onDone));

    IEnumerator Detonate(Action? onDone)
    {
        // The count is read anew after each strike, so bombs spawned during the detonation are
        // struck in the same run.
        while (bombs.Count > 0)
        {
            MGBomb bomb = bombs[0];
            bombs.RemoveAt(0);
            if (IsWaiting(bomb))
                yield return Strike(bomb);
        }
        if (anim.IsAlive() && endAnimId != "")
            anim.Play(endAnimId);
        onDone?.Invoke();
    }

    IEnumerator Strike(MGBomb bomb)
    {
        if (aSrcShot.IsAlive())
            aSrcShot.Play();
        else
            SoundManager.Instance.PlaySoundFx(acShot);
        fxMuzzle?.Play();
        // Aims again each frame, so the beam follows a moving bomb. With gap 0.05, gapMult 1 and
        // frames of 0.02 seconds, secondsLeft goes 0.05, 0.03, 0.01: three frames. At zero the
        // beam is skipped and the bomb explodes at once.
        for (float secondsLeft = gap * gapMult; secondsLeft > 0 && IsWaiting(bomb); secondsLeft -= Time.Delta)
        {
            Vector2 from = Transform.Position;
            Vector2 toBomb = bomb.Transform.Position - from;
            if (laserCanKill)
                GameManager.CircleCastKillPlayer(from, laserRadius, toBomb, toBomb.Length());
            DrawLaser(from, from + toBomb);
            yield return null;
        }
        ShowLaser(false);
        // The beam may have ended because the bomb vanished; then there is nothing to blow up, and
        // Detonate goes on to the next.
        if (!IsWaiting(bomb))
            yield break;
        if (fxImpact.IsAlive())
        {
            fxImpact.Transform.Position = bomb.Transform.Position;
            fxImpact.Play();
        }
        liteExp?.ExplodeAt(bomb.Transform.Position);
        bomb.Explode();
    }

    void DrawLaser(Vector2 from, Vector2 to)
    {
        if (!lrLaser.IsAlive())
            return;
        lrLaser.WorldSpace = true;
        lrLaser.SetPoints(from, to);
        ShowLaser(true);
    }

    void ShowLaser(bool on)
    {
        if (lrLaser.IsAlive())
            lrLaser.Enabled = on;
    }
}
