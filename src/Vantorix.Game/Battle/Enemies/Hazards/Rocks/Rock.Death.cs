namespace Vantorix.Game;

// Drops and effects of a destroyed rock.
public partial class Rock
{
    const int PowerUp = Pickup.PowerUp;
    const int SuperPowerUp = Pickup.SuperMode;
    const int Nothing = Pickup.Nothing;

    public bool IsPowerUpForced;
    public float QuestDropRoll;
    public float QuestDropChance;
    public int DroppedDrone;

    /// <summary>Effect that marks a rock with a power-up inside.</summary>
    public GameObject? PowerUpEffect;

    bool hasPowerUp;

    /// <summary>
    /// Must be called before <see cref="ApplyWaveData"/>, which leaves a rock with a power-up plain, and equally tough on all
    /// difficulties.
    /// </summary>
    public void SetHasPowerUp(bool isCarrier)
    {
        if (PowerUpEffect == null)
            return;
        hasPowerUp = isCarrier;
        PowerUpEffect.SetActive(isCarrier);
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
        BattleScreen.Instance?.FillGoldenShipGauge(10);
        if (battle.IsDailyChallenge && PlayerState.CanDropChallengeReward)
            TryDropChallengeReward(battle);
        TryDropQuestItem(battle);
        TryDropEvolveStone(battle);
        TryDropDrone(battle);
        if (battle.IsEndless || battle.IsEvent || battle.IsTournament)
            BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        bool isMatch = battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch || battle.IsSurvival;
        if (hasPowerUp)
            DropPickup(PowerUp);
        else if (PlayerState.IsPowerBoosterDue)
            DropPaidBooster(
                ref PlayerState.HasPowerBooster,
                isMatch || battle.IsEvent || battle.IsBossCampaign,
                PowerUp
            );
        else if (PlayerState.HasSuperBooster)
            DropPaidBooster(ref PlayerState.HasSuperBooster, isMatch, SuperPowerUp);
        else if (ShouldDropBonus)
            DropRandomBonus(battle);
    }

    void DropPaidBooster(ref bool owed, bool isForfeited, int kind)
    {
        if (isForfeited)
        {
            owed = false;
        }
        else if (Pickup.TryClaimDrop(kind, true))
        {
            owed = false;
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
        int randomKind = TheShip.Controller is { } ship
            ? Pickup.PickOrdinaryDrop(ship.CurrentShipIndex, ship.WeaponPower)
            : Nothing;
        if (IsPowerUpForced)
            randomKind = PowerUp;
        Enemy.DiscardShipByWave(ref randomKind);
        if (
            randomKind == Nothing
            || (Pickup.IsNormalShip(randomKind) && PlayerState.IsRandomShipMatch())
            || battle.IsSurvival
        )
            return;
        int kind = GameRandom.Range(0, 100) >= 75 ? SuperPowerUp : PowerUp;
        if (!Pickup.TryClaimDrop(kind, true))
            return;
        DropPickup(kind);
        if (kind == PowerUp && IsPowerUpForced)
            battle.ShowExpertItemIcon(Transform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    public void DropPickup(int kind) => Pools.Spawn<Pickup>("Bonus", Transform.Position).SetType(kind);

    public void TryDropPowerUp(bool super)
    {
        int kind = super ? SuperPowerUp : PowerUp;
        if (Pickup.TryClaimDrop(kind, false))
            DropPickup(kind);
    }

    public void PlayExplosion()
    {
        if (!IsCreature)
        {
            BattleEffects.Spawn("ExStone", Transform.Position);
            SoundManager.Instance.PlayEffect(
                Sounds.RockExplosion,
                1,
                0.02f,
                side: SoundManager.PanOf(Transform.Position)
            );
            return;
        }
        BattleManager.PlayExplosion("ExplosionSpecial", Transform.Position, false, 1);
        AchievementManager.EnemiesDestroyed++;
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, 1, 0.02f, side: SoundManager.PanOf(Transform.Position));
    }

    void TryDropQuestItem(BattleManager battle)
    {
        if (
            ProtectedData.Get(SaveKeys.CampaignLevel) < 11
            || !PlayerState.CanDropQuestItems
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
        if (battle.StoneDropState != BattleManager.StoneDrop.Due || GameRandom.Range(0, 100) > 14)
            return;
        battle.DroppedStoneKind = PlayerState.DrawStoneForBattle(TheShip.Index);
        if (battle.RollDailyStoneLimit(battle.DroppedStoneKind))
            Pools.Spawn<EvolveStoneDrop>("BonusEvolve", Transform.Position).DropOrGrantStone(false);
        battle.StoneDropState = BattleManager.StoneDrop.Dropped;
    }

    void TryDropDrone(BattleManager battle)
    {
        if (
            battle.IsSurvival
            || PlayerState.IsDroneMission
            || PlayerState.DroppableDroneCount <= 0
            || battle.HasDroneJustDropped
            || (battle.IsCampaign && BattleManager.PlayedLevel == 0)
            || GameRandom.Range(0, 101) != 0
        )
            return;
        DroppedDrone = GameRandom.Range(0, PlayerState.DroppableDroneCount);
        if (!DronePickup.CanDrop(DroppedDrone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", Transform.Position).SetDrone(DroppedDrone);
        battle.HasDroneJustDropped = true;
        battle.AllowNextDroneLater();
    }

    /// <summary>Drops the daily challenge's reward with a chance of 60%.</summary>
    void TryDropChallengeReward(BattleManager battle)
    {
        if (string.IsNullOrEmpty(battle.ChallengeRewardToken))
        {
            battle.ChallengeRewardToken = GameUtilities.NewActionToken();
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogDailyChallengeReward(
                    PlayerState.ChallengeGood,
                    PlayerState.ChallengeDifficulty,
                    PlayerState.ChallengeRewardAmount,
                    battle.ChallengeRewardToken
                );
        }
        if (GameRandom.Range(0, 100) > 59)
            return;
        PlayerState.CanDropChallengeReward = false;
        if (ChallengeRewards.GrantByRock(PlayerState.ChallengeGood, battle) is { } gold)
            Pools
                .Spawn<DailyChallengeDrop>("BonusDailyChalenge", Transform.Position)
                .ShowReward(PlayerState.ChallengeGood, gold);
        else
            Pools.Spawn<EvolveStoneDrop>("BonusEvolve", Transform.Position).DropOrGrantStone(false);
    }
}
