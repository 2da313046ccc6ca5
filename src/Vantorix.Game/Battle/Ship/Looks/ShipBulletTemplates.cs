using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of bullets with their own look or movement: missiles, waves, blades, arrows and fireballs.
/// </summary>
static class ShipBulletTemplates
{
    const int Skins = 7;

    public static void Register()
    {
        Templates.Register("Rocket", static thing => Missile(thing, null));
        Templates.Register("RocketMiniShip", static thing => Missile(thing, null));
        Templates.Register("BulletRocket11", static thing => Missile(thing, "bullets/missile-2"));
        Templates.Register(
            "BulletMain11",
            static thing => AddSprite(BulletTemplates.Bullet(thing), "bullets/wave-3", "fire-cold", 1.2f)
        );
        Templates.Register("BulletMain12Left", Main12);
        Templates.Register("BulletMain12Right", Main12);
        Templates.Register("BulletMain13Left", static thing => Main13(thing, true));
        Templates.Register("BulletMain13Right", static thing => Main13(thing, true));
        Templates.Register("BulletSub13", static thing => Main13(thing, false));
        Templates.Register("BulletBlade13", static thing => BulletTemplates.Bullet(thing).destroyDelay = 0);
        Templates.Register("BladeShip13", Blade13);
        Templates.Register("BullPlayer_skill10", Arrow10);
        for (int skin = 2; skin < Skins; skin++)
            Templates.Register("BullPlayer_skill10_" + skin, Arrow10);
        Templates.Register("fireball", static thing => Fireball(thing, 0));
        for (int i = 1; i < Skins; i++)
        {
            int skin = i;
            Templates.Register("fireball" + (skin + 1), thing => Fireball(thing, skin));
        }
    }

    /// <summary>Adds a sprite of its own to a bullet, which bullet patterns do not replace.</summary>
    public static SpriteRenderer AddSprite(BulletController bullet, string drawing, string palette, float scale)
    {
        SpriteRenderer look = ShipLooks.Picture(
            bullet.GameObject,
            "Look",
            drawing,
            0,
            additive: true,
            palette: palette
        );
        look.SortingLayer = "PlayerBullets";
        look.Transform.LocalScale = new Vector2(scale);
        return look;
    }

    static void Missile(GameObject thing, string? drawing)
    {
        BulletController missile = BulletTemplates.Bullet(thing);
        if (drawing != null)
            AddSprite(missile, drawing, "fire-cold", 1).Additive = false;
        thing.Get<SpriteRenderer>()!.Additive = false;
        missile.customImpactTemplate = "MissileHit";
        BulletTemplates.Trail(thing, 0.22f, 0.12f, "#9BE8FFC0", "#2A6BFF00");
    }

    /// <summary>These bullets are so fast that they need a trail to close the gap between two rows.</summary>
    static void Main12(GameObject thing)
    {
        thing.Add<BulletShip12>().sprBullet = AddSprite(
            BulletTemplates.Bullet(thing),
            "bullets/twin-1",
            "fire-violet",
            1
        );
        BulletTemplates.Trail(thing, 0.12f, 0.1f, "#B58CFFA0", "#6B3BFF00");
    }

    static void Main13(GameObject thing, bool isMain)
    {
        BulletController bullet = BulletTemplates.Bullet(thing);
        BulletShip13 look = thing.Add<BulletShip13>();
        look.isMainBull = isMain;
        if (isMain)
            look.bulletSub = [Part(bullet, 0, 0.3f), Part(bullet, 0.5f, -0.2f), Part(bullet, -0.5f, -0.2f)];
        else
            BulletTemplates.Trail(thing, 0.14f, 0.09f, "#B06BFFB0", "#5B2BFF00");
    }

    static GameObject Part(BulletController bullet, float x, float y)
    {
        SpriteRenderer part = AddSprite(bullet, "bullets/glaive-1", "fire-violet", 0.7f);
        part.Transform.LocalPosition = new Vector2(x, y);
        return part.GameObject;
    }

    static void Blade13(GameObject thing)
    {
        BladeShip13 blade = thing.Add<BladeShip13>();
        blade.sprBlade = ShipLooks.Picture(thing, "Blade", "ships/evolve-blade", 4);
        blade.attackFx = ShipLooks.Effect(thing, "Swing", "Ship/BladeSwing", new Vector2(0, 0.3f));
    }

    static void Arrow10(GameObject thing)
    {
        BulletController arrow = BulletTemplates.Bullet(thing);
        arrow.oriScale = thing.Transform.LocalScale = new Vector2(1.5f);
        BulletTemplates.Trail(thing, 0.3f, 0.3f, "#CFE8FFA0", "#4A7BFF00");
    }

    static void Fireball(GameObject thing, int skin)
    {
        thing.Add<FireBallParticle>();
        ParticleSystem flames = ImpactTemplates.Particles(thing, "Ship/Fireball", playNow: true, "PlayerBullets");
        flames.StartColor = BeamLooks.GlowColorOf(ShotColor.Indigo, skin);
    }
}
