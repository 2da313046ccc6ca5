namespace Vantorix.Game;

/// <summary>
/// A gun that fires a whole pattern at each <see cref="Shot"/>. Kinds of patterns derive from it; their numbers are set on
/// the templates and may be changed at any time by difficulty, anger or a slow.
/// </summary>
public abstract partial class SkarvelBaseShot : SkarvelComponent
{
    /// <summary>A look of data/Patterns/Bullets.txt, or the template of a whole object.</summary>
    public string _BulletTemplate = "";
    public int _BulletNum = 10;
    public float _BulletSpeed = 2;

    /// <summary>Speed gained each second.</summary>
    public float _AccelerationSpeed;

    /// <summary>0 for no limit.</summary>
    public float _MaximumSpeed;

    /// <summary>Degrees each second, counter-clockwise.</summary>
    public float _AccelerationTurn;
    public bool _FlipHalfTurn;
    public bool _UsePauseAndResume;
    public float _PauseTime, _ResumeTime;
    public bool _InitialPooling = true;
    public bool _UseAutoRelease = true;
    public float _AutoReleaseTime = 10;
    public GameObject? _CallbackReceiver;
    public string _CallbackMethod = "";

    /// <summary>Other than 0 it replaces the bullets' own damage.</summary>
    public float damage;

    /// <summary>Sees to each bullet that takes on this damage, where bullets are whole objects.</summary>
    public MGSkarvelBulletProcessor? bulletProcessor;
    public bool playerDeadDisableShot = true;

    /// <summary>Stretches every wait inside a pattern.</summary>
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

    /// <summary>Found on the shot or above it, unless it was set.</summary>
    public SkarvelShotCtrl? ShotCtrl => _ShotCtrl.IsAlive() ? _ShotCtrl : _ShotCtrl = GetInParent<SkarvelShotCtrl>();

    public void SetShotCtrl(SkarvelShotCtrl ctrl) => _ShotCtrl = ctrl;

    protected override void Wake()
    {
        RememberRest();
        if (BulletLooks.Find(_BulletTemplate) is { } look)
            look.Expect();
        else if (_InitialPooling && GameManager.hasInstance && _BulletTemplate != "")
            SkarvelObjectPool.Prepare(_BulletTemplate, _BulletNum);
        MakeMuzzleFlash();
    }

    protected override void OnEnable() => isShotAudioPlaying = false;

    protected override void OnDisable() => _Shooting = false;

    /// <summary>Fires the pattern once, unless the ship is dead or the gun's enemy is silenced.</summary>
    public void Shot()
    {
        Enemy? bearer = GetInParent<Enemy>();
        if ((playerDeadDisableShot && TheShip.Body is { isDead: true }) || bearer is { isSilenced: true })
            return;
        ofBearer = bearer is { boss: false, enemyOld: false } ? 1 - bearer.speedSlowPer : 1;
        ActualShot();
    }

    /// <summary>What slows the ordinary shots of enemies slows their guns', too.</summary>
    float ofBearer = 1;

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
        PlayState(finishFiringAnim);
    }

    /// <summary>Always scales the speed that the shot had at first.</summary>
    public virtual void SetSpeedMult(float mult)
    {
        if (!canSetSpdMult || hasExplosiveBullet)
            return;
        if (oriBulletSpeed < 0)
            oriBulletSpeed = _BulletSpeed;
        float pace = mult * (iced > 0 ? UnderIce : 1);
        _BulletSpeed = oriBulletSpeed * pace;
        if (updateHomingMult)
            homingMult = pace;
        speedMult = mult;
    }

    const float UnderIce = 0.5f;
    int iced;

    /// <summary>A boss and the part of him that bears it may both be under ice: it is slowed once, until neither is.</summary>
    internal void SlowByIce(bool on)
    {
        iced += on ? 1 : -1;
        SetSpeedMult(speedMult);
    }

    public virtual void SetHomingMult(float mult) => homingMult = mult;
}
