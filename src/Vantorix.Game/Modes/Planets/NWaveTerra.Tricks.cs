using System.Collections;

namespace Vantorix.Game;

// Attacks of the enemies that are left when time is up.
public sealed partial class NWaveTerra
{
    /// <summary>The player could not dodge more of them.</summary>
    const int MaxMarksmen = 3;
    const int MaxHunters = 4;
    const int MaxBombs = 4;

    const int Lethal = 9_999_999;
    const float BetweenDives = 2;
    const float BetweenBursts = 0.3f;
    const float Fuse = 0.8f;
    const float RoamTime = 8;

    /// <summary>
    /// Distance to the ship within which an exploding enemy leaves no trap behind, because the player could not avoid
    /// it.
    /// </summary>
    const float MinTrapDistance = 2.5f;

    const string Aimed = "Aimed";

    /// <summary>A random shot pattern for all enemies of the wave. Half of the time it is the planet's own.</summary>
    static string AnyGun =>
        Rng.Range(0, 2) == 0 ? Planet.Current.Mode.ToString() : Rng.Pick([Aimed, "Fan", "Ring", "Burst"]);

    static IEnumerator Play(PlanetTrick trick, List<Enemy> left) =>
        trick switch
        {
            PlanetTrick.Dive => Dive(left),
            PlanetTrick.Chase => Chase(left),
            PlanetTrick.Shield => Shield(left),
            PlanetTrick.Aim => Arm(left, AnyGun),
            PlanetTrick.Roam => Roam(left),
            PlanetTrick.Charge => Charge(left),
            _ => BurstAll(left),
        };

    static IEnumerable<Enemy> Living(List<Enemy> left) => left.Where(static enemy => enemy.GameObject.Active);

    static IEnumerator Dive(List<Enemy> left)
    {
        foreach (Enemy enemy in Living(left))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<NStone>();
            if (TheShip.Transform is { } ship)
            {
                PlanetEnemyAddOn.Attach(enemy, "Diver");
                enemy
                    .eFly!.Track(
                        enemy.Transform.TweenPosition(ship.Position, 1 + enemy.eFly.speedEnemySlow).Ease(Ease.InQuad)
                    )
                    .OnComplete(() => Explode(enemy));
            }
            yield return Wait.Seconds(BetweenDives);
        }
    }

    /// <summary>
    /// Sends a few enemies after the ship; those that can spray do so. The others wander in the upper half.
    /// </summary>
    static IEnumerator Chase(List<Enemy> left)
    {
        int hunters = 0;
        foreach (Enemy enemy in Living(left))
        {
            StopMovement(enemy);
            if (hunters++ >= MaxHunters)
            {
                enemy.GameObject.Add<NEnemyMoveRandom>().maxTimeMove = RoamTime;
                continue;
            }
            enemy.GameObject.Add<NMoveAttack>();
            enemy.GetInChildren<NSpray>()?.startSpray();
            yield return Wait.Seconds(BetweenBursts);
        }
    }

    static IEnumerator Roam(List<Enemy> left)
    {
        foreach (Enemy enemy in Living(left))
        {
            StopMovement(enemy);
            NEnemyMoveRandom roam = enemy.GameObject.Add<NEnemyMoveRandom>();
            roam.moveAllMap = left.Count <= MaxHunters;
            roam.maxTimeMove = RoamTime;
        }
        return Arm(left, "Swirl");
    }

    static IEnumerator Charge(List<Enemy> left)
    {
        foreach (Enemy enemy in Living(left).Take(MaxHunters))
        {
            StopMovement(enemy);
            enemy.GameObject.Add<NMoveAround>();
            yield return Wait.Seconds(BetweenDives);
        }
    }

    static IEnumerator Arm(List<Enemy> left, string gun)
    {
        foreach (Enemy enemy in Living(left).Take(MaxMarksmen))
        {
            foreach (
                SkarvelBaseShot shot in PlanetEnemyAddOn
                    .Attach(enemy, "Guns/" + gun)
                    .GetAllInChildren<SkarvelBaseShot>()
            )
                shot._BulletTemplate = Planet.Current.Bullet;
            if (gun == Aimed)
                enemy.GameObject.Add<NLockPlayer>().lockPlayer = true;
            yield return Wait.Seconds(BetweenBursts);
        }
    }

    static IEnumerator Shield(List<Enemy> left)
    {
        foreach (Enemy enemy in Living(left))
        {
            NEnemyShield shield = enemy.GameObject.Add<NEnemyShield>();
            shield.minTimeActiveShield = 1;
            shield.maxTimeActiveShield = 2;
        }
        return Arm(left, Aimed);
    }

    /// <summary>
    /// Blows up a few enemies one after another. Each leaves a trap of the planet, unless it is shot in time.
    /// </summary>
    static IEnumerator BurstAll(List<Enemy> left)
    {
        foreach (Enemy enemy in Living(left).Take(MaxBombs))
        {
            BattleEffects.Spawn("FxNotiTele", enemy.Transform.Position);
            yield return Wait.Seconds(Fuse);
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
        enemy.TakePureDamage(Lethal);
    }
}
