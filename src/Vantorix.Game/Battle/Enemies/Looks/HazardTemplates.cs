/*
 * Registers eight hazard templates and assembles their objects from sprites, colliders, particles
 * and shots. The builders only put parts together and hand links to the component that runs the
 * hazard, such as EnemyBomb or LaserBomb. Bombs and dynamite share AddBombParts, and both parts of
 * the laser bomb are drawn by AddBeam. Parts built inactive, and particles with playNow off, wait
 * until they are switched on or played through those links.
 */
namespace Vantorix.Game;

/// <summary>Templates of what enemies shoot, drop and throw.</summary>
static class HazardTemplates
{
    /// <summary>Drawn in front of the enemies.</summary>
    const string BulletLayer = "EnemyBullets";
    /// <summary>
    /// Used for both the drawn length and the collider of the beam, so that the deadly area stays
    /// as long as the picture.
    /// </summary>
    const float BeamLength = 14;

    /// <summary>
    /// The names come from the components themselves, so a template is registered under the same
    /// name that its class offers to other code.
    /// </summary>
    public static void Register()
    {
        Templates.Register(EnemyBullet.Template, BuildBullet);
        Templates.Register(EnemyBomb.Template, BuildBomb);
        Templates.Register(Dynamite.Template, BuildDynamite);
        Templates.Register(BurstingShell.Template, BuildShell);
        Templates.Register(FlashGunStrike.Template, BuildStrike);
        Templates.Register(StickyWeb.Template, BuildWeb);
        Templates.Register(ThrownRock.Template, BuildThrownRock);
        Templates.Register(LaserBomb.Template, BuildLaserBomb);
    }

    /// <summary>
    /// AddCircle also sets the tag and layer of the root, which is what makes the bullet deadly to
    /// the ship.
    /// </summary>
    static void BuildBullet(GameObject root)
    {
        TemplateParts.AddCircle(root, 0.07f, ContactTags.DeadlyToShip, CollisionLayers.EnemyBullet);
        TemplateParts.AddSprite(root, "bullets/enemy-orb-medium", layer: BulletLayer, palette: "shot-orange");
        root.Add<EnemyBullet>().Speed = 4;
    }

    static void BuildBomb(GameObject root)
    {
        EnemyBomb bomb = root.Add<EnemyBomb>();
        AddBombParts(root, bomb, "bullets/enemy-bomb");
        bomb.Animator = TemplateParts.AddAnimator(root, "Hazards/EnemyBomb");
    }

    /// <summary>
    /// Dynamite is an EnemyBomb, so AddBombParts can fill its inherited fields. Only the fuse and
    /// the animation are added here.
    /// </summary>
    static void BuildDynamite(GameObject root)
    {
        Dynamite dynamite = root.Add<Dynamite>();
        AddBombParts(root, dynamite, "hazards/dynamite");
        dynamite.ThrowEffect = TemplateParts.AddChild(root, "Fuse", new Vector2(0, 0.2f), active: false);
        EffectParts.AddParticles(dynamite.ThrowEffect, "DynamiteTrail", playNow: true);
        dynamite.Animator = TemplateParts.AddAnimator(root, "Hazards/Dynamite");
    }

    /// <summary>
    /// Expects the bomb component to be on the root already and fills in its links. The collider
    /// goes on the root, while the picture gets a child of its own and can change without affecting
    /// the hit area.
    /// </summary>
    static void AddBombParts(GameObject root, EnemyBomb bomb, string sprite)
    {
        bomb.ExplosionSound = "explosion-medium";
        bomb.Collider = TemplateParts.AddCircle(root, 0.2f, ContactTags.DeadlyToShip, CollisionLayers.EnemyBullet);
        bomb.BodySprite = TemplateParts.AddSprite(TemplateParts.AddChild(root, "Core"), sprite, layer: BulletLayer);
        // The last two digits of the colour are its alpha: 00 makes the light invisible at first.
        bomb.ArmedSprite = AddHiddenLight(root, "Alarm", "effects/glow", "#FF302000");
        bomb.ArmedSprite.Transform.LocalScale = new Vector2(0.6f);
        AddReach(root);
        // There are two ways to start an effect here. The blast is an inactive object whose
        // particles play once it is activated; the danger zone is an active object whose particle
        // system has to be told to play.
        bomb.BlastEffect = TemplateParts.AddChild(root, "Blast", active: false);
        EffectParts.AddParticles(bomb.BlastEffect, "BombBlast", playNow: true);
        bomb.DangerZoneEffect = EffectParts.AddParticles(
            TemplateParts.AddChild(root, "Fire"),
            "DangerZone",
            playNow: false
        );
    }

    /// <summary>Adds a ring that shows how far the blast reaches.</summary>
    static void AddReach(GameObject root)
    {
        // Slightly more than two, because the ring does not touch the edges of its picture.
        const float PictureWidthPerRadius = 2.1f;
        SpriteRenderer ring = AddHiddenLight(root, "Reach", "effects/ring-thin", "#FF6A4A00");
        // Dividing by the width of the sprite makes the result independent of the picture's size.
        // For example, with a blast radius of 2 and a picture 4 units wide, the scale is 2 / 4 *
        // 2.1 = 1.05, and the ring is drawn 4.2 units wide. The sprite is not null, because
        // AddHiddenLight has just loaded it.
        ring.Transform.LocalScale = new Vector2(EnemyBomb.BlastRadius / ring.Sprite!.Size.X * PictureWidthPerRadius);
    }

    /// <summary>Adds a light that is transparent until the animation shows it.</summary>
    static SpriteRenderer AddHiddenLight(GameObject root, string name, string sprite, string color) =>
        TemplateParts.AddLight(TemplateParts.AddChild(root, name), sprite, color, order: 1, layer: BulletLayer);

    /// <summary>A shell that bursts into bullets or a web.</summary>
    static void BuildShell(GameObject root)
    {
        BurstingShell shell = root.Add<BurstingShell>();
        TemplateParts.AddCircle(root, 0.16f, ContactTags.DeadlyToShip, CollisionLayers.EnemyBullet);
        TemplateParts.AddSprite(
            TemplateParts.AddChild(root, "Core"),
            "bullets/enemy-bomb",
            layer: BulletLayer,
            palette: "shot-magenta"
        );
        shell.ExplosionEffect = TemplateParts.AddChild(root, "Blast", active: false);
        EffectParts.AddParticles(shell.ExplosionEffect, "BombBlast", playNow: true);
        // The shot sits on the root without a gun, so the shell has to fire it. Fourteen bullets
        // in a full ring are about 26 degrees apart.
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
        TemplateParts.AddSprite(strike.TargetMark, "effects/target-mark", layer: BulletLayer, palette: "main=#ff6a50");
        strike.TargetMark.Add<Rotator>().Speed = 120;
        // The deadly tag, the layer and the collider go on this child, so the aiming mark beside
        // it does not hurt the ship.
        GameObject blast = TemplateParts.AddChild(root, "Blast");
        strike.BlastCollider = TemplateParts.AddCircle(blast, 1, ContactTags.DeadlyToShip, CollisionLayers.EnemyBullet);
        // Trail and flash do not play on creation. The strike keeps their particle systems so that
        // it can start each at its own moment.
        strike.TrailEffect = EffectParts.AddParticles(
            TemplateParts.AddChild(root, "Trail"),
            "StrikeTrail",
            playNow: false
        );
        strike.ExplosionEffect = EffectParts.AddParticles(
            TemplateParts.AddChild(root, "Flash"),
            "StrikeBlast",
            playNow: false
        );
    }

    static void BuildWeb(GameObject root)
    {
        // Drawn on the "Far" layer, not on that of the bullets. No collider is added here, because
        // ShipSlower works with a range; its factor of 0.4 turns a speed of 5 into 2.
        TemplateParts.AddSprite(TemplateParts.AddChild(root, "Web"), "effects/web", layer: "Far");
        EffectParts.AddParticles(root, "StickyWeb", playNow: true);
        root.Add<StickyWeb>();
        ShipSlower slower = root.Add<ShipSlower>();
        slower.Range = 1;
        slower.ShipSpeedFactor = 0.4f;
    }

    static void BuildThrownRock(GameObject root)
    {
        // Unlike the other deadly hazards here, this one is on the layer of enemies, as the rocks
        // of RockTemplates are.
        TemplateParts.AddCircle(root, 0.25f, ContactTags.DeadlyToShip, CollisionLayers.Enemy);
        GameObject rock = TemplateParts.AddChild(root, "Rock");
        // Enlarges the picture only; the hit radius on the root stays 0.25. The rotator can turn
        // the whole root, because a circle is the same at any angle.
        rock.Transform.LocalScale = new Vector2(1.3f);
        TemplateParts.AddSprite(rock, "rocks/rock-3-small");
        root.Add<Rotator>().Speed = 200;
        root.Add<ThrownRock>();
    }

    /// <summary>A laser bomb: a thin warning line, and then a beam in its place.</summary>
    static void BuildLaserBomb(GameObject root)
    {
        LaserBomb laser = root.Add<LaserBomb>();
        // The warning gets neither a tag nor a collider, so it is harmless. Its sound plays when
        // the object is enabled, together with the line.
        laser.WarningLine = TemplateParts.AddChild(root, "Warning", active: false);
        laser.WarningLine.Add<SoundOnEnable>().SoundName = "warning";
        AddBeam(laser.WarningLine, 0.14f, "#FF7060C0");
        GameObject beam = TemplateParts.AddChild(root, "Beam", active: false);
        // Two lights make up the beam: a wide coloured glow, and a narrow white core within it.
        AddBeam(beam, 1, "#FF5080");
        AddBeam(beam, 0.35f, "#FFFFFF");
        beam.Tag = ContactTags.DeadlyToShip;
        beam.Layer = CollisionLayers.EnemyBullet;
        // The collider is wider than the white core (0.35) but narrower than the glow (1), so a
        // ship that only grazes the outer glow, more than 0.225 from the centre, is not hit.
        beam.Add<BoxCollider>().Size = new Vector2(0.45f, BeamLength);
        beam.Add<LoopingSound>().SoundName = "boss-beam-loop";
        laser.Animator = TemplateParts.AddAnimator(root, "Hazards/LaserBomb");
    }

    /// <summary>Adds a beam down the whole field. The sprite is horizontal, so it is turned by 90 degrees.</summary>
    static void AddBeam(GameObject parent, float width, string color)
    {
        // The light gets a child of its own so that only the picture is turned. The parent keeps
        // its axes, which is why the collider of the beam has its length in Y while the size of
        // the light has it in X.
        GameObject lightObject = TemplateParts.AddChild(parent, "Light");
        lightObject.Transform.LocalRotation = 90;
        SpriteRenderer light = TemplateParts.AddLight(lightObject, "effects/beam", color, order: 1, layer: BulletLayer);
        light.DrawMode = DrawMode.Sliced;
        light.Size = new Vector2(BeamLength, width);
    }
}
