using System.Numerics;

namespace Vantorix.Game;

/// <summary>Effects shared by the whole battle.</summary>
public partial class GameManager
{
    static readonly Dictionary<string, MGOneShotExplosion> OneShots = [];

    /// <summary>
    /// Plays an explosion. Without the pool, one shared object plays all explosions of that name at the end of the
    /// frame, so the caller can still set its damage.
    /// </summary>
    /// <param name="color">Replaces the explosion's own colour.</param>
    public static Transform? PlayOneShotExplosion(
        string id,
        Vector2 position,
        bool usePool,
        float scale,
        Color? color = null
    )
    {
        if (GetOneShot(id, position, usePool) is not { } explosion)
            return null;
        if (explosion.Transform.LocalScale.X != scale)
            explosion.Transform.LocalScale = new Vector2(scale);
        explosion.ExplodeAt(position, color);
        return explosion.Transform;
    }

    static MGOneShotExplosion? GetOneShot(string id, Vector2 position, bool usePool)
    {
        if (usePool)
            return Pools.Spawn<MGOneShotExplosion>(id, position);
        if (OneShots.TryGetValue(id, out MGOneShotExplosion? shared) && shared.IsAlive())
            return shared;
        string path = "OneShotExplosions/" + id;
        if (!Templates.Exists(path))
            return null;
        MGOneShotExplosion? created = Templates.Create(path, position).Get<MGOneShotExplosion>();
        if (created != null)
            OneShots[id] = created;
        return created;
    }

    public void PlayEvadeEffect(Vector2 pos) => Pools.Spawn("FxEvade", pos);

    public static void PlayCritEffect(Vector2 pos) => PlayOneShotExplosion("FxCrit", pos, false, 1);

    /// <summary>The delayed explosion that ship 6 injects into enemies.</summary>
    public static void Bull6InjExplode(Vector2 pos, float damage, float scale)
    {
        MGBombExplosion blast = Pools.Spawn<MGBombExplosion>("FxBull6InjExp", pos);
        blast.Transform.LocalScale = new Vector2(scale);
        blast.bulletCtrl?.SetDamage(damage, attachElement: false);
    }
}
