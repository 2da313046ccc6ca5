using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Templates of the player's attacks that hit an area instead of a point: lightning chains, blasts whose hit circle
/// grows, and burning ground.
/// </summary>
static class BlastTemplates
{
    public static void Register()
    {
        RegisterChains();
        RegisterJumpBullets();
        RegisterBlasts();
        RegisterBurningGround();
        RegisterAttachedEffects();
    }

    static void RegisterBlasts()
    {
        // The missiles of ship 4.
        Templates.Register(
            "Ship4MissileExplosion",
            static root => BuildBlast(root, "Ship/PlasmaBlast", radius: 1, "explosion-tiny")
        );
        // Enemies that die from the shells of ship 6.
        Templates.Register(
            "ToxicBlast",
            static root => BuildBlast(root, "Ship/ToxicBlast", radius: 1.2f, "explosion-tiny")
        );
        // The shield of ship 8.
        Templates.Register("ShieldChargeBlast", BuildShieldChargeBlast);
    }

    static void RegisterBurningGround()
    {
        // The rockets of ship 9.
        Templates.Register("BurningZone", static root => BuildBurningGround(root, "Ship/BurningGround", radius: 0.9f));
        Templates.Register(
            SuperMode.BurningFieldTemplate,
            static root => BuildBurningGround(root, "Ship/BurningField", Camera.ViewHalfHeight)
        );
    }

    /// <summary>Registers effects that follow a missile, and an arrow of ship 10.</summary>
    static void RegisterAttachedEffects()
    {
        Templates.Register("SmokeTrail", static root => BuildAttachedEffect(root, "SmokeTrail"));
        Templates.Register("ArrowSparks", static root => BuildAttachedEffect(root, "Ship/ArrowSparks"));
    }

    /// <summary>Registers lightning chains in two colours, and the sparks on the enemies that they hit.</summary>
    static void RegisterChains()
    {
        Templates.Register("ChainBullet", static root => BuildChain(root, "#BFE4FF"));
        Templates.Register("EmpChainBullet", static root => BuildChain(root, "#C8A0FF"));
        Templates.Register(
            "ChainHitSparks",
            static root =>
                root.Add<ChainHitSparks>().Sparks = EffectParts.AddParticles(root, "LightningSpark", playNow: false)
        );
    }

    /// <summary>Registers the shots of evolved ships and their drones that jump straight to their target.</summary>
    static void RegisterJumpBullets()
    {
        for (int level = 0; level < 3; level++)
        {
            float radius = 0.9f + 0.25f * level;
            Templates.Register(
                "PlasmaJumpBullet" + level,
                root => SetUpJumpBullet(root.Add<PlasmaJumpBullet>(), "Ship/PlasmaBlast", radius).Trail = AddTrail(root)
            );
        }
        Templates.Register(
            "Ship7FreezeBullet",
            static root =>
            {
                Ship7FreezeBullet shot = SetUpJumpBullet(root.Add<Ship7FreezeBullet>(), "Freeze", radius: 1.3f);
                shot.LeftTrail = AddTrail(root);
                shot.RightTrail = AddTrail(root);
            }
        );
        Templates.Register(
            "Ship11FreezeBullet",
            static root =>
                SetUpJumpBullet(root.Add<Ship11FreezeBullet>(), "Freeze", radius: 1.3f).Trail = AddTrail(root)
        );
    }

    /// <summary>Builds an effect that follows a bullet.</summary>
    static void BuildAttachedEffect(GameObject root, string effect)
    {
        EffectParts.AddParticles(root, effect, playNow: true);
        root.Add<FollowingEffect>();
    }

    /// <summary>The bullet hits every enemy that the chain moves it onto. Only the chain despawns it.</summary>
    static void BuildChain(GameObject root, string color)
    {
        PlayerBullet bullet = BulletTemplates.SetUpBullet(root);
        bullet.ShouldEndOnHit = bullet.ShouldDespawnOffScreen = false;
        ChainBullet chain = root.Add<ChainBullet>();
        chain.Bullet = bullet;
        chain.HitSound = Sounds.ThunderDroneShot;
        chain.MaxPoints = 6;
        LineRenderer line = ShipLooks.AddChild(root, "Link").Add<LineRenderer>();
        line.WorldSpace = true;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = 10;
        line.Texture = Sprite.Load("effects/lightning");
        line.StartWidth = line.EndWidth = 0.4f;
        line.StartColor = line.EndColor = Color.FromHex(color);
        chain.LinkTemplate = line;
    }

    /// <summary>Adds the hit circle and the explosion with which the shot appears at its target.</summary>
    static T SetUpJumpBullet<T>(T shot, string effect, float radius)
        where T : JumpBullet
    {
        GameObject root = shot.GameObject;
        (shot.Bullet, shot.HitCollider) = AddHitCircle(root, radius);
        shot.ExplosionEffect = ShipLooks.AddEffect(root, "Explosion", effect, Vector2.Zero);
        return shot;
    }

    static ParticleSystem AddTrail(GameObject root) =>
        ShipLooks.AddEffect(root, "Trail", "Ship/JumpTrail", Vector2.Zero);

    /// <summary>
    /// The fuller the charge, the larger the blast. A full charge hits enemies near the centre a second time.
    /// </summary>
    static void BuildShieldChargeBlast(GameObject root)
    {
        GrowingExplosion blast = BuildBlast(root, "Ship/ChargeBlast", radius: 9, "explosion-large");
        blast.ShouldExplodeOnEnable = false;
        blast.HitSeconds = 0.5f;
        blast.GrowSeconds = 0.45f;
        (blast.CenterBullet, _) = AddHitCircle(root, radius: 1.3f);
        blast.CenterEffect = ShipLooks.AddEffect(root, "Centre", "Ship/PlasmaBlast", Vector2.Zero);
    }

    /// <summary>Builds a blast whose hit circle grows quickly to the given radius.</summary>
    static GrowingExplosion BuildBlast(GameObject root, string effect, float radius, string sound)
    {
        GrowingExplosion blast = root.Add<GrowingExplosion>();
        blast.ExplosionSound = sound;
        (blast.Bullet, blast.HitCollider) = AddHitCircle(root, radius);
        blast.ExplosionEffect = ShipLooks.AddEffect(root, "Explosion", effect, Vector2.Zero);
        blast.LifeSeconds = 1.2f;
        blast.HitSeconds = 0.3f;
        blast.GrowSeconds = 0.15f;
        return blast;
    }

    /// <summary>Adds a hit circle on an object of its own, so that it can grow without scaling the effects.</summary>
    static (PlayerBullet Bullet, Collider Circle) AddHitCircle(GameObject parent, float radius)
    {
        GameObject circle = ShipLooks.AddChild(parent, "Blast");
        circle.Tag = ContactTags.PlayerShot;
        circle.Layer = CollisionLayers.PlayerBullet;
        CircleCollider collider = circle.Add<CircleCollider>();
        collider.Radius = radius;
        PlayerBullet bullet = circle.Add<PlayerBullet>();
        bullet.ShouldEndOnHit = bullet.ShouldDespawnOffScreen = false;
        bullet.DamageType = DamageType.Explosion;
        return (bullet, collider);
    }

    static void BuildBurningGround(GameObject root, string effect, float radius)
    {
        BurningZone zone = root.Add<BurningZone>();
        zone.Radius = radius;
        zone.StartSound = "fire";
        zone.ZoneEffect = EffectParts.AddParticles(root, effect, playNow: false, "Background");
        // Above planets and landmarks, below everything that fights.
        zone.ZoneEffect.Order = 6;
    }
}
