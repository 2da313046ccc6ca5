using System.Collections;

namespace Vantorix.Game;

// The parts of an enemy's life that only concern bosses.
public partial class Enemy
{
    public SpriteRenderer? hpBoss;
    public Transform? hpTransform;
    public bool isMaxHPInitted;

    /// <summary>Whether this is one of two bosses that share a fight's health.</summary>
    public bool isQuesselTwinBoss;

    void WakeBoss()
    {
        mMGBaseModule = Get<MGBaseModule>();
        mMGBossController = Get<MGBossController>();
        hpTransform ??= hpBoss?.Transform;
        if (BossWorld && mMGBossController == null && GAMESTATE.bossWorld is { } world)
        {
            health = world.currHp;
            maxHp = world.startHp;
        }
    }

    bool DropsByTime => mMGBossController != null || mMGBaseModule == null;

    /// <summary>
    /// Starts a boss's health checks and drops. Returns false for the boss of a world fight, which is not in the list
    /// of live enemies and has no timers.
    /// </summary>
    bool EnableBoss()
    {
        StartRoutine(CheckUpdateHP());
        if (DropsByTime)
            InvokeRepeating(
                nameof(CheckDropBonusForBoss),
                Rng.Range(5, 10),
                BossWorld ? Rng.Range(5, 8) : Rng.Range(10, 15)
            );
        return !BossWorld;
    }

    /// <summary>Keeps a boss's health valid, and its health bar up to date.</summary>
    IEnumerator CheckUpdateHP()
    {
        bool isReported = false;
        while (true)
        {
            if (hp < 0)
                health = 0;
            else if (hp > maxHp && isMaxHPInitted && !isReported)
            {
                isReported = true;
                Log.Warning(
                    $"{Name} of {Transform.Root.GameObject.Name} has {hp} health, which is more than its maximum of {maxHp}."
                );
            }
            if (hpTransform.IsAlive() && maxHp > 0)
                hpTransform.LocalScale = new Vector2(hp / maxHp, 1);
            yield return null;
        }
    }

    void StartBoss()
    {
        if (BossWorld && mMGBossController != null && GAMESTATE.bossWorld is { } world)
            mMGBossController.SetHP_BossWorld(world.currHp, world.startHp);
        if (GameContext.Instance.isTutorial)
            StartTutorialBoss();
        if (!isBoss)
            return;
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnBossMeet, false, this);
        GiveSquadHelp();
    }

    /// <summary>Gives the help that some pilot squads provide when a boss appears.</summary>
    internal void GiveSquadHelp()
    {
        int ship = TheShip.Index;
        bool canDropPickups = Battle is { bossRush: false };
        switch ((PilotSquad)(UIGameplay.instance?.pilotSquadActive ?? 0))
        {
            case PilotSquad.Magic:
                TheShip.Player?.ActivateSafeZone(10);
                break;
            case PilotSquad.Power when ship <= ShipIndex.Ship9 && canDropPickups && !ItemManager.IsPVPRandomShip():
                int number = Math.Min(ship + 2, 10);
                if (OwnsShip(number))
                    Drop(number - 1);
                break;
            case PilotSquad.Beard
                when canDropPickups
                    && ItemManager.countAvailableMini > 0
                    && Battle is { isPvP: false, survival: false }:
                foreach (float x in new[] { -2f, 2f })
                    Pools
                        .Spawn<BonusMiniController>("BonusMini", new Vector2(x, 8))
                        .SetType(Rng.Range(0, ItemManager.countAvailableMini));
                break;
        }
    }

    static bool OwnsShip(int number) => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(number)) != 0;

    void StartBossRoutines()
    {
        StartShieldCycle();
        if (!BossWorld && !isMaxHPInitted)
        {
            maxHp = hp;
            isMaxHPInitted = true;
        }
        if (mMGBossController != null)
        {
            StartRoutine(WaitSpawnMiniBossIrvath());
        }
        else
        {
            randomMini = Rng.Range(1, maxRandomMiniByBoss);
            StartRoutine(AllowMiniShipByBoss());
        }
    }

    /// <summary>Health that a match has added since the enemy was spawned.</summary>
    float pvpHealth;

    /// <summary>Adds health in a match: the stronger the player, the tougher the enemies.</summary>
    void AddPvpHealth()
    {
        if (Battle is not { pvpTeam: false } battle || !(battle.multiPlayer || battle.fourPvP))
            return;
        float gain = MathF.Ceiling(hp * RoomManager.impactHPOnWinPercentage / 100);
        if (mMGBossController != null)
        {
            mMGBossController.hp += gain;
            mMGBossController.DistributeHealth(true);
        }
        else if (mMGBaseModule == null)
        {
            AddHealth(gain, DamageType._NONE);
            pvpHealth = gain;
            maxHp += gain;
        }
    }
}
