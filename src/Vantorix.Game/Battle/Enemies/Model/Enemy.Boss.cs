using System.Collections;

namespace Vantorix.Game;

// The parts of an enemy's life that only concern bosses.
public partial class Enemy
{
    /// <summary>Whether <see cref="MaxHealth"/> is final, so that the health must not exceed it.</summary>
    public bool IsMaxHealthSet;

    /// <summary>Health that a match has added since the enemy was spawned.</summary>
    float addedMatchHealth;

    void WakeBoss()
    {
        BossPart = Get<BossPart>();
        BossController = Get<BossController>();
    }

    /// <summary>Whether pickups drop from it while it lives. Of a boss in parts, only the head drops them.</summary>
    bool HasTimedDrops => BossController != null || BossPart == null;

    /// <summary>Starts a boss's health checks and drops.</summary>
    void EnableBoss()
    {
        StartRoutine(WatchBossHealth());
        if (!HasTimedDrops)
            return;
        int firstDelay = GameRandom.Range(5, 10);
        int interval = GameRandom.Range(10, 15);
        CallRepeatedly(nameof(TryDropBossPickup), firstDelay, interval);
    }

    /// <summary>Keeps a boss's health from falling below 0, and reports once if it exceeds its maximum.</summary>
    IEnumerator WatchBossHealth()
    {
        bool isReported = false;
        while (true)
        {
            if (Health < 0)
            {
                TrackedHealth = 0;
            }
            else if (Health > MaxHealth && IsMaxHealthSet && !isReported)
            {
                isReported = true;
                string boss = Transform.Root.GameObject.Name;
                Log.Warning($"{Name} of {boss} has {Health} health, which is more than its maximum of {MaxHealth}.");
            }
            yield return null;
        }
    }

    void StartBoss()
    {
        if (GameContext.Instance.IsTutorial)
            StartTutorialBoss();
        if (!IsBoss)
            return;
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnBossMeet, enemy: this);
        GiveSquadHelp();
    }

    /// <summary>Gives the help that some pilot squads provide when a boss appears.</summary>
    internal void GiveSquadHelp()
    {
        bool canDropPickups = Battle is { Mode.IsBossRush: false };
        switch ((PilotSquad)(BattleScreen.Instance?.ActivePilotSquad ?? 0))
        {
            case PilotSquad.Magic:
                TheShip.Player?.SafeZone.Activate(10);
                break;
            case PilotSquad.Power when canDropPickups:
                DropNextShip();
                break;
            case PilotSquad.Beard when canDropPickups:
                DropTwoDrones();
                break;
        }
    }

    /// <summary>Drops the ship that follows the current one, if the player owns it.</summary>
    void DropNextShip()
    {
        int currentShip = TheShip.Index;
        if (currentShip > ShipIndex.Ship9 || MatchRecords.IsRandomShipMatch())
            return;
        // Ships are numbered from 1, but the index counts from 0.
        int nextShipNumber = currentShip + 2;
        if (OwnsShip(nextShipNumber))
            DropPickup(Pickup.TypeOfShip(nextShipNumber));
    }

    static bool OwnsShip(int number) => ProtectedData.Get(ShipUpgradeCard.OwnedKey(number)) != 0;

    /// <summary>Drops two random drones, one on each side of the field.</summary>
    static void DropTwoDrones()
    {
        if (DropCounters.DroppableDroneCount == 0 || Battle is not { Mode.IsMatch: false, Mode.IsSurvival: false })
            return;
        foreach (float x in new[] { -2f, 2f })
        {
            Pools
                .Spawn<DronePickup>("BonusMini", new Vector2(x, 8))
                .SetDrone(GameRandom.Range(0, DropCounters.DroppableDroneCount));
        }
    }

    void StartBossRoutines()
    {
        StartShieldCycle();
        if (!IsMaxHealthSet)
        {
            MaxHealth = Health;
            IsMaxHealthSet = true;
        }
        if (BossController != null)
            StartRoutine(RepeatBossDroneDrops());
        else
            StartRoutine(AllowDroneDropLater(GameRandom.Range(1, MaxBossDroneDelay)));
    }

    /// <summary>Adds health in a match: the stronger the player, the tougher the enemies.</summary>
    void AddMatchHealth()
    {
        bool isMatch = Battle is { Mode.IsTwoPlayerMatch: true } or { Mode.IsFourPlayerMatch: true };
        if (!isMatch || Battle is { Mode.IsTeam: true })
            return;
        float gain = MathF.Ceiling(Health * MatchDifficulty.EnemyHealthBonusPercent / 100);
        if (BossController != null)
        {
            BossController.Health += gain;
            BossController.DistributeHealth();
        }
        else if (BossPart == null)
        {
            ChangeHealth(gain, DamageType.None);
            addedMatchHealth = gain;
            MaxHealth += gain;
        }
    }
}
