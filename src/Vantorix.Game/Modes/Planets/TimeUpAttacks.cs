using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// How the enemies that remain attack when the time of a planet wave is up. <see cref="PlanetWaveTimer"/> chooses the
/// attack.
/// </summary>
static class TimeUpAttacks
{
    // How many enemies attack at the same time. The player could not dodge more of them.
    const int MaxMarksmen = 3;
    const int MaxHunters = 4;
    const int MaxBombs = 4;

    // Seconds until the next enemy begins. Only attacks that are hard to dodge come slowly one after another.
    const float LongInterval = 2;
    const float ShortInterval = 0.3f;

    const int LethalDamage = 9_999_999;
    const float FuseSeconds = 0.8f;
    const float RoamSeconds = 8;

    /// <summary>
    /// Distance to the ship within which an exploding enemy leaves no trap behind, because the player could not avoid
    /// it.
    /// </summary>
    const float MinTrapDistance = 2.5f;

    const string AimedGun = "Aimed";

    public static IEnumerator Run(TimeUpAttack attack, List<Enemy> remaining) =>
        attack switch
        {
            TimeUpAttack.Dive => Dive(remaining),
            TimeUpAttack.Chase => Chase(remaining),
            TimeUpAttack.Shield => ShieldAndAim(remaining),
            TimeUpAttack.Aim => AttachGuns(remaining, PickGun()),
            TimeUpAttack.Roam => Roam(remaining),
            TimeUpAttack.Charge => Charge(remaining),
            _ => ExplodeSome(remaining),
        };

    /// <summary>
    /// Returns the enemies that are still alive. Because this is evaluated step by step, a loop also skips those that
    /// die while it is running.
    /// </summary>
    public static IEnumerable<Enemy> GetLivingEnemies(List<Enemy> remaining) =>
        remaining.Where(static enemy => enemy.GameObject.IsActive);

    /// <summary>Makes an enemy stay where it is, so that something else can move it.</summary>
    public static void StopMovement(Enemy enemy)
    {
        enemy.Flight!.CancelCalls();
        enemy.Flight.StopMove();
        enemy.Flight.Swap.ShouldStayInPlace = true;
    }

    /// <summary>The enemies dive at the ship one after another, and explode where it was.</summary>
    static IEnumerator Dive(List<Enemy> remaining)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<DivingEnemyTrail>();
            if (TheShip.Transform is { } ship)
            {
                PlanetEnemyAddOn.Attach(enemy, "Diver");
                EnemyFlight flight = enemy.Flight!;
                Tween dive = enemy
                    .Transform.TweenPosition(ship.Position, 1 + SlowdownTalents.TotalJumpSlowdown)
                    .Ease(Ease.InQuad);
                flight.TrackMove(dive).OnComplete(() => ExplodeAndLeaveTrap(enemy));
            }
            yield return Wait.Seconds(LongInterval);
        }
    }

    /// <summary>
    /// Sends a few enemies after the ship; those that can spray do so. The others wander in the upper half.
    /// </summary>
    static IEnumerator Chase(List<Enemy> remaining)
    {
        int hunters = 0;
        foreach (Enemy enemy in GetLivingEnemies(remaining))
        {
            StopMovement(enemy);
            if (hunters == MaxHunters)
            {
                enemy.GameObject.Add<RandomRoamer>().SecondsAcrossField = RoamSeconds;
                continue;
            }
            hunters++;
            enemy.GameObject.Add<LungingRoamer>();
            enemy.GetInChildren<SprayAttack>()?.RestartSprayCycle();
            yield return Wait.Seconds(ShortInterval);
        }
    }

    /// <summary>The enemies wander around, and some of them fire spirals.</summary>
    static IEnumerator Roam(List<Enemy> remaining)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining))
        {
            StopMovement(enemy);
            RandomRoamer roamer = enemy.GameObject.Add<RandomRoamer>();
            roamer.CanUseWholeField = remaining.Count <= MaxHunters;
            roamer.SecondsAcrossField = RoamSeconds;
        }
        return AttachGuns(remaining, "Swirl");
    }

    /// <summary>A few enemies charge at the ship again and again.</summary>
    static IEnumerator Charge(List<Enemy> remaining)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining).Take(MaxHunters))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<ChargingMover>();
            yield return Wait.Seconds(LongInterval);
        }
    }

    /// <summary>Picks a shot pattern for all enemies of the wave. Half of the time it is the planet's own.</summary>
    static string PickGun() =>
        GameRandom.Range(0, 2) == 0
            ? Planet.Current.Mode.ToString()
            : GameRandom.Pick([AimedGun, "Fan", "Ring", "Burst"]);

    /// <summary>Gives a few enemies a new gun.</summary>
    static IEnumerator AttachGuns(List<Enemy> remaining, string gun)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining).Take(MaxMarksmen))
        {
            GameObject guns = PlanetEnemyAddOn.Attach(enemy, "Guns/" + gun);
            foreach (BaseShot shot in guns.GetAllInChildren<BaseShot>())
                shot.BulletTemplate = Planet.Current.BulletTemplate;
            if (gun == AimedGun)
                enemy.GameObject.Add<ShipLockOn>().IsLockedOn = true;
            yield return Wait.Seconds(ShortInterval);
        }
    }

    /// <summary>All enemies raise a shield now and then, and a few of them aim at the ship.</summary>
    static IEnumerator ShieldAndAim(List<Enemy> remaining)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining))
        {
            PeriodicShield shield = enemy.GameObject.Add<PeriodicShield>();
            shield.MinShieldInterval = 1;
            shield.MaxShieldInterval = 2;
        }
        return AttachGuns(remaining, AimedGun);
    }

    /// <summary>
    /// Blows up a few enemies one after another. Each leaves a trap of the planet, unless it is shot in time.
    /// </summary>
    static IEnumerator ExplodeSome(List<Enemy> remaining)
    {
        foreach (Enemy enemy in GetLivingEnemies(remaining).Take(MaxBombs))
        {
            BattleEffects.Spawn("TeleportWarning", enemy.Transform.Position);
            yield return Wait.Seconds(FuseSeconds);
            ExplodeAndLeaveTrap(enemy);
        }
    }

    static void ExplodeAndLeaveTrap(Enemy enemy)
    {
        if (!enemy.GameObject.IsActive)
            return;
        Vector2 place = enemy.Transform.Position;
        if (TheShip.Transform is { } ship && Vector2.Distance(ship.Position, place) > MinTrapDistance)
            PatternPool.Spawn($"Planets/{Planet.Current.Mode}Trap", place);
        KillWithExplosion(enemy);
    }

    public static void KillWithExplosion(Enemy enemy)
    {
        if (!enemy.GameObject.IsActive)
            return;
        BattleEffects.Spawn("EnemyBombExplosion", enemy.Transform.Position);
        enemy.TakePureDamage(LethalDamage);
    }
}
