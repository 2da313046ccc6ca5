using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Finds what the player's fire hits and damages it, with the same rules for beams, explosions and homing bullets.
/// </summary>
public static class HitScan
{
    static readonly int Mask = Layers.Mask("Enemy", "Wall");
    static readonly Hit[] HitBuffer = new Hit[64];

    /// <summary>Neither a target nor an obstacle, for example the parts of a boss whose phase has not begun.</summary>
    static bool LetsPass(GameObject thing) => thing.GetInParent<Enemy>() is { LetsShotsPass: true };

    /// <summary>Mirrors and walls may belong to an enemy, but missiles would circle them forever.</summary>
    static bool IsObstacle(GameObject thing) => thing.Layer == Layers.Wall || thing.Get<MGObstructor>() != null;

    /// <summary>
    /// Missiles pass through iron rocks and would circle them forever, so these are no targets. Parts that a boss's
    /// shield covers are none either.
    /// </summary>
    public static bool IsTarget(GameObject thing) =>
        !IsObstacle(thing) && thing.GetInParent<Enemy>() is { hp: > 0, LetsShotsPass: false, IsShieldedByOthers: false }
        || thing.Get<Stone>() is { hp: > 0, isIron: false };

    /// <summary>Returns the first thing that stops a beam.</summary>
    public static Hit? First(Vector2 from, float radius, Vector2 way, float reach)
    {
        int count = All(from, radius, way, reach, HitBuffer);
        return count > 0 ? HitBuffer[0] : null;
    }

    /// <summary>
    /// Fills the buffer with everything that a wide beam hits, nearest first, and returns the number.
    /// </summary>
    public static int All(Vector2 from, float radius, Vector2 way, float reach, Hit[] into)
    {
        int count = Physics.CircleCastAll(from, radius, way, reach, into, Mask);
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (!LetsPass(into[i].Object))
                into[kept++] = into[i];
        }
        return kept;
    }

    /// <summary>Fills the buffer with everything in a circle, oldest first, and returns the number.</summary>
    public static int Around(Vector2 at, float radius, Collider[] into) =>
        Physics.OverlapCircle(at, radius, into, Mask);

    /// <summary>Damages an enemy, a rock or an egg. Returns false if the object is none of them.</summary>
    /// <param name="bossPercent">Percentage of a boss's health, which replaces the damage if it is not 0.</param>
    public static bool TryDamage(
        GameObject thing,
        float damage,
        DamageType kind = DamageType.Beam,
        float bossPercent = 0,
        float bossFactor = 1
    )
    {
        if (thing.Get<Enemy>() is { } enemy)
            enemy.TakeDamageByLaser(damage, bossPercent, kind, bossFactor);
        else if (thing.Get<Stone>() is { } rock)
            rock.TakeDamageByLaser(damage, kind);
        else if (thing.Get<EggController>() is { } egg)
            egg.Crack(damage);
        else
            return false;
        return true;
    }
}
