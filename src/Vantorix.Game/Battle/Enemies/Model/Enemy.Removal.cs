using System.Collections;

namespace Vantorix.Game;

// The removal of an enemy from the field.
public partial class Enemy
{
    /// <summary>Whether removal only hides the object.</summary>
    public bool disableOnly;
    public bool destOnDes;
    public bool despawnOnDes = true;

    /// <summary>Whether this is a mini-boss that neither splits nor is destroyed.</summary>
    public bool dontDestroy;

    /// <summary>Object that is removed in place of the boss's own.</summary>
    public GameObject? parentDes;

    /// <summary>Whether this is a mini-boss that splits in two.</summary>
    public bool isReSpawn;
    public bool isBossDes;

    /// <summary>Removes an ordinary enemy, whether it was killed or not.</summary>
    public virtual void Des()
    {
        if (boss)
        {
            if (Battle is { isHeroMode: true })
                WaveTracker.Leave(this);
            return;
        }
        foreach (ParticleSystem effect in psPlayOnDes)
            effect.Play();
        if (bull6_injExp)
            TheShip.Controller?.Bull6_InjectedExplode(mTransform.Position, enemyOld);
        if (elemDBombType != ElementType.None && Templates.Exists("ElemDBomb_" + elemDBombType))
            Pools.Spawn<MGEffectOneShot>("ElemDBomb_" + elemDBombType, mTransform.Position).Play();
        if (typeEnemy == Burster)
        {
            BattleEffects.Spawn("FxEnemyBombDestroy", mTransform.Position);
            DropGold(Rng.Range(1, 5));
        }
        CancelAttack();
        FreezeShip();
        if (!(GameContext.hasInstance && GameContext.Instance.isTutorial))
        {
            AchievementManager.coutPluvetKill++;
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.ShootEnemies, 1);
        }
        if (enemyOld && HandleMiniBossDeath())
            return;
        CancelInvoke();
        disableShield();
        fxFire?.SetActive(false);
        isShield = false;
        FireDeathShot();
        RemoveFromAliveEnemies();
        RemoveObject();
        WaveTracker.Leave(this);
    }

    void CancelAttack()
    {
        StopAttackRoutines();
        if (!isFast && !isTeleAttack && !isFlyAttack)
            return;
        ReattachSlot();
        if (isTeleAttack)
        {
            if (childrenTrans.IsAlive())
                childrenTrans.LocalScale = lookSize;
            SetHitBoxEnabled(true);
        }
        if (isFlyAttack)
        {
            flyWeapon?.GameObject.SetActive(false);
            isFlyAttack = false;
        }
    }

    /// <summary>Freezes the ship if this is a frost enemy.</summary>
    void FreezeShip()
    {
        if (!isFrozenAttack)
            return;
        bool isEvolvedShip9 = TheShip.Index == ShipIndex.Ship9 && TheShip.Player is { IsEvolving: true };
        if (isEvolvedShip9 || TheShip.Controller is not { isFrozen: false } ship)
            return;
        ship.FreezeInIce(3);
        fxFrozenAtt?.SetActive(false);
    }

    /// <summary>Returns true if the mini-boss has split, and its own object is destroyed.</summary>
    bool HandleMiniBossDeath()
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
            WaveTracker.Enter(half);
        }
        GameObject.Destroy();
        WaveTracker.Leave(this);
        return true;
    }

    /// <summary>
    /// Fires the shot on death. Only bullets that leave at once appear, because the enemy is removed in the same frame.
    /// </summary>
    void FireDeathShot()
    {
        const float SafeDistance = 3;
        if (ItemManager.isSpecialMode)
        {
            if (ItemManager.isSpecialDrone)
                return;
            maxRandomFire = ItemManager.levelSpecial switch
            {
                < 4 => 7,
                < 8 => 8,
                _ => 25,
            };
            randomFireSpecial = Rng.Range(0f, 101f);
        }
        if (!HasDeathShot || IsExplosionDisabled() || LevelDifficultController.SkipsHazard)
            return;
        if (TheShip.Transform is not { } ship || Vector2.Distance(ship.Position, mTransform.Position) <= SafeDistance)
            return;
        SkarvelShotCtrl? gun = deathShots.Length > 0 ? deathShots[typeEnemy % deathShots.Length] : fireSpecial;
        if (gun.IsAlive())
            gun.StartShotRoutine();
    }

    void RemoveObject()
    {
        if (selfBull.IsAlive())
        {
            selfBull.HitFloor();
        }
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

    /// <summary>Ends a boss. Further calls in the same life are ignored.</summary>
    public virtual void BossDes()
    {
        if (isBossDes)
            return;
        isBossDes = true;
        CameraFollow.instance?.ShakeCamera(false, 1, 0.5f, 10, 90, false, true);
        if (isBoss)
            RewardBossKill();
        ObjBossDes(false, 0);
        WaveTracker.Leave(this);
    }

    public virtual void ObjBossDes(bool disableOnly, float destroyDelay)
    {
        bool onlyHide = disableOnly || this.disableOnly;
        if (parentDes.IsAlive())
        {
            if (onlyHide)
            {
                parentDes.SetActive(false);
            }
            else
            {
                hpTransform?.Parent?.GameObject.Destroy();
                parentDes.Destroy();
            }
        }
        else if (onlyHide)
        {
            RemovalRoot.SetActive(false);
            if (destroyDelay > 0)
                RemovalRoot.Destroy(destroyDelay);
        }
        else if (destroyDelay != 0)
        {
            RemovalRoot.Destroy(destroyDelay);
        }
        else
        {
            InstantDestroy();
        }
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnBossKill, false, this);
    }

    /// <summary>The object to remove, as a boss is removed together with its parent.</summary>
    protected GameObject RemovalRoot => (Transform.Parent ?? Transform).GameObject;

    public void DebugObjBossDes() => ObjBossDes(false, 0);

    public void InstantDestroy()
    {
        if (!disableOnly)
            RemovalRoot.Destroy();
    }

    public IEnumerator DelayDestroy(float delay)
    {
        yield return Wait.Seconds(delay);
        InstantDestroy();
    }

    /// <summary>Removes a prize carrier that was not shot in time.</summary>
    public void HideLuckyEnemy()
    {
        BattleEffects.Spawn("FxEnemyTele", mTransform.Position);
        RemoveFromAliveEnemies();
        PoolUtils.Despawn(Transform, resetParent: true);
    }
}
