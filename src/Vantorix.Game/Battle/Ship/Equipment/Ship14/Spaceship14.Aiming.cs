using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Target selection for ship 14's weapons: the nearest target straight ahead, otherwise the nearest in a cone ahead.
/// </summary>
public partial class Spaceship14
{
    const float ScanRadius = 0.5f;
    const float ScanReach = 15;

    static readonly Hit[] HitBuffer = new Hit[32];

    /// <summary>Missiles pick a random target among this many of the nearest enemies.</summary>
    public int homingCenterRandomRange = 3;
    public ConeObjectDetector2D? coneScanner;
    public Transform? target;

    readonly List<Enemy> nearest = [];

    protected override void PhysicsStep()
    {
        if (!IsUI && PlayerController.instanceExists)
            Scan();
    }

    /// <summary>Finds the current target. The last one is kept while the main gun fires.</summary>
    public void Scan()
    {
        if (firingMain)
            return;
        target = null;
        float minSqrDistance = float.MaxValue;
        Vector2 ship = Ship.Transform.Position;
        int count = HitScan.All(ship, ScanRadius, Ship.Transform.Up, ScanReach, HitBuffer);
        for (int i = 0; i < count; i++)
            Consider(HitBuffer[i].Object, ship, ref minSqrDistance);
        if (target == null && coneScanner != null)
        {
            foreach (Collider collider in coneScanner.Scan())
                Consider(collider.GameObject, ship, ref minSqrDistance);
        }
        Aim();
    }

    /// <summary>Makes the object the target if it is the nearest so far.</summary>
    void Consider(GameObject candidate, Vector2 ship, ref float minSqrDistance)
    {
        Vector2 position = candidate.Transform.Position;
        float sqrDistance = Vector2.DistanceSquared(position, ship);
        if (sqrDistance >= minSqrDistance || position.Y <= ship.Y + 1)
            return;
        if (!GameManager.IsInsideScreen(position) || !HitScan.IsTarget(candidate))
            return;
        minSqrDistance = sqrDistance;
        target = candidate.Transform;
    }

    public void Aim()
    {
        foreach (Spaceship14Side side in sides)
        {
            if (side.gun != null)
                side.gun.Rotation = target.IsAlive() ? Angles.Of(target.Position - side.gun.Position) - 90 : 0;
        }
    }

    /// <summary>
    /// Returns the current target. Without one, or while the main gun fires, returns a random one of the nearest
    /// enemies. A range of 0 uses the default, which is wider while the main gun fires.
    /// </summary>
    public Transform? GetMissileTarget(int rndRng)
    {
        if (target.IsAlive() && !firingMain)
            return target;
        int range = rndRng;
        if (range <= 0)
            range = firingMain ? 10 : homingCenterRandomRange;
        nearest.Clear();
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (enemy.IsTargetable)
                nearest.Add(enemy);
        }
        if (nearest.Count == 0)
            return Ship.FindNearestTarget(0, 7.2f);
        nearest.Sort(static (a, b) => DistanceToShip(a).CompareTo(DistanceToShip(b)));
        return nearest[Rng.Range(0, Math.Min(range, nearest.Count))].Transform;
    }

    static float DistanceToShip(Enemy enemy) =>
        Vector2.DistanceSquared(enemy.Transform.Position, Ship.Transform.Position);
}
