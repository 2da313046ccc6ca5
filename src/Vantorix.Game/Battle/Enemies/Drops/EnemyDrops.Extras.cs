namespace Vantorix.Game;

// What drops besides the ordinary pickups: paid boosters, quest items, evolve stones, drones, prizes and gold.
public sealed partial class EnemyDrops
{
    internal const string QuestItemTemplate = "QuestItemDrop";
    internal const string EvolveStoneTemplate = "EvolveStoneDrop";
    internal const string DroneTemplate = "DronePickup";
    internal const string GoldTemplate = "GoldDrop";
    const string PrizeTemplate = "LuckyPrizeDrop";

    /// <summary>Chance in percent that an ordinary enemy drops a quest item.</summary>
    public float QuestDropChance;

    /// <summary>Chance in percent that a boss drops a quest item.</summary>
    public float BossQuestDropChance;

    /// <summary>Sets the chances of quest items, which a talent of the player raises.</summary>
    internal void SetQuestChances()
    {
        float talentPercent = Talent.Of(TalentId.QuestItem).Bonus;
        int eventFactor = MiniEvents.IsRunning(MiniEvent.Drones) ? 2 : 1;
        QuestDropChance = (2 * talentPercent / 100 + 2) * eventFactor;
        BossQuestDropChance = 50 * talentPercent / 100 + 50;
    }

    internal GameObject Spawn(string pickup) => Pools.Spawn(pickup, enemy.Transform.Position, enemy.Transform.Rotation);

    internal EvolveStoneDrop SpawnStone() => Spawn(EvolveStoneTemplate).GetOrAdd<EvolveStoneDrop>();

    internal void DropGold(int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn(GoldTemplate, enemy.Transform.Position);
    }

    /// <summary>Drops everything that a killed enemy leaves behind besides its pickup.</summary>
    internal void DropExtras()
    {
        if (Battle is not { } battle)
            return;
        DropLosingStreakHelp();
        TryDropQuestItem();
        battle.Mode.DropExtras(enemy);
        TryDropEvolveStone();
        if (enemy.IsPrizeCarrier)
            DropPrize();
        else
            TryDropDrone();
    }

    /// <summary>
    /// Drops power if <see cref="LosingStreakHelp"/> has chosen this kill. The enemy then drops no other pickup.
    /// </summary>
    void DropLosingStreakHelp()
    {
        if (!LosingStreakHelp.IsLevelCounted || BattleDrops.WaveKillCount != BattleDrops.BonusKillNumber)
            return;
        BattleDrops.BonusKillNumber = 0;
        Drop(GameRandom.Range(0, 100) < 50 ? Pickup.SuperMode : Pickup.PowerUp);
        HasDropped = true;
    }

    public void TryDropQuestItem()
    {
        bool hasQuests =
            ProtectedData.Get(SaveKeys.CampaignLevel) is >= 11 and <= 199
            && BattleDrops.CanDropQuestItems
            && CurrentBattle.Level != 0;
        if (!hasQuests)
            return;
        if (enemy.IsBossOrPart)
            TryDropBossQuestItems();
        else if (GameRandom.Range(0f, 100f) < QuestDropChance)
            Spawn(QuestItemTemplate);
    }

    /// <summary>A boss that drops a quest item sometimes drops a second one.</summary>
    void TryDropBossQuestItems()
    {
        const int SecondItemChance = 5;
        if (GameRandom.Range(0f, 101f) > BossQuestDropChance)
            return;
        Spawn(QuestItemTemplate);
        if (GameRandom.Range(0, 101) < SecondItemChance)
            Spawn(QuestItemTemplate);
    }

    /// <summary>May drop an evolve stone, if the battle allows one and none has dropped yet.</summary>
    public void TryDropEvolveStone()
    {
        if (Battle is not { Stones.State: StoneDropState.Due } battle)
            return;
        int chance = Rules.StonePercent;
        int pilotBonus = (int)(PilotManager.GetBonus(PilotSkill.StoneDrop) * chance * 0.01f);
        if (GameRandom.Range(0, 100) >= chance + pilotBonus)
            return;
        if (battle.Stones.PickDueStone() is { } kind)
            SpawnStone().Show(kind);
    }

    public void TryDropDrone()
    {
        float chance = enemy.IsBossOrPart ? Rules.BossDronePercent : Rules.DronePercent;
        if (chance == 0 || Battle is not { } battle || !CanDropDrone())
            return;
        if (GameRandom.Range(0f, 100f) < chance + chance * PilotManager.GetBonus(PilotSkill.DroneDrop) * 0.01f)
            DropDrone(battle, 0.5f);
    }

    internal static bool CanDropDrone() =>
        Rules.DronePercent > 0 && BattleDrops.DroppableDroneCount > 0 && !BattleDrops.HasDroneJustDropped;

    internal void DropDrone(BattleManager battle, float offsetY)
    {
        int drone = BattleDrops.PickDrone();
        if (!DronePickup.CanDrop(drone))
            return;
        Pools.Spawn<DronePickup>(DroneTemplate, enemy.Transform.Position + new Vector2(0, offsetY)).SetDrone(drone);
        BattleDrops.OnDroneDropped(battle);
    }

    public void DropPrize()
    {
        Explosions.Play("OrangeBurst", enemy.Transform.Position);
        Pools.Spawn(PrizeTemplate, enemy.Transform.Position + new Vector2(0, 0.5f));
    }

    /// <summary>
    /// Whether the enemy can drop a booster. Parts of a boss leave it to the boss itself. An enemy that carries a
    /// power-up drops this instead, because the player has shot it for that.
    /// </summary>
    bool CanDropBooster => (!enemy.IsBossOrPart || enemy.IsBoss) && !(enemy.CanDropPickup && HasPowerUp);

    /// <summary>
    /// Uses up a booster that the player has paid for, and drops it. In modes without such drops, the booster is lost.
    /// Returns false if the player has none.
    /// </summary>
    bool TryUseBooster()
    {
        if (ActiveBoosters.IsPowerBoosterDue)
        {
            ActiveBoosters.HasPowerBooster = false;
            if (Rules.DropsPaidPowerUps)
            {
                Drop(Pickup.PowerUp);
                AchievementManager.BoostersUsed++;
                AchievementManager.Save();
            }
            return true;
        }
        if (!ActiveBoosters.HasSuperBooster)
            return false;
        ActiveBoosters.HasSuperBooster = false;
        if (Rules.DropsPaidSuperPowerUps)
        {
            Drop(Pickup.SuperMode);
            AchievementManager.BoostersUsed++;
        }
        return true;
    }
}
