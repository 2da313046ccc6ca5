namespace Vantorix.Game;

// The death of an enemy: rewards, drops, explosion and sound.
public partial class Enemy
{
    public bool useDefaultExplosion = true;
    public string specialExplosionTemplate = "";
    public Transform? specialExplosionPos;
    public string[] specialExplosionAudio = [];
    public string[] psPlayOnDesTemplates = [];
    public List<ParticleSystem> psPlayOnDes = [];

    void MakeDeathEffects()
    {
        if (psPlayOnDes.Count > 0)
            return;
        foreach (string template in psPlayOnDesTemplates)
        {
            if (
                Templates.Create(template, parent: Transform).GetInChildren<ParticleSystem>(inactive: true) is
                { } effect
            )
                psPlayOnDes.Add(effect);
        }
    }

    /// <summary>Called after every hit. Handles the enemy's death if it has no health left.</summary>
    public virtual void CheckDie()
    {
        bool isTutorial = GameContext.hasInstance && GameContext.Instance.isTutorial;
        if (isTutorial && boss && dropShipTutorial)
            DropTutorialShip();
        // A side effect of the hit may already have killed it.
        if (hp > 0 || (!boss && !GameObject.Active))
            return;
        if (!canDie)
        {
            hp = maxHp;
            return;
        }
        UIGameplay.instance?.AddHexEXP(10);
        ItemManager.enemyDeathCount++;
        bool isWithoutRewards = !isTutorial && Battle is { isUniverseX: true } or { isGuardian: true };
        if (isWithoutRewards)
        {
            Burst();
            Die();
            return;
        }
        if (isTutorial)
            DropTutorialPower();
        else
            DropExtras();
        if (Battle is { endless: true } or { isEvent: true } or { isTournament: true })
            UIGameplay.instance?.scoreController?.AddPoint(pointForDie);
        Burst();
        if (!DropPaidBooster() && dropBonus)
            Drop();
        Die();
    }

    void Burst()
    {
        if (boss || enemyOld)
            SpaceshipExplode();
        else if (useDefaultExplosion)
            PlayExplosion();
        float side = SoundManager.PanOf(mTransform.Position);
        if (specialExplosionAudio.Length > 0)
            SoundManager.Instance.PlaySoundFx(specialExplosionAudio, side: side);
        else
            SoundManager.Instance.PlaySoundFx(Sounds.SOUND_ENEMY_DIE, 1, 0.02f, side: side);
    }

    void PlayExplosion()
    {
        if (ItemManager.isSpecialMode)
            GameManager.PlayOneShotExplosion("ExplosionSpecial", mTransform.Position, false, 1);
        else
            BattleEffects.Burst(mTransform.Position, look);
    }

    public virtual void SpaceshipExplode()
    {
        if (spaceShip.IsAlive())
            spaceShip.Explosion();
        else
            PlayExplosion();
    }

    public virtual void Die()
    {
        onKilled.Raise();
        GameManager.totalEnemiesKilled++;
        LastKillEffect.Place = mTransform.Position;
        if (specialExplosionTemplate != "")
            BattleEffects.Spawn(specialExplosionTemplate, (specialExplosionPos ?? mTransform).Position);
        if (Battle is { isUniverseX: true })
            UniverseXImpact._OnEnemyDie?.Invoke(mTransform, this);
        if (boss)
            BossDes();
        else
            Des();
    }

    /// <summary>
    /// Drops a booster that the player has paid for, or discards it in modes where none may drop. Parts of a boss drop
    /// nothing, so the booster waits for the boss. Returns whether this replaces the ordinary drop.
    /// </summary>
    bool DropPaidBooster()
    {
        GameManager? battle = Battle;
        // A boss's helpers are removed with the scene, when the player may already have chosen boosters for the next
        // battle.
        if (battle is not { Outcome: BattleOutcome.None })
            return true;
        if (boss && !isBoss)
            return false;
        // The booster would replace the marked power-up for which the player shot this enemy.
        if (dropBonus && CarriesPowerUp)
            return false;
        bool isMatch = battle is { multiPlayer: true } or { fourPvP: true };
        bool isSurvival = battle is { survival: true };
        if (ItemManager.isPowerBoosterDue)
        {
            ItemManager.powerUp = false;
            if (isMatch || isSurvival || battle is { isEvent: true } or { bossCampaign: true })
                return true;
            Drop(PowerUp);
            AchievementManager.coutBoosterUse++;
            AchievementManager.UpdateData();
            return true;
        }
        if (!ItemManager.superPower)
            return false;
        ItemManager.superPower = false;
        if (isMatch || isSurvival)
            return true;
        Drop(SuperPowerUp);
        AchievementManager.coutBoosterUse++;
        return true;
    }
}
