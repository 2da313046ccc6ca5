/*
 * Runs a battle with and without each expert item and compares what happens. HasEffect seeds the
 * random numbers, creates a player, equips the item if wanted, begins the battle and then calls
 * the entry of EffectChecks for that item. The entries act on the running battle, either by
 * reporting a wave start, by repeating an action until the effect shows, or by losing the ship.
 * They depend on the battle that HasEffect has begun and cannot be used on their own.
 */
namespace Vantorix.Tests;

/// <summary>Checks that each expert item does something in battle that does not happen without it.</summary>
public class ExpertEffectTests : GameTest
{
    /// <summary>Number of a ship that fires both missiles and a large laser.</summary>
    const int LastShip = 14;

    /// <summary>
    /// Taken from the list of rewards, so an item added there is tested at once and fails until it
    /// has an entry in EffectChecks.
    /// </summary>
    public static TheoryData<ExpertItemId> Kinds => [.. ExpertItemRewards.All];

    static readonly Dictionary<ExpertItemId, Func<bool>> EffectChecks = new()
    {
        [ExpertItemId.Amplifier] = static () => IncreasesDamage(DamageType.Projectile),
        [ExpertItemId.Charger] = static () => IncreasesDamage(DamageType.Projectile),
        [ExpertItemId.HeatSeeker] = static () => IncreasesDamage(DamageType.Homing),
        [ExpertItemId.FocusedBeam] = static () => IncreasesDamage(DamageType.Laser),
        [ExpertItemId.DroneRadar] = static () =>
            HappensAtWaveStart(static () => PlayerShip.Instance.Drones.Exists(static drone => drone.IsActive)),
        [ExpertItemId.SubzeroEmitter] = static () => HappensAtWaveStart(IsThere<IceColumn>),
        [ExpertItemId.DeathRay] = static () => HappensAtWaveStart(IsThere<WideLaser>),
        [ExpertItemId.DefenceMatrix] = static () => HappensAtWaveStart(IsThere<PointDefence>),
        [ExpertItemId.MissileBarrage] = static () =>
            HappensAtWaveStart(static () =>
                GameObject
                    .FindAll<PlayerBullet>()
                    .Any(static bullet => bullet.ExtraHitExplosion == "MissileBarrageExplosion")
            ),
        [ExpertItemId.CarrierUplink] = static () => HappensAtWaveStart(IsThere<Pickup>),
        [ExpertItemId.TrapDefender] = static () => HappensSoon(TrapManager.TryAvoidTrap),
        [ExpertItemId.ShieldBreaker] = static () => HappensSoon(static () => EnemyShield.TryBreak(Target.GameObject)),
        [ExpertItemId.Deflector] = static () =>
            HappensSoon(static () =>
            {
                // Protection is removed before each attempt so that it cannot absorb the hit. The
                // ship cannot die in this check, so the hits can be repeated.
                PlayerShip.Instance.Protection.Clear();
                PlayerShip.Instance.TakeHit(null, 0.1f);
                return PlayerShip.Instance.Cloak.IsEvading;
            }),
        [ExpertItemId.CriticalSensor] = static () => HappensSoon(static () => Hit().Status.HasOpenWeakSpot),
        [ExpertItemId.Headhunter] = static () => HappensSoon(static () => Hit().Health <= 0),
        [ExpertItemId.ZorvaneCore] = static () => HappensSoon(static () => Hit().Guns.EmpSecondsLeft > 0),
        [ExpertItemId.PredatorCore] = static () => HappensSoon(static () => Hit().Status.BurnSecondsLeft > 0),
        [ExpertItemId.Scavenger] = static () =>
            HappensSoon(static () =>
            {
                Target.Drops.DropByRules();
                return Target.Drops.IsScavengerDrop;
            }),
        [ExpertItemId.PowerConverter] = static () =>
        {
            // The pickup belongs to ship 2 while ship 1 is flying. It starts at X 3, so a power-up
            // at exactly X 0 cannot be mistaken for it.
            Pools.Spawn<Pickup>("Pickup", new Vector2(3, -6)).SetType(Pickup.GetTypeForShip(2));
            return HappensSoon(static () =>
                GameObject
                    .FindAll<Pickup>()
                    .Any(static bonus => bonus.Type == Pickup.PowerUp && bonus.Transform.Position.X == 0)
            );
        },
        [ExpertItemId.PowerSaver] = static () =>
        {
            // Read before the ship is lost. Merely keeping this level is not enough, it must be
            // higher after the return.
            int power = PlayerController.Instance.Power.Level;
            DieAndReturn();
            return PlayerController.Instance.Power.Level > power;
        },
        [ExpertItemId.PhoenixRise] = static () =>
        {
            DieAndReturn();
            return PlayerController.Instance.SuperMode.IsActive;
        },
        [ExpertItemId.Chronoshpere] = static () =>
        {
            PlayerShip.Instance.Protection.Clear();
            // Dies directly and looks at once, because the rewind takes the place of the death and
            // no revive dialog is involved.
            PlayerShip.Instance.Die(false);
            return PlayerShip.Instance.Chronosphere.IsRewinding;
        },
        [ExpertItemId.Bomberman] = static () => HappensSoon(static () => GameObject.Find("Bomb wave") != null),
        [ExpertItemId.ChampionSquad] = static () =>
            HappensSoon(static () =>
            {
                // Pickups dropped by enemies can start the super mode as well.
                PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
                foreach (Pickup bonus in GameObject.FindAll<Pickup>().ToArray())
                    Pools.Despawn(bonus.GameObject);
                PlayerShip.Instance.ChangeShip(PlayerController.Instance.CurrentShip);
                // Leaves time for the super mode to start after the ship change. A failed attempt
                // is repeated by HappensSoon, including the removal of pickups.
                Run(2.2f);
                return PlayerController.Instance.SuperMode.IsActive;
            }),
    };

    /// <summary>
    /// Reading this can advance the battle, since it runs until an enemy is alive. It returns the
    /// first living one, which may differ between two reads.
    /// </summary>
    static Enemy Target
    {
        get
        {
            while (!Battlefield.Enemies.Exists(static enemy => enemy.Health > 0))
                Run(0.1f);
            return Battlefield.Enemies.Find(static enemy => enemy.Health > 0)!;
        }
    }

    static bool IsThere<T>()
        where T : Component => GameObject.FindFirst<T>().Exists();

    /// <summary>
    /// The margin of 0.5 over the base damage of 100 keeps rounding from counting as a bonus.
    /// </summary>
    static bool IncreasesDamage(DamageType kind) => HitDamage.ApplyBonuses(100, kind) > 100.5f;

    static Enemy Hit()
    {
        // Health is set to 1000 before a hit of 1, so only an item's effect can bring it to zero,
        // and each attempt starts from the same state.
        Enemy target = Target;
        target.MaxHealth = target.Health = 1000;
        target.ChangeHealth(-1, DamageType.Projectile);
        return target;
    }

    /// <summary>
    /// Tries up to 80 times with 0.1 seconds after each failure, about eight seconds in all. The
    /// function is called anew every time, so one that deals a hit gives a random effect another
    /// chance.
    /// </summary>
    static bool HappensSoon(Func<bool> happens)
    {
        for (int i = 0; i < 80; i++)
        {
            if (happens())
                return true;
            Run(0.1f);
        }
        return false;
    }

    static bool HappensAtWaveStart(Func<bool> happens)
    {
        BattleManager.Instance.ExpertItems.WavesWithoutShip = 9;
        // The wave start is reported by hand and only once, so an item that depends on chance gets
        // a single try per battle.
        BattleExpertItems.Report(ExpertItemConditionId.OnWaveStart, false, null);
        Run(0.1f);
        return happens();
    }

    static void DieAndReturn()
    {
        TestBattle.LoseShip();
        // The revive dialog needs time to open before it can be accepted, and the ship needs time
        // to return afterwards.
        Run(1);
        BattleScreen.Instance!.ReviveDialog.AcceptFree();
        Run(1);
    }

    static bool HasEffect(ExpertItemId kind, bool isCarried, int seed = 0)
    {
        int ship = kind switch
        {
            ExpertItemId.HeatSeeker or ExpertItemId.FocusedBeam => LastShip,
            _ => 1,
        };
        // A fixed seed makes a failed run repeatable, and a different one gives the item new luck.
        GameRandom.Seed(seed);
        TestProfile.CreatePlayer();
        BattleEquipment.StartShip = ship;
        PlayerHangar.SetDroneOwned(1);
        if (isCarried)
            TestBattle.EquipExpertItem(kind, ship: ship);
        TestBattle.Begin(12);
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.Eastern;
        BattleManager.Instance.ExpertItems.RestartSoon();
        // Only the rewind check needs a real death. In the others the ship must outlast the
        // waiting.
        PlayerShip.Instance.CanDie = kind == ExpertItemId.Chronoshpere;
        Run(2);
        return EffectChecks[kind]();
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Each_expert_item_has_an_effect_that_does_not_occur_without_it(ExpertItemId kind)
    {
        // The run without the item shows that the check does not succeed by itself. With a chance
        // of two in three, ten seeds in a row would all miss about once in 59,000 times.
        Assert.False(HasEffect(kind, isCarried: false));
        // Some items have only one chance in a battle, of at least two in three.
        Assert.Contains(Enumerable.Range(0, 10), seed => HasEffect(kind, isCarried: true, seed));
    }
}
