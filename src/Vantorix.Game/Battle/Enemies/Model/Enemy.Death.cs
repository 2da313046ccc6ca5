using System.Collections;

namespace Vantorix.Game;

// The death and the removal of an enemy. Everything that takes health calls DieIfOutOfHealth. If no health is left,
// this drops the rewards, reports the death and removes the enemy, usually by Despawn.
public partial class Enemy
{
    const int GoldenShipPointsPerKill = 10;

    /// <summary>The death plays one of these sounds, or the usual one if there are none.</summary>
    public string[] DeathSounds = [];
    public int ScoreForKill;

    /// <summary>Whether a kill may drop a pickup.</summary>
    public bool CanDropPickup;
    public int DropChancePercent;

    /// <summary>Element of the blast on the enemy's death; None for no blast.</summary>
    public ElementType DeathBlastElement;

    /// <summary>Number of <see cref="DeathExplosion"/>s that opponents have attached to the enemy.</summary>
    public int DeathExplosionCount;

    /// <summary>Whether removal only hides an object that does not come from a pool.</summary>
    public bool ShouldOnlyHide;

    /// <summary>Whether this is a mini-boss whose object is reused instead of destroyed.</summary>
    public bool IsReusable;

    /// <summary>Called after every hit. Handles the enemy's death if it has no health left.</summary>
    public void DieIfOutOfHealth()
    {
        // A side effect of the hit may already have killed it.
        if (Health > 0 || (!IsBossOrPart && !GameObject.IsActive))
            return;
        if (!CanDie)
        {
            Health = MaxHealth;
            return;
        }
        BattleScreen.Instance?.GoldenForm.FillGauge(GoldenShipPointsPerKill);
        BattleDrops.WaveKillCount++;
        bool isTutorial = GameContext.HasInstance && GameContext.Instance.IsTutorial;
        bool isWithoutRewards = !isTutorial && Battle is { Mode.DropRules.DropsFromKills: false };
        if (isWithoutRewards)
            PlayDeathExplosion();
        else
            ExplodeWithRewards(isTutorial);
        ReportDeath();
        RemoveAfterDeath();
    }

    void ExplodeWithRewards(bool isTutorial)
    {
        if (isTutorial)
            TutorialDrops.DropPowerUpIfDue(this);
        else
            Drops.DropExtras();
        BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        PlayDeathExplosion();
        Drops.DropPickup();
    }

    void PlayDeathExplosion()
    {
        const float MinSoundInterval = 0.02f;
        if ((IsBossOrPart || IsMiniBoss) && Get<EnemyExplosion>() is { } explosion)
            explosion.Explode();
        else
            PlaySmallExplosion();
        float side = SoundManager.GetSide(Transform.Position);
        if (DeathSounds.Length > 0)
            SoundManager.Instance.PlayEffect(DeathSounds, side: side);
        else
            SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, minGap: MinSoundInterval, side: side);
    }

    internal void PlaySmallExplosion()
    {
        if (BattleMode.Current.EnemyExplosion is { } explosion)
            Explosions.Play(explosion, Transform.Position);
        else
            BattleEffects.PlayBurst(Transform.Position, Look);
    }

    void ReportDeath()
    {
        Killed.Raise();
        Battlefield.TotalKills++;
        LastKillEffect.LastDeathPosition = Transform.Position;
        Battlefield.EnemyKilled.Raise(this);
    }

    protected virtual void RemoveAfterDeath() => Despawn();

    /// <summary>
    /// Removes an enemy. Most have been killed, but some are removed alive, for example because their formation is
    /// gone. These count as destroyed, too. Bosses and their parts ignore the call, because they stay until they are
    /// killed.
    /// </summary>
    public virtual void Despawn()
    {
        SetOffCarriedEffects();
        FormationAttacks?.Cancel();
        if (IsFrostEnemy)
            FreezeShip();
        CountAsDestroyed();
        CancelCalls();
        Shield.TurnOff();
        Shield.HasCycle = false;
        DeathShot?.Fire(Kind);
        RemoveFromLivingEnemies();
        DespawnObject();
        WaveTracker.Leave(this);
    }

    /// <summary>Sets off what the enemy carries: explosions, and the gold of a burster.</summary>
    void SetOffCarriedEffects()
    {
        if (Status.HasToxicBlast)
            TheShip.Controller?.Weapons.Get<Ship6Weapon>().ExplodeToxicEnemy(Transform.Position, IsMiniBoss);
        if (DeathBlastElement != ElementType.None)
            PlayBlast(EnemyEffects.GetBlastTemplate(DeathBlastElement));
        if (Kind == Burster)
        {
            BattleEffects.Spawn("EnemyBombExplosion", Transform.Position);
            Drops.DropGold(GameRandom.Range(1, 5));
        }
    }

    void PlayBlast(string template)
    {
        if (Templates.Exists(template))
            Pools.Spawn<OneShotEffect>(template, Transform.Position).Play();
    }

    /// <summary>Counts the enemy for achievements and quests. A mini-boss also drops some gold.</summary>
    void CountAsDestroyed()
    {
        bool isTutorial = GameContext.HasInstance && GameContext.Instance.IsTutorial;
        if (!isTutorial)
        {
            AchievementManager.EnemiesDestroyed++;
            QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.ShootEnemies, 1);
        }
        if (IsMiniBoss)
        {
            Drops.DropGold(GameRandom.Range(1, 3));
            BattleExpertItems.Report(ExpertItemConditionId.OnMiniBossKill, enemy: this);
        }
    }

    void FreezeShip()
    {
        if (TheShip.Controller is not { Stun.IsWeaponFrozen: false, Weapons.Current.IsImmuneToCold: false } ship)
            return;
        ship.Stun.FreezeWeaponInIce(3);
        FrostMark?.SetActive(false);
    }

    /// <summary>Returns the object to its pool. Without a pool, it is hidden or destroyed.</summary>
    void DespawnObject()
    {
        bool wasPooled = BattlePool.Despawn(Transform);
        if (wasPooled)
            return;
        if (ShouldOnlyHide || IsReusable)
            GameObject.SetActive(false);
        else
            GameObject.Destroy();
    }

    /// <summary>Removes an enemy that died without being removed.</summary>
    IEnumerator DespawnIfForgotten()
    {
        do
        {
            yield return Wait.Seconds(30);
        } while (Health > 0);
        Log.Error($"{Name} has no health left, but was not removed.");
        BattlePool.Despawn(Transform);
    }
}
