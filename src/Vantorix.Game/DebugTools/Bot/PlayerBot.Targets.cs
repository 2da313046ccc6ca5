namespace Vantorix.Game;

// Chooses what to shoot at, and where the ship should be for that.
public sealed partial class PlayerBot
{
    /// <summary>How far ahead each weapon must aim, by ship. 0 if it needs no lead.</summary>
    public ShipTable<float> AimLeadByShip = [19, 17, 14, 14, 0, 15, 10, 8, 0, 8, 8, 8, 8, 0, 8, 8, 8, 8, 8, 8];
    public float AimLeadMultiplier = 1.5f;
    public float AimLeadPerDistance = 2.5f;
    public float TargetMovementSmoothing = 5;

    /// <summary>Preferred vertical distance to the target, by ship.</summary>
    public ShipTable<float> IdealDistanceByShip = [.. Enumerable.Repeat(15f, 20)];

    Collider? aimedCollider;
    Collider? watchedCollider;
    Vector2 lastWatchedPosition;
    Vector2 targetMovement;

    void PlanDestination()
    {
        secondsSincePlan = 0;
        MarkBulletPathsUnsafe();
        if (ShouldUseSafeZones)
            ListSafeZones();
        Component? targetObject = FindTargetNearBusiestSensor() ?? FindWeakestTarget();
        aimedCollider = targetObject?.GameObject.GetInChildren<Collider>();
        Collider? target = aimedCollider is { IsActiveAndEnabled: true } ? aimedCollider : null;
        AimLine?.GameObject.SetActive(target != null && ShouldShowAim);
        if (target != null)
            MeasureTargetMovement(target);
        if (ShouldUseSafeZones)
            PlanSafeZone(target);
        else if (target == null)
            Destination = restingPosition;
        else if (ShouldStayClose)
            Destination = target.Bounds.Center - new Vector2(0, CloseTargetDistance + target.Bounds.Size.Y / 2);
        else
            Destination = new Vector2(CalculateAimX(target), restingPosition.Y);
        if (!isInDanger)
            Destination += currentRandomOffset;
    }

    /// <summary>Goes to the safe zone that is closest to the best place for shooting.</summary>
    void PlanSafeZone(Collider? target)
    {
        float lowestHeight = SensorHeight * 0.75f - ScreenHeight / 2;
        if (target == null)
        {
            GoToSafeZone(busiestSensor?.Transform.Position.X ?? 0, lowestHeight);
            return;
        }
        float idealHeight = target.Bounds.Center.Y - IdealDistanceByShip[Controller.CurrentShip];
        float height = Math.Clamp(idealHeight, lowestHeight, ScreenHeight / 2 - SensorHeight);
        GoToSafeZone(CalculateAimX(target), height);
    }

    /// <summary>Returns the x to shoot from, so that the bullets arrive where the target will be.</summary>
    float CalculateAimX(Collider target)
    {
        float distanceRatio = (target.Bounds.Center - ShipPosition).Length() / ScreenHeight;
        // The movement is that of the last frame, but the leads are meant for 60 frames a second.
        float lead =
            targetMovement.X
            * AimLeadByShip[Controller.CurrentShip]
            * AimLeadMultiplier
            * distanceRatio
            * AimLeadPerDistance
            / (Time.Delta * 60);
        return target.Bounds.Center.X + lead;
    }

    /// <summary>
    /// Measures how far the target moves in a frame, smoothed over several calls. <see cref="Update"/> stores the
    /// target's last position every frame.
    /// </summary>
    void MeasureTargetMovement(Collider target)
    {
        Vector2 position = target.Transform.Position;
        if (watchedCollider == target)
            targetMovement +=
                (position - lastWatchedPosition - targetMovement)
                * Math.Clamp(Time.Delta * TargetMovementSmoothing, 0, 1);
        else
        {
            watchedCollider = target;
            lastWatchedPosition = position;
        }
    }

    bool IsWorthAiming(Component target, float hp) =>
        hp > 0 && target.GameObject.IsActive && IsInSight(target.Transform.Position);

    bool IsInSight(Vector2 position) =>
        position.Y > ShipPosition.Y + 0.2f && position.Y < halfScreenHeight && MathF.Abs(position.X) < halfScreenWidth;

    bool IsTarget(Enemy enemy) =>
        enemy.Exists()
        && enemy is not BossController
        && enemy.ShieldBubble is not { IsActive: true }
        && IsWorthAiming(enemy, enemy.Health);

    bool IsTarget(Rock rock) =>
        rock.Exists()
        && IsWorthAiming(rock, rock.Health)
        && rock.GameObject.GetInChildren<Collider>() is { IsActiveAndEnabled: true };

    /// <summary>Whether the battle has a nexus to defend, which enemies damage when they reach it.</summary>
    static bool IsGuarding => NexusHealth.Instance != null;

    /// <summary>
    /// Returns the enemy or rock with the least health. If the ship stays close, or has a nexus to defend, enemies are
    /// compared by their height on the screen instead, and the lowest one counts as the weakest.
    /// </summary>
    Component? FindWeakestTarget()
    {
        // Added to enemies that only fly past, so that they come last.
        const float FlyPastPenalty = 1e6f;
        Component? best = null;
        float lowest = float.MaxValue;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            float rank = ShouldStayClose || IsGuarding ? enemy.Transform.Position.Y : enemy.Health;
            if (enemy.IsInExtraWave)
                rank += FlyPastPenalty;
            if (rank >= lowest)
                continue;
            bool isTarget = ShouldStayClose ? enemy.Exists() && !enemy.IsInExtraWave : IsTarget(enemy);
            if (isTarget)
            {
                best = enemy;
                lowest = rank;
            }
        }
        // A ship that stays close prefers any rock to all enemies.
        if (ShouldStayClose)
            lowest = float.MaxValue;
        foreach (Rock rock in Battlefield.Rocks)
        {
            if (rock.Health < lowest && IsTarget(rock))
            {
                best = rock;
                lowest = rock.Health;
            }
        }
        return best;
    }

    /// <summary>Returns the enemy or rock closest to the sensor that enemies touch most, if there is one.</summary>
    Component? FindTargetNearBusiestSensor()
    {
        if (!busiestSensor.Exists())
            return null;
        Vector2 sensor = busiestSensor.Transform.Position;
        Component? closest = null;
        float shortestDistance = float.MaxValue;
        IEnumerable<Component> rocks = Battlefield.Rocks.Where(IsTarget);
        foreach (Component target in Battlefield.Enemies.Where(IsTarget).Concat(rocks))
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
