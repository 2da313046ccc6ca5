namespace Vantorix.Game;

// Chooses what to shoot at, and where the ship should be for that.
public sealed partial class PlayerBot
{
    /// <summary>
    /// How far ahead of a moving target each ship must aim, by ship. The unit is the movement of the target in a frame.
    /// 0 if the weapon hits at once.
    /// </summary>
    readonly ShipTable<float> aimLeadByShip = [19, 17, 14, 14, 0, 15, 10, 8, 0, 8, 8, 8, 8, 0, 8, 8, 8, 8, 8, 8];

    // Two factors for all leads. The second one is for a target that is as far away as the screen is high.
    const float AimLeadFactor = 1.5f;
    const float AimLeadAtScreenHeight = 2.5f;

    const float TargetMovementSmoothing = 5;

    /// <summary>Preferred vertical distance to the target, by ship.</summary>
    readonly ShipTable<float> idealDistanceByShip = [.. Enumerable.Repeat(15f, 20)];

    Collider? aimedCollider;
    Collider? watchedCollider;
    int watchedSpawnCount;
    Vector2 lastWatchedPosition;
    Vector2 targetMovement;

    /// <summary>Chooses a target, and the place from which to shoot at it.</summary>
    void PlanDestination()
    {
        secondsSincePlan = 0;
        if (ShouldUseSafeZones)
            MarkBulletPathsUnsafe();
        aimedCollider = FindWeakestTarget()?.GameObject.GetInChildren<Collider>();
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

    /// <summary>Returns the x to shoot from, so that the bullets arrive where the target will be.</summary>
    float CalculateAimX(Collider target)
    {
        float distanceRatio = (target.Bounds.Center - ShipPosition).Length() / ScreenHeight;
        // The movement is that of the last frame, but the leads are meant for 60 frames a second.
        float lead =
            targetMovement.X
            * aimLeadByShip[Controller.CurrentShip]
            * AimLeadFactor
            * distanceRatio
            * AimLeadAtScreenHeight
            / (Time.Delta * 60);
        return target.Bounds.Center.X + lead;
    }

    /// <summary>Measures how far the target moves in a frame, smoothed over several calls.</summary>
    void MeasureTargetMovement(Collider target)
    {
        Vector2 position = target.Transform.Position;
        if (watchedCollider == target && watchedSpawnCount == target.GameObject.SpawnCount)
            targetMovement +=
                (position - lastWatchedPosition - targetMovement)
                * Math.Clamp(Time.Delta * TargetMovementSmoothing, 0, 1);
        else
        {
            watchedCollider = target;
            watchedSpawnCount = target.GameObject.SpawnCount;
            lastWatchedPosition = position;
        }
    }

    /// <summary>Remembers where the measured target is, for the next frame.</summary>
    void RememberTargetPosition()
    {
        if (watchedCollider.Exists())
            lastWatchedPosition = watchedCollider.Transform.Position;
    }

    bool IsWorthAiming(Component target, float health) =>
        health > 0 && target.GameObject.IsActive && IsInSight(target.Transform.Position);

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
    /// Returns the enemy or rock with the least health. If the ship stays close, or has a nexus to defend, the lowest
    /// enemy on the screen counts as the weakest.
    /// </summary>
    Component? FindWeakestTarget()
    {
        Enemy? enemy = FindWeakestEnemy(out float rank);
        // A ship that stays close prefers any rock. Another one prefers a rock whose health is lower than the enemy's
        // rank. If the rank is a height, hardly any is.
        Rock? rock = FindWeakestRock(ShouldStayClose ? float.MaxValue : rank);
        return rock != null ? rock : enemy;
    }

    /// <param name="lowestRank">The health or the height of the enemy that was found.</param>
    Enemy? FindWeakestEnemy(out float lowestRank)
    {
        // Added to enemies that only fly past, so that they come last.
        const float FlyPastPenalty = 1e6f;
        Enemy? weakest = null;
        lowestRank = float.MaxValue;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            float rank = ShouldStayClose || IsGuarding ? enemy.Transform.Position.Y : enemy.Health;
            if (enemy.IsInExtraWave)
                rank += FlyPastPenalty;
            if (rank >= lowestRank)
                continue;
            bool isTarget = ShouldStayClose ? enemy.Exists() && !enemy.IsInExtraWave : IsTarget(enemy);
            if (isTarget)
            {
                weakest = enemy;
                lowestRank = rank;
            }
        }
        return weakest;
    }

    /// <summary>Returns the rock with the least health; null if none has less than the given one.</summary>
    Rock? FindWeakestRock(float maxHealth)
    {
        Rock? weakest = null;
        float lowestHealth = maxHealth;
        foreach (Rock rock in Battlefield.Rocks)
        {
            if (rock.Health < lowestHealth && IsTarget(rock))
            {
                weakest = rock;
                lowestHealth = rock.Health;
            }
        }
        return weakest;
    }
}
