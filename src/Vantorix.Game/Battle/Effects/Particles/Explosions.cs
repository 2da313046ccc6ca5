namespace Vantorix.Game;

/// <summary>Plays the explosions from the templates in <c>OneShotExplosions</c>, and similar short effects.</summary>
public static class Explosions
{
    static readonly Dictionary<string, ReusedExplosion> SharedExplosions = [];

    /// <summary>
    /// Plays an explosion at the end of the frame. Returns its object, or null if there is no such explosion.
    /// </summary>
    /// <param name="usePool">
    /// Whether each explosion has an object of its own. Usually, one object plays all of a kind.
    /// </param>
    /// <param name="color">Replaces the explosion's own colour.</param>
    public static Transform? Play(
        string id,
        Vector2 position,
        bool usePool = false,
        float scale = 1,
        Color? color = null
    )
    {
        if (FindOrCreate(id, position, usePool) is not { } explosion)
            return null;
        if (explosion.Transform.LocalScale.X != scale)
            explosion.Transform.LocalScale = new Vector2(scale);
        explosion.RequestExplosion(position, color);
        return explosion.Transform;
    }

    static ReusedExplosion? FindOrCreate(string id, Vector2 position, bool usePool)
    {
        if (usePool)
            return Pools.Spawn<ReusedExplosion>(id, position);
        if (SharedExplosions.TryGetValue(id, out ReusedExplosion? shared) && shared.Exists())
            return shared;
        string path = "OneShotExplosions/" + id;
        if (!Templates.Exists(path))
            return null;
        ReusedExplosion? created = Templates.Create(path, position).Get<ReusedExplosion>();
        if (created != null)
            SharedExplosions[id] = created;
        return created;
    }
}
