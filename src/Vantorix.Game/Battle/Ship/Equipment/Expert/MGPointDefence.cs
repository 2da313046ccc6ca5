/*
 * Builds a template for a turret that shoots down enemy bullets around the ship, and runs it.
 * Activate reuses the gun it finds or spawns one, then gives the ship and the duration to the
 * MGEffectAttacher. Update does the rest: it ages the shot line, eases the turret back and, once
 * per interval, searches for one bullet, first in PatternField and then among the physics
 * colliders. Show aims the turret and draws the shot.
 */
namespace Vantorix.Game;

/// <summary>A gun on the ship that shoots down nearby enemy bullets one by one.</summary>
public sealed class MGPointDefence : Component
{
    public const string Template = "PointDefence";
    const float LineSeconds = 0.06f;
    const float ReturnTurnSpeed = 5;

    /// <summary>
    /// Each search writes over this buffer, so only the entries that it counted are current.
    /// </summary>
    static readonly Collider[] ColliderBuffer = new Collider[16];
    /// <summary>
    /// One slot is enough, because a shot takes out one bullet.
    /// </summary>
    static readonly PatternBullet[] PatternBulletBuffer = new PatternBullet[1];
    static readonly int Mask = Layers.Mask("EnemyBullet");

    public float radius = 1.5f;
    public float interval = 0.02f;
    public LineRenderer line = null!;
    public Transform turret = null!;

    float untilNextShot;
    float lineTimeLeft;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                MGPointDefence gun = root.Add<MGPointDefence>();
                // Not drawn as a bubble, because it only stops bullets and is no shield.
                SpriteRenderer reach = ShipLooks.AddSprite(root, "Reach", "effects/ring-thin", 14, additive: true);
                SpriteRenderer sweep = ShipLooks.AddSprite(root, "Sweep", "effects/light-cone", 14, additive: true);
                reach.Color = Color.Hex("#7CF0FF80");
                sweep.Color = Color.Hex("#7CF0FF");
                // The ring sprite spans the diameter, 2 * 1.5 = 3 units by default, while the cone
                // below spans only one radius. Both are sized once here, so a later change of
                // radius does not resize them.
                reach.Transform.LocalScale = new Vector2(2 * gun.radius / reach.Sprite!.Size.X);
                sweep.Transform.LocalScale = new Vector2(gun.radius / sweep.Sprite!.Size.Y);
                sweep.GameObject.Add<MGSpin>().speed = -240;
                gun.turret = ShipLooks.AddSprite(root, "Turret", "ships/turret", 15).Transform;
                // Behind the cockpit, which is the part that can be hit and must stay visible.
                gun.turret.LocalPosition = new Vector2(0, -0.25f);
                gun.turret.LocalScale = new Vector2(0.5f);
                LineRenderer line = ShipLooks.AddChild(root, "Shot").Add<LineRenderer>();
                line.Texture = Sprite.Load("effects/beam");
                line.Additive = true;
                line.SortingLayer = "Effects";
                line.Order = 4;
                line.StartWidth = line.EndWidth = 0.14f;
                line.StartColor = line.EndColor = Color.Hex("#D8FFFF");
                // Show adds world positions as points.
                line.WorldSpace = true;
                gun.line = line;
                root.Add<MGEffectAttacher>();
            }
        );

    /// <summary>Starts the gun, or restarts its timer if it is already active.</summary>
    public static void Activate(Transform ship, float seconds)
    {
        MGPointDefence gun =
            GameObject.FindFirst<MGPointDefence>() ?? Pools.Spawn<MGPointDefence>(Template, ship.Position);
        MGEffectAttacher attacher = gun.GameObject.Get<MGEffectAttacher>()!;
        attacher.target = ship;
        attacher.detachDelay = seconds;
    }

    protected override void Update()
    {
        lineTimeLeft -= Time.Delta;
        line.Enabled = lineTimeLeft > 0;
        // Covers a share of the remaining angle, such as a tenth in a frame of 0.02 seconds. The
        // cap of 1 keeps a frame longer than 0.2 seconds from turning past 0.
        turret.Rotation += Angles.Delta(turret.Rotation, 0) * Math.Min(1, ReturnTurnSpeed * Time.Delta);
        untilNextShot -= Time.Delta;
        if (untilNextShot > 0)
            return;
        // Also set when no bullet is found, which limits the searches too. At most one shot is
        // fired per frame: at 60 frames per second, 0.02 seconds take two frames.
        untilNextShot = interval;
        if (PatternField.FindInCircle(Transform.Position, radius, PatternBulletBuffer) > 0)
        {
            // Read before the bullet ends, so that the shot does not depend on its state
            // afterwards.
            Vector2 position = PatternBulletBuffer[0].Position;
            PatternBulletBuffer[0].End();
            Show(position);
        }
        else if (FindBullet() is { } bullet)
        {
            Vector2 position = bullet.Transform.Position;
            bullet.HitFloor();
            Show(position);
        }
    }

    EBull? FindBullet()
    {
        int count = Physics.OverlapCircle(Transform.Position, radius, ColliderBuffer, Mask);
        // Take drops entries left over from earlier searches, and colliders without an EBull are
        // passed over.
        return ColliderBuffer
            .Take(count)
            .Select(static collider => collider.GameObject.Get<EBull>())
            .FirstOrDefault(static bullet => bullet != null);
    }

    void Show(Vector2 target)
    {
        turret.Rotation = Angles.Of(target - turret.Position) - 90;
        line.Points.Clear();
        line.Points.Add(turret.Position);
        line.Points.Add(target);
        line.Enabled = true;
        // Outlasts the default interval, so the line stays visible during steady fire and jumps
        // between targets.
        lineTimeLeft = LineSeconds;
        BattleEffects.Impact("EffBossHit", target);
        SoundManager.instance.PlaySoundFx("shot-needle", 0.5f, 0.08f);
    }
}
