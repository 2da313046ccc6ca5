using System.Collections;

namespace Vantorix.Game;

// The parts of an enemy's life that only concern bosses.
public partial class Enemy
{
    public SpriteRenderer? BossHpBar;
    public Transform? BossHpBarFill;
    public bool IsMaxHpSet;

    /// <summary>Whether this is one of two bosses that share a fight's health.</summary>
    public bool IsTwinBoss;

    /// <summary>Health that a match has added since the enemy was spawned.</summary>
    float addedPvpHp;

    void WakeBoss()
    {
        BossPart = Get<BossPart>();
        BossController = Get<BossController>();
        BossHpBarFill ??= BossHpBar?.Transform;
        if (IsWorldBoss && BossController == null && GameState.WorldBoss is { } world)
        {
            ProtectedHp = world.CurrentHp;
            MaxHp = world.StartHp;
        }
    }

    /// <summary>Whether pickups drop from it while it lives. Of a boss in parts, only the head drops them.</summary>
    bool HasTimedDrops => BossController != null || BossPart == null;

    /// <summary>Starts a boss's health checks and drops.</summary>
    void EnableBoss()
    {
        StartRoutine(WatchBossHp());
        if (!HasTimedDrops)
            return;
        int firstDelay = GameRandom.Range(5, 10);
        int interval = IsWorldBoss ? GameRandom.Range(5, 8) : GameRandom.Range(10, 15);
        CallRepeatedly(nameof(TryDropBossPickup), firstDelay, interval);
    }

    /// <summary>Keeps a boss's health valid, and its health bar up to date.</summary>
    IEnumerator WatchBossHp()
    {
        bool isReported = false;
        while (true)
        {
            if (Hp < 0)
                ProtectedHp = 0;
            else if (Hp > MaxHp && IsMaxHpSet && !isReported)
            {
                isReported = true;
                Log.Warning(
                    $"{Name} of {Transform.Root.GameObject.Name} has {Hp} health, which is more than its maximum of {MaxHp}."
                );
            }
            if (BossHpBarFill.IsAlive() && MaxHp > 0)
                BossHpBarFill.LocalScale = new Vector2(Hp / MaxHp, 1);
            yield return null;
        }
    }

    void StartBoss()
    {
        if (IsWorldBoss && BossController != null && GameState.WorldBoss is { } world)
            BossController.SetWorldBossHealth(world.CurrentHp, world.StartHp);
        if (GameContext.Instance.IsTutorial)
            StartTutorialBoss();
        if (!IsBoss)
            return;
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnBossMeet, false, this);
        GiveSquadHelp();
    }

    /// <summary>Gives the help that some pilot squads provide when a boss appears.</summary>
    internal void GiveSquadHelp()
    {
        bool canDropPickups = Battle is { IsBossRush: false };
        switch ((PilotSquad)(BattleScreen.Instance?.ActivePilotSquad ?? 0))
        {
            case PilotSquad.Magic:
                TheShip.Player?.ActivateSafeZone(10);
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

    static void DropTwoDrones()
    {
        if (GameSession.DroppableDroneCount == 0 || Battle is not { IsPvP: false, IsSurvival: false })
            return;
        foreach (float x in new[] { -2f, 2f })
        {
            Pools
                .Spawn<DronePickup>("BonusMini", new Vector2(x, 8))
                .SetDrone(GameRandom.Range(0, GameSession.DroppableDroneCount));
        }
    }

    void StartBossRoutines()
    {
        StartShieldCycle();
        if (!IsWorldBoss && !IsMaxHpSet)
        {
            MaxHp = Hp;
            IsMaxHpSet = true;
        }
        if (BossController != null)
            StartRoutine(RepeatBossDroneDrops());
        else
            StartRoutine(AllowDroneDropLater(GameRandom.Range(1, MaxBossDroneDelay)));
    }

    /// <summary>Adds health in a match: the stronger the player, the tougher the enemies.</summary>
    void AddPvpHp()
    {
        bool isMatch = Battle is { IsTwoPlayerMatch: true } or { IsFourPlayerMatch: true };
        if (!isMatch || Battle is { IsTeamMatch: true })
            return;
        float gain = MathF.Ceiling(Hp * MatchDifficulty.EnemyHealthBonusPercent / 100);
        if (BossController != null)
        {
            BossController.Hp += gain;
            BossController.DistributeHealth(true);
        }
        else if (BossPart == null)
        {
            ChangeHp(gain, DamageType.None);
            addedPvpHp = gain;
            MaxHp += gain;
        }
    }
}
