namespace Vantorix.Game;

// Drops and effects of a destroyed rock.
public partial class Rock
{
    const int PowerUp = Pickup.PowerUp;
    const int SuperMode = Pickup.SuperMode;
    const int Nothing = Pickup.Nothing;

    const int GoldenShipPoints = 10;
    const int FirstLevelWithQuestItems = 11;

    // Chances in percent.
    const int EvolveStoneChance = 15;

    /// <summary>
    /// Of all power-ups that a rock drops, this many are ordinary ones. The others are super power-ups.
    /// </summary>
    const int OrdinaryPowerUpChance = 75;

    /// <summary>One in this many rocks drops a drone.</summary>
    const int RocksPerDrone = 101;

    /// <summary>
    /// Whether the rock only drops something because of the bonus from the player's expert item. It then drops a
    /// power-up for sure, unless one has just dropped.
    /// </summary>
    public bool IsPowerUpForced;

    /// <summary>Chance in percent that the rock drops a quest item.</summary>
    public float QuestDropChance;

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

    public void DieIfOutOfHealth()
    {
        if (Health > 0 || !GameObject.IsActive)
            return;
        if (Battle is { Mode.Drops.KillRewards: true } battle)
            GrantRewards(battle);
        PlayExplosion();
        int coins = IsCreature ? GameRandom.Range(1, 5) : 0;
        for (int i = 0; i < coins; i++)
            Pools.Spawn("BonusGold", Transform.Position);
        Despawn();
    }

    void GrantRewards(BattleManager battle)
    {
        BattleScreen.Instance?.GoldenShip.FillGauge(GoldenShipPoints);
        battle.Mode.DropExtras(this);
        TryDropQuestItem();
        TryDropEvolveStone(battle);
        TryDropDrone(battle);
        BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        DropRules rules = battle.Mode.Drops;
        if (hasPowerUp)
            DropPickup(PowerUp);
        else if (ActiveBoosters.IsPowerBoosterDue)
            DropPaidBooster(PowerUp, ref ActiveBoosters.HasPowerBooster, isForfeited: !rules.PaidPowerUps);
        else if (ActiveBoosters.HasSuperBooster)
            DropPaidBooster(SuperMode, ref ActiveBoosters.HasSuperBooster, isForfeited: !rules.PaidSuperPowerUps);
        else if (ShouldDropPickup)
            DropRandomPowerUp(battle);
    }

    /// <summary>Drops a booster that the player has paid for. Until it may drop, it waits for the next rock.</summary>
    /// <param name="isOwed">Whether the booster is still to come.</param>
    /// <param name="isForfeited">Whether the player loses the booster, because none may drop in this mode.</param>
    void DropPaidBooster(int type, ref bool isOwed, bool isForfeited)
    {
        if (isForfeited)
        {
            isOwed = false;
        }
        else if (Pickup.TryClaimDrop(type, isFromRock: true))
        {
            isOwed = false;
            DropPickup(type);
            AchievementManager.BoostersUsed++;
        }
    }

    /// <summary>
    /// Drops a power-up, ordinary or super. In most modes, this only happens if an enemy would drop something, too.
    /// </summary>
    void DropRandomPowerUp(BattleManager battle)
    {
        if (battle.Mode.Drops.OnlyPowerUpsFromRocks)
        {
            if (Pickup.TryClaimDrop(PowerUp, isFromRock: false))
                DropPickup(PowerUp);
            return;
        }
        if (!RollEnemyDrop() || battle.Mode.Drops.Pickups == PickupDrops.None)
            return;
        int type = GameRandom.Range(0, 100) < OrdinaryPowerUpChance ? PowerUp : SuperMode;
        if (!Pickup.TryClaimDrop(type, isFromRock: true))
            return;
        DropPickup(type);
        if (type == PowerUp && IsPowerUpForced)
            battle.ExpertItems.ShowIcon(Transform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    /// <summary>Draws what an enemy would drop at this moment, and returns whether that is anything.</summary>
    bool RollEnemyDrop()
    {
        int drop = TheShip.Controller is { } ship
            ? Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level)
            : Nothing;
        if (IsPowerUpForced)
            drop = PowerUp;
        EnemyDrops.DiscardShipByWave(ref drop);
        bool isUnwantedShip = Pickup.IsNormalShip(drop) && Battle is { Mode.Drops.Ships: false };
        return drop != Nothing && !isUnwantedShip;
    }

    public void DropPickup(int type) => Pools.Spawn<Pickup>("Bonus", Transform.Position).SetType(type);

    public void PlayExplosion()
    {
        const float MinSoundInterval = 0.02f;
        if (IsCreature)
        {
            Explosions.Play("ExplosionSpecial", Transform.Position);
            AchievementManager.EnemiesDestroyed++;
        }
        else
        {
            BattleEffects.Spawn("ExStone", Transform.Position);
        }
        SoundManager.Instance.PlayEffect(
            IsCreature ? Sounds.EnemyDeath : Sounds.RockExplosion,
            1,
            MinSoundInterval,
            side: SoundManager.GetSide(Transform.Position)
        );
    }

    void TryDropQuestItem()
    {
        if (
            ProtectedData.Get(SaveKeys.CampaignLevel) < FirstLevelWithQuestItems
            || !DropCounters.CanDropQuestItems
            || CurrentBattle.Level == 0
        )
            return;
        if (GameRandom.Range(0f, 100f) < QuestDropChance)
            Pools.Spawn("BonusQuest", Transform.Position);
    }

    void TryDropEvolveStone(BattleManager battle)
    {
        if (battle.Stones.State != StoneDropState.Due || GameRandom.Range(0, 100) >= EvolveStoneChance)
            return;
        if (battle.Stones.PickDueStone() is { } kind)
            Pools.Spawn<EvolveStoneDrop>("BonusEvolve", Transform.Position).Show(kind);
    }

    void TryDropDrone(BattleManager battle)
    {
        if (!EnemyDrops.CanDropDrone() || GameRandom.Range(0, RocksPerDrone) != 0)
            return;
        int drone = DropCounters.PickDrone();
        if (!DronePickup.CanDrop(drone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", Transform.Position).SetDrone(drone);
        DropCounters.OnDroneDropped(battle);
    }
}
