namespace Vantorix.Game;

// What players see and hear when the gun fires.
public abstract partial class BaseShot
{
    /// <summary>Lets the gun recoil. The controller finds all guns below it, and sets this itself.</summary>
    public RecoilController? RecoilController;
    public float RecoilDistance;

    /// <summary>Whether effects play for each bullet instead of once per pattern.</summary>
    public bool HasEffectsPerBullet;

    /// <summary>Sound of the gun; empty for the usual one of enemies.</summary>
    public string ShotSound = "";
    public float ShotSoundVolume = 1;
    public float MinShotSoundInterval;

    public virtual void PlayShotEffects()
    {
        PlayShotSound();
        if (RecoilController.Exists() && RecoilDistance != 0)
            RecoilController.AddRecoil(Transform.Up * RecoilDistance);
    }

    void PlayShotSound()
    {
        if (ShotSound == "")
        {
            EnemyShots.PlaySound(BulletCount, Transform.Position);
            return;
        }
        SoundManager.Instance.PlayEffect(
            ShotSound,
            ShotSoundVolume,
            MinShotSoundInterval,
            side: SoundManager.GetSide(Transform.Position)
        );
    }
}
