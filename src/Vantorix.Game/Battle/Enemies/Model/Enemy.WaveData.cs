namespace Vantorix.Game;

/// <summary>What an enemy drops: a pickup chosen by the drop rules, a power-up or super mode.</summary>
public enum DropBonusEnemy
{
    normal = 0,
    bullet = 1,
    super = 2,
}

// The wave's data on an enemy, and what follows from it.
public partial class Enemy
{
    public const int Burster = 11;
    public const int Sniper = 12;
    public const int Jellyfish = 13;

    public int pointForDie;

    /// <summary>Chance of a drop, in percent.</summary>
    public int percentBonus;

    /// <summary>What the enemy may drop, with the chance above.</summary>
    public DropBonusEnemy dropType;

    /// <summary>What the enemy visibly carries, and always drops.</summary>
    public DropBonusEnemy dropBonusEnemy;
    public bool dropBonus;
    public float speedBullet;
    public float delayStartFire;
    public float timeLoop;
    public float randomTimeShot;
    public float delayTimeShield;
    public bool isFire;
    public bool isFireBomb;
    public bool isDeadZone;
    public bool isLoop;
    public bool isShield;
    public bool isFrozenAttack;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int fireRate = 100;

    /// <summary>
    /// The enemy's look, from 0 to 21. <see cref="Burster"/> and <see cref="Sniper"/> also behave in their own way.
    /// </summary>
    public int typeEnemy;
    public int bigEnemy;
    public int typeBigEnemy;
    public bool isDropBonusDailyChallenge;
    public ElementType elemDBombType;
    public MGElementalTrail? elemTrail;

    /// <summary>
    /// Marks of a big enemy, of one that fires when it dies, and of one that freezes the ship when it dies.
    /// </summary>
    public GameObject? effectBigEnemy;
    public GameObject? fxFire;
    public GameObject? fxFrozenAtt;

    /// <summary>Marks an enemy that carries a power-up.</summary>
    public GameObject? fxPowerUp;

    bool CarriesPowerUp => dropBonusEnemy != DropBonusEnemy.normal && !IsWithoutDrops;

    /// <summary>Copies the wave's data to this enemy, which may change it during its life.</summary>
    /// <param name="randomTimeShot">Maximum deviation from the interval between shots, in seconds.</param>
    public void SetInfo(EnemyObject data, float randomTimeShot = 0)
    {
        health = data.hp;
        percentBonus = data.percentBonus;
        dropType = data.dropType;
        pointForDie = data.pointForDie;
        speedBullet = data.speedBullet;
        timeLoop = data.timeLoop;
        delayTimeShield = data.timeDelayShield;
        delayStartFire = data.delayStartFire;
        dropBonusEnemy = data.dropBonusEnemy;
        typeEnemy = data.typeEnemy;
        fireRate = data.rateFire;
        bigEnemy = data.bigEnemy;
        isFire = data.isFire;
        isFireBomb = data.isFireBomb;
        isLoop = data.isLoop;
        isShield = data.isShield;
        isFrozenAttack = data.isFrozenAttack;
        isDropBonusDailyChallenge = data.isDropBonusDailyChallenge;
        isDeadZone = data.isDeadZone;
        dropBonus = true;
        checkTake = false;
        fxPowerUp?.SetActive(CarriesPowerUp);
        if (effectBigEnemy.IsAlive())
        {
            effectBigEnemy.SetActive(bigEnemy != 0 || isDropBonusDailyChallenge);
            // A type beyond the list was set by the template, and keeps its own attack.
            if (bigEnemy != 0 && typeBigEnemy < BigAttacks.Length)
                typeBigEnemy = Rng.Range(0, BigAttacks.Length);
        }
        if (randomTimeShot != 0)
            this.randomTimeShot = Rng.Range(-randomTimeShot, randomTimeShot);
    }

    /// <summary>Starts a new life. Must be called after <see cref="SetInfo"/>.</summary>
    public void StartNew(float timeFlyEnd, int color)
    {
        if (!isMiniWave && !isLucky)
            WaveTracker.Enter(this);
        if (typeEnemy == Sniper)
            isFire = false;
        if (!squid)
        {
            ShowLook();
            Invoke(nameof(StartAnim), Rng.Range(0.7f, timeDelayAnim == 0 ? 2 : timeDelayAnim));
        }
        PrepareFirstShot(timeFlyEnd);
        SetShieldProtectedEnemy(false);
        StartShieldCycle();
        ResetAttacks();
        waveIndex = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
        RollAttacks();
        SetUpHealth();
        if (!enemyOld && !boss && !enemy18 && !isMiniEnemy && !squid && !isMiniWave)
            EnemyAttackDesign.instance?.CheckActiveFly(mTransform, false, this);
    }

    void ShowLook()
    {
        const int TypesWithVariants = 10;
        int[]? variants = Battle?.indexSprEnemyPvP;
        int variant = -1;
        if (variants != null && typeEnemy < Math.Min(TypesWithVariants, variants.Length))
            variant = variants[typeEnemy];
        look?.Show(typeEnemy, variant);
    }

    void PrepareFirstShot(float timeFlyEnd)
    {
        if (Battle is { isEvent: true })
        {
            if (checkFrozen)
                return;
            if (curEmpDur <= 0 && isFire && Rng.Range(0, 2) == 0)
                isFire = false;
        }
        if (!shootingAllowed)
            return;
        StartFire(timeFlyEnd);
        EnemyShots.PreloadBullets(this);
    }

    void SetUpHealth()
    {
        maxHp = hp;
        // In other modes, levelScene still holds the last campaign level played.
        bool isCampaignLevel = Battle is { isCampaign: true } or { bossCampaign: true };
        if (isCampaignLevel && GameManager.levelScene is >= 121 and <= 128 && !enemyOld)
            maxHp *= 1.5f;
        maxHp += maxHp * GameManager.difficultLevelCampaign * 0.5f;
        fxFrozenAtt?.SetActive(isFrozenAttack);
        if (isFrozenAttack)
            maxHp *= 1.5f;
        if (ItemManager.isSpecialSkin)
            maxHp *= 1.15f;
        if (ItemManager.isSpecialMode && ItemManager.isSpecialDrone)
        {
            float levelBonus = ItemManager.levelDroneSpecial switch
            {
                1 => 1.3f,
                2 or 3 => 1.8f,
                4 or 5 => 2,
                _ => 2.5f,
            };
            maxHp += maxHp * (ItemManager.droneSpecialMode * 0.5f + levelBonus);
        }
        if (Battle is { isEvent: true })
        {
            bool isEarly = GameManager.levelScene < 13;
            maxHp *= isEarly ? 1.8f : 2.5f;
            speedBullet *= isEarly ? 0.9f : 1;
        }
        if (Battle is { isUniverseX: true })
            UniverseXManager.Instance.RandomizeEnemySkin(this, typeEnemy);
        hp = maxHp;
    }

    /// <summary>Scales the original maximum health, and keeps the current fraction of it.</summary>
    public void SetHealthMult(float healthMult)
    {
        if (oriMaxHP == 0)
            oriMaxHP = Math.Max(maxHp, hp);
        float fraction = hp <= maxHp && maxHp > 0 ? hp / maxHp : 1;
        maxHp = oriMaxHP * healthMult;
        hp = maxHp * fraction;
    }

    public virtual void SetHp(float val) => hp = maxHp = val;

    public void UpHp(int lvl)
    {
        AddHealth(13 * (lvl / 10) - lvl + 7, DamageType._NONE);
        maxHp = hp;
    }
}
