namespace Vantorix.Game;

// The removal of an enemy from the field. What the player gets for a kill is in Enemy.Death.cs.
public partial class Enemy
{
    /// <summary>Whether removal only hides an object that does not come from a pool.</summary>
    public bool ShouldOnlyHide;

    /// <summary>Whether this is a mini-boss whose object is reused instead of destroyed.</summary>
    public bool ShouldKeepMiniBoss;

    /// <summary>Whether <see cref="EndBoss"/> has run in this life.</summary>
    public bool HasBossEnded;

    /// <summary>
    /// Removes an ordinary enemy, whether it was killed or not. A boss stays until <see cref="EndBoss"/> removes it.
    /// </summary>
    public virtual void Despawn()
    {
        if (IsBossOrPart)
        {
            if (Battle is { Mode.IsPlanetMode: true })
                WaveTracker.Leave(this);
            return;
        }
        SetOffCarriedEffects();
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
            BattleManager.ReportExpertEvent(ExpertItemConditionId.OnMiniBossKill, enemy: this);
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

    /// <summary>Sets off what the enemy carries: explosions, and the gold of a burster.</summary>
    void SetOffCarriedEffects()
    {
        if (HasToxicBlast)
            TheShip.Controller?.ExplodeToxicEnemy(Transform.Position, IsMiniBoss);
        if (DeathBlastElement != ElementType.None && Templates.Exists("ElemDBomb_" + DeathBlastElement))
            Pools.Spawn<OneShotEffect>("ElemDBomb_" + DeathBlastElement, Transform.Position).Play();
        if (Kind == Burster)
        {
            BattleEffects.Spawn("FxEnemyBombDestroy", Transform.Position);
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
            if (AnimatedPart.Exists())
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
        if (isEvolvedShip9 || TheShip.Controller is not { Stun.IsWeaponFrozen: false } ship)
            return;
        ship.Stun.FreezeWeaponInIce(3);
        FrostMark?.SetActive(false);
    }

    /// <summary>
    /// Fires the shot on death. Only bullets that leave at once appear, because the enemy is removed in the same frame.
    /// </summary>
    void FireDeathShot()
    {
        const float MinDistanceToShip = 3;
        if (CurrentMission.IsRunning)
        {
            if (CurrentMission.IsForDrone)
                return;
            RollMissionDeathShot();
        }
        if (!HasDeathShot || IsDeathShotDisabled() || LosingStreakHelp.ShouldSkipHazard)
            return;
        if (TheShip.Transform is not { } ship)
            return;
        if (Vector2.Distance(ship.Position, Transform.Position) <= MinDistanceToShip)
            return;
        PatternGun? gun = DeathGuns.Length > 0 ? DeathGuns[Kind % DeathGuns.Length] : DefaultDeathGun;
        if (gun.Exists())
            gun.StartShooting();
    }

    /// <summary>
    /// Decides whether an enemy of a mission fires. This only happens when it dies, so it does not glow before.
    /// </summary>
    void RollMissionDeathShot()
    {
        DeathShotChance = CurrentMission.Number switch
        {
            < 4 => 7,
            < 8 => 8,
            _ => 25,
        };
        DeathShotRoll = GameRandom.Range(0f, 101f);
    }

    void RemoveOwnObject()
    {
        bool wasPooled = BattlePool.Despawn(Transform);
        if (wasPooled)
            return;
        if (ShouldOnlyHide || ShouldKeepMiniBoss)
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
        BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: false, seconds: 1, distance: 0.5f);
        if (IsBoss)
            RewardBossKill();
        RemoveBossObject(hide: false, destroyDelay: 0);
        WaveTracker.Leave(this);
    }

    /// <summary>Removes a boss together with its parent object.</summary>
    /// <param name="hide">Whether the boss is hidden at once. It is then only destroyed if there is a delay.</param>
    /// <param name="destroyDelay">Seconds until the boss is destroyed.</param>
    public virtual void RemoveBossObject(bool hide, float destroyDelay)
    {
        hide |= ShouldOnlyHide;
        if (hide)
            RemovalRoot.SetActive(false);
        if (!hide || destroyDelay > 0)
            RemovalRoot.Destroy(destroyDelay);
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnBossKill, enemy: this);
    }

    internal GameObject RemovalRoot => (Transform.Parent ?? Transform).GameObject;

    /// <summary>Removes a prize carrier that was not shot in time.</summary>
    public void DespawnPrizeCarrier()
    {
        BattleEffects.Spawn("FxEnemyTele", Transform.Position);
        RemoveFromAliveEnemies();
        BattlePool.Despawn(Transform);
    }
}
