using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The template that most weapons of the player use for their bullets, and the parts that other bullets share with it.
/// A weapon chooses the sprite when it fires.
/// </summary>
static class BulletTemplates
{
    public static void Register()
    {
        Templates.Register("PlayerBullet", static root => SetUpBullet(root));
        Templates.Register(
            "Ship7Orb",
            static root =>
            {
                PlayerBullet orb = SetUpBullet(root);
                orb.DespawnDelay = 0.25f;
                AddTrail(root, seconds: 0.25f, width: 0.14f, "#B57BFFC0", "#5B2BFF00");
                root.Add<Ship7OrbLook>();
            }
        );
    }

    /// <param name="seconds">How long each point of the trail remains visible.</param>
    public static void AddTrail(GameObject root, float seconds, float width, string startColor, string endColor)
    {
        TrailRenderer trail = root.Add<TrailRenderer>();
        trail.Seconds = seconds;
        trail.StartWidth = width;
        trail.Additive = true;
        trail.StartColor = Color.FromHex(startColor);
        trail.EndColor = Color.FromHex(endColor);
        trail.SortingLayer = "PlayerBullets";
        trail.Order = -20;
    }

    /// <summary>
    /// Sets up a bullet. The sprite is on the bullet's own object, so that scaling it also enlarges the hit box.
    /// </summary>
    public static PlayerBullet SetUpBullet(GameObject root)
    {
        root.Tag = ContactTags.PlayerShot;
        root.Layer = CollisionLayers.PlayerBullet;
        SpriteRenderer sprite = root.Add<SpriteRenderer>();
        sprite.SortingLayer = "PlayerBullets";
        sprite.Additive = true;
        PlayerBullet bullet = root.Add<PlayerBullet>();
        bullet.HitBox = root.Add<BoxCollider>();
        return bullet;
    }
}
