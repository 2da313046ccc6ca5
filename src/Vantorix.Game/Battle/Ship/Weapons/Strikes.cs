using System.Numerics;

namespace Vantorix.Game;

/// <summary>What the player's fire meets, and how that is hurt: one answer for beams, blasts and seekers.</summary>
public static class Strikes
{
    static readonly int Mask = Layers.Mask("Enemy", "Wall");
    static readonly Hit[] OnTheWay = new Hit[64];

    /// <summary>Neither a target nor an obstacle, like the parts of a boss whose phase has not come.</summary>
    static bool LetsPass(GameObject thing) => thing.GetInParent<Enemy>() is { LetsShotsPass: true };

    /// <summary>Mirrors and walls belong to somebody, but missiles would circle them for ever.</summary>
    static bool IsObstacle(GameObject thing) => thing.Layer == Layers.Wall || thing.Get<MGObstructor>() != null;

    /// <summary>Rocks of iron are none: missiles pass through them, and would circle them as well. Nor are the parts of a boss that his shield covers.</summary>
    public static bool IsTarget(GameObject thing) =>
        !IsObstacle(thing) && thing.GetInParent<Enemy>() is { hp: > 0, LetsShotsPass: false, IsCovered: false }
        || thing.Get<Stone>() is { hp: > 0, isIron: false };

    /// <summary>What ends a beam: the first thing that does not let it pass.</summary>
    public static Hit? First(Vector2 from, float radius, Vector2 way, float reach)
    {
        int count = All(from, radius, way, reach, OnTheWay);
        return count > 0 ? OnTheWay[0] : null;
    }

    /// <summary>Everything that a broad ray meets, nearest first.</summary>
    public static int All(Vector2 from, float radius, Vector2 way, float reach, Hit[] into)
    {
        int count = Physics.CircleCastAll(from, radius, way, reach, into, Mask), kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (!LetsPass(into[i].Object))
                into[kept++] = into[i];
        }
        return kept;
    }

    /// <summary>Everything in a circle, as it came into the field.</summary>
    public static int Around(Vector2 at, float radius, Collider[] into) => Physics.OverlapCircle(at, radius, into, Mask);

    /// <summary>Hurts an enemy, a rock or an egg; false when it is none of them.</summary>
    /// <param name="bossPercent">Of a boss's health, instead of the damage.</param>
    public static bool Strike(GameObject thing, float damage, DamageType kind = DamageType.Beam, float bossPercent = 0, float bossFactor = 1)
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
