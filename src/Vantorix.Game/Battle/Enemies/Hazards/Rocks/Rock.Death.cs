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
    /// Whether the expert item Scavenger makes the rock drop a power-up. Only a power-up that has just dropped
    /// elsewhere can prevent that.
    /// </summary>
    public bool IsScavengerDrop;

    /// <summary>Chance in percent that the rock drops a quest item.</summary>
    public float QuestDropChance;

    /// <summary>Effect that marks a rock with a power-up inside.</summary>
    public GameObject? PowerUpEffect;

    /// <summary>Whether the rock visibly contains a power-up, and always drops it.</summary>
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
        if (Battle is { Mode.DropRules.DropsFromKills: true } battle)
            GrantRewards(battle);
        PlayExplosion();
        int coins = IsCreature ? GameRandom.Range(1, 5) : 0;
        for (int i = 0; i < coins; i++)
            Pools.Spawn(EnemyDrops.GoldTemplate, Transform.Position);
        Despawn();
    }

    void GrantRewards(BattleManager battle)
    {
        BattleScreen.Instance?.GoldenForm.FillGauge(GoldenShipPoints);
        battle.Mode.DropExtras(this);
        TryDropQuestItem();
        TryDropEvolveStone(battle);
        TryDropDrone(battle);
        BattleScreen.Instance?.Score?.AddPoints(ScoreForKill);
        DropPowerUp(battle);
    }

    /// <summary>
    /// Drops the power-up inside the rock. A rock without one drops a booster that the player has paid for, or else
    /// perhaps a random power-up.
    /// </summary>
    void DropPowerUp(BattleManager battle)
    {
        DropRules rules = battle.Mode.DropRules;
        if (hasPowerUp)
        {
            DropPickup(PowerUp);
        }
        else if (ActiveBoosters.IsPowerBoosterDue)
        {
            if (!rules.DropsPaidPowerUps || TryDropBooster(PowerUp))
                ActiveBoosters.HasPowerBooster = false;
        }
        else if (ActiveBoosters.HasSuperBooster)
        {
            if (!rules.DropsPaidSuperPowerUps || TryDropBooster(SuperMode))
                ActiveBoosters.HasSuperBooster = false;
        }
        else if (ShouldDropPickup)
        {
            DropRandomPowerUp(battle);
        }
    }

    /// <summary>
    /// Drops a booster. Returns false if a similar pickup has just dropped. The booster then waits for the next rock.
    /// </summary>
    bool TryDropBooster(int type)
    {
        if (!Pickup.TryClaimDrop(type, isFromRock: true))
            return false;
        DropPickup(type);
        AchievementManager.BoostersUsed++;
        return true;
    }

    void DropRandomPowerUp(BattleManager battle)
    {
        if (battle.Mode.DropRules.OnlyPowerUpsFromRocks)
        {
            if (Pickup.TryClaimDrop(PowerUp, isFromRock: false))
                DropPickup(PowerUp);
            return;
        }
        if (!WouldEnemyDropPickup() || battle.Mode.DropRules.Pickups == PickupDrops.None)
            return;
        int type = GameRandom.Range(0, 100) < OrdinaryPowerUpChance ? PowerUp : SuperMode;
        if (!Pickup.TryClaimDrop(type, isFromRock: true))
            return;
        DropPickup(type);
        if (type == PowerUp && IsScavengerDrop)
            battle.ExpertItems.ShowIcon(Transform.Position, ExpertItemId.Scavenger, scale: 0.6f);
    }

    /// <summary>
    /// Draws whether an enemy would drop anything at this moment. If not, the rock drops nothing either. What the enemy
    /// would drop does not matter, because rocks only drop power-ups.
    /// </summary>
    bool WouldEnemyDropPickup()
    {
        int drop = TheShip.Controller is { } ship
            ? Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level)
            : Nothing;
        if (IsScavengerDrop)
            drop = PowerUp;
        EnemyDrops.DiscardShipByWave(ref drop);
        bool isUnwantedShip = Pickup.IsNormalShip(drop) && Battle is { Mode.DropRules.DropsShips: false };
        return drop != Nothing && !isUnwantedShip;
    }

    public void DropPickup(int type) => Pools.Spawn<Pickup>("Pickup", Transform.Position).SetType(type);

    public void PlayExplosion()
    {
        const float MinSoundInterval = 0.02f;
        if (IsCreature)
        {
            Explosions.Play("OrangeBurst", Transform.Position);
            AchievementManager.EnemiesDestroyed++;
        }
        else
        {
            BattleEffects.Spawn("RockExplosion", Transform.Position);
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
            || !BattleDrops.CanDropQuestItems
            || CurrentBattle.Level == 0
        )
            return;
        if (GameRandom.Range(0f, 100f) < QuestDropChance)
            Pools.Spawn(EnemyDrops.QuestItemTemplate, Transform.Position);
    }

    void TryDropEvolveStone(BattleManager battle)
    {
        if (battle.Stones.State != StoneDropState.Due || GameRandom.Range(0, 100) >= EvolveStoneChance)
            return;
        if (battle.Stones.PickDueStone() is { } kind)
            Pools.Spawn<EvolveStoneDrop>(EnemyDrops.EvolveStoneTemplate, Transform.Position).Show(kind);
    }

    void TryDropDrone(BattleManager battle)
    {
        if (!EnemyDrops.CanDropDrone() || GameRandom.Range(0, RocksPerDrone) != 0)
            return;
        int drone = BattleDrops.PickDrone();
        if (!DronePickup.CanDrop(drone))
            return;
        Pools.Spawn<DronePickup>(EnemyDrops.DroneTemplate, Transform.Position).SetDrone(drone);
        BattleDrops.OnDroneDropped(battle);
    }
}
