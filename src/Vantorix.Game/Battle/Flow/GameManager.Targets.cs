using System.Numerics;

namespace Vantorix.Game;

/// <summary>Picks among the enemies alive.</summary>
public partial class GameManager
{
    /// <summary>A negative range means any distance; of two as near, the one listed first.</summary>
    public Enemy? GetClosestEnemyInRange(Vector2 fromPoint, float searchRange, List<Enemy>? exclude = null)
    {
        Enemy? closest = null;
        float least = searchRange < 0 ? float.MaxValue : searchRange * searchRange;
        foreach (Enemy enemy in aliveEnemies)
        {
            float distance = Vector2.DistanceSquared(enemy.Transform.Position, fromPoint);
            if (!enemy.IsMark || distance > least || (closest != null && distance == least) || exclude?.Contains(enemy) == true)
                continue;
            closest = enemy;
            least = distance;
        }
        return closest;
    }

    /// <summary>Within the range when it is above 0, else anywhere.</summary>
    public Enemy? GetRandomEnemyInRange(Vector2 fromPoint, float searchRange, List<Enemy>? exclude = null)
    {
        Enemy? picked = null;
        int seen = 0;
        foreach (Enemy enemy in aliveEnemies)
        {
            bool inRange = searchRange <= 0 || Vector2.DistanceSquared(enemy.Transform.Position, fromPoint) <= searchRange * searchRange;
            // Each of those seen so far has the same chance.
            if (inRange && enemy.IsMark && exclude?.Contains(enemy) != true && Rng.Range(0, ++seen) == 0)
                picked = enemy;
        }
        return picked;
    }
}
