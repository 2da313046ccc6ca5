namespace Vantorix.Game;

/// <summary>Target selection among the living enemies.</summary>
public partial class BattleManager
{
    /// <summary>Returns the closest target within the range, or at any distance if the range is below 0.</summary>
    public Enemy? GetClosestEnemyInRange(Vector2 origin, float range, List<Enemy>? exclude = null)
    {
        Enemy? closest = null;
        float closestDistance = range < 0 ? float.MaxValue : range * range;
        foreach (Enemy enemy in AliveEnemies)
        {
            float distance = Vector2.DistanceSquared(enemy.Transform.Position, origin);
            // The first target may be exactly at the end of the range.
            bool isCloser = closest == null ? distance <= closestDistance : distance < closestDistance;
            if (!isCloser || !enemy.IsTargetable || exclude?.Contains(enemy) == true)
                continue;
            closest = enemy;
            closestDistance = distance;
        }
        return closest;
    }

    /// <summary>Returns a random target within the range, or anywhere if the range is 0 or less.</summary>
    public Enemy? GetRandomEnemyInRange(Vector2 origin, float range, List<Enemy>? exclude = null)
    {
        Enemy? picked = null;
        int candidates = 0;
        foreach (Enemy enemy in AliveEnemies)
        {
            bool isInRange = range <= 0 || Vector2.DistanceSquared(enemy.Transform.Position, origin) <= range * range;
            if (!isInRange || !enemy.IsTargetable || exclude?.Contains(enemy) == true)
                continue;
            // Replacing the pick with a chance of 1 in n gives all n candidates the same chance, in a single pass.
            candidates++;
            if (GameRandom.Range(0, candidates) == 0)
                picked = enemy;
        }
        return picked;
    }
}
