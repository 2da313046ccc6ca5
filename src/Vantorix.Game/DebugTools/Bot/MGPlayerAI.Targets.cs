namespace Vantorix.Game;

public sealed partial class MGPlayerAI
{
    /// <summary>How far ahead each weapon must aim, by ship index. 0 if it needs no lead.</summary>
    public float[] predictFactor = [19, 17, 14, 14, 0, 15, 10, 8, 0, 8, 8, 8, 8, 0, 8, 8, 8, 8, 8, 8];
    public float predictFactorMult = 1.5f;
    public float predictDistanceMult = 2.5f;
    public float eMoveSpd = 5;

    /// <summary>Preferred vertical distance to the target, by ship index.</summary>
    public float[] idealTargetDistance = [.. Enumerable.Repeat(15f, 20)];

    Component? acquiredTarget;
    Collider? aimCol,
        watchingEnemy;
    Vector2 watchingEnemyLastPos,
        eMove;

    void Plan()
    {
        curCheckInterval = 0;
        RefreshBullets();
        if (useSafeZones)
            ListSafeZones();
        acquiredTarget = HotSensorTarget() ?? WeakestTarget();
        aimCol = acquiredTarget?.GameObject.GetInChildren<Collider>();
        float height = sensorHeight * 0.75f - screenHeight / 2;
        float ratio = 1;
        bool isAiming = aimCol is { IsActiveAndEnabled: true };
        lrAim?.GameObject.SetActive(isAiming && ShowsAim);
        if (isAiming)
        {
            Watch(aimCol!);
            ratio = (aimCol!.Bounds.Center - ShipPosition).Length() / screenHeight;
            height = Math.Clamp(
                aimCol!.Bounds.Center.Y - idealTargetDistance[Ship.typeBull],
                height,
                screenHeight / 2 - sensorHeight
            );
        }
        float lead =
            eMove.X
            * predictFactor[Ship.typeBull]
            * predictFactorMult
            * ratio
            * predictDistanceMult
            / (Time.Delta * 60);
        if (useSafeZones)
            GoToSafeZone(
                isAiming ? aimCol!.Bounds.Center.X + lead : highestHitSensor?.Transform.Position.X ?? 0,
                height
            );
        else if (!isAiming)
            targetPos = defaultCenterPoint;
        else if (useMelee)
            targetPos = aimCol!.Bounds.Center - new Vector2(0, meleeDistance + aimCol.Bounds.Size.Y / 2);
        else
            targetPos = new Vector2(aimCol!.Bounds.Center.X + lead, defaultCenterPoint.Y);
        if (!inDanger)
            targetPos += currentRandomOffset;
    }

    void Watch(Collider shape)
    {
        Vector2 now = shape.Transform.Position;
        if (watchingEnemy == shape)
            eMove += (now - watchingEnemyLastPos - eMove) * Math.Clamp(Time.Delta * eMoveSpd, 0, 1);
        else
        {
            watchingEnemy = shape;
            watchingEnemyLastPos = now;
        }
    }

    bool IsWorthAiming(Component thing, float hp) =>
        hp > 0 && thing.GameObject.Active && IsInSight(thing.Transform.Position);

    bool IsInSight(Vector2 at) =>
        at.Y > ShipPosition.Y + 0.2f && at.Y < halfScreenHeight && MathF.Abs(at.X) < halfScreenWidth;

    bool IsTarget(Enemy enemy) =>
        enemy.IsAlive()
        && enemy is not MGBossController
        && enemy.objShield is not { Active: true }
        && IsWorthAiming(enemy, enemy.hp);

    bool IsTarget(Stone rock) =>
        rock.IsAlive()
        && IsWorthAiming(rock, rock.hp)
        && rock.GameObject.GetInChildren<Collider>() is { IsActiveAndEnabled: true };

    /// <summary>Whether the battle has a nexus to defend, which enemies damage when they reach it.</summary>
    static bool IsGuarding => GuardianStageManager.Instance != null;

    /// <summary>
    /// Returns the enemy or rock with the least health. In melee style, or with a nexus to defend, the lowest enemy on
    /// the screen comes first.
    /// </summary>
    Component? WeakestTarget()
    {
        Component? best = null;
        float least = float.MaxValue;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            // Enemies that only fly past come last.
            float value =
                (useMelee || IsGuarding ? enemy.Transform.Position.Y : enemy.hp) + (enemy.isMiniWave ? 1e6f : 0);
            if (value < least && (useMelee ? enemy.IsAlive() && !enemy.isMiniWave : IsTarget(enemy)))
            {
                best = enemy;
                least = value;
            }
        }
        if (useMelee)
            least = float.MaxValue;
        foreach (Stone rock in GameManager.aliveStones)
        {
            if (rock.hp < least && IsTarget(rock))
            {
                best = rock;
                least = rock.hp;
            }
        }
        return best;
    }

    Component? HotSensorTarget()
    {
        if (!highestHitSensor.IsAlive())
            return null;
        Vector2 hot = highestHitSensor.Transform.Position;
        Component? best = null;
        float least = float.MaxValue;
        foreach (
            Component thing in GameManager
                .aliveEnemies.Where(IsTarget)
                .Concat<Component>(GameManager.aliveStones.Where(IsTarget))
        )
        {
            float distance = Vector2.DistanceSquared(thing.Transform.Position, hot);
            if (distance < least)
            {
                best = thing;
                least = distance;
            }
        }
        return best;
    }
}
