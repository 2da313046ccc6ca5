namespace Vantorix.Tests;

/// <summary>Checks that each expert item does something in battle that does not happen without it.</summary>
public class ExpertEffectTests
{
    /// <summary>Number of a ship that fires both missiles and a large laser.</summary>
    const int LastShip = 14;

    public static TheoryData<ExpertItemId> Kinds => [.. ItemManager.ReadyExpertItems];

    static readonly Dictionary<ExpertItemId, Func<bool>> EffectChecks = new()
    {
        [ExpertItemId.Amplifier] = static () => IncreasesDamage(DamageType.Projectile),
        [ExpertItemId.Charger] = static () => IncreasesDamage(DamageType.Projectile),
        [ExpertItemId.HeatSeeker] = static () => IncreasesDamage(DamageType.Homing),
        [ExpertItemId.FocusedBeam] = static () => IncreasesDamage(DamageType.Beam),
        [ExpertItemId.DroneRadar] = static () =>
            HappensAtWaveStart(static () => Player.Instance.miniShip.Exists(static drone => drone.Active)),
        [ExpertItemId.SubzeroEmitter] = static () => HappensAtWaveStart(IsThere<MGIceColumn>),
        [ExpertItemId.DeathRay] = static () => HappensAtWaveStart(IsThere<MGLaser>),
        [ExpertItemId.DefenceMatrix] = static () => HappensAtWaveStart(IsThere<MGPointDefence>),
        [ExpertItemId.MissileBarrage] = static () =>
            HappensAtWaveStart(static () =>
                GameObject
                    .FindAll<BulletController>()
                    .Any(static bullet => bullet.oneShotImpactId == "MissileBarrageExplosion")
            ),
        [ExpertItemId.CarrierUplink] = static () => HappensAtWaveStart(IsThere<BonusController>),
        [ExpertItemId.TrapDefender] = static () => HappensSoon(TrapManager.CheckTrapAvoid),
        [ExpertItemId.ShieldBreaker] = static () => HappensSoon(static () => Enemy.TryBreakShield(Target.GameObject)),
        [ExpertItemId.Deflector] = static () =>
            HappensSoon(static () =>
            {
                Player.Instance.ClearInvulStatus();
                Player.Instance.TakeHit(null, 0.1f);
                return Player.Instance.isEvading;
            }),
        [ExpertItemId.CriticalSensor] = static () => HappensSoon(static () => Hit().isRuptured),
        [ExpertItemId.Headhunter] = static () => HappensSoon(static () => Hit().hp <= 0),
        [ExpertItemId.ZorvaneCore] = static () => HappensSoon(static () => Hit().curEmpDur > 0),
        [ExpertItemId.PredatorCore] = static () => HappensSoon(static () => Hit().burnedDuration > 0),
        [ExpertItemId.Scavenger] = static () =>
            HappensSoon(static () =>
            {
                Target.CheckDropBonus();
                return Target.forceDropPower;
            }),
        [ExpertItemId.PowerConverter] = static () =>
        {
            Pools.Spawn<BonusController>("Bonus", new Vector2(3, -6)).SetType(BonusController.TypeOfShip(2));
            return HappensSoon(static () =>
                GameObject
                    .FindAll<BonusController>()
                    .Any(static bonus =>
                        bonus.type == BonusController.BULLET_ITEM_INDEX && bonus.Transform.Position.X == 0
                    )
            );
        },
        [ExpertItemId.PowerSaver] = static () =>
        {
            int power = PlayerController.Instance.levelBull;
            DieAndReturn();
            return PlayerController.Instance.levelBull > power;
        },
        [ExpertItemId.PhoenixRise] = static () =>
        {
            DieAndReturn();
            return PlayerController.Instance.super;
        },
        [ExpertItemId.Chronoshpere] = static () =>
        {
            Player.Instance.ClearInvulStatus();
            Player.Instance.Die(false);
            return Player.Instance.isReleasingChrono;
        },
        [ExpertItemId.Bomberman] = static () => HappensSoon(static () => GameObject.Find("Bomb wave") != null),
        [ExpertItemId.ChampionSquad] = static () =>
            HappensSoon(static () =>
            {
                // Pickups dropped by enemies can start the super mode as well.
                PlayerController.Instance.shootBanned = true;
                foreach (BonusController bonus in GameObject.FindAll<BonusController>().ToArray())
                    Pools.Despawn(bonus.GameObject);
                Player.Instance.ChangePlayer(PlayerController.Instance.typeBull);
                TestShip.Run(2.2f);
                return PlayerController.Instance.super;
            }),
    };

    static Enemy Target
    {
        get
        {
            while (!GameManager.aliveEnemies.Exists(static enemy => enemy.hp > 0))
                TestShip.Run(0.1f);
            return GameManager.aliveEnemies.Find(static enemy => enemy.hp > 0)!;
        }
    }

    static bool IsThere<T>()
        where T : Component => GameObject.FindFirst<T>().IsAlive();

    static bool IncreasesDamage(DamageType kind) => GameManager.ApplyDmgMults(100, kind) > 100.5f;

    static Enemy Hit()
    {
        Enemy target = Target;
        target.maxHp = target.hp = 1000;
        target.AddHealth(-1, DamageType.Projectile);
        return target;
    }

    static bool HappensSoon(Func<bool> happens)
    {
        for (int i = 0; i < 80; i++)
        {
            if (happens())
                return true;
            TestShip.Run(0.1f);
        }
        return false;
    }

    static bool HappensAtWaveStart(Func<bool> happens)
    {
        GameManager.Instance.numWavesNoShip = 9;
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnWaveStart, false, null);
        TestShip.Run(0.1f);
        return happens();
    }

    static void DieAndReturn()
    {
        Player.Instance.canDie = true;
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(3);
        UIGameplay.instance!.ClickReviveFree();
        TestShip.Run(1);
    }

    static bool HasEffect(ExpertItemId kind, bool isCarried, int seed = 0)
    {
        int ship = kind switch
        {
            ExpertItemId.HeatSeeker or ExpertItemId.FocusedBeam => LastShip,
            _ => 1,
        };
        Rng.Seed(seed);
        TestBattle.Begin(
            12,
            before: () =>
            {
                ItemManager.startShip = ship - 1;
                ItemManager.SetMiniShip(1);
                if (isCarried)
                    Inventory.AddItem(
                        new ItemExpert
                        {
                            id = (int)kind,
                            type = 3,
                            shipUsing = ship,
                            slotUsing = 1,
                        },
                        ItemSource.NONE,
                        hack: true
                    );
            }
        );
        UIGameplay.instance!.pilotSquadActive = (int)PilotSquad.Eastern;
        GameManager.Instance.ApplyExpertItems();
        Player.Instance.canDie = kind == ExpertItemId.Chronoshpere;
        TestShip.Run(2);
        return EffectChecks[kind]();
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Each_expert_item_has_an_effect_that_does_not_occur_without_it(ExpertItemId kind)
    {
        Assert.False(HasEffect(kind, isCarried: false));
        // Some items have only one chance in a battle, of at least two in three.
        Assert.Contains(Enumerable.Range(0, 10), seed => HasEffect(kind, isCarried: true, seed));
    }
}
