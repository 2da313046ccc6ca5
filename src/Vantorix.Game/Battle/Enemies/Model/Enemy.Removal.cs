namespace Vantorix.Game;

// The removal of an enemy from the field. What the player gets for a kill is in Enemy.Death.cs.
public partial class Enemy
{
    /// <summary>Whether removal only hides the object.</summary>
    public bool ShouldOnlyHide;

    /// <summary>Whether the object returns to its pool, if it has one.</summary>
    public bool ShouldDespawn = true;

    /// <summary>Whether an object that does not return to a pool is removed.</summary>
    public bool ShouldDestroy;

    /// <summary>Whether this is a mini-boss that neither splits nor is destroyed.</summary>
    public bool ShouldKeepMiniBoss;

    /// <summary>Object that is removed in place of the boss's own.</summary>
    public GameObject? ParentToRemove;

    /// <summary>Whether this is a mini-boss that splits in two.</summary>
    public bool CanSplit;

    /// <summary>Whether <see cref="EndBoss"/> has run in this life.</summary>
    public bool HasBossEnded;

    /// <summary>Removes an ordinary enemy, whether it was killed or not.</summary>
    public virtual void Despawn()
    {
        if (IsBossOrPart)
        {
            if (Battle is { IsHeroMode: true })
                WaveTracker.Leave(this);
            return;
        }
        PlayRemovalEffects();
        CancelAttacks();
        FreezeShip();
        bool isTutorial = GameContext.HasInstance && GameContext.Instance.IsTutorial;
        if (!isTutorial)
        {
            AchievementManager.EnemiesDestroyed++;
            QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.ShootEnemies, 1);
        }
        if (IsMiniBoss)
        {
            DropGold(GameRandom.Range(1, 3));
            BattleManager.ReportExpertEvent(ExpertItemConditionId.OnMiniBossKill, false, this);
            if (CanSplit && !ShouldKeepMiniBoss)
            {
                SplitInTwo();
                return;
            }
        }
        CancelCalls();
        TurnShieldOff();
        DeathShotMark?.SetActive(false);
        HasShieldCycle = false;
        FireDeathShot();
        RemoveFromAliveEnemies();
        RemoveOwnObject();
        WaveTracker.Leave(this);
    }

    /// <summary>
    /// Plays what goes off when the enemy is removed: its effects, and the explosions that it carries.
    /// </summary>
    void PlayRemovalEffects()
    {
        foreach (ParticleSystem effect in DeathEffects)
            effect.Play();
        if (HasInjectedExplosion)
            TheShip.Controller?.ExplodeToxicEnemy6(OwnTransform.Position, IsMiniBoss);
        if (DeathBlastElement != ElementType.None && Templates.Exists("ElemDBomb_" + DeathBlastElement))
            Pools.Spawn<OneShotEffect>("ElemDBomb_" + DeathBlastElement, OwnTransform.Position).Play();
        if (Kind == Burster)
        {
            BattleEffects.Spawn("FxEnemyBombDestroy", OwnTransform.Position);
            DropGold(GameRandom.Range(1, 5));
        }
    }

    void CancelAttacks()
    {
        StopAttackRoutines();
        if (!HasDiveAttack && !HasTeleportAttack && !HasFlyAttack)
            return;
        ReattachSlot();
        if (HasTeleportAttack)
        {
            if (AnimatedPart.IsAlive())
                AnimatedPart.LocalScale = lookRestScale;
            SetHitBoxEnabled(true);
        }
        if (HasFlyAttack)
        {
            FlyAttackGun?.GameObject.SetActive(false);
            HasFlyAttack = false;
        }
    }

    /// <summary>Freezes the ship if this is a frost enemy.</summary>
    void FreezeShip()
    {
        if (!IsFrostEnemy)
            return;
        bool isEvolvedShip9 = TheShip.Index == ShipIndex.Ship9 && TheShip.Player is { IsEvolved: true };
        if (isEvolvedShip9 || TheShip.Controller is not { IsWeaponFrozen: false } ship)
            return;
        ship.FreezeWeaponInIce(3);
        FrostMark?.SetActive(false);
    }

    /// <summary>Replaces a mini-boss by two copies of itself, which do not split again.</summary>
    void SplitInTwo()
    {
        for (int i = 0; i < 2; i++)
        {
            Enemy half = Templates.Clone(GameObject, OwnTransform.Parent).Get<Enemy>()!;
            half.CanSplit = false;
            half.Hp = MaxHp;
            half.Transform.Position =
                OwnTransform.Position + new Vector2(GameRandom.Range(-0.5f, 0.5f), GameRandom.Range(-0.5f, 0.5f));
            WaveTracker.Enter(half);
        }
        GameObject.Destroy();
        WaveTracker.Leave(this);
    }

    /// <summary>
    /// Fires the shot on death. Only bullets that leave at once appear, because the enemy is removed in the same frame.
    /// </summary>
    void FireDeathShot()
    {
        const float MinDistanceToShip = 3;
        if (GameSession.IsMission)
        {
            if (GameSession.IsDroneMission)
                return;
            RollMissionDeathShot();
        }
        if (!HasDeathShot || IsDeathShotDisabled() || LosingStreakHelp.ShouldSkipHazard)
            return;
        if (TheShip.Transform is not { } ship)
            return;
        if (Vector2.Distance(ship.Position, OwnTransform.Position) <= MinDistanceToShip)
            return;
        ShotController? gun = DeathShots.Length > 0 ? DeathShots[Kind % DeathShots.Length] : DefaultDeathShot;
        if (gun.IsAlive())
            gun.StartShooting();
    }

    /// <summary>In missions, the enemy does not glow before its shot, which is drawn only when it dies.</summary>
    void RollMissionDeathShot()
    {
        DeathShotChance = GameSession.MissionNumber switch
        {
            < 4 => 7,
            < 8 => 8,
            _ => 25,
        };
        DeathShotRoll = GameRandom.Range(0f, 101f);
    }

    void RemoveOwnObject()
    {
        if (OwnBullet.IsAlive())
        {
            OwnBullet.EndBullet();
        }
        else if (ShouldDespawn)
        {
            bool wasPooled = BattlePool.Despawn(Transform, resetParent: true);
            if (!wasPooled)
                HideOrDestroy(ShouldOnlyHide || ShouldKeepMiniBoss);
        }
        else if (ShouldDestroy)
        {
            HideOrDestroy(ShouldOnlyHide);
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
    public virtual void EndBoss()
    {
        if (HasBossEnded)
            return;
        HasBossEnded = true;
        BattleCamera.LastInstance?.ShakeCamera(false, 1, 0.5f, 10, 90, false, true);
        if (IsBoss)
            RewardBossKill();
        RemoveBossObject(false, 0);
        WaveTracker.Leave(this);
    }

    /// <param name="hide">Whether the boss is hidden at once. It is then only destroyed if there is a delay.</param>
    /// <param name="destroyDelay">Seconds until the boss is destroyed.</param>
    public virtual void RemoveBossObject(bool hide, float destroyDelay)
    {
        if (ShouldOnlyHide)
            hide = true;
        if (ParentToRemove.IsAlive())
        {
            if (hide)
            {
                ParentToRemove.SetActive(false);
            }
            else
            {
                BossHpBarFill?.Parent?.GameObject.Destroy();
                ParentToRemove.Destroy();
            }
        }
        else if (hide)
        {
            RemovalRoot.SetActive(false);
            if (destroyDelay > 0)
                RemovalRoot.Destroy(destroyDelay);
        }
        else
        {
            RemovalRoot.Destroy(destroyDelay);
        }
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnBossKill, false, this);
    }

    /// <summary>The object to remove, as a boss is removed together with its parent.</summary>
    protected GameObject RemovalRoot => (Transform.Parent ?? Transform).GameObject;

    /// <summary>Removes a prize carrier that was not shot in time.</summary>
    public void DespawnPrizeCarrier()
    {
        BattleEffects.Spawn("FxEnemyTele", OwnTransform.Position);
        RemoveFromAliveEnemies();
        BattlePool.Despawn(Transform, resetParent: true);
    }
}
