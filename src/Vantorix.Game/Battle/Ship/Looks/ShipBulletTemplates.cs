using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of bullets with their own look or movement: missiles, waves, blades, arrows and fireballs.
/// </summary>
static class ShipBulletTemplates
{
    public static void Register()
    {
        Templates.Register("Rocket", static root => Missile(root, null));
        Templates.Register("RocketMiniShip", static root => Missile(root, null));
        Templates.Register("BulletRocket11", static root => Missile(root, "bullets/missile-2"));
        Templates.Register(
            "BulletMain11",
            static root => AddSprite(BulletTemplates.Bullet(root), "bullets/wave-3", "fire-cold", 1.2f)
        );
        Templates.Register("BulletMain12Left", MainBullet12);
        Templates.Register("BulletMain12Right", MainBullet12);
        Templates.Register("BulletMain13Left", static root => Bullet13(root, true));
        Templates.Register("BulletMain13Right", static root => Bullet13(root, true));
        Templates.Register("BulletSub13", static root => Bullet13(root, false));
        Templates.Register("BulletBlade13", static root => BulletTemplates.Bullet(root).destroyDelay = 0);
        Templates.Register("BladeShip13", Blade13);
        Templates.Register("BullPlayer_skill10", Arrow10);
        for (int skin = 2; skin < MGShipSkinController.SkinCount; skin++)
            Templates.Register("BullPlayer_skill10_" + skin, Arrow10);
        Templates.Register("fireball", static root => Fireball(root, 0));
        for (int i = 1; i < MGShipSkinController.SkinCount; i++)
        {
            int skin = i;
            Templates.Register("fireball" + (skin + 1), root => Fireball(root, skin));
        }
    }

    /// <summary>Adds a sprite of its own to a bullet, which bullet patterns do not replace.</summary>
    public static SpriteRenderer AddSprite(BulletController bullet, string sprite, string palette, float scale)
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

    static void Missile(GameObject root, string? sprite)
    {
        BulletController missile = BulletTemplates.Bullet(root);
        if (sprite != null)
            AddSprite(missile, sprite, "fire-cold", 1).Additive = false;
        root.Get<SpriteRenderer>()!.Additive = false;
        missile.customImpactTemplate = "MissileHit";
        BulletTemplates.Trail(root, 0.22f, 0.12f, "#9BE8FFC0", "#2A6BFF00");
    }

    /// <summary>These bullets are so fast that they need a trail to close the gap between two rows.</summary>
    static void MainBullet12(GameObject root)
    {
        root.Add<BulletShip12>().sprBullet = AddSprite(
            BulletTemplates.Bullet(root),
            "bullets/twin-1",
            "fire-violet",
            1
        );
        BulletTemplates.Trail(root, 0.12f, 0.1f, "#B58CFFA0", "#6B3BFF00");
    }

    static void Bullet13(GameObject root, bool isMain)
    {
        BulletController bullet = BulletTemplates.Bullet(root);
        BulletShip13 component = root.Add<BulletShip13>();
        component.isMainBull = isMain;
        if (isMain)
            component.bulletSub = [Part(bullet, 0, 0.3f), Part(bullet, 0.5f, -0.2f), Part(bullet, -0.5f, -0.2f)];
        else
            BulletTemplates.Trail(root, 0.14f, 0.09f, "#B06BFFB0", "#5B2BFF00");
    }

    static GameObject Part(BulletController bullet, float x, float y)
    {
        SpriteRenderer part = AddSprite(bullet, "bullets/glaive-1", "fire-violet", 0.7f);
        part.Transform.LocalPosition = new Vector2(x, y);
        return part.GameObject;
    }

    static void Blade13(GameObject root)
    {
        BladeShip13 blade = root.Add<BladeShip13>();
        blade.sprBlade = ShipLooks.AddSprite(root, "Blade", "ships/evolve-blade", 4);
        blade.attackFx = ShipLooks.AddEffect(root, "Swing", "Ship/BladeSwing", new Vector2(0, 0.3f));
    }

    static void Arrow10(GameObject root)
    {
        BulletController arrow = BulletTemplates.Bullet(root);
        arrow.oriScale = root.Transform.LocalScale = new Vector2(1.5f);
        BulletTemplates.Trail(root, 0.3f, 0.3f, "#CFE8FFA0", "#4A7BFF00");
    }

    static void Fireball(GameObject root, int skin)
    {
        root.Add<FireBallParticle>();
        ParticleSystem flames = ImpactTemplates.AddParticles(root, "Ship/Fireball", playNow: true, "PlayerBullets");
        flames.StartColor = BeamLooks.GlowColorOf(ShotColor.Indigo, skin);
    }
}
