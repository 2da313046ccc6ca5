/*
 * Draws a bolt from a pool between two transforms until its time is up. ShowBetween sets the ends
 * and the end time, then Update redraws the line each frame and finally returns the bolt to the
 * pool.
 */
namespace Vantorix.Game;

/// <summary>A flickering bolt between two objects that lasts for a moment.</summary>
public sealed class LightningBolt : Component
{
    public const string Template = "UniverseX/Lightning";

    public LineRenderer Line = null!;

    LastKnownPosition from;
    LastKnownPosition to;
    double endTime;

    public static void ShowBetween(Transform from, Transform to, float seconds, bool sparks = true)
    {
        LightningBolt bolt = Pools.Spawn<LightningBolt>(Template);
        bolt.from = new(from);
        bolt.to = new(to);
        bolt.endTime = Time.Now + seconds;
        // Sets the points at once, so a reused bolt does not keep its previous line until the
        // first Update.
        bolt.Stretch();
        if (sparks)
            ImpactEffects.Spawn("ThunderHit", to.Position);
    }

    void Stretch() => Line.SetPoints(from.GetPosition(), to.GetPosition());

    protected override void Update()
    {
        if (Time.Now >= endTime)
        {
            Pools.Despawn(GameObject);
            return;
        }
        Line.TextureOffset = GameRandom.Fraction;
        Stretch();
    }
}
