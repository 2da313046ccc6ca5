namespace Vantorix.Game;

// The death of an enemy: rewards, drops, explosion and sound. Everything that takes health calls DieIfOutOfHealth, which
// hands out the rewards. Die then removes the enemy: Despawn an ordinary one, and EndBoss a boss.
public partial class Enemy
{
    const int GoldenShipPointsPerKill = 10;

    /// <summary>Sounds of which one is played; empty for the usual one.</summary>
    public string[] DeathSounds = [];

    /// <summary>Called after every hit. Handles the enemy's death if it has no health left.</summary>
    public virtual void DieIfOutOfHealth()
    {
        bool isTutorial = GameContext.HasInstance && GameContext.Instance.IsTutorial;
        if (isTutorial && IsBossOrPart && ShouldDropTutorialShip)
            DropTutorialShip();
        // A side effect of the hit may already have killed it.
        if (Health > 0 || (!IsBossOrPart && !GameObject.IsActive))
            return;
        if (!CanDie)
        {
            Health = MaxHealth;
            return;
        }
        BattleScreen.Instance?.GoldenShip.FillGauge(GoldenShipPointsPerKill);
        DropCounters.WaveKillCount++;
        bool isWithoutRewards = !isTutorial && Battle is { Mode.IsUniverseX: true } or { Mode.IsGuardian: true };
        if (isWithoutRewards)
            PlayDeathExplosion();
        else
            ExplodeWithRewards(isTutorial);
        Die();
    }

    void ExplodeWithRewards(bool isTutorial)
    {
        if (isTutorial)
            DropTutorialPower();
        else
            DropExtras();
        if (Battle is { Mode.IsEndless: true } or { Mode.IsEvent: true } or { Mode.IsTournament: true })
            BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        PlayDeathExplosion();
        if (!DropPaidBooster() && CanDropPickup)
            DropAfterKill();
    }

    void PlayDeathExplosion()
    {
        const float MinSoundInterval = 0.02f;
        if (IsBossOrPart || IsMiniBoss)
            PlayLargeExplosion();
        else
            PlaySmallExplosion();
        float side = SoundManager.SideOf(Transform.Position);
        if (DeathSounds.Length > 0)
            SoundManager.Instance.PlayEffect(DeathSounds, side: side);
        else
            SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, minGap: MinSoundInterval, side: side);
    }

    void PlaySmallExplosion()
    {
        if (CurrentMission.IsRunning)
            Explosions.Play("ExplosionSpecial", Transform.Position);
        else
            BattleEffects.PlayBurst(Transform.Position, Look);
    }

    public virtual void PlayLargeExplosion()
    {
        if (LargeExplosion.Exists())
            LargeExplosion.Explode();
        else
            PlaySmallExplosion();
    }

    /// <summary>Reports the death and removes the enemy. The rewards have already been given.</summary>
    public virtual void Die()
    {
        Killed.Raise();
        Battlefield.TotalKills++;
        LastKillEffect.LastDeathPosition = Transform.Position;
        if (Battle is { Mode.IsUniverseX: true })
            UniverseXTarget.OnEnemyDie?.Invoke(Transform, this);
        if (IsBossOrPart)
            EndBoss();
        else
            Despawn();
    }

    /// <summary>
    /// Drops a booster that the player has paid for, or uses it up without a drop in modes that have none. Returns true
    /// if the enemy must not drop anything else.
    /// </summary>
    bool DropPaidBooster()
    {
        // A boss's helpers die when the scene ends. By then, the player may have chosen boosters for the next battle.
        if (Battle is not { Outcome: BattleOutcome.None } battle)
            return true;
        // Parts of a boss drop nothing. The booster waits for the boss itself.
        if (IsBossOrPart && !IsBoss)
            return false;
        // The player has shot this enemy for the power-up that it carries, so the booster must not replace that.
        if (CanDropPickup && HasPowerUp)
            return false;
        bool isWithoutBoosters =
            battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch || battle.Mode.IsSurvival;
        if (ActiveBoosters.IsPowerBoosterDue)
        {
            ActiveBoosters.HasPowerBooster = false;
            if (!isWithoutBoosters && !battle.Mode.IsEvent && !battle.Mode.IsBossCampaign)
            {
                DropPickup(PowerUp);
                AchievementManager.BoostersUsed++;
                AchievementManager.Save();
            }
            return true;
        }
        if (ActiveBoosters.HasSuperBooster)
        {
            ActiveBoosters.HasSuperBooster = false;
            if (!isWithoutBoosters)
            {
                DropPickup(SuperMode);
                AchievementManager.BoostersUsed++;
            }
            return true;
        }
        return false;
    }
}
