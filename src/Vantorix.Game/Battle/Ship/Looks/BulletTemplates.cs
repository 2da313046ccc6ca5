using System.Numerics;

namespace Vantorix.Game;

/// <summary>Templates of the player's bullets.</summary>
static class BulletTemplates
{
    public static void Register()
    {
        Templates.Register("BullPlayer", static root => Bullet(root));
        Templates.Register(
            "BullPlayerNew2",
            static root =>
            {
                BulletController orb = Bullet(root);
                orb.destroyDelay = 0.25f;
                Trail(root, 0.25f, 0.14f, "#B57BFFC0", "#5B2BFF00");
                root.Add<MGBull7Sub>();
            }
        );
    }

    public static void Trail(GameObject root, float seconds, float width, string startColor, string endColor)
    {
        TrailRenderer trail = root.Add<TrailRenderer>();
        trail.Seconds = seconds;
        trail.StartWidth = width;
        trail.Additive = true;
        trail.StartColor = Color.Hex(startColor);
        trail.EndColor = Color.Hex(endColor);
        trail.SortingLayer = "PlayerBullets";
        trail.Order = -20;
    }

    /// <summary>
    /// Sets up a bullet. The sprite is on the bullet's own object, so that scaling it also enlarges the hit box.
    /// </summary>
    public static BulletController Bullet(GameObject root)
    {
        root.Tag = "bull";
        root.Layer = Layers.PlayerBullet;
        SpriteRenderer sprite = root.Add<SpriteRenderer>();
        sprite.SortingLayer = "PlayerBullets";
        sprite.Additive = true;
        BulletController bullet = root.Add<BulletController>();
        bullet.hitBox = root.Add<BoxCollider>();
        return bullet;
    }
}
