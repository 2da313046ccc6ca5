namespace Vantorix.Game;

/// <summary>
/// A gun that fires a whole pattern with each <see cref="Shot"/>. Each kind of pattern derives from it. The numbers are
/// set in the templates, and may change at any time by difficulty, a boss's anger or a slow.
/// </summary>
public abstract partial class SkarvelBaseShot : SkarvelComponent
{
    /// <summary>Name of a bullet look in data/Patterns/Bullets.txt, or of a template for a whole object.</summary>
    public string _BulletTemplate = "";
    public int _BulletNum = 10;
    public float _BulletSpeed = 2;

    /// <summary>Speed gained per second.</summary>
    public float _AccelerationSpeed;

    /// <summary>Maximum speed; 0 means no limit.</summary>
    public float _MaximumSpeed;

    /// <summary>Degrees turned per second, counter-clockwise.</summary>
    public float _AccelerationTurn;
    public bool _FlipHalfTurn;
    public bool _UsePauseAndResume;
    public float _PauseTime;
    public float _ResumeTime;
    public bool _InitialPooling = true;
    public bool _UseAutoRelease = true;
    public float _AutoReleaseTime = 10;
    public GameObject? _CallbackReceiver;
    public string _CallbackMethod = "";

    /// <summary>Damage of the bullets; 0 keeps their own.</summary>
    public float damage;

    /// <summary>Processes each bullet that takes on this damage, if bullets are whole objects.</summary>
    public MGSkarvelBulletProcessor? bulletProcessor;
    public bool playerDeadDisableShot = true;

    /// <summary>Factor on every delay inside a pattern.</summary>
    public float betweenDelayMult = 1;
    public bool canSetSpdMult = true;
    public float speedMult = 1;
    public float oriBulletSpeed = -1;
    public float homingMult = 1;
    public bool updateHomingMult;
    public Enemy? FireEnemy;
    public SkarvelShotCtrl? _ShotCtrl;
    public bool _Shooting;

    public bool Shooting => _Shooting;

    /// <summary>The controller on the shot's object or above it, unless another one was set.</summary>
    public SkarvelShotCtrl? ShotCtrl => _ShotCtrl.IsAlive() ? _ShotCtrl : _ShotCtrl = GetInParent<SkarvelShotCtrl>();

    public void SetShotCtrl(SkarvelShotCtrl ctrl) => _ShotCtrl = ctrl;

    protected override void Wake()
    {
        StoreRestPose();
        if (BulletLooks.Find(_BulletTemplate) is { } look)
            look.Preload();
        else if (_InitialPooling && GameManager.hasInstance && _BulletTemplate != "")
            SkarvelObjectPool.Preload(_BulletTemplate, _BulletNum);
        CreateMuzzleFlash();
    }

    protected override void OnEnable() => isShotAudioPlaying = false;

    protected override void OnDisable() => _Shooting = false;

    /// <summary>Fires the pattern once, unless the ship is dead or the gun's enemy is silenced.</summary>
    public void Shot()
    {
        bool isStoppedByDeath = playerDeadDisableShot && TheShip.Player is { isDead: true };
        Enemy? enemy = GetInParent<Enemy>();
        if (isStoppedByDeath || enemy is { isSilenced: true })
            return;
        enemySlowFactor = enemy is { boss: false, enemyOld: false } ? 1 - enemy.speedSlowPer : 1;
        ActualShot();
    }

    /// <summary>
    /// Factor on the speed of bullets, as slow effects on an enemy's ordinary shots also apply to its guns.
    /// </summary>
    float enemySlowFactor = 1;

    public virtual void ActualShot()
    {
        if (!eachBulletHasFx)
            PlayFx();
    }

    public void CancelShot()
    {
        StopAllRoutines();
        FinishedShot();
    }

    public void FinishedShot()
    {
        if (_CallbackReceiver.IsAlive() && _CallbackMethod != "")
        {
            foreach (Component listener in _CallbackReceiver.GetAll<Component>())
                listener.Call(_CallbackMethod);
        }
        _Shooting = false;
        PlayAnimation(finishFiringAnim);
    }

    /// <summary>Scales the shot's original speed, not its current one.</summary>
    public virtual void SetSpeedMult(float mult)
    {
        if (!canSetSpdMult || hasExplosiveBullet)
            return;
        if (oriBulletSpeed < 0)
            oriBulletSpeed = _BulletSpeed;
        float totalMult = mult * (iceCount > 0 ? IceSpeedFactor : 1);
        _BulletSpeed = oriBulletSpeed * totalMult;
        if (updateHomingMult)
            homingMult = totalMult;
        speedMult = mult;
    }

    const float IceSpeedFactor = 0.5f;
    int iceCount;

    /// <summary>
    /// Halves the speed while the gun is frozen. Calls are counted, as a boss and the part that carries the gun may
    /// both be frozen.
    /// </summary>
    internal void SetSlowedByIce(bool on)
    {
        iceCount += on ? 1 : -1;
        SetSpeedMult(speedMult);
    }

    public virtual void SetHomingMult(float mult) => homingMult = mult;
}
