namespace Vantorix.Game;

// The death of an enemy: rewards, drops, explosion and sound.
public partial class Enemy
{
    public bool HasDefaultExplosion = true;
    public string SpecialExplosionTemplate = "";
    public Transform? SpecialExplosionPlace;
    public string[] DeathSounds = [];
    public string[] DeathEffectTemplates = [];
    public List<ParticleSystem> DeathEffects = [];

    void CreateDeathEffects()
    {
        if (DeathEffects.Count > 0)
            return;
        foreach (string template in DeathEffectTemplates)
        {
            if (
                Templates.Create(template, parent: Transform).GetInChildren<ParticleSystem>(inactive: true) is
                { } effect
            )
                DeathEffects.Add(effect);
        }
    }

    /// <summary>Called after every hit. Handles the enemy's death if it has no health left.</summary>
    public virtual void DieIfOutOfHp()
    {
        bool isTutorial = GameContext.HasInstance && GameContext.Instance.IsTutorial;
        if (isTutorial && IsBossOrPart && ShouldDropTutorialShip)
            DropTutorialShip();
        // A side effect of the hit may already have killed it.
        if (Hp > 0 || (!IsBossOrPart && !GameObject.Active))
            return;
        if (!CanDie)
        {
            Hp = MaxHp;
            return;
        }
        BattleScreen.Instance?.FillGoldenShipGauge(10);
        PlayerState.KilledEnemyCount++;
        bool isWithoutRewards = !isTutorial && Battle is { IsUniverseX: true } or { IsGuardian: true };
        if (isWithoutRewards)
        {
            PlayDeathExplosion();
            Die();
            return;
        }
        if (isTutorial)
            DropTutorialPower();
        else
            DropExtras();
        if (Battle is { IsEndless: true } or { IsEvent: true } or { IsTournament: true })
            BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        PlayDeathExplosion();
        if (!DropPaidBooster() && CanDropPickup)
            DropPickup();
        Die();
    }

    void PlayDeathExplosion()
    {
        if (IsBossOrPart || IsMiniBoss)
            PlayLargeExplosion();
        else if (HasDefaultExplosion)
            PlaySmallExplosion();
        float side = SoundManager.PanOf(OwnTransform.Position);
        if (DeathSounds.Length > 0)
            SoundManager.Instance.PlayEffect(DeathSounds, side: side);
        else
            SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, 1, 0.02f, side: side);
    }

    void PlaySmallExplosion()
    {
        if (PlayerState.IsMission)
            BattleManager.PlayExplosion("ExplosionSpecial", OwnTransform.Position, false, 1);
        else
            BattleEffects.PlayBurst(OwnTransform.Position, Look);
    }

    public virtual void PlayLargeExplosion()
    {
        if (LargeExplosion.IsAlive())
            LargeExplosion.Explode();
        else
            PlaySmallExplosion();
    }

    public virtual void Die()
    {
        Killed.Raise();
        BattleManager.TotalEnemiesKilled++;
        LastKillEffect.Place = OwnTransform.Position;
        if (SpecialExplosionTemplate != "")
            BattleEffects.Spawn(SpecialExplosionTemplate, (SpecialExplosionPlace ?? OwnTransform).Position);
        if (Battle is { IsUniverseX: true })
            UniverseXTarget.OnEnemyDie?.Invoke(OwnTransform, this);
        if (IsBossOrPart)
            EndBoss();
        else
            Despawn();
    }

    /// <summary>
    /// Drops a booster that the player has paid for, or discards it in modes where none may drop. Parts of a boss drop
    /// nothing, so the booster waits for the boss. Returns whether this replaces the ordinary drop.
    /// </summary>
    bool DropPaidBooster()
    {
        BattleManager? battle = Battle;
        // A boss's helpers are removed with the scene, when the player may already have chosen boosters for the next
        // battle.
        if (battle is not { Outcome: BattleOutcome.None })
            return true;
        if (IsBossOrPart && !IsBoss)
            return false;
        // The booster would replace the marked power-up for which the player shot this enemy.
        if (CanDropPickup && HasPowerUp)
            return false;
        bool isMatch = battle is { IsTwoPlayerMatch: true } or { IsFourPlayerMatch: true };
        bool isSurvival = battle is { IsSurvival: true };
        if (PlayerState.IsPowerBoosterDue)
        {
            PlayerState.HasPowerBooster = false;
            if (isMatch || isSurvival || battle is { IsEvent: true } or { IsBossCampaign: true })
                return true;
            DropPickup(PowerUp);
            AchievementManager.BoostersUsed++;
            AchievementManager.Save();
            return true;
        }
        if (!PlayerState.HasSuperBooster)
            return false;
        PlayerState.HasSuperBooster = false;
        if (isMatch || isSurvival)
            return true;
        DropPickup(SuperPowerUp);
        AchievementManager.BoostersUsed++;
        return true;
    }
}
