/*
 * Registers five templates of wave enemies and builds their object trees in code. Each of the five
 * builders first calls WaveEnemy, which puts together the shared parts and stores links to them in
 * the Enemy component, and then changes what sets its own kind apart. That order matters: the
 * builders go on to use enemy.look or the EnemyFly, which exist only once WaveEnemy has run.
 * Marks, shield, ice and the flying gun are built inactive, and Enemy holds the links through
 * which they can be switched on.
 */
namespace Vantorix.Game;

/// <summary>
/// The wave enemies. All are built alike: what is hit and flies at the root, below it a child that hops when it is hit, below that
/// the body with its wings; beside them the place it returns to, its marks, its shield, its ice and its guns.
/// </summary>
static class EnemyTemplates
{

    public static void Register()
    {
        Templates.Register("MiniEnemy", MiniEnemy);
        Templates.Register("EnemySquid", Squid);
        Templates.Register("EnemyGun", Gunner);
        Templates.Register("EnemyBomb", Bomber);
        Templates.Register("EnemyLucky", Lucky);
    }

    /// <summary>
    /// Builds the parts common to the five templates and returns the Enemy, so that the caller can
    /// override its values afterwards. The box collider sits on the root, so scaling or animating
    /// the look below does not change the area that can be hit.
    /// </summary>
    static Enemy WaveEnemy(GameObject thing)
    {
        (thing.Tag, thing.Layer) = ("Ebull", Layers.Enemy);
        thing.Add<BoxCollider>().Size = new Vector2(0.62f, 0.56f);
        Enemy enemy = thing.Add<Enemy>();
        thing.Add<EnemyFly>().enemy = enemy;
        Body(thing, enemy);
        enemy.posReturn = Build.Child(thing, "Return").Transform;
        enemy.posReFastAttack = new Vector2(0, 9);
        Marks(thing, enemy);
        Shield(thing, enemy);
        Ice(thing, enemy);
        Guns(thing, enemy);
        return enemy;
    }

    /// <summary>
    /// Fills both EnemyLook and Enemy with the same three renderers, so a sprite set through the
    /// look is also what Enemy sees. The animator sits on "Look" and not on its parent "Hop", which
    /// keeps the hop on a transform of its own.
    /// </summary>
    static void Body(GameObject thing, Enemy enemy)
    {
        GameObject look = Build.Child(Build.Child(thing, "Hop"), "Look");
        EnemyLook parts = look.Add<EnemyLook>();
        GameObject left = Build.Child(look, "Left", new Vector2(-0.1f, 0.05f));
        // A negative X scale mirrors the wing, because both sides use the same drawing. The
        // offsets of -0.1 and 0.1 place the two symmetrically.
        left.Transform.LocalScale = new Vector2(-1, 1);
        // The e01 pictures are only a start: EnemyLook.ShowWithPalette replaces body and wings
        // when a kind is shown.
        parts.right = Build.Picture(Build.Child(look, "Right", new Vector2(0.1f, 0.05f)), "enemies/e01-wing", -1);
        parts.left = Build.Picture(left, "enemies/e01-wing", -1);
        parts.body = Build.Picture(Build.Child(look, "Body"), "enemies/e01-body");
        Build.Animate(look, "WaveEnemy");
        (enemy.look, enemy.sprBody, enemy.sprLeft, enemy.sprRight) = (parts, parts.body, parts.left, parts.right);
    }

    /// <summary>
    /// Builds three marks that start inactive. The particles of two of them have playNow set, since
    /// activating the object is what should show them.
    /// </summary>
    static void Marks(GameObject thing, Enemy enemy)
    {
        enemy.effectBigEnemy = Build.Child(thing, "Big", active: false);
        Build.Light(enemy.effectBigEnemy, "effects/rays", "#FF9A2A90", -4).Transform.LocalScale = new Vector2(0.8f);
        enemy.effectBigEnemy.Add<MGSpin>().speed = 40;
        enemy.fxFire = Build.Child(thing, "Last shot", new Vector2(0, 0.1f), active: false);
        ImpactTemplates.Particles(enemy.fxFire, "EnemyAngry", playNow: true, "Enemies").Order = 1;
        enemy.fxFrozenAtt = Build.Child(thing, "Frost", active: false);
        ImpactTemplates.Particles(enemy.fxFrozenAtt, "EnemyFrost", playNow: true, "Enemies").Order = 1;
    }

    /// <summary>
    /// The shield has a collider with a tag of its own, "ShieldEnemy", so a hit on it can be told
    /// from one on the body, whose tag is "Ebull".
    /// </summary>
    static void Shield(GameObject thing, Enemy enemy)
    {
        GameObject shield = enemy.objShield = Build.Child(thing, "Shield", active: false);
        Build.Circle(shield, 0.9f, "ShieldEnemy", Layers.Enemy);
        enemy.sprShield = Build.Picture(shield, "effects/shield", 2);
        enemy.animatorShield = Build.Animate(shield, "ShieldPulse");
        shield.Transform.LocalScale = new Vector2(0.64f);
    }

    /// <summary>
    /// Loads the three ice pictures in advance, with index 0 holding ice-1, which is also the
    /// picture that the renderer starts with.
    /// </summary>
    static void Ice(GameObject thing, Enemy enemy)
    {
        enemy.frozenObj = Build.Child(thing, "Ice", active: false);
        enemy.sprFrozen = [.. Enumerable.Range(1, 3).Select(static i => Sprite.Load("effects/ice-" + i))];
        enemy.frozenSpr = Build.Picture(enemy.frozenObj, "effects/ice-1", 3);
    }

    /// <summary>
    /// Adds three guns, each a pair of a gun and its shot, and one bare shot. The aimed gun has
    /// three ways 14 degrees apart, which together span 28 degrees.
    /// </summary>
    static void Guns(GameObject thing, Enemy enemy)
    {
        (enemy.skarvelAimFire, SkarvelNwayLockOnShot aimed) = Build.Gun<SkarvelNwayLockOnShot>(thing, "Aimed gun", 2.6f, loops: true);
        (aimed._BulletTemplate, aimed._BulletNum, aimed._WayNum, aimed._BetweenAngle, aimed._BulletSpeed) = ("arrow@red", 3, 3, 14, 4.2f);

        (enemy.flyWeapon, enemy.skarvelShotFly) = Build.Gun<SkarvelLinearLockOnShot>(thing, "Flying gun", 0.7f, loops: true, active: false);
        (enemy.skarvelShotFly._BulletTemplate, enemy.skarvelShotFly._BulletNum, enemy.skarvelShotFly._BulletSpeed) = ("rice@magenta", 2, 4);

        (enemy.fireSpecial, SkarvelCircleShot last) = Build.Gun<SkarvelCircleShot>(thing, "Last shot gun", 1, loops: false);
        (last._BulletTemplate, last._BulletNum, last._BulletSpeed, last.useRandomAngle) = ("orb@red", 10, 2.6f, true);

        // This object gets a shot but no gun around it, so no interval or loop is set here and the
        // shot has to be fired through enemy.linearShot.
        GameObject strong = Build.Child(thing, "Strong gun");
        enemy.linearShot = strong.Add<SkarvelLinearLockOnShot>();
        (enemy.linearShot._BulletTemplate, enemy.linearShot._BulletNum, enemy.linearShot._BulletSpeed) = ("ball@orange", 5, 4.5f);
    }

    static void MiniEnemy(GameObject thing)
    {
        Enemy enemy = WaveEnemy(thing);
        (enemy.isMiniEnemy, enemy.hp) = (true, 20);
        // Shrinks only the look. The collider on the root keeps its 0.62 by 0.56.
        enemy.look!.Transform.LocalScale = new Vector2(0.8f);
    }

    /// <summary>Lunges instead of firing.</summary>
    static void Squid(GameObject thing)
    {
        Enemy enemy = WaveEnemy(thing);
        enemy.squid = true;
        // Kinds count from 0 but sprite files from 1, so kind 14 shows e15-body and e15-wing.
        // Without a variant, Show reads the palette from BattleMode.Current, which must therefore
        // be set when this runs.
        enemy.look!.Show(14);
    }

    /// <summary>
    /// Adds a barrel and its control to the usual enemy. EnemyGunCtr and EnemyFly are linked in
    /// both directions, so either can reach the other.
    /// </summary>
    static void Gunner(GameObject thing)
    {
        Enemy enemy = WaveEnemy(thing);
        GameObject gun = Build.Child(thing, "Gun");
        Build.Picture(Build.Child(gun, "Barrel", new Vector2(0, -0.28f)), "effects/enemy-barrel", 1);
        EnemyGunCtr control = gun.Add<EnemyGunCtr>();
        control.patternShot = gun.Add<SkarvelLinearLockOnShot>();
        (control.patternShot._BulletTemplate, control.patternShot._BulletNum, control.patternShot._BulletSpeed) = ("kunai@red", 3, 5);
        control.anim = Build.Animate(gun, "EnemyGun");
        // Cannot be null here, because WaveEnemy has added an EnemyFly to the same object.
        control.enemFly = thing.Get<EnemyFly>()!;
        control.enemFly.enemeGunCtr = control;
    }

    /// <summary>Sinks, swells and bursts.</summary>
    static void Bomber(GameObject thing)
    {
        Enemy enemy = WaveEnemy(thing);
        (enemy.hp, enemy.maxHp, enemy.maxHpOnEnable, enemy.excludeAliveEnemies) = (40, 40, true, false);
        // Kind 11 shows the e12 sprites.
        enemy.look!.Show(11);
        // The dive gets the look as its body, not the root, and a gun that does not loop, so one
        // start gives one burst.
        EnemySpecial dive = thing.Add<EnemySpecial>();
        (dive.enemy, dive.body, dive.isDestroyAtt) = (enemy, enemy.look.GameObject, true);
        (dive.timeDelayStartMove, dive.timeStartMove, dive.timeDelayDestroy, dive.posYStart) = (0.2f, 1.2f, 1.6f, 4.5f);
        (dive.gunAttack, SkarvelCircleShot burst) = Build.Gun<SkarvelCircleShot>(thing, "Burst", 1, loops: false);
        (burst._BulletTemplate, burst._BulletNum, burst._BulletSpeed) = ("orb@yellow", 16, 2.8f);
    }

    static void Lucky(GameObject thing)
    {
        Enemy enemy = WaveEnemy(thing);
        enemy.isLucky = true;
        // Kind 20 shows the e21 sprites. Variant 0 selects the first entry of VariantPalettes,
        // "elite", instead of the palette of the game mode.
        enemy.look!.Show(20, 0);
    }
}
