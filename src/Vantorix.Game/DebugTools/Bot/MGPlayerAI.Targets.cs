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
    Collider? aimCol;
    Collider? watchingEnemy;
    Vector2 watchingEnemyLastPos;
    Vector2 eMove;

    void Plan()
    {
        curCheckInterval = 0;
        RefreshBullets();
        if (useSafeZones)
            ListSafeZones();
        acquiredTarget = HotSensorTarget() ?? WeakestTarget();
        aimCol = acquiredTarget?.GameObject.GetInChildren<Collider>();
        Collider? target = aimCol is { IsActiveAndEnabled: true } ? aimCol : null;
        lrAim?.GameObject.SetActive(target != null && ShowsAim);
        float height = sensorHeight * 0.75f - screenHeight / 2;
        float distanceRatio = 1;
        if (target != null)
        {
            Watch(target);
            distanceRatio = (target.Bounds.Center - ShipPosition).Length() / screenHeight;
            float idealHeight = target.Bounds.Center.Y - idealTargetDistance[Ship.typeBull];
            height = Math.Clamp(idealHeight, height, screenHeight / 2 - sensorHeight);
        }
        float lead =
            eMove.X
            * predictFactor[Ship.typeBull]
            * predictFactorMult
            * distanceRatio
            * predictDistanceMult
            / (Time.Delta * 60);
        if (useSafeZones)
        {
            float x = target != null ? target.Bounds.Center.X + lead : highestHitSensor?.Transform.Position.X ?? 0;
            GoToSafeZone(x, height);
        }
        else if (target == null)
            targetPos = defaultCenterPoint;
        else if (useMelee)
            targetPos = target.Bounds.Center - new Vector2(0, meleeDistance + target.Bounds.Size.Y / 2);
        else
            targetPos = new Vector2(target.Bounds.Center.X + lead, defaultCenterPoint.Y);
        if (!inDanger)
            targetPos += currentRandomOffset;
    }

    /// <summary>Measures how fast the target moves, smoothed over several calls.</summary>
    void Watch(Collider target)
    {
        Vector2 position = target.Transform.Position;
        if (watchingEnemy == target)
            eMove += (position - watchingEnemyLastPos - eMove) * Math.Clamp(Time.Delta * eMoveSpd, 0, 1);
        else
        {
            watchingEnemy = target;
            watchingEnemyLastPos = position;
        }
    }

    bool IsWorthAiming(Component target, float hp) =>
        hp > 0 && target.GameObject.Active && IsInSight(target.Transform.Position);

    bool IsInSight(Vector2 position) =>
        position.Y > ShipPosition.Y + 0.2f && position.Y < halfScreenHeight && MathF.Abs(position.X) < halfScreenWidth;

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
        // Added to enemies that only fly past, so that they come last.
        const float FlyPastPenalty = 1e6f;
        Component? best = null;
        float lowest = float.MaxValue;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            float rank = useMelee || IsGuarding ? enemy.Transform.Position.Y : enemy.hp;
            if (enemy.isMiniWave)
                rank += FlyPastPenalty;
            if (rank >= lowest)
                continue;
            bool isTarget = useMelee ? enemy.IsAlive() && !enemy.isMiniWave : IsTarget(enemy);
            if (isTarget)
            {
                best = enemy;
                lowest = rank;
            }
        }
        if (useMelee)
            lowest = float.MaxValue;
        foreach (Stone rock in GameManager.aliveStones)
        {
            if (rock.hp < lowest && IsTarget(rock))
            {
                best = rock;
                lowest = rock.hp;
            }
        }
        return best;
    }

    /// <summary>Returns the enemy or rock closest to the sensor that enemies touch most, if there is one.</summary>
    Component? HotSensorTarget()
    {
        if (!highestHitSensor.IsAlive())
            return null;
        Vector2 sensor = highestHitSensor.Transform.Position;
        Component? closest = null;
        float shortestDistance = float.MaxValue;
        IEnumerable<Component> rocks = GameManager.aliveStones.Where(IsTarget);
        foreach (Component target in GameManager.aliveEnemies.Where(IsTarget).Concat(rocks))
        {
            float distance = Vector2.DistanceSquared(target.Transform.Position, sensor);
            if (distance < shortestDistance)
            {
                closest = target;
                shortestDistance = distance;
            }
        }
        return closest;
    }
}
