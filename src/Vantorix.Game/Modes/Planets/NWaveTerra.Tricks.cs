using System.Collections;

namespace Vantorix.Game;

// Attacks of the enemies that remain when time is up.
public sealed partial class NWaveTerra
{
    /// <summary>Limits for enemies that attack at the same time. The player could not dodge more of them.</summary>
    const int MaxMarksmen = 3;
    const int MaxHunters = 4;
    const int MaxBombs = 4;

    const int LethalDamage = 9_999_999;
    const float DiveInterval = 2;
    const float BurstInterval = 0.3f;
    const float FuseSeconds = 0.8f;
    const float RoamTime = 8;

    /// <summary>
    /// Distance to the ship within which an exploding enemy leaves no trap behind, because the player could not avoid
    /// it.
    /// </summary>
    const float MinTrapDistance = 2.5f;

    const string AimedGun = "Aimed";

    /// <summary>A random shot pattern for all enemies of the wave. Half of the time it is the planet's own.</summary>
    static string RandomGun =>
        Rng.Range(0, 2) == 0 ? Planet.Current.Mode.ToString() : Rng.Pick([AimedGun, "Fan", "Ring", "Burst"]);

    static IEnumerator Play(PlanetTrick trick, List<Enemy> remaining) =>
        trick switch
        {
            PlanetTrick.Dive => Dive(remaining),
            PlanetTrick.Chase => Chase(remaining),
            PlanetTrick.Shield => Shield(remaining),
            PlanetTrick.Aim => AttachGuns(remaining, RandomGun),
            PlanetTrick.Roam => Roam(remaining),
            PlanetTrick.Charge => Charge(remaining),
            _ => BurstAll(remaining),
        };

    static IEnumerable<Enemy> AliveEnemies(List<Enemy> remaining) =>
        remaining.Where(static enemy => enemy.GameObject.Active);

    static IEnumerator Dive(List<Enemy> remaining)
    {
        foreach (Enemy enemy in AliveEnemies(remaining))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<NStone>();
            if (TheShip.Transform is { } ship)
            {
                PlanetEnemyAddOn.Attach(enemy, "Diver");
                EnemyFly flight = enemy.eFly!;
                Tween dive = enemy.Transform.TweenPosition(ship.Position, 1 + flight.speedEnemySlow).Ease(Ease.InQuad);
                flight.Track(dive).OnComplete(() => Explode(enemy));
            }
            yield return Wait.Seconds(DiveInterval);
        }
    }

    /// <summary>
    /// Sends a few enemies after the ship; those that can spray do so. The others wander in the upper half.
    /// </summary>
    static IEnumerator Chase(List<Enemy> remaining)
    {
        int hunters = 0;
        foreach (Enemy enemy in AliveEnemies(remaining))
        {
            StopMovement(enemy);
            if (hunters++ >= MaxHunters)
            {
                enemy.GameObject.Add<NEnemyMoveRandom>().maxTimeMove = RoamTime;
                continue;
            }
            enemy.GameObject.Add<NMoveAttack>();
            enemy.GetInChildren<NSpray>()?.startSpray();
            yield return Wait.Seconds(BurstInterval);
        }
    }

    static IEnumerator Roam(List<Enemy> remaining)
    {
        foreach (Enemy enemy in AliveEnemies(remaining))
        {
            StopMovement(enemy);
            NEnemyMoveRandom roam = enemy.GameObject.Add<NEnemyMoveRandom>();
            roam.moveAllMap = remaining.Count <= MaxHunters;
            roam.maxTimeMove = RoamTime;
        }
        return AttachGuns(remaining, "Swirl");
    }

    static IEnumerator Charge(List<Enemy> remaining)
    {
        foreach (Enemy enemy in AliveEnemies(remaining).Take(MaxHunters))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<NMoveAround>();
            yield return Wait.Seconds(DiveInterval);
        }
    }

    static IEnumerator AttachGuns(List<Enemy> remaining, string gun)
    {
        foreach (Enemy enemy in AliveEnemies(remaining).Take(MaxMarksmen))
        {
            GameObject guns = PlanetEnemyAddOn.Attach(enemy, "Guns/" + gun);
            foreach (SkarvelBaseShot shot in guns.GetAllInChildren<SkarvelBaseShot>())
                shot._BulletTemplate = Planet.Current.Bullet;
            if (gun == AimedGun)
                enemy.GameObject.Add<NLockPlayer>().lockPlayer = true;
            yield return Wait.Seconds(BurstInterval);
        }
    }

    static IEnumerator Shield(List<Enemy> remaining)
    {
        foreach (Enemy enemy in AliveEnemies(remaining))
        {
            NEnemyShield shield = enemy.GameObject.Add<NEnemyShield>();
            shield.minTimeActiveShield = 1;
            shield.maxTimeActiveShield = 2;
        }
        return AttachGuns(remaining, AimedGun);
    }

    /// <summary>
    /// Blows up a few enemies one after another. Each leaves a trap of the planet, unless it is shot in time.
    /// </summary>
    static IEnumerator BurstAll(List<Enemy> remaining)
    {
        foreach (Enemy enemy in AliveEnemies(remaining).Take(MaxBombs))
        {
            BattleEffects.Spawn("FxNotiTele", enemy.Transform.Position);
            yield return Wait.Seconds(FuseSeconds);
            Explode(enemy);
        }
    }

    static void Explode(Enemy enemy)
    {
        if (!enemy.GameObject.Active)
            return;
        if (
            TheShip.Transform is { } ship
            && Vector2.Distance(ship.Position, enemy.Transform.Position) > MinTrapDistance
        )
            SkarvelObjectPool.GetPooledObject($"Planets/{Planet.Current.Mode}Trap", enemy.Transform.Position);
        BlowUp(enemy);
    }

    static void BlowUp(Enemy enemy)
    {
        if (!enemy.GameObject.Active)
            return;
        BattleEffects.Spawn("FxEnemyBombDestroy", enemy.Transform.Position);
        enemy.TakePureDamage(LethalDamage);
    }
}
