using System.Collections;

namespace Vantorix.Game;

// What players see and hear when the gun fires.
public abstract partial class BaseShot
{
    /// <summary>Turns towards each angle fired at, and back to rest afterwards.</summary>
    public Transform? GunPivot;
    public float GunRestRotation;
    public float GunTurnSpeed = 10;

    /// <summary>Recoils when the gun fires.</summary>
    public Transform? Barrel;
    public Vector2 BarrelRecoilOffset = new(0, 0.2f);
    public Vector2 BarrelRestPosition;
    public float BarrelRecoilSeconds = 0.2f;
    public Tween? BarrelRecoilTween;
    public RecoilController? RecoilController;
    public float RecoilDistance;
    public GunFireAnimation? FireRecoil;

    public Animator? Animator;
    public string FiringAnimation = "";
    public string FinishedAnimation = "";

    public string MuzzleFlashTemplate = "";
    public Transform? MuzzleFlashParent;
    public ParticleSystem? MuzzleFlash;
    public List<ParticleSystem> ExtraMuzzleFlashes = [];

    /// <summary>Whether effects play for each bullet instead of once per pattern.</summary>
    public bool HasEffectsPerBullet;

    public AudioSource? ShotSoundSource;
    public string ShotSound = "";
    public float ShotSoundVolume = 1;
    public float MinShotSoundInterval;

    /// <summary>Whether the last sound is so recent that the next shot is silent.</summary>
    public bool IsInSoundGap;

    void StoreRestPose()
    {
        if (GunPivot != null)
            GunRestRotation = GunPivot.LocalRotation;
        if (Barrel != null && BarrelRestPosition == Vector2.Zero)
            BarrelRestPosition = Barrel.LocalPosition;
    }

    void CreateMuzzleFlash()
    {
        if (MuzzleFlash != null || MuzzleFlashTemplate == "")
            return;
        GameObject flash = Templates.Create(MuzzleFlashTemplate, parent: MuzzleFlashParent ?? Transform);
        MuzzleFlash = flash.GetInChildren<ParticleSystem>(inactive: true);
    }

    protected override void LateUpdate()
    {
        if (GunPivot.IsAlive() && !IsPatternRunning && GunPivot.LocalRotation != GunRestRotation)
            GunPivot.LocalRotation +=
                Angles.ShortestTurn(GunPivot.LocalRotation, GunRestRotation) * Math.Min(1, Time.Delta * GunTurnSpeed);
    }

    void TurnGun(float angle)
    {
        if (GunPivot.IsAlive())
            GunPivot.Rotation += Angles.ShortestTurn(GunPivot.Rotation, angle) * Math.Min(1, Time.Delta * GunTurnSpeed);
    }

    public virtual void PlayShotEffects()
    {
        MuzzleFlash?.Play();
        foreach (ParticleSystem flash in ExtraMuzzleFlashes)
            flash.Play();
        PlayShotSound();
        if (RecoilController.IsAlive() && RecoilDistance != 0)
            RecoilController.AddRecoil(Transform.Up * RecoilDistance);
        if (Barrel.IsAlive())
        {
            BarrelRecoilTween?.Stop();
            Barrel.LocalPosition = BarrelRestPosition + BarrelRecoilOffset;
            BarrelRecoilTween = Barrel.TweenLocalPosition(BarrelRestPosition, BarrelRecoilSeconds);
        }
        else if (FireRecoil.IsAlive())
        {
            FireRecoil.Recoil();
        }
        PlayAnimation(FiringAnimation);
    }

    void PlayShotSound()
    {
        if (ShotSound != "")
        {
            SoundManager.Instance.PlayEffect(
                ShotSound,
                ShotSoundVolume,
                MinShotSoundInterval,
                side: SoundManager.PanOf(Transform.Position)
            );
        }
        else if (!ShotSoundSource.IsAlive())
        {
            EnemyShots.PlaySound(BulletCount, Transform.Position);
        }
        else if (!IsInSoundGap)
        {
            ShotSoundSource.Play();
            if (MinShotSoundInterval > 0 && GameObject.Active)
                StartRoutine(KeepSoundGap());
        }
    }

    IEnumerator KeepSoundGap()
    {
        IsInSoundGap = true;
        yield return Wait.Seconds(MinShotSoundInterval);
        IsInSoundGap = false;
    }

    void PlayAnimation(string state)
    {
        if (Animator.IsAlive() && state != "")
            Animator.Play(state);
    }
}
