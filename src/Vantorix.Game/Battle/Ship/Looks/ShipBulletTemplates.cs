using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of the bullets of ships 9 to 13 and of drone rockets. The template that all other bullets share is not
/// enough for them: they have a trail, a sprite that no weapon changes, or components of their own.
/// </summary>
static class ShipBulletTemplates
{
    public static void Register()
    {
        // Ship 9 and drones.
        Templates.Register("Rocket", static root => BuildMissile(root, fixedSprite: null));
        Templates.Register("DroneRocket", static root => BuildMissile(root, fixedSprite: null));
        for (int skin = 0; skin < ShipSkinController.SkinCount; skin++)
            RegisterFireball(skin);
        // Ship 10.
        Templates.Register("Ship10Arrow", BuildShip10Arrow);
        // Ship 11.
        Templates.Register("Ship11Rocket", static root => BuildMissile(root, fixedSprite: "bullets/missile-2"));
        Templates.Register(
            "Ship11PiercingShot",
            static root => AddSprite(BulletTemplates.SetUpBullet(root), "bullets/wave-3", "fire-cyan", scale: 1.2f)
        );
        // Ship 12.
        Templates.Register("Ship12BulletLeft", BuildShip12MainBullet);
        Templates.Register("Ship12BulletRight", BuildShip12MainBullet);
        // Ship 13.
        Templates.Register("Ship13MainBulletLeft", static root => BuildShip13Bullet(root, isMain: true));
        Templates.Register("Ship13MainBulletRight", static root => BuildShip13Bullet(root, isMain: true));
        Templates.Register("Ship13SmallBullet", static root => BuildShip13Bullet(root, isMain: false));
        Templates.Register("Ship13ThrownBlade", static root => BulletTemplates.SetUpBullet(root).DespawnDelay = 0);
        Templates.Register("Ship13BattleBlade", BuildShip13Blade);
    }

    /// <summary>Returns the template of ship 9's fireball with a skin. The first skin, 0, has no number.</summary>
    public static string GetFireballName(int skin) => skin == 0 ? "fireball" : "fireball" + (skin + 1);

    static void RegisterFireball(int skin) =>
        Templates.Register(GetFireballName(skin), root => BuildFireball(root, skin));

    /// <summary>
    /// Adds a sprite that the bullet always keeps. Weapons and patterns only replace the one on the bullet's own
    /// object.
    /// </summary>
    public static SpriteRenderer AddSprite(PlayerBullet bullet, string sprite, string palette, float scale)
    {
        SpriteRenderer renderer = ShipLooks.AddSprite(
            bullet.GameObject,
            "Look",
            sprite,
            0,
            additive: true,
            palette: palette
        );
        renderer.SortingLayer = "PlayerBullets";
        renderer.Transform.LocalScale = new Vector2(scale);
        return renderer;
    }

    /// <param name="fixedSprite">The sprite of all such missiles; null if the weapon chooses one.</param>
    static void BuildMissile(GameObject root, string? fixedSprite)
    {
        PlayerBullet missile = BulletTemplates.SetUpBullet(root);
        if (fixedSprite != null)
            AddSprite(missile, fixedSprite, "fire-cyan", scale: 1).Additive = false;
        root.Get<SpriteRenderer>()!.Additive = false;
        missile.CustomImpactTemplate = "MissileHit";
        BulletTemplates.AddTrail(root, seconds: 0.22f, width: 0.12f, "#9BE8FFC0", "#2A6BFF00");
    }

    /// <summary>
    /// Builds a bullet of ship 12's streams. It is so fast that it needs a trail to close the gap to the next one.
    /// </summary>
    static void BuildShip12MainBullet(GameObject root)
    {
        root.Add<Ship12BulletLook>().Picture = AddSprite(
            BulletTemplates.SetUpBullet(root),
            "bullets/twin-1",
            "fire-violet",
            scale: 1
        );
        BulletTemplates.AddTrail(root, seconds: 0.12f, width: 0.1f, "#B58CFFA0", "#6B3BFF00");
    }

    /// <param name="isMain">Whether this is a heavy shot, which consists of several blades.</param>
    static void BuildShip13Bullet(GameObject root, bool isMain)
    {
        PlayerBullet bullet = BulletTemplates.SetUpBullet(root);
        Ship13Bullet bullet13 = root.Add<Ship13Bullet>();
        bullet13.IsMainBullet = isMain;
        if (!isMain)
        {
            BulletTemplates.AddTrail(root, seconds: 0.14f, width: 0.09f, "#B06BFFB0", "#5B2BFF00");
            return;
        }
        bullet13.ExtraBlades =
        [
            AddBladePart(bullet, x: 0, y: 0.3f),
            AddBladePart(bullet, x: 0.5f, y: -0.2f),
            AddBladePart(bullet, x: -0.5f, y: -0.2f),
        ];
    }

    static GameObject AddBladePart(PlayerBullet bullet, float x, float y)
    {
        SpriteRenderer part = AddSprite(bullet, "bullets/glaive-1", "fire-violet", scale: 0.7f);
        part.Transform.LocalPosition = new Vector2(x, y);
        return part.GameObject;
    }

    /// <summary>Builds one of the two blades that float beside ship 13.</summary>
    static void BuildShip13Blade(GameObject root)
    {
        Ship13BattleBlade blade = root.Add<Ship13BattleBlade>();
        blade.BladeSprite = ShipLooks.AddSprite(root, "Blade", "ships/evolve-blade", order: 4);
        blade.SwingEffect = ShipLooks.AddEffect(root, "Swing", "Ship/BladeSwing", new Vector2(0, 0.3f));
    }

    static void BuildShip10Arrow(GameObject root)
    {
        PlayerBullet arrow = BulletTemplates.SetUpBullet(root);
        arrow.BaseScale = root.Transform.LocalScale = new Vector2(1.5f);
        BulletTemplates.AddTrail(root, seconds: 0.3f, width: 0.3f, "#CFE8FFA0", "#4A7BFF00");
    }

    static void BuildFireball(GameObject root, int skin)
    {
        root.Add<FireballFlames>();
        ParticleSystem flames = EffectParts.AddParticles(root, "Ship/Fireball", playNow: true, "PlayerBullets");
        flames.StartColor = BeamLooks.GetGlowColor(ShotColor.Indigo, skin);
    }
}
