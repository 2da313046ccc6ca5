namespace Vantorix.Game;

public enum TurretAttack
{
    Laser,
    BulletRing,
}

/// <summary>
/// A turret with a spinning head. It fires rings of bullets, or shows four thin lines and then fires lasers along them.
/// </summary>
public sealed class SpinningTurret : Component
{
    /// <summary>Degrees per second while the lasers fire.</summary>
    const float SlowSpin = 22;

    public TurretAttack Attack = TurretAttack.BulletRing;
    public Transform SpinningHead = null!;
    public Animator? Animator;
    public BaseShot? ShotPattern;

    /// <summary>Degrees per second.</summary>
    public float SpinSpeed = 150;
    public float FirstAttackDelay = 5;
    public float AttackInterval = 5;

    float currentSpinSpeed;

    protected override void OnEnable()
    {
        currentSpinSpeed = SpinSpeed;
        if (Attack == TurretAttack.BulletRing)
            CallRepeatedly(nameof(FireShot), FirstAttackDelay, AttackInterval);
        else
            CallRepeatedly(nameof(PlayLaserAnimation), FirstAttackDelay, AttackInterval);
    }

    protected override void OnDisable() => CancelCalls();

    protected override void Update()
    {
        if (Get<Enemy>() is not { Status.IsFrozen: true })
            SpinningHead.LocalRotation += currentSpinSpeed * Time.Delta;
    }

    public void FireShot() => ShotPattern!.FireShot();

    public void PlayLaserAnimation()
    {
        if (Get<Enemy>() is not { Guns.IsSilenced: true })
            Animator!.Play("laser");
    }

    /// <summary>Called by the animation clip.</summary>
    public void StartLaserGun() => currentSpinSpeed = SlowSpin;

    /// <inheritdoc cref="StartLaserGun"/>
    public void EndLaserGun() => currentSpinSpeed = SpinSpeed;
}
