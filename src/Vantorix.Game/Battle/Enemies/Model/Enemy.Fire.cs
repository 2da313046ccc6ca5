namespace Vantorix.Game;

// The ordinary shots of an enemy.
public partial class Enemy
{
    /// <summary>Minimum seconds between two shots.</summary>
    const float MinFireInterval = 0.5f;

    public SkarvelShotCtrl? SkarvelShotCtrl;

    /// <summary>Gun fired on death when <see cref="deathShots"/> is empty.</summary>
    public SkarvelShotCtrl? fireSpecial;

    /// <summary>Guns fired on death, by the enemy's kind.</summary>
    public SkarvelShotCtrl[] deathShots = [];
    public SkarvelShotCtrl[] allShotCtrls = [];
    public SkarvelBaseShot[] allShots = [];

    public float timeTillNextShot;

    /// <summary>Seconds until the next shot; -1 when none is due.</summary>
    public float curTimeTillNextShot = -1;
    public float timeLoopMult = 1;

    /// <summary>Whether a wind keeps the enemy from firing.</summary>
    public bool isStopFire;

    /// <summary>
    /// Fraction by which its bullets are slower, from the player's talent or, in survival mode, from the card taken.
    /// </summary>
    public float speedSlowPer =>
        SlowFraction(
            GAMESTATE.CARD_SLOW_BULLET_VALUES,
            SurvivalRun.Current?.SlowBulletCard ?? ItemManager.GetTalentLevel(TalentID.SLOW_BULLET),
            PilotSkill.INCREASE_SLOW_BULLET
        );

    public bool shootingAllowed => !isFireHeld && isFire;

    /// <summary>
    /// Returns the fraction by which enemies are slowed. Pilots and their squad count even without the talent.
    /// </summary>
    internal static float SlowFraction(float[] shares, int level, PilotSkill skill) =>
        (PlayerController.HasSquad(PilotSquad.Snowflake) ? 0.2f : 0)
        + (level > 0 ? shares[Math.Min(level, shares.Length) - 1] : 0)
        + PilotBonus(skill) * 0.01f;

    public void StartFire(float delaytime)
    {
        if (delaytime >= 0)
            timeTillNextShot = delayStartFire + delaytime;
        curTimeTillNextShot = timeTillNextShot;
    }

    /// <summary>
    /// Lets a thawed enemy fire again. Cancels the pending shots, so that repeated freezes do not add up to several
    /// rhythms.
    /// </summary>
    public void ActivateFire()
    {
        if (!isFire)
            return;
        CancelInvoke(nameof(Fire));
        timeTillNextShot = curTimeTillNextShot = delayStartFire;
    }

    public void stopFire() => isFire = false;

    void UpdateFireTimer()
    {
        if (curTimeTillNextShot > 0)
        {
            if (shootingAllowed)
                curTimeTillNextShot -= Time.Delta;
            return;
        }
        if (curTimeTillNextShot <= -1)
            return;
        curTimeTillNextShot = -1;
        if (isLoop)
            FireLoop();
        else
            Fire();
    }

    public void FireLoop()
    {
        Fire();
        ScheduleFire(0);
    }

    /// <summary>
    /// Interval of a firing rhythm that started while the enemy was slowed, and its start time; otherwise 0.
    /// </summary>
    (float Interval, double StartTime) slowRhythm;

    void ScheduleFire(float waitedFraction)
    {
        CancelInvoke(nameof(Fire));
        float interval = Math.Max(MinFireInterval, (timeLoop + randomTimeShot) * timeLoopMult);
        slowRhythm = timeLoopMult > 1 ? (interval, Time.Now) : default;
        InvokeRepeating(nameof(Fire), interval * (1 - waitedFraction), interval);
    }

    /// <summary>
    /// Restores the normal interval after a slow, and keeps the share of the wait that has already passed.
    /// </summary>
    void EndSlowRhythm()
    {
        if (slowRhythm.Interval > 0 && IsInvoking(nameof(Fire)))
        {
            double intervalsPassed = (Time.Now - slowRhythm.StartTime) / slowRhythm.Interval;
            ScheduleFire((float)(intervalsPassed % 1));
        }
    }

    public void Fire()
    {
        if (
            !shootingAllowed
            || squid
            || Battle is { Outcome: not BattleOutcome.None }
            || Rng.Range(0, 100) > fireRate
            || !GameObject.Active
        )
            return;
        if (isFireBomb)
            DropBomb();
        else if (Battle is { isUniverseX: true })
            UniverseXManager.Instance.FireEnemyBullet(this);
        else if (HasRoomToFire())
            EnemyShots.Fire(this, BulletSpeed);
    }

    /// <summary>
    /// Minimum height above the ship for a shot, as players cannot react to one from nearer, from beside or from
    /// behind. Aimed shots need more room.
    /// </summary>
    const float MinFireHeight = 2.5f;
    const float MinAimedFireHeight = 4;

    bool HasRoomToFire(float room = MinFireHeight) =>
        TheShip.Transform is not { } ship || mTransform.Position.Y - ship.Position.Y > room;

    void RefreshFlyWeaponPause()
    {
        if (isFlyAttack && flyWeapon is { } gun && gun.IsAlive())
            gun.isShotRoutinePaused = isFireHeld || !HasRoomToFire(MinAimedFireHeight);
    }

    internal float BulletSpeed => speedBullet * (1.1f + 0.2f * GameManager.difficultLevelCampaign) * (1 - speedSlowPer);

    void DropBomb()
    {
        speedBullet = Math.Min(speedBullet, 6);
        Ebomb bomb = Pools.Spawn<Ebomb>("BombEnemy", mTransform.Position);
        bomb.speed = BulletSpeed;
        bomb.SetNew(isDeadZone);
    }

    public void StartShotTutorial() => SkarvelShotCtrl?.StartShotRoutine();
}
