using System.Numerics;

namespace Vantorix.Game;

/// <summary>Templates of the player's bullets.</summary>
static class BulletTemplates
{
    public static void Register()
    {
        Templates.Register("BullPlayer", static thing => Bullet(thing));
        Templates.Register(
            "BullPlayerNew2",
            static thing =>
            {
                BulletController orb = Bullet(thing);
                orb.destroyDelay = 0.25f;
                Trail(thing, 0.25f, 0.14f, "#B57BFFC0", "#5B2BFF00");
                thing.Add<MGBull7Sub>();
            }
        );
    }

    public static void Trail(GameObject thing, float seconds, float width, string from, string to)
    {
        TrailRenderer trail = thing.Add<TrailRenderer>();
        trail.Seconds = seconds;
        trail.StartWidth = width;
        trail.Additive = true;
        trail.StartColor = Color.Hex(from);
        trail.EndColor = Color.Hex(to);
        trail.SortingLayer = "PlayerBullets";
        trail.Order = -20;
    }

    /// <summary>
    /// Sets up a bullet. The sprite is on the bullet's own object, so that scaling it also enlarges the hit box.
    /// </summary>
    public static BulletController Bullet(GameObject thing)
    {
        thing.Tag = "bull";
        thing.Layer = Layers.PlayerBullet;
        SpriteRenderer sprite = thing.Add<SpriteRenderer>();
        sprite.SortingLayer = "PlayerBullets";
        sprite.Additive = true;
        BulletController bullet = thing.Add<BulletController>();
        bullet.hitBox = thing.Add<BoxCollider>();
        return bullet;
    }
}
