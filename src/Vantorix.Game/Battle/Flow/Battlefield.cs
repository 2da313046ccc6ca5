namespace Vantorix.Game;

/// <summary>The size of the field, and the enemies, rocks and pickups on it.</summary>
public static class Battlefield
{
    public static readonly List<Enemy> Enemies = [];
    public static readonly List<Rock> Rocks = [];

    /// <summary>Everything on the field that the ship can collect.</summary>
    public static readonly List<Component> Pickups = [];

    /// <summary>The damage that the player has dealt to enemies and rocks in all battles so far.</summary>
    public static double TotalDamage;

    /// <summary>Raised for each enemy that is destroyed.</summary>
    public static readonly Signal<Enemy> EnemyKilled = new();

    /// <summary>The enemies and rocks that the player has destroyed in all battles so far.</summary>
    public static int TotalKills;

    // Size of the field in world units.
    public static float HalfHeight = 7;
    public static float HalfWidth = 4;

    /// <summary>Height below which some shots do not freeze enemies: the lowest third of the field.</summary>
    public static float FreezeProofBelowY = HalfHeight - 2 * HalfHeight * 0.66f;

    static Battlefield() =>
        World.OnSceneEnd(static () =>
        {
            Enemies.Clear();
            Rocks.Clear();
            Pickups.Clear();
            EnemyKilled.Clear();
        });

    /// <summary>Whether a position lies on the field.</summary>
    public static bool Contains(Vector2 position) =>
        MathF.Abs(position.X) <= HalfWidth && MathF.Abs(position.Y) <= HalfHeight;

    public static Enemy? FindClosestEnemy(Vector2 origin)
    {
        Enemy? closest = null;
        float closestSquared = float.MaxValue;
        foreach (Enemy enemy in Enemies)
        {
            float distanceSquared = Vector2.DistanceSquared(enemy.Transform.Position, origin);
            if (distanceSquared >= closestSquared || !enemy.IsTargetable)
                continue;
            closest = enemy;
            closestSquared = distanceSquared;
        }
        return closest;
    }

    public static Enemy? FindRandomEnemy(Predicate<Enemy>? exclude = null)
    {
        Enemy? picked = null;
        int candidates = 0;
        foreach (Enemy enemy in Enemies)
        {
            if (!enemy.IsTargetable || exclude?.Invoke(enemy) == true)
                continue;
            // Replacing the pick with a chance of 1 in n gives all n candidates the same chance, in a single pass.
            candidates++;
            if (GameRandom.Range(0, candidates) == 0)
                picked = enemy;
        }
        return picked;
    }
}
