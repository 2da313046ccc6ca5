namespace Vantorix.Game;

/// <summary>
/// Templates of what enemies shoot, drop and throw. Objects that destroy the ship on contact have the tag "Ebull".
/// </summary>
static class HazardTemplates
{
    public static void Register()
    {
        Templates.Register("BullEnemy", Bullet);
        Templates.Register("BombEnemy", static thing => Bomb(thing, isDynamite: false));
        Templates.Register("DynamiteEnemy", static thing => Bomb(thing, isDynamite: true));
        Templates.Register("BulletBomb", Shell);
        Templates.Register("BulletFlashGun", Strike);
        Templates.Register("Bull_StickyBomb", Web);
        Templates.Register("StoneBullet", ThrownRock);
        Templates.Register("BombLaser", FallingLaser);
    }

    static void Bullet(GameObject thing)
    {
        TemplateParts.Circle(thing, 0.07f, "Ebull", Layers.EnemyBullet);
        TemplateParts.Picture(thing, "bullets/enemy-orb-m", 0, "EnemyBullets", "shot-orange");
        thing.Add<EBull>().speed = 4;
    }

    static void Bomb(GameObject thing, bool isDynamite)
    {
        Ebomb bomb = thing.Add<Ebomb>();
        bomb.isDynamite = isDynamite;
        bomb.bombExplosion = "explosion-medium";
        bomb.collider = TemplateParts.Circle(thing, 0.2f, "Ebull", Layers.EnemyBullet);
        bomb.bomb1 = TemplateParts.Picture(
            TemplateParts.Child(thing, "Core"),
            isDynamite ? "hazards/dynamite" : "bullets/enemy-bomb",
            0,
            "EnemyBullets"
        );
        bomb.bomb2 = TemplateParts.Light(
            TemplateParts.Child(thing, "Alarm"),
            "effects/glow",
            "#FF302000",
            1,
            "EnemyBullets"
        );
        bomb.bomb2.Transform.LocalScale = new Vector2(0.6f);
        GameObject reach = TemplateParts.Child(thing, "Reach");
        reach.Transform.LocalScale = new Vector2(
            Ebomb.BlastRadius
                / TemplateParts.Light(reach, "effects/ring-thin", "#FF6A4A00", 1, "EnemyBullets").Sprite!.Size.X
                * 2.1f
        );
        bomb.effect = TemplateParts.Child(thing, "Blast", active: false);
        ImpactTemplates.Particles(bomb.effect, "BombBlast", playNow: true);
        bomb.dangerousZone = ImpactTemplates.Particles(
            TemplateParts.Child(thing, "Fire"),
            "DangerZone",
            playNow: false
        );
        if (isDynamite)
        {
            bomb.effectDynamite = TemplateParts.Child(thing, "Fuse", new Vector2(0, 0.2f), active: false);
            ImpactTemplates.Particles(bomb.effectDynamite, "DynamiteTrail", playNow: true);
        }
        bomb.animBomb = TemplateParts.Animate(thing, isDynamite ? "Dynamite" : "EnemyBomb");
    }

    static void Shell(GameObject thing)
    {
        BulletBomb shell = thing.Add<BulletBomb>();
        TemplateParts.Circle(thing, 0.16f, "Ebull", Layers.EnemyBullet);
        TemplateParts.Picture(
            TemplateParts.Child(thing, "Core"),
            "bullets/enemy-bomb",
            0,
            "EnemyBullets",
            "shot-magenta"
        );
        shell.effectExplosion = TemplateParts.Child(thing, "Blast", active: false);
        ImpactTemplates.Particles(shell.effectExplosion, "BombBlast", playNow: true);
        shell.fire = thing.Add<SkarvelCircleShot>();
        shell.fire._BulletTemplate = "orb@magenta";
        shell.fire._BulletNum = 14;
        shell.fire._BulletSpeed = 3;
    }

    static void Strike(GameObject thing)
    {
        BulletFlashGun strike = thing.Add<BulletFlashGun>();
        strike.target = TemplateParts.Child(thing, "Aim", active: false);
        TemplateParts.Picture(strike.target, "effects/target-mark", 0, "EnemyBullets", "main=#ff6a50");
        strike.target.Add<MGSpin>().speed = 120;
        GameObject blast = TemplateParts.Child(thing, "Blast");
        strike.col = TemplateParts.Circle(blast, 1, "Ebull", Layers.EnemyBullet);
        strike.psTrail = ImpactTemplates.Particles(TemplateParts.Child(thing, "Trail"), "StrikeTrail", playNow: false);
        strike.psExplosion = ImpactTemplates.Particles(
            TemplateParts.Child(thing, "Flash"),
            "StrikeBlast",
            playNow: false
        );
    }

    static void Web(GameObject thing)
    {
        TemplateParts.Picture(TemplateParts.Child(thing, "Web"), "effects/web", 0, "Far");
        ImpactTemplates.Particles(thing, "StickyWeb", playNow: true);
        thing.Add<StickyWeb>();
        MGWebber hold = thing.Add<MGWebber>();
        hold.range = 1;
        hold.speedMult = 0.4f;
    }

    static void ThrownRock(GameObject thing)
    {
        TemplateParts.Circle(thing, 0.25f, "Ebull", Layers.Enemy);
        GameObject rock = TemplateParts.Child(thing, "Rock");
        rock.Transform.LocalScale = new Vector2(1.3f);
        TemplateParts.Picture(rock, "rocks/rock-3-small", 0, "Enemies");
        thing.Add<MGSpin>().speed = 200;
        thing.Add<StoneBullet>();
    }

    static void FallingLaser(GameObject thing)
    {
        BombLaser laser = thing.Add<BombLaser>();
        laser.ojTrail = TemplateParts.Child(thing, "Warning", active: false);
        laser.ojTrail.Add<MGPlayAudioRemote>().sound = "warning";
        Beam(laser.ojTrail, 0.14f, "#FF7060C0");
        GameObject beam = TemplateParts.Child(thing, "Beam", active: false);
        Beam(beam, 1, "#FF5080");
        Beam(beam, 0.35f, "#FFFFFF");
        beam.Tag = "Ebull";
        beam.Layer = Layers.EnemyBullet;
        beam.Add<BoxCollider>().Size = new Vector2(0.45f, 14);
        beam.Add<LoopingSound>().clip = "boss-beam-loop";
        laser.anim = TemplateParts.Animate(thing, "BombLaser");
    }

    /// <summary>Adds a beam down the whole field. The sprite is horizontal, so it is turned by 90 degrees.</summary>
    static void Beam(GameObject thing, float width, string color)
    {
        GameObject lying = TemplateParts.Child(thing, "Light");
        lying.Transform.LocalRotation = 90;
        SpriteRenderer light = TemplateParts.Light(lying, "effects/beam", color, 1, "EnemyBullets");
        light.DrawMode = DrawMode.Sliced;
        light.Size = new Vector2(14, width);
    }
}
