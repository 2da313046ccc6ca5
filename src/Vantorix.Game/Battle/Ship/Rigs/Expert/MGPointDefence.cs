/*
 * Removes enemy bullets within a radius, at most one per interval, and draws a brief line to each
 * hit. Register builds the template; Activate reuses a rig that it finds or spawns one, then hands
 * ship and duration to the attacher. Update asks the packed bullet field first and looks for
 * bullets with colliders only if that finds none. Both ways end in Show.
 */
namespace Vantorix.Game;

/// <summary>Shoots down one enemy bullet after the other that comes near the ship.</summary>
public sealed class MGPointDefence : Component
{
    public const string Template = "PointDefence";
    const float LineSeconds = 0.06f;

    static readonly Collider[] Objects = new Collider[16];
    /// <summary>
    /// The single slot limits a shot to one bullet.
    /// </summary>
    static readonly PatternBullet[] Packed = new PatternBullet[1];
    static readonly int Mask = Layers.Mask("EnemyBullet");

    public float radius = 1.5f, interval = 0.04f;
    public LineRenderer line = null!;

    float toNext, lineLeft;

    public static void Register() => Templates.Register(Template, static thing =>
    {
        MGPointDefence rig = thing.Add<MGPointDefence>();
        SpriteRenderer dome = ShipLooks.Picture(thing, "Dome", "effects/shield-hex", 14, additive: true);
        dome.Color = Color.Hex("#7CF0FF60");
        // Scales the picture to the diameter: radius 1.5 and a sprite 4 wide give 0.75. It is
        // computed once here, so a radius changed later does not resize the dome.
        dome.Transform.LocalScale = new Vector2(2 * rig.radius / dome.Sprite!.Size.X);
        dome.GameObject.Add<MGSpin>().speed = 40;
        rig.line = ShipLooks.Child(thing, "Shot").Add<LineRenderer>();
        (rig.line.Texture, rig.line.Additive, rig.line.SortingLayer, rig.line.Order) = (Sprite.Load("effects/beam"), true, "Effects", 4);
        rig.line.StartWidth = rig.line.EndWidth = 0.14f;
        rig.line.StartColor = rig.line.EndColor = Color.Hex("#D8FFFF");
        rig.line.WorldSpace = true;
        thing.Add<MGEffectAttacher>();
    });

    /// <summary>A second call begins the time anew.</summary>
    public static void Activate(Transform ship, float seconds)
    {
        MGPointDefence rig = GameObject.FindFirst<MGPointDefence>() ?? Pools.Spawn<MGPointDefence>(Template, ship.Position);
        MGEffectAttacher place = rig.GameObject.Get<MGEffectAttacher>()!;
        (place.target, place.detachDelay) = (ship, seconds);
    }

    protected override void Update()
    {
        // Runs before the early return, so that the line also goes out between shots.
        line.Enabled = (lineLeft -= Time.Delta) > 0;
        if ((toNext -= Time.Delta) > 0)
            return;
        // The overshoot is dropped: with frames of 0.016 s, an interval of 0.04 s means a shot
        // every third frame, or 0.048 s.
        toNext = interval;
        if (PatternField.Within(Transform.Position, radius, Packed) > 0)
        {
            // The place is read before the bullet ends, because Show needs it afterwards.
            Vector2 at = Packed[0].Position;
            Packed[0].End();
            Show(at);
        }
        else if (FirstObject() is { } bullet)
        {
            Vector2 at = bullet.Transform.Position;
            bullet.HitFlore();
            Show(at);
        }
    }

    EBull? FirstObject()
    {
        int count = Physics.OverlapCircle(Transform.Position, radius, Objects, Mask);
        // Entries past count can be left over from earlier queries, hence Take. Colliders without
        // an EBull are skipped.
        return Objects.Take(count).Select(static shape => shape.GameObject.Get<EBull>()).FirstOrDefault(static bullet => bullet != null);
    }

    void Show(Vector2 at)
    {
        line.Points.Clear();
        line.Points.Add(Transform.Position);
        line.Points.Add(at);
        (line.Enabled, lineLeft) = (true, LineSeconds);
        BattleEffects.Impact("EffBossHit", at);
        SoundManager.instance.PlaySoundFx("shot-needle", 0.5f, 0.08f);
    }
}
