namespace Vantorix.Game;

public enum TypeBelvedere
{
    Laser,
    Shot,
}

/// <summary>
/// A turret with a spinning head. It fires rings of bullets, or shows four thin lines and then fires lasers along them.
/// </summary>
public sealed class BelvedereEnemy : Component
{
    const float SlowSpin = 22;

    public TypeBelvedere type = TypeBelvedere.Shot;
    public Transform gunHead = null!;
    public Animator? anim;
    public SkarvelBaseShot? shot;

    /// <summary>Degrees per second.</summary>
    public float rotateSpeed = 150;
    public float delayTimeStartShot = 5;
    public float timeLoopShot = 5;

    float speed;

    protected override void OnEnable()
    {
        speed = rotateSpeed;
        if (type == TypeBelvedere.Shot)
            InvokeRepeating(nameof(Shot), delayTimeStartShot, timeLoopShot);
        else
            InvokeRepeating(nameof(PrepareLaserGun), delayTimeStartShot, timeLoopShot);
    }

    protected override void OnDisable() => CancelInvoke();

    protected override void Update()
    {
        if (Get<Enemy>() is not { checkFrozen: true })
            gunHead.LocalRotation += speed * Time.Delta;
    }

    public void Shot() => shot!.Shot();

    public void PrepareLaserGun()
    {
        if (Get<Enemy>() is not { isSilenced: true })
            anim!.Play("laser");
    }

    /// <summary>Called by the animation clip.</summary>
    public void StartLaserGun() => speed = SlowSpin;

    /// <inheritdoc cref="StartLaserGun"/>
    public void EndLaserGun() => speed = rotateSpeed;
}
