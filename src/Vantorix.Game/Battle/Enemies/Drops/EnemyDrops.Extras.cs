namespace Vantorix.Game;

// What drops besides ordinary pickups: paid boosters, quest items, coins, stones, drones and gold.
public sealed partial class EnemyDrops
{
    /// <summary>Chance in percent that an ordinary enemy drops a quest item.</summary>
    public float QuestDropChance;

    /// <summary>Chance in percent that a boss drops a quest item.</summary>
    public float BossQuestDropChance;

    /// <summary>Sets the chances of quest items, which a talent of the player raises.</summary>
    internal void SetQuestChances()
    {
        float talentPercent = Talent.Of(TalentId.QuestItem).Bonus;
        int eventFactor = StoneStock.IsMiniEventRunning(MiniEvent.DroneForce) ? 2 : 1;
        QuestDropChance = (2 * talentPercent / 100 + 2) * eventFactor;
        BossQuestDropChance = 50 * talentPercent / 100 + 50;
    }

    internal GameObject Spawn(string pickup) => Pools.Spawn(pickup, enemy.Transform.Position, enemy.Transform.Rotation);

    internal EvolveStoneDrop SpawnStone() => Spawn("BonusEvolve").GetOrAdd<EvolveStoneDrop>();

    internal void DropGold(int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("BonusGold", enemy.Transform.Position);
    }

    internal void DropExtras()
    {
        if (Battle is not { } battle)
            return;
        if (LosingStreakHelp.IsLevelCounted && DropCounters.WaveKillCount == DropCounters.BonusKillNumber)
        {
            DropCounters.BonusKillNumber = 0;
            Drop(GameRandom.Range(0, 100) < 50 ? Pickup.SuperMode : Pickup.PowerUp);
            HasDropped = true;
        }
        TryDropQuestItem();
        battle.Mode.DropExtras(enemy);
        TryDropEvolveStone();
        if (enemy.IsPrizeCarrier)
            DropPrize();
        else
            TryDropDrone();
    }

    public void TryDropQuestItem()
    {
        bool hasQuests =
            ProtectedData.Get(SaveKeys.CampaignLevel) is >= 11 and <= 199
            && DropCounters.CanDropQuestItems
            && CurrentBattle.Level != 0;
        if (!hasQuests)
            return;
        if (!enemy.IsBossOrPart)
        {
            if (GameRandom.Range(0f, 100f) < QuestDropChance)
                Spawn("BonusQuest");
            return;
        }
        if (GameRandom.Range(0f, 101f) > BossQuestDropChance)
            return;
        Spawn("BonusQuest");
        // Sometimes, a boss drops a second one.
        if (GameRandom.Range(0, 101) <= 4)
            Spawn("BonusQuest");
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
        Rules.DronePercent > 0 && DropCounters.DroppableDroneCount > 0 && !DropCounters.HasDroneJustDropped;

    internal void DropDrone(BattleManager battle, float offsetY)
    {
        int drone = DropCounters.PickDrone();
        if (!DronePickup.CanDrop(drone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", enemy.Transform.Position + new Vector2(0, offsetY)).SetDrone(drone);
        DropCounters.OnDroneDropped(battle);
    }

    public void DropPrize()
    {
        Explosions.Play("ExplosionSpecial", enemy.Transform.Position);
        Pools.Spawn("BonusLucky", enemy.Transform.Position + new Vector2(0, 0.5f));
    }

    /// <summary>
    /// Drops a booster that the player has paid for, or uses it up without a drop in modes that have none. Returns true
    /// if the enemy must not drop anything else.
    /// </summary>
    internal bool DropPaidBooster()
    {
        // A boss's helpers die when the scene ends. By then, the player may have chosen boosters for the next battle.
        if (Battle is not { Outcome: BattleOutcome.None })
            return true;
        // Parts of a boss drop nothing. The booster waits for the boss itself.
        if (enemy.IsBossOrPart && !enemy.IsBoss)
            return false;
        // The player has shot this enemy for the power-up that it carries, so the booster must not replace that.
        if (enemy.CanDropPickup && HasPowerUp)
            return false;
        if (ActiveBoosters.IsPowerBoosterDue)
        {
            ActiveBoosters.HasPowerBooster = false;
            if (Rules.PaidPowerUps)
            {
                Drop(Pickup.PowerUp);
                AchievementManager.BoostersUsed++;
                AchievementManager.Save();
            }
            return true;
        }
        if (ActiveBoosters.HasSuperBooster)
        {
            ActiveBoosters.HasSuperBooster = false;
            if (Rules.PaidSuperPowerUps)
            {
                Drop(Pickup.SuperMode);
                AchievementManager.BoostersUsed++;
            }
            return true;
        }
        return false;
    }
}
