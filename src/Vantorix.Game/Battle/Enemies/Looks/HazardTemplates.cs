namespace Vantorix.Game;

/// <summary>
/// Templates of what enemies shoot, drop and throw. Objects that destroy the ship on contact have the tag "Ebull".
/// </summary>
static class HazardTemplates
{
    public static void Register()
    {
        Templates.Register("BullEnemy", Bullet);
        Templates.Register("BombEnemy", static root => Bomb(root, isDynamite: false));
        Templates.Register("DynamiteEnemy", static root => Bomb(root, isDynamite: true));
        Templates.Register("BulletBomb", Shell);
        Templates.Register("BulletFlashGun", Strike);
        Templates.Register("Bull_StickyBomb", Web);
        Templates.Register("StoneBullet", ThrownRock);
        Templates.Register("BombLaser", FallingLaser);
    }

    static void Bullet(GameObject root)
    {
        TemplateParts.Circle(root, 0.07f, "Ebull", Layers.EnemyBullet);
        TemplateParts.AddSprite(root, "bullets/enemy-orb-m", 0, "EnemyBullets", "shot-orange");
        root.Add<EBull>().speed = 4;
    }

    static void Bomb(GameObject root, bool isDynamite)
    {
        Ebomb bomb = root.Add<Ebomb>();
        bomb.isDynamite = isDynamite;
        bomb.bombExplosion = "explosion-medium";
        bomb.collider = TemplateParts.Circle(root, 0.2f, "Ebull", Layers.EnemyBullet);
        bomb.bomb1 = TemplateParts.AddSprite(
            TemplateParts.AddChild(root, "Core"),
            isDynamite ? "hazards/dynamite" : "bullets/enemy-bomb",
            0,
            "EnemyBullets"
        );
        bomb.bomb2 = TemplateParts.Light(
            TemplateParts.AddChild(root, "Alarm"),
            "effects/glow",
            "#FF302000",
            1,
            "EnemyBullets"
        );
        bomb.bomb2.Transform.LocalScale = new Vector2(0.6f);
        GameObject reach = TemplateParts.AddChild(root, "Reach");
        SpriteRenderer ring = TemplateParts.Light(reach, "effects/ring-thin", "#FF6A4A00", 1, "EnemyBullets");
        reach.Transform.LocalScale = new Vector2(Ebomb.BlastRadius / ring.Sprite!.Size.X * 2.1f);
        bomb.effect = TemplateParts.AddChild(root, "Blast", active: false);
        ImpactTemplates.AddParticles(bomb.effect, "BombBlast", playNow: true);
        bomb.dangerousZone = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Fire"),
            "DangerZone",
            playNow: false
        );
        if (isDynamite)
        {
            bomb.effectDynamite = TemplateParts.AddChild(root, "Fuse", new Vector2(0, 0.2f), active: false);
            ImpactTemplates.AddParticles(bomb.effectDynamite, "DynamiteTrail", playNow: true);
        }
        bomb.animBomb = TemplateParts.Animate(root, isDynamite ? "Dynamite" : "EnemyBomb");
    }

    static void Shell(GameObject root)
    {
        BulletBomb shell = root.Add<BulletBomb>();
        TemplateParts.Circle(root, 0.16f, "Ebull", Layers.EnemyBullet);
        TemplateParts.AddSprite(
            TemplateParts.AddChild(root, "Core"),
            "bullets/enemy-bomb",
            0,
            "EnemyBullets",
            "shot-magenta"
        );
        shell.effectExplosion = TemplateParts.AddChild(root, "Blast", active: false);
        ImpactTemplates.AddParticles(shell.effectExplosion, "BombBlast", playNow: true);
        shell.fire = root.Add<SkarvelCircleShot>();
        shell.fire._BulletTemplate = "orb@magenta";
        shell.fire._BulletNum = 14;
        shell.fire._BulletSpeed = 3;
    }

    static void Strike(GameObject root)
    {
        BulletFlashGun strike = root.Add<BulletFlashGun>();
        strike.target = TemplateParts.AddChild(root, "Aim", active: false);
        TemplateParts.AddSprite(strike.target, "effects/target-mark", 0, "EnemyBullets", "main=#ff6a50");
        strike.target.Add<MGSpin>().speed = 120;
        GameObject blast = TemplateParts.AddChild(root, "Blast");
        strike.col = TemplateParts.Circle(blast, 1, "Ebull", Layers.EnemyBullet);
        strike.psTrail = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Trail"),
            "StrikeTrail",
            playNow: false
        );
        strike.psExplosion = ImpactTemplates.AddParticles(
            TemplateParts.AddChild(root, "Flash"),
            "StrikeBlast",
            playNow: false
        );
    }

    static void Web(GameObject root)
    {
        TemplateParts.AddSprite(TemplateParts.AddChild(root, "Web"), "effects/web", 0, "Far");
        ImpactTemplates.AddParticles(root, "StickyWeb", playNow: true);
        root.Add<StickyWeb>();
        MGWebber hold = root.Add<MGWebber>();
        hold.range = 1;
        hold.speedMult = 0.4f;
    }

    static void ThrownRock(GameObject root)
    {
        TemplateParts.Circle(root, 0.25f, "Ebull", Layers.Enemy);
        GameObject rock = TemplateParts.AddChild(root, "Rock");
        rock.Transform.LocalScale = new Vector2(1.3f);
        TemplateParts.AddSprite(rock, "rocks/rock-3-small", 0, "Enemies");
        root.Add<MGSpin>().speed = 200;
        root.Add<StoneBullet>();
    }

    static void FallingLaser(GameObject root)
    {
        BombLaser laser = root.Add<BombLaser>();
        laser.ojTrail = TemplateParts.AddChild(root, "Warning", active: false);
        laser.ojTrail.Add<MGPlayAudioRemote>().sound = "warning";
        Beam(laser.ojTrail, 0.14f, "#FF7060C0");
        GameObject beam = TemplateParts.AddChild(root, "Beam", active: false);
        Beam(beam, 1, "#FF5080");
        Beam(beam, 0.35f, "#FFFFFF");
        beam.Tag = "Ebull";
        beam.Layer = Layers.EnemyBullet;
        beam.Add<BoxCollider>().Size = new Vector2(0.45f, 14);
        beam.Add<LoopingSound>().clip = "boss-beam-loop";
        laser.anim = TemplateParts.Animate(root, "BombLaser");
    }

    /// <summary>Adds a beam down the whole field. The sprite is horizontal, so it is turned by 90 degrees.</summary>
    static void Beam(GameObject parent, float width, string color)
    {
        GameObject lightObject = TemplateParts.AddChild(parent, "Light");
        lightObject.Transform.LocalRotation = 90;
        SpriteRenderer light = TemplateParts.Light(lightObject, "effects/beam", color, 1, "EnemyBullets");
        light.DrawMode = DrawMode.Sliced;
        light.Size = new Vector2(14, width);
    }
}
