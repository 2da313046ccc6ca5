/*
 * Spawns pickups that have conditions and chances of their own. DropExtras goes through them in
 * turn for one enemy, and the TryDrop methods it calls decide for themselves whether anything
 * appears. Bosses have a separate path to drones: DropDueDrone, paced by IsDroneDropDue, and the
 * loop in RepeatBossDroneDrops both go through TryDropBossDrone. Limits that span several enemies
 * are kept outside the enemy: the stone state and the drone pause on the battle, kill numbers in
 * DropCounters, and stones already taken from bosses in the save data.
 */
using System.Collections;

namespace Vantorix.Game;

// Drops outside the drop rules: quest items, coins, stones, drones and gold.
public partial class Enemy
{
    /// <summary>
    /// The level is appended to this prefix. With another prefix, the saved marks would no longer
    /// be found.
    /// </summary>
    const string BossStoneKey = "DropStoneBoss";

    /// <summary>
    /// RewardBossKill checks this before it calls TryGrantCrystal, so false also prevents the
    /// grant, not just the pickup.
    /// </summary>
    public bool CanDropCrystal = true;

    /// <summary>Chance in percent that an ordinary enemy drops a quest item.</summary>
    public float QuestDropChance;

    /// <summary>Chance in percent that a boss drops a quest item.</summary>
    public float BossQuestDropChance;

    /// <summary>Maximum number of seconds before a boss drops the next drone.</summary>
    public float MaxBossDroneDelay;

    /// <summary>Whether the next hit of a boss may drop a drone.</summary>
    public bool IsDroneDropDue;

    Transform SpawnPickup(string pickup) => Pools.Spawn(pickup, Transform.Position, Transform.Rotation).Transform;

    void DropGold(int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("BonusGold", Transform.Position);
    }

    void DropExtras()
    {
        if (Battle is not { } battle)
            return;
        if (battle.ShouldAdjustDifficulty() && DropCounters.WaveKillCount == DropCounters.BonusKillNumber)
        {
            // A kill count above 0 cannot match this any more, so the bonus comes once until a new
            // number is set.
            DropCounters.BonusKillNumber = 0;
            DropPickup(GameRandom.Range(0, 100) < 50 ? SuperMode : PowerUp);
            // Makes a later DropPickup() return at once, so that the ordinary rules add nothing to
            // this bonus.
            HasDropped = true;
        }
        TryDropQuestItem();
        TryDropEventCoin();
        if (battle.Mode.IsDailyChallenge)
        {
            // DropDailyChallengeReward clears this flag, so later enemies skip the reward until it
            // is set again.
            if (CurrentChallenge.CanDropReward)
                DropDailyChallengeReward();
            if (HasExtraChallengeGold)
                DropExtraChallengeGold();
        }
        else
        {
            TryDropEvolveStone();
        }
        if (IsPrizeCarrier)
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
        // Without a battle none of these patterns match, and hasQuests alone decides.
        bool isModeWithoutQuests =
            Battle
            is { Mode.IsSurvival: true }
                or { Mode.IsTwoPlayerMatch: true }
                or { Mode.IsWorldBoss: true }
                or { Mode.IsFourPlayerMatch: true }
                or { Mode.IsHellMode: true };
        if (!hasQuests || isModeWithoutQuests)
            return;
        if (!IsBossOrPart)
        {
            if (GameRandom.Range(0f, 100f) < QuestDropChance)
                SpawnPickup("BonusQuest");
            return;
        }
        if (GameRandom.Range(0f, 101f) > BossQuestDropChance)
            return;
        SpawnPickup("BonusQuest");
        // Sometimes, a boss drops a second one.
        if (GameRandom.Range(0, 101) <= 4)
            SpawnPickup("BonusQuest");
    }

    public void TryDropEventCoin()
    {
        // The roll is a whole number from 0 to 99, so 0 to 3 succeed: 4 in 100.
        if (Battle is { Mode.IsEvent: true } && GameRandom.Range(0, 100) <= 3)
            SpawnPickup("BonusEvent");
    }

    /// <summary>May drop an evolve stone, if the battle allows one and none has dropped yet.</summary>
    public void TryDropEvolveStone()
    {
        if (Battle is not { StoneDropState: BattleManager.StoneDrop.Due } battle)
            return;
        int chance = battle.Mode.IsHellMode ? 30 : 15;
        // The bonus is a share of the chance, cut to a whole number. With a chance of 15, a bonus
        // of 10 adds 1.5, cut to 1, so rolls from 0 to 15 succeed.
        int pilotBonus = (int)(PilotBonus(PilotSkill.StoneDrop) * chance * 0.01f);
        if (GameRandom.Range(0, 100) >= chance + pilotBonus)
            return;
        battle.DroppedStoneKind = StoneStock.DrawForBattle(TheShip.Index);
        if (battle.RollDailyStoneLimit(battle.DroppedStoneKind))
            SpawnPickup("BonusEvolve").GameObject.GetOrAdd<EvolveStoneDrop>().DropOrGrantStone(isDropByBoss: false);
        // Set even if the daily limit refused the stone, so one successful roll ends the attempts
        // until the state is Due again.
        battle.StoneDropState = BattleManager.StoneDrop.Dropped;
    }

    /// <summary>Whether a campaign boss still has the stone that it drops on its first defeat.</summary>
    internal static bool HasBossStone(int level) => SaveData.GetInt(BossStoneKey + level) == 0;

    public void TryDropBossStone()
    {
        int level = CurrentBattle.Level;
        if (Battle is not { Mode.IsCampaign: true } || level == 0)
            return;
        int reachedLevel = ProtectedData.Get(SaveKeys.CampaignLevel);
        if (reachedLevel <= 1 || !HasBossStone(level))
            return;
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<EvolveStoneDrop>().DropOrGrantStone(isDropByBoss: true);
        // Makes HasBossStone false for this level, so that defeating the same boss again drops no
        // further stone.
        SaveData.SetInt(BossStoneKey + level, 1);
    }

    public void TryDropDrone()
    {
        if (Battle is not { } battle || !CanDropDrone(battle) || (IsBossOrPart && !battle.Mode.IsHellMode))
            return;
        float chance = battle.Mode.IsHellMode ? 5 : 2;
        // The pilot bonus raises the chance by a share of itself: 2 with a bonus of 50 becomes 3
        // percent.
        if (GameRandom.Range(0f, 100f) < chance + chance * PilotBonus(PilotSkill.DroneDrop) * 0.01f)
            DropDrone(battle, 0.5f);
    }

    /// <summary>
    /// The count must be above 0 also because DropDrone draws an index below it.
    /// </summary>
    static bool CanDropDrone(BattleManager battle) =>
        !battle.Mode.IsSurvival
        && !battle.Mode.IsBossRush
        && !CurrentMission.IsForDrone
        && DropCounters.DroppableDroneCount > 0
        && !(battle.Mode.IsCampaign && CurrentBattle.Level == 0)
        && !battle.HasDroneJustDropped;

    void DropDrone(BattleManager battle, float offsetY)
    {
        int drone = GameRandom.Range(0, DropCounters.DroppableDroneCount);
        // A drone that may not drop is not replaced by another draw, and the pause below does not
        // begin.
        if (!DronePickup.CanDrop(drone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", Transform.Position + new Vector2(0, offsetY)).SetDrone(drone);
        // Blocks CanDropDrone for all enemies of this battle, not only for this one.
        battle.HasDroneJustDropped = true;
        battle.AllowNextDroneLater();
    }

    /// <summary>Only bosses that consist of a single part drop drones.</summary>
    public void TryDropBossDrone()
    {
        if (IsBossOrPart && BossPart == null && Battle is { Mode.IsUniverseX: false } battle && CanDropDrone(battle))
            DropDrone(battle, 0);
    }

    void DropDueDrone()
    {
        if (!IsDroneDropDue || !GameObject.IsActive)
            return;
        // Cleared before the attempt, so the next delay starts whether or not a drone appears.
        IsDroneDropDue = false;
        TryDropBossDrone();
        StartRoutine(AllowDroneDropLater(GameRandom.Range(1, MaxBossDroneDelay)));
    }

    public IEnumerator AllowDroneDropLater(float delay)
    {
        yield return Wait.Seconds(delay);
        IsDroneDropDue = true;
    }

    public IEnumerator RepeatBossDroneDrops()
    {
        // The loop has no end of its own. It ignores IsDroneDropDue, but TryDropBossDrone checks
        // the battle's limits anew in each round.
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(1, MaxBossDroneDelay));
            TryDropBossDrone();
        }
    }

    public void DropPrize()
    {
        Explosions.Play("ExplosionSpecial", Transform.Position);
        Pools.Spawn("BonusLucky", Transform.Position + new Vector2(0, 0.5f));
    }
}
