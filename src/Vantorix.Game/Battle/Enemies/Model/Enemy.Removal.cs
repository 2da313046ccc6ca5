using System.Collections;

namespace Vantorix.Game;

// Taking it out of the field.
public partial class Enemy
{
    /// <summary>Removal only hides the object.</summary>
    public bool disableOnly;
    public bool destOnDes;
    public bool despawnOnDes = true;

    /// <summary>A mini-boss that neither splits nor is destroyed.</summary>
    public bool dontDestroy;

    /// <summary>What goes in a boss's place.</summary>
    public GameObject? parentDes;

    /// <summary>A mini-boss that splits in two.</summary>
    public bool isReSpawn;
    public bool isBossDes;

    /// <summary>Takes an ordinary enemy away, killed or not.</summary>
    public virtual void Des()
    {
        if (boss)
        {
            if (Battle is { isHeroMode: true })
                WaveCount.Leave(this);
            return;
        }
        foreach (ParticleSystem effect in psPlayOnDes)
            effect.Play();
        if (bull6_injExp)
            TheShip.Controls?.Bull6_InjectedExplode(mTransform.Position, enemyOld);
        if (elemDBombType != ElementType.None && Templates.Exists("ElemDBomb_" + elemDBombType))
            Pools.Spawn<MGEffectOneShot>("ElemDBomb_" + elemDBombType, mTransform.Position).Play();
        if (typeEnemy == Burster)
        {
            BattleEffects.Spawn("FxEnemyBombDestroy", mTransform.Position);
            DropGold(Rng.Range(1, 5));
        }
        LeaveAttack();
        FreezeShip();
        if (!(GameContext.hasInstance && GameContext.Instance.isTutorial))
        {
            AchievementManager.coutPluvetKill++;
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.ShootEnemies, 1);
        }
        if (enemyOld && EndMiniBoss())
            return;
        CancelInvoke();
        disableShield();
        fxFire?.SetActive(false);
        isShield = false;
        FireDeathShot();
        LeaveAlive();
        TakeAway();
        WaveCount.Leave(this);
    }

    void LeaveAttack()
    {
        StopAttackRoutines();
        if (!isFast && !isTeleAttack && !isFlyAttack)
            return;
        TakeSlotBack();
        if (isTeleAttack)
        {
            if (childrenTrans.IsAlive())
                childrenTrans.LocalScale = lookSize;
            SwitchBox(true);
        }
        if (isFlyAttack)
        {
            flyWeapon?.GameObject.SetActive(false);
            isFlyAttack = false;
        }
    }

    /// <summary>The frost enemy's last breath.</summary>
    void FreezeShip()
    {
        if (!isFrozenAttack)
            return;
        bool isWarm = TheShip.Kind == 8 && TheShip.Body is { IsEvolving: true };
        if (isWarm || TheShip.Controls is not { isFrozen: false } ship)
            return;
        ship.FreezeOver(3);
        fxFrozenAtt?.SetActive(false);
    }

    /// <summary>True when it has split, and is gone.</summary>
    bool EndMiniBoss()
    {
        DropGold(Rng.Range(1, 3));
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnMiniBossKill, false, this);
        if (dontDestroy || !isReSpawn)
            return false;
        for (int i = 0; i < 2; i++)
        {
            Enemy half = Templates.Clone(GameObject, mTransform.Parent).Get<Enemy>()!;
            half.isReSpawn = false;
            half.hp = maxHp;
            half.Transform.Position = mTransform.Position + new Vector2(Rng.Range(-0.5f, 0.5f), Rng.Range(-0.5f, 0.5f));
            WaveCount.Enter(half);
        }
        GameObject.Destroy();
        WaveCount.Leave(this);
        return true;
    }

    /// <summary>Only what leaves at once is seen: the object goes in the same breath.</summary>
    void FireDeathShot()
    {
        const float SafeDistance = 3;
        if (ItemManager.isSpecialMode)
        {
            if (ItemManager.isSpecialDrone)
                return;
            maxRandomFire = ItemManager.levelSpecial switch { < 4 => 7, < 8 => 8, _ => 25 };
            randomFireSpecial = Rng.Range(0f, 101f);
        }
        if (!HasLastShot || IsExplosionDisabled() || LevelDifficultController.Spares || TheShip.Transform is not { } ship)
            return;
        SkarvelShotCtrl? last = lastShots.Length > 0 ? lastShots[typeEnemy % lastShots.Length] : fireSpecial;
        if (Vector2.Distance(ship.Position, mTransform.Position) > SafeDistance && last.IsAlive())
            last.StartShotRoutine();
    }

    void TakeAway()
    {
        if (selfBull.IsAlive())
            selfBull.HitFloor();
        else if (despawnOnDes)
        {
            if (!PoolUtils.Despawn(Transform, resetParent: true))
                HideOrDestroy(disableOnly || dontDestroy);
        }
        else if (destOnDes)
        {
            HideOrDestroy(disableOnly);
        }
    }

    void HideOrDestroy(bool onlyHide)
    {
        if (onlyHide)
            GameObject.SetActive(false);
        else
            GameObject.Destroy();
    }

    /// <summary>Once in a life.</summary>
    public virtual void BossDes()
    {
        if (isBossDes)
            return;
        isBossDes = true;
        CameraFollow.instance?.ShakeCamera(false, 1, 0.5f, 10, 90, false, true);
        if (isBoss)
            RewardBossKill();
        ObjBossDes(false, 0);
        WaveCount.Leave(this);
    }

    public virtual void ObjBossDes(bool disableOnly, float destroyDelay)
    {
        disableOnly |= this.disableOnly;
        if (parentDes.IsAlive())
        {
            if (disableOnly)
            {
                parentDes.SetActive(false);
            }
            else
            {
                hpTransform?.Parent?.GameObject.Destroy();
                parentDes.Destroy();
            }
        }
        else if (disableOnly)
        {
            Whole.SetActive(false);
            if (destroyDelay > 0)
                Whole.Destroy(destroyDelay);
        }
        else if (destroyDelay != 0)
        {
            Whole.Destroy(destroyDelay);
        }
        else
        {
            InstantDestroy();
        }
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnBossKill, false, this);
    }

    /// <summary>A boss goes with the object that holds it.</summary>
    protected GameObject Whole => (Transform.Parent ?? Transform).GameObject;

    public void DebugObjBossDes() => ObjBossDes(false, 0);

    public void InstantDestroy()
    {
        if (!disableOnly)
            Whole.Destroy();
    }

    public IEnumerator DelayDestroy(float delay)
    {
        yield return Wait.Seconds(delay);
        InstantDestroy();
    }

    /// <summary>The prize gets away.</summary>
    public void HideLuckyEnemy()
    {
        BattleEffects.Spawn("FxEnemyTele", mTransform.Position);
        LeaveAlive();
        PoolUtils.Despawn(Transform, resetParent: true);
    }
}
