/*
 * Draws a bolt with a pooled object: Between spawns it, sets its two ends and its end time, and
 * Update redraws it until that time, then returns it to the pool.
 */
namespace Vantorix.Game;

/// <summary>A flickering bolt between two objects that lasts for a moment.</summary>
public sealed class ThunderLightning : Component
{
    public const string Template = "UniverseX/Lightning";

    public LineRenderer line = null!;

    LastSeen from;
    LastSeen to;
    double ends;

    public static void Between(Transform from, Transform to, float seconds, bool sparks = true)
    {
        ThunderLightning bolt = Pools.Spawn<ThunderLightning>(Template);
        bolt.from = new(from);
        bolt.to = new(to);
        bolt.ends = Time.Now + seconds;
        // Sets the points at once, so the line does not wait for the first Update.
        bolt.Stretch();
        if (sparks)
            BulletController.SpawnImpact("ThunderHit", to.Position, 0, ImpactType.BulletImpact, true);
    }

    void Stretch() => line.SetPoints(from.Follow(), to.Follow());

    protected override void Update()
    {
        if (Time.Now >= ends)
        {
            Pools.Despawn(GameObject);
            return;
        }
        // A new random offset in each update makes the bolt flicker.
        line.TextureOffset = Rng.Value;
        Stretch();
    }
}
