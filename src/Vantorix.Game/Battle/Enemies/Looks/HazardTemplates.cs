namespace Vantorix.Game;

/// <summary>Templates of what enemies shoot, drop and throw.</summary>
static class HazardTemplates
{
    /// <summary>Tag of objects that destroy the ship on contact.</summary>
    const string DeadlyTag = "Ebull";

    const float BeamLength = 14;

    public static void Register()
    {
        Templates.Register("BullEnemy", BuildBullet);
        Templates.Register("BombEnemy", static root => BuildBomb(root, isDynamite: false));
        Templates.Register("DynamiteEnemy", static root => BuildBomb(root, isDynamite: true));
        Templates.Register("BulletBomb", BuildShell);
        Templates.Register("BulletFlashGun", BuildStrike);
        Templates.Register("Bull_StickyBomb", BuildWeb);
        Templates.Register("StoneBullet", BuildThrownRock);
        Templates.Register("BombLaser", BuildLaserBomb);
    }

    static void BuildBullet(GameObject root)
    {
        TemplateParts.AddCircle(root, 0.07f, DeadlyTag, CollisionLayers.EnemyBullet);
        TemplateParts.AddSprite(root, "bullets/enemy-orb-m", layer: "EnemyBullets", palette: "shot-orange");
        root.Add<EnemyBullet>().Speed = 4;
    }

    static void BuildBomb(GameObject root, bool isDynamite)
    {
        EnemyBomb bomb = root.Add<EnemyBomb>();
        bomb.IsDynamite = isDynamite;
        bomb.ExplosionSound = "explosion-medium";
        bomb.Collider = TemplateParts.AddCircle(root, 0.2f, DeadlyTag, CollisionLayers.EnemyBullet);
        bomb.BodySprite = TemplateParts.AddSprite(
            TemplateParts.AddChild(root, "Core"),
            isDynamite ? "hazards/dynamite" : "bullets/enemy-bomb",
            layer: "EnemyBullets"
        );
        bomb.ArmedSprite = TemplateParts.AddLight(
            TemplateParts.AddChild(root, "Alarm"),
            "effects/glow",
            "#FF302000",
            order: 1,
            layer: "EnemyBullets"
        );
        bomb.ArmedSprite.Transform.LocalScale = new Vector2(0.6f);
        // The ring shows how far the blast reaches.
        GameObject reach = TemplateParts.AddChild(root, "Reach");
        SpriteRenderer ring = TemplateParts.AddLight(
            reach,
            "effects/ring-thin",
            "#FF6A4A00",
            order: 1,
            layer: "EnemyBullets"
        );
        reach.Transform.LocalScale = new Vector2(EnemyBomb.BlastRadius / ring.Sprite!.Size.X * 2.1f);
        bomb.BlastEffect = TemplateParts.AddChild(root, "Blast", active: false);
        ImpactTemplates.AddParticles(bomb.BlastEffect, "BombBlast", playNow: true);
        bomb.DangerZoneEffect = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Fire"),
            "DangerZone",
            playNow: false
        );
        if (isDynamite)
        {
            bomb.ThrowEffect = TemplateParts.AddChild(root, "Fuse", new Vector2(0, 0.2f), active: false);
            ImpactTemplates.AddParticles(bomb.ThrowEffect, "DynamiteTrail", playNow: true);
        }
        bomb.Animator = TemplateParts.AddAnimator(root, isDynamite ? "Dynamite" : "EnemyBomb");
    }

    /// <summary>A shell that bursts into bullets or a web.</summary>
    static void BuildShell(GameObject root)
    {
        BurstingShell shell = root.Add<BurstingShell>();
        TemplateParts.AddCircle(root, 0.16f, DeadlyTag, CollisionLayers.EnemyBullet);
        TemplateParts.AddSprite(
            TemplateParts.AddChild(root, "Core"),
            "bullets/enemy-bomb",
            layer: "EnemyBullets",
            palette: "shot-magenta"
        );
        shell.ExplosionEffect = TemplateParts.AddChild(root, "Blast", active: false);
        ImpactTemplates.AddParticles(shell.ExplosionEffect, "BombBlast", playNow: true);
        shell.BurstShot = root.Add<CircleShot>();
        shell.BurstShot.BulletTemplate = "orb@magenta";
        shell.BurstShot.BulletCount = 14;
        shell.BurstShot.BulletSpeed = 3;
    }

    /// <summary>A strike of the flash gun: a mark shows where it will hit.</summary>
    static void BuildStrike(GameObject root)
    {
        FlashGunStrike strike = root.Add<FlashGunStrike>();
        strike.TargetMark = TemplateParts.AddChild(root, "Aim", active: false);
        TemplateParts.AddSprite(
            strike.TargetMark,
            "effects/target-mark",
            layer: "EnemyBullets",
            palette: "main=#ff6a50"
        );
        strike.TargetMark.Add<Rotator>().Speed = 120;
        GameObject blast = TemplateParts.AddChild(root, "Blast");
        strike.BlastCollider = TemplateParts.AddCircle(blast, 1, DeadlyTag, CollisionLayers.EnemyBullet);
        strike.TrailEffect = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Trail"),
            "StrikeTrail",
            playNow: false
        );
        strike.ExplosionEffect = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Flash"),
            "StrikeBlast",
            playNow: false
        );
    }

    static void BuildWeb(GameObject root)
    {
        TemplateParts.AddSprite(TemplateParts.AddChild(root, "Web"), "effects/web", layer: "Far");
        ImpactTemplates.AddParticles(root, "StickyWeb", playNow: true);
        root.Add<StickyWeb>();
        ShipSlower slower = root.Add<ShipSlower>();
        slower.Range = 1;
        slower.ShipSpeedFactor = 0.4f;
    }

    static void BuildThrownRock(GameObject root)
    {
        TemplateParts.AddCircle(root, 0.25f, DeadlyTag, CollisionLayers.Enemy);
        GameObject rock = TemplateParts.AddChild(root, "Rock");
        rock.Transform.LocalScale = new Vector2(1.3f);
        TemplateParts.AddSprite(rock, "rocks/rock-3-small");
        root.Add<Rotator>().Speed = 200;
        root.Add<ThrownRock>();
    }

    /// <summary>A laser bomb: a thin warning line, and then a beam in its place.</summary>
    static void BuildLaserBomb(GameObject root)
    {
        LaserBomb laser = root.Add<LaserBomb>();
        laser.WarningLine = TemplateParts.AddChild(root, "Warning", active: false);
        laser.WarningLine.Add<SoundOnEnable>().SoundName = "warning";
        AddBeam(laser.WarningLine, 0.14f, "#FF7060C0");
        GameObject beam = TemplateParts.AddChild(root, "Beam", active: false);
        AddBeam(beam, 1, "#FF5080");
        AddBeam(beam, 0.35f, "#FFFFFF");
        beam.Tag = DeadlyTag;
        beam.Layer = CollisionLayers.EnemyBullet;
        beam.Add<BoxCollider>().Size = new Vector2(0.45f, BeamLength);
        beam.Add<LoopingSound>().SoundName = "boss-beam-loop";
        laser.Animator = TemplateParts.AddAnimator(root, "BombLaser");
    }

    /// <summary>Adds a beam down the whole field. The sprite is horizontal, so it is turned by 90 degrees.</summary>
    static void AddBeam(GameObject parent, float width, string color)
    {
        GameObject lightObject = TemplateParts.AddChild(parent, "Light");
        lightObject.Transform.LocalRotation = 90;
        SpriteRenderer light = TemplateParts.AddLight(
            lightObject,
            "effects/beam",
            color,
            order: 1,
            layer: "EnemyBullets"
        );
        light.DrawMode = DrawMode.Sliced;
        light.Size = new Vector2(BeamLength, width);
    }
}
