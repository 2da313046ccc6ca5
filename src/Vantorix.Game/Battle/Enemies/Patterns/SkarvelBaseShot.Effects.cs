/*
 * Gives a gun its visible and audible reaction to firing. StoreRestPose must run before the pivot
 * or barrel moves, as both return to what it stores. The base ActualShot calls PlayFx once per
 * pattern unless eachBulletHasFx is set, and PlayFx starts flash, sound, recoil and animation. The
 * pivot works apart from that: TurnGun aims it, and LateUpdate eases it back while _Shooting is
 * false.
 */
using System.Collections;

namespace Vantorix.Game;

public abstract partial class SkarvelBaseShot
{
    /// <summary>Turns towards each angle fired at, and back to rest afterwards.</summary>
    public Transform? gunPivot;
    public float defaultPivot;
    public float pivotSyncSpeed = 10;

    /// <summary>Recoils when the gun fires.</summary>
    public Transform? tBarrel;
    public Vector2 barrelRecoilDir = new(0, 0.2f);
    public Vector2 barrelOriPos;
    public float barrelRecoilDur = 0.2f;
    public Tween? twnBarrelRecoil;
    public MGRecoilController? recoilCtrl;
    public float recoilDistance;
    public MGAnimFire? animFire;

    public Animator? anim;
    public string firingAnim = "";
    public string finishFiringAnim = "";

    public string muzzleFlashTemplate = "";
    public Transform? muzzleContainer;
    public ParticleSystem? muzzleFlash;
    public List<ParticleSystem> muzzleFlashSubs = [];

    /// <summary>Whether effects play for each bullet instead of once per pattern.</summary>
    public bool eachBulletHasFx;

    public AudioSource? shotAudio;
    public string shotAudioClip = "";
    public float shotAudioVolume = 1;
    public float shotAudioMinGap;
    /// <summary>
    /// Covers the gap after a start, not the length of the clip. OnEnable clears it, so a gun that
    /// is switched on again can sound at once.
    /// </summary>
    public bool isShotAudioPlaying;

    void StoreRestPose()
    {
        if (gunPivot != null)
            defaultPivot = gunPivot.LocalRotation;
        // Zero counts as not set, so a rest position given beforehand is kept.
        if (tBarrel != null && barrelOriPos == Vector2.Zero)
            barrelOriPos = tBarrel.LocalPosition;
    }

    void CreateMuzzleFlash()
    {
        if (muzzleFlash != null || muzzleFlashTemplate == "")
            return;
        GameObject flash = Templates.Create(muzzleFlashTemplate, parent: muzzleContainer ?? Transform);
        muzzleFlash = flash.GetInChildren<ParticleSystem>(inactive: true);
    }

    protected override void LateUpdate()
    {
        // Takes a share of the remaining angle each frame: at speed 10 and 0.02 s that is 0.2, so
        // 30 degrees shrink to 24. The cap of 1 keeps a long frame from overshooting.
        if (gunPivot.IsAlive() && !_Shooting && gunPivot.LocalRotation != defaultPivot)
            gunPivot.LocalRotation +=
                Angles.Delta(gunPivot.LocalRotation, defaultPivot) * Math.Min(1, Time.Delta * pivotSyncSpeed);
    }

    void TurnGun(float angle)
    {
        // Aims in world rotation, whereas the rest angle is local to the parent.
        if (gunPivot.IsAlive())
            gunPivot.Rotation += Angles.Delta(gunPivot.Rotation, angle) * Math.Min(1, Time.Delta * pivotSyncSpeed);
    }

    public virtual void PlayFx()
    {
        muzzleFlash?.Play();
        foreach (ParticleSystem flash in muzzleFlashSubs)
            flash.Play();
        PlayShotSound();
        if (recoilCtrl.IsAlive() && recoilDistance != 0)
            recoilCtrl.Recoil(Transform.Up * recoilDistance);
        if (tBarrel.IsAlive())
        {
            // A recoil still running would pull at the barrel together with the new one.
            twnBarrelRecoil?.Kill();
            // Starts from the stored rest position, so rapid shots do not add up.
            tBarrel.LocalPosition = barrelOriPos + barrelRecoilDir;
            twnBarrelRecoil = tBarrel.TweenLocalPosition(barrelOriPos, barrelRecoilDur);
        }
        else if (animFire.IsAlive())
        {
            animFire.Recoil();
        }
        PlayAnimation(firingAnim);
    }

    void PlayShotSound()
    {
        // A clip name wins over the gun's own audio source; with neither, the sound depends on the
        // bullet count.
        if (shotAudioClip != "")
        {
            SoundManager.Instance.PlaySoundFx(
                shotAudioClip,
                shotAudioVolume,
                shotAudioMinGap,
                side: SoundManager.PanOf(Transform.Position)
            );
        }
        else if (!shotAudio.IsAlive())
        {
            EnemyShots.Sound(_BulletNum, Transform.Position);
        }
        else if (!isShotAudioPlaying)
        {
            shotAudio.Play();
            if (shotAudioMinGap > 0 && GameObject.Active)
                StartRoutine(KeepSoundGap());
        }
    }

    IEnumerator KeepSoundGap()
    {
        isShotAudioPlaying = true;
        yield return Wait.Seconds(shotAudioMinGap);
        isShotAudioPlaying = false;
    }

    void PlayAnimation(string state)
    {
        if (anim.IsAlive() && state != "")
            anim.Play(state);
    }
}
