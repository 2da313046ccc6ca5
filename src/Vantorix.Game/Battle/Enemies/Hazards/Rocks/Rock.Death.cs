namespace Vantorix.Game;

// Drops and effects of a destroyed rock.
public partial class Rock
{
    const int PowerUp = Pickup.PowerUp;
    const int SuperPowerUp = Pickup.SuperMode;
    const int Nothing = Pickup.Nothing;

    const int GoldenShipPoints = 10;
    const int FirstLevelWithQuestItems = 11;

    // Chances in percent.
    const int ChallengeRewardChance = 60;
    const int EvolveStoneChance = 15;

    /// <summary>
    /// Of all power-ups that a rock drops, this many are ordinary ones. The others are super power-ups.
    /// </summary>
    const int OrdinaryPowerUpChance = 75;

    /// <summary>One in this many rocks drops a drone.</summary>
    const int RocksPerDrone = 101;

    public bool IsPowerUpForced;
    public float QuestDropRoll;
    public float QuestDropChance;
    public int DroppedDrone;

    /// <summary>Effect that marks a rock with a power-up inside.</summary>
    public GameObject? PowerUpEffect;

    bool hasPowerUp;

    /// <summary>
    /// Must be called before <see cref="ApplyWaveData"/>. That leaves a rock with a power-up plain, and equally tough
    /// on all difficulties.
    /// </summary>
    public void SetHasPowerUp(bool hasPowerUp)
    {
        if (PowerUpEffect == null)
            return;
        this.hasPowerUp = hasPowerUp;
        PowerUpEffect.SetActive(hasPowerUp);
    }

    public void DieIfOutOfHp()
    {
        if (Hp > 0 || !GameObject.Active)
            return;
        if (Battle is { IsUniverseX: false } battle)
            GrantRewards(battle);
        PlayExplosion();
        int coins = IsCreature ? GameRandom.Range(1, 5) : 0;
        for (int i = 0; i < coins; i++)
            Pools.Spawn("BonusGold", Transform.Position);
        Despawn();
    }

    void GrantRewards(BattleManager battle)
    {
        BattleScreen.Instance?.FillGoldenShipGauge(GoldenShipPoints);
        if (battle.IsDailyChallenge && GameSession.CanDropChallengeReward)
            TryDropChallengeReward(battle);
        TryDropQuestItem(battle);
        TryDropEvolveStone(battle);
        TryDropDrone(battle);
        if (battle.IsEndless || battle.IsEvent || battle.IsTournament)
            BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        bool isMatch = battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch || battle.IsSurvival;
        bool isWithoutPowerUps = isMatch || battle.IsEvent || battle.IsBossCampaign;
        if (hasPowerUp)
            DropPickup(PowerUp);
        else if (GameSession.IsPowerBoosterDue)
            DropPaidBooster(ref GameSession.HasPowerBooster, isWithoutPowerUps, PowerUp);
        else if (GameSession.HasSuperBooster)
            DropPaidBooster(ref GameSession.HasSuperBooster, isMatch, SuperPowerUp);
        else if (ShouldDropBonus)
            DropRandomBonus(battle);
    }

    /// <summary>
    /// Drops a booster that the player has paid for. In modes where none may drop, the player loses it instead.
    /// </summary>
    void DropPaidBooster(ref bool isOwed, bool isForfeited, int kind)
    {
        if (isForfeited)
        {
            isOwed = false;
        }
        else if (Pickup.TryClaimDrop(kind, true))
        {
            isOwed = false;
            DropPickup(kind);
            AchievementManager.BoostersUsed++;
        }
    }

    void DropRandomBonus(BattleManager battle)
    {
        if (battle.IsDailyChallenge)
        {
            TryDropPowerUp(false);
            return;
        }
        // What an enemy would drop now decides whether the rock drops anything. It only drops power-ups itself.
        int enemyDrop = TheShip.Controller is { } ship
            ? Pickup.PickOrdinaryDrop(ship.CurrentShipIndex, ship.WeaponPower)
            : Nothing;
        if (IsPowerUpForced)
            enemyDrop = PowerUp;
        Enemy.DiscardShipByWave(ref enemyDrop);
        if (
            enemyDrop == Nothing
            || (Pickup.IsNormalShip(enemyDrop) && MatchRecords.IsRandomShipMatch())
            || battle.IsSurvival
        )
            return;
        int kind = GameRandom.Range(0, 100) < OrdinaryPowerUpChance ? PowerUp : SuperPowerUp;
        if (!Pickup.TryClaimDrop(kind, true))
            return;
        DropPickup(kind);
        if (kind == PowerUp && IsPowerUpForced)
            battle.ShowExpertItemIcon(Transform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    public void DropPickup(int kind) => Pools.Spawn<Pickup>("Bonus", Transform.Position).SetType(kind);

    public void TryDropPowerUp(bool isSuper)
    {
        int kind = isSuper ? SuperPowerUp : PowerUp;
        if (Pickup.TryClaimDrop(kind, false))
            DropPickup(kind);
    }

    public void PlayExplosion()
    {
        float side = SoundManager.PanOf(Transform.Position);
        if (!IsCreature)
        {
            BattleEffects.Spawn("ExStone", Transform.Position);
            SoundManager.Instance.PlayEffect(Sounds.RockExplosion, 1, 0.02f, side: side);
            return;
        }
        BattleManager.PlayExplosion("ExplosionSpecial", Transform.Position, false, 1);
        AchievementManager.EnemiesDestroyed++;
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, 1, 0.02f, side: side);
    }

    void TryDropQuestItem(BattleManager battle)
    {
        if (
            ProtectedData.Get(SaveKeys.CampaignLevel) < FirstLevelWithQuestItems
            || !GameSession.CanDropQuestItems
            || BattleManager.PlayedLevel == 0
            || battle.IsSurvival
            || battle.IsPvP
            || battle.IsWorldBossMode
            || battle.IsFourPlayerMatch
        )
            return;
        QuestDropRoll = GameRandom.Range(0f, 100f);
        if (QuestDropRoll < QuestDropChance)
            Pools.Spawn("BonusQuest", Transform.Position);
    }

    void TryDropEvolveStone(BattleManager battle)
    {
        if (battle.StoneDropState != BattleManager.StoneDrop.Due || GameRandom.Range(0, 100) >= EvolveStoneChance)
            return;
        battle.DroppedStoneKind = StoneStock.DrawForBattle(TheShip.Index);
        if (battle.RollDailyStoneLimit(battle.DroppedStoneKind))
            Pools.Spawn<EvolveStoneDrop>("BonusEvolve", Transform.Position).DropOrGrantStone(false);
        battle.StoneDropState = BattleManager.StoneDrop.Dropped;
    }

    void TryDropDrone(BattleManager battle)
    {
        if (
            battle.IsSurvival
            || GameSession.IsDroneMission
            || GameSession.DroppableDroneCount <= 0
            || battle.HasDroneJustDropped
            || (battle.IsCampaign && BattleManager.PlayedLevel == 0)
            || GameRandom.Range(0, RocksPerDrone) != 0
        )
            return;
        DroppedDrone = GameRandom.Range(0, GameSession.DroppableDroneCount);
        if (!DronePickup.CanDrop(DroppedDrone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", Transform.Position).SetDrone(DroppedDrone);
        battle.HasDroneJustDropped = true;
        battle.AllowNextDroneLater();
    }

    void TryDropChallengeReward(BattleManager battle)
    {
        if (string.IsNullOrEmpty(battle.ChallengeRewardToken))
            AnnounceChallengeReward(battle);
        if (GameRandom.Range(0, 100) >= ChallengeRewardChance)
            return;
        GameSession.CanDropChallengeReward = false;
        if (ChallengeRewards.GrantByRock(GameSession.ChallengeGood, battle) is { } gold)
            Pools
                .Spawn<DailyChallengeDrop>("BonusDailyChalenge", Transform.Position)
                .ShowReward(GameSession.ChallengeGood, gold);
        else
            Pools.Spawn<EvolveStoneDrop>("BonusEvolve", Transform.Position).DropOrGrantStone(false);
    }

    /// <summary>Tells the server once in a battle that the player may get the reward.</summary>
    static void AnnounceChallengeReward(BattleManager battle)
    {
        battle.ChallengeRewardToken = GameUtilities.NewActionToken();
        if (!ProfileChangeLog.IsEnabled)
            return;
        ProfileChangeLog.Instance.LogDailyChallengeReward(
            GameSession.ChallengeGood,
            GameSession.ChallengeDifficulty,
            GameSession.ChallengeRewardAmount,
            battle.ChallengeRewardToken
        );
    }
}
