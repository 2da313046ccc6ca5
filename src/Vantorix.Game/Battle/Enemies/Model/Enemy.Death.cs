namespace Vantorix.Game;

// From an empty health bar to the removal: what the kill pays, and what it looks and sounds like.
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
            if (Templates.Create(template, parent: Transform).GetInChildren<ParticleSystem>(inactive: true) is { } effect)
                psPlayOnDes.Add(effect);
        }
    }

    /// <summary>Runs after every hit.</summary>
    public virtual void CheckDie()
    {
        bool isTutorial = GameContext.hasInstance && GameContext.Instance.isTutorial;
        if (isTutorial && boss && dropShipTutorial)
            DropShipLesson();
        // What a hit sets off may have killed it before the hit itself asks.
        if (hp > 0 || (!boss && !GameObject.Active))
            return;
        if (!canDie)
        {
            hp = maxHp;
            return;
        }
        UIGameplay.instance?.AddHexEXP(10);
        ItemManager.enemyDeathCount++;
        if (isTutorial)
            DropTutorialPower();
        else if (Battle is { isUniverseX: true } or { isGuardian: true })
        {
            Burst();
            Die();
            return;
        }
        else
            DropExtras();
        if (Battle is { endless: true } or { isEvent: true } or { isTournament: true })
            UIGameplay.instance?.scoreController?.AddPoint(pointForDie);
        Burst();
        if (!PayOwedBooster() && dropBonus)
            Drop();
        Die();
    }

    void Burst()
    {
        if (boss || enemyOld)
            SpaceshipExplode();
        else if (useDefaultExplosion)
            PlayExplosion();
        float side = SoundManager.SideOf(mTransform.Position);
        if (specialExplosionAudio.Length > 0)
            SoundManager.Instance.PlaySoundFx(specialExplosionAudio, side: side);
        else
            SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_ENEMY_DIE, 1, 0.02f, side: side);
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
        LastKill.Place = mTransform.Position;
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
    /// A booster that the player paid for comes with the next kill, or is lost where none may drop. From a part of a boss nothing drops,
    /// so it waits for the boss to give it.
    /// </summary>
    bool PayOwedBooster()
    {
        GameManager? battle = Battle;
        // Helpers of a boss fall with his scene. By then the player has chosen for the next battle.
        if (battle is not { Ended: BattleEnd.None })
            return true;
        if (boss && !isBoss)
            return false;
        // It would take the place of the gift that it is shot for.
        if (dropBonus && CarriesGift)
            return false;
        bool isMatch = battle is { multiPlayer: true } or { fourPvP: true };
        bool isSurvival = battle is { survival: true };
        if (ItemManager.owesPower)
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
