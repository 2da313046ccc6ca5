using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of the player's lightning chains, explosions with a growing hit circle, and burning ground.
/// </summary>
static class BlastTemplates
{
    public static void Register()
    {
        Templates.Register("BullPlayer_Chain", static thing => Chain(thing, "#BFE4FF"));
        Templates.Register("BullPlayer_ChainEMP", static thing => Chain(thing, "#C8A0FF"));
        Templates.Register(
            "PSChainHit",
            static thing =>
                thing.Add<MGChainBullet_Hit>().ps = ImpactTemplates.Particles(thing, "lightning-spark", playNow: false)
        );

        for (int level = 0; level < 3; level++)
        {
            float reach = 0.9f + 0.25f * level;
            Templates.Register(
                "BullPlayer_3Evolve" + level,
                thing => Jump(thing.Add<MGEvolveBull3>(), "Ship/PlasmaBlast", reach).psTrail = Trail(thing)
            );
        }
        Templates.Register(
            "BullPlayer_7Evolve",
            static thing =>
            {
                MGEvolveBull7Explosion shot = Jump(thing.Add<MGEvolveBull7Explosion>(), "freeze", 1.3f);
                (shot.psTrailL, shot.psTrailR) = (Trail(thing), Trail(thing));
            }
        );
        Templates.Register(
            "BullPlayer_11Evolve",
            static thing => Jump(thing.Add<BulletEvolve11Ice>(), "freeze", 1.3f).psTrail = Trail(thing)
        );

        Templates.Register("MissileExplosion4", static thing => Bomb(thing, "Ship/PlasmaBlast", 1, "explosion-tiny"));
        Templates.Register("FxBull6InjExp", static thing => Bomb(thing, "Ship/ToxicBlast", 1.2f, "explosion-tiny"));
        Templates.Register("ShieldChargeBlast", ShieldChargeBlast);
        Templates.Register("SmokeTrail", static thing => Attached(thing, "smoke-trail"));
        Templates.Register("FxSkill10", static thing => Attached(thing, "Ship/ArrowSparks"));
        Templates.Register("BurningZone", static thing => Burning(thing, 0.9f));
        Templates.Register("BurningWing", static thing => Burning(thing, Camera.ViewHalfHeight));
    }

    static void Attached(GameObject thing, string effect)
    {
        ImpactTemplates.Particles(thing, effect, playNow: true);
        thing.Add<MGEffectAttacher>();
    }

    /// <summary>The bullet hits every enemy that the chain moves it onto. Only the chain despawns it.</summary>
    static void Chain(GameObject thing, string color)
    {
        BulletController bullet = BulletTemplates.Bullet(thing);
        bullet.destroyedOnHit = bullet.destroyOffScreen = false;
        MGChainBullet chain = thing.Add<MGChainBullet>();
        chain.shootOnEnable = false;
        chain.bulletController = bullet;
        chain.acHit = GAMESTATE.SOUND_MINI_5;
        chain.maxLength = 6;
        LineRenderer line = ShipLooks.Child(thing, "Link").Add<LineRenderer>();
        line.WorldSpace = true;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = 10;
        line.Texture = Sprite.Load("effects/lightning");
        line.StartWidth = line.EndWidth = 0.4f;
        line.StartColor = line.EndColor = Color.Hex(color);
        chain.lrChain = line;
    }

    static T Jump<T>(T shot, string effect, float reach)
        where T : JumpBullet
    {
        GameObject thing = shot.GameObject;
        (shot.bulletCtrl, shot.col) = Circle(thing, reach);
        shot.psExplosion = ShipLooks.Effect(thing, "Explosion", effect, Vector2.Zero);
        return shot;
    }

    static ParticleSystem Trail(GameObject thing) => ShipLooks.Effect(thing, "Trail", "Ship/JumpTrail", Vector2.Zero);

    /// <summary>
    /// The fuller the charge, the larger the blast. A full charge hits enemies near the centre a second time.
    /// </summary>
    static void ShieldChargeBlast(GameObject thing)
    {
        MGBombExplosion blast = Bomb(thing, "Ship/ChargeBlast", 9, "explosion-large");
        blast.explodeOnEnable = false;
        blast.colLifeTime = 0.5f;
        blast.colExpandTime = 0.45f;
        (blast.bulletCtrlCenter, _) = Circle(thing, 1.3f);
        blast.psExpCenter = ShipLooks.Effect(thing, "Centre", "Ship/PlasmaBlast", Vector2.Zero);
    }

    static MGBombExplosion Bomb(GameObject thing, string effect, float reach, string sound)
    {
        MGBombExplosion bomb = thing.Add<MGBombExplosion>();
        bomb.acExp = sound;
        (bomb.bulletCtrl, bomb.col) = Circle(thing, reach);
        bomb.psExplosion = ShipLooks.Effect(thing, "Explosion", effect, Vector2.Zero);
        bomb.lifeTime = 1.2f;
        bomb.colLifeTime = 0.3f;
        bomb.colExpandTime = 0.15f;
        return bomb;
    }

    /// <summary>Adds a hit circle on an object of its own, so that it can grow without scaling the effects.</summary>
    static (BulletController Bullet, Collider Shape) Circle(GameObject thing, float radius)
    {
        GameObject blast = ShipLooks.Child(thing, "Blast");
        blast.Tag = "bull";
        blast.Layer = Layers.PlayerBullet;
        CircleCollider shape = blast.Add<CircleCollider>();
        shape.Radius = radius;
        BulletController bullet = blast.Add<BulletController>();
        bullet.destroyedOnHit = bullet.destroyOffScreen = false;
        bullet.damageType = DamageType.Explosion;
        return (bullet, shape);
    }

    static void Burning(GameObject thing, float radius)
    {
        MGBurningZone zone = thing.Add<MGBurningZone>();
        zone.radius = radius;
        zone.acExplode = "fire11";
        zone.fxZone = ImpactTemplates.Particles(
            thing,
            radius > 2 ? "Ship/BurningField" : "Ship/BurningGround",
            playNow: false,
            "Background"
        );
        // Above planets and landmarks, below everything that fights.
        zone.fxZone.Order = 6;
    }
}
