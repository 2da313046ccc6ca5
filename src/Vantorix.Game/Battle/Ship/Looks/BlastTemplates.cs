using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of the player's lightning chains, explosions with a growing hit circle, and burning ground.
/// </summary>
static class BlastTemplates
{
    public static void Register()
    {
        Templates.Register("BullPlayer_Chain", static root => Chain(root, "#BFE4FF"));
        Templates.Register("BullPlayer_ChainEMP", static root => Chain(root, "#C8A0FF"));
        Templates.Register(
            "PSChainHit",
            static root =>
                root.Add<MGChainBullet_Hit>().ps = ImpactTemplates.AddParticles(root, "lightning-spark", playNow: false)
        );

        for (int level = 0; level < 3; level++)
        {
            float reach = 0.9f + 0.25f * level;
            Templates.Register(
                "BullPlayer_3Evolve" + level,
                root => Jump(root.Add<MGEvolveBull3>(), "Ship/PlasmaBlast", reach).psTrail = Trail(root)
            );
        }
        Templates.Register(
            "BullPlayer_7Evolve",
            static root =>
            {
                MGEvolveBull7Explosion shot = Jump(root.Add<MGEvolveBull7Explosion>(), "freeze", 1.3f);
                shot.psTrailL = Trail(root);
                shot.psTrailR = Trail(root);
            }
        );
        Templates.Register(
            "BullPlayer_11Evolve",
            static root => Jump(root.Add<BulletEvolve11Ice>(), "freeze", 1.3f).psTrail = Trail(root)
        );

        Templates.Register("MissileExplosion4", static root => Bomb(root, "Ship/PlasmaBlast", 1, "explosion-tiny"));
        Templates.Register("FxBull6InjExp", static root => Bomb(root, "Ship/ToxicBlast", 1.2f, "explosion-tiny"));
        Templates.Register("ShieldChargeBlast", ShieldChargeBlast);
        Templates.Register("SmokeTrail", static root => AttachedEffect(root, "smoke-trail"));
        Templates.Register("FxSkill10", static root => AttachedEffect(root, "Ship/ArrowSparks"));
        Templates.Register("BurningZone", static root => BurningGround(root, 0.9f));
        Templates.Register("BurningWing", static root => BurningGround(root, Camera.ViewHalfHeight));
    }

    static void AttachedEffect(GameObject root, string effect)
    {
        ImpactTemplates.AddParticles(root, effect, playNow: true);
        root.Add<MGEffectAttacher>();
    }

    /// <summary>The bullet hits every enemy that the chain moves it onto. Only the chain despawns it.</summary>
    static void Chain(GameObject root, string color)
    {
        BulletController bullet = BulletTemplates.Bullet(root);
        bullet.destroyedOnHit = bullet.destroyOffScreen = false;
        MGChainBullet chain = root.Add<MGChainBullet>();
        chain.shootOnEnable = false;
        chain.bulletController = bullet;
        chain.acHit = Sounds.SOUND_MINI_5;
        chain.maxLength = 6;
        LineRenderer line = ShipLooks.AddChild(root, "Link").Add<LineRenderer>();
        line.WorldSpace = true;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = 10;
        line.Texture = Sprite.Load("effects/lightning");
        line.StartWidth = line.EndWidth = 0.4f;
        line.StartColor = line.EndColor = Color.Hex(color);
        chain.lrChain = line;
    }

    static T Jump<T>(T shot, string effect, float radius)
        where T : JumpBullet
    {
        GameObject root = shot.GameObject;
        (shot.bulletCtrl, shot.col) = Circle(root, radius);
        shot.psExplosion = ShipLooks.AddEffect(root, "Explosion", effect, Vector2.Zero);
        return shot;
    }

    static ParticleSystem Trail(GameObject root) => ShipLooks.AddEffect(root, "Trail", "Ship/JumpTrail", Vector2.Zero);

    /// <summary>
    /// The fuller the charge, the larger the blast. A full charge hits enemies near the centre a second time.
    /// </summary>
    static void ShieldChargeBlast(GameObject root)
    {
        MGBombExplosion blast = Bomb(root, "Ship/ChargeBlast", 9, "explosion-large");
        blast.explodeOnEnable = false;
        blast.colLifeTime = 0.5f;
        blast.colExpandTime = 0.45f;
        (blast.bulletCtrlCenter, _) = Circle(root, 1.3f);
        blast.psExpCenter = ShipLooks.AddEffect(root, "Centre", "Ship/PlasmaBlast", Vector2.Zero);
    }

    static MGBombExplosion Bomb(GameObject root, string effect, float radius, string sound)
    {
        MGBombExplosion bomb = root.Add<MGBombExplosion>();
        bomb.acExp = sound;
        (bomb.bulletCtrl, bomb.col) = Circle(root, radius);
        bomb.psExplosion = ShipLooks.AddEffect(root, "Explosion", effect, Vector2.Zero);
        bomb.lifeTime = 1.2f;
        bomb.colLifeTime = 0.3f;
        bomb.colExpandTime = 0.15f;
        return bomb;
    }

    /// <summary>Adds a hit circle on an object of its own, so that it can grow without scaling the effects.</summary>
    static (BulletController Bullet, Collider Shape) Circle(GameObject parent, float radius)
    {
        GameObject circle = ShipLooks.AddChild(parent, "Blast");
        circle.Tag = "bull";
        circle.Layer = Layers.PlayerBullet;
        CircleCollider collider = circle.Add<CircleCollider>();
        collider.Radius = radius;
        BulletController bullet = circle.Add<BulletController>();
        bullet.destroyedOnHit = bullet.destroyOffScreen = false;
        bullet.damageType = DamageType.Explosion;
        return (bullet, collider);
    }

    static void BurningGround(GameObject root, float radius)
    {
        MGBurningZone zone = root.Add<MGBurningZone>();
        zone.radius = radius;
        zone.acExplode = "fire11";
        zone.fxZone = ImpactTemplates.AddParticles(
            root,
            radius > 2 ? "Ship/BurningField" : "Ship/BurningGround",
            playNow: false,
            "Background"
        );
        // Above planets and landmarks, below everything that fights.
        zone.fxZone.Order = 6;
    }
}
