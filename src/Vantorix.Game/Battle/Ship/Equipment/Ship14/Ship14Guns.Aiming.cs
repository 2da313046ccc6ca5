using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Target selection for ship 14's guns: the nearest target straight ahead, otherwise the nearest in a cone ahead.
/// </summary>
public partial class Ship14Guns
{
    const float ScanRadius = 0.5f;
    const float ScanReach = 15;

    /// <summary>Targets must be at least this far ahead of the ship, or the guns would turn sideways.</summary>
    const float MinDistanceAhead = 1;
    const int MissileTargetChoicesWithMainGun = 10;

    static readonly CastHit[] HitBuffer = new CastHit[32];

    /// <summary>Missiles pick a random target among this many of the nearest enemies.</summary>
    public int MissileTargetChoices = 3;
    public ConeDetector? ConeScanner;

    LastKnownPosition target;
    float targetDistanceSquared;

    readonly List<Enemy> targetableEnemies = [];

    /// <summary>Null if there is none, or if the last one has died.</summary>
    public Transform? Target
    {
        get => target.LivingTarget;
        private set => target = LastKnownPosition.Of(value);
    }

    protected override void PhysicsStep()
    {
        if (!IsInMenu && PlayerController.HasInstance)
            FindTarget();
    }

    /// <summary>Finds the current target. The last one is kept while the main gun fires.</summary>
    public void FindTarget()
    {
        if (IsFiringMainGun)
            return;
        Target = null;
        targetDistanceSquared = float.MaxValue;
        Vector2 ship = Controller.Transform.Position;
        int count = ShotTargets.FindAll(ship, ScanRadius, Controller.Transform.Up, ScanReach, HitBuffer);
        for (int i = 0; i < count; i++)
            TargetIfNearer(HitBuffer[i].Object, ship);
        if (Target == null && ConeScanner != null)
        {
            foreach (Collider collider in ConeScanner.Scan())
                TargetIfNearer(collider.GameObject, ship);
        }
        AimPodGuns();
    }

    /// <summary>Makes the object the target if it is the nearest so far.</summary>
    void TargetIfNearer(GameObject candidate, Vector2 ship)
    {
        Vector2 position = candidate.Transform.Position;
        float distanceSquared = Vector2.DistanceSquared(position, ship);
        if (distanceSquared >= targetDistanceSquared || position.Y <= ship.Y + MinDistanceAhead)
            return;
        if (!Battlefield.Contains(position) || !ShotTargets.IsTarget(candidate))
            return;
        targetDistanceSquared = distanceSquared;
        Target = candidate.Transform;
    }

    public void AimPodGuns()
    {
        foreach (Ship14Pod pod in Pods)
        {
            if (pod.Gun != null)
                pod.Gun.Rotation = Target.Exists() ? Angles.FromDirection(Target.Position - pod.Gun.Position) - 90 : 0;
        }
    }

    /// <summary>
    /// Returns the current target. Without one, or while the main gun fires, returns a random one of the nearest
    /// enemies.
    /// </summary>
    /// <param name="choices">Number of enemies to choose from; null for the usual number.</param>
    public Transform? GetMissileTarget(int? choices = null)
    {
        if (Target.Exists() && !IsFiringMainGun)
            return Target;
        int maxChoices = choices ?? (IsFiringMainGun ? MissileTargetChoicesWithMainGun : MissileTargetChoices);
        targetableEnemies.Clear();
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (enemy.IsTargetable)
                targetableEnemies.Add(enemy);
        }
        if (targetableEnemies.Count == 0)
            return ShotTargets.FindNearest(Controller.Transform, preferredSide: 0);
        targetableEnemies.Sort(static (a, b) => GetSquaredDistanceToShip(a).CompareTo(GetSquaredDistanceToShip(b)));
        return targetableEnemies[GameRandom.Range(0, Math.Min(maxChoices, targetableEnemies.Count))].Transform;
    }

    static float GetSquaredDistanceToShip(Enemy enemy) =>
        Vector2.DistanceSquared(enemy.Transform.Position, Controller.Transform.Position);
}
