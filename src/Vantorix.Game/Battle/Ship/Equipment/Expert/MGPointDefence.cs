namespace Vantorix.Game;

/// <summary>A gun on the ship that shoots down nearby enemy bullets one by one.</summary>
public sealed class MGPointDefence : Component
{
    public const string Template = "PointDefence";
    const float LineSeconds = 0.06f;
    const float ReturnTurnSpeed = 5;

    static readonly Collider[] ColliderBuffer = new Collider[16];
    static readonly PatternBullet[] PatternBulletBuffer = new PatternBullet[1];
    static readonly int Mask = Layers.Mask("EnemyBullet");

    public float radius = 1.5f;
    public float interval = 0.02f;
    public LineRenderer line = null!;
    public Transform turret = null!;

    float untilNextShot,
        lineLeft;

    public static void Register() =>
        Templates.Register(
            Template,
            static thing =>
            {
                MGPointDefence rig = thing.Add<MGPointDefence>();
                // Not drawn as a bubble, because it only stops bullets and is no shield.
                SpriteRenderer reach = ShipLooks.Picture(thing, "Reach", "effects/ring-thin", 14, additive: true);
                SpriteRenderer sweep = ShipLooks.Picture(thing, "Sweep", "effects/light-cone", 14, additive: true);
                (reach.Color, sweep.Color) = (Color.Hex("#7CF0FF80"), Color.Hex("#7CF0FF"));
                reach.Transform.LocalScale = new Vector2(2 * rig.radius / reach.Sprite!.Size.X);
                sweep.Transform.LocalScale = new Vector2(rig.radius / sweep.Sprite!.Size.Y);
                sweep.GameObject.Add<MGSpin>().speed = -240;
                rig.turret = ShipLooks.Picture(thing, "Turret", "ships/turret", 15).Transform;
                // Behind the cockpit, which is the part that can be hit and must stay visible.
                rig.turret.LocalPosition = new Vector2(0, -0.25f);
                rig.turret.LocalScale = new Vector2(0.5f);
                rig.line = ShipLooks.Child(thing, "Shot").Add<LineRenderer>();
                rig.line.Texture = Sprite.Load("effects/beam");
                rig.line.Additive = true;
                rig.line.SortingLayer = "Effects";
                rig.line.Order = 4;
                rig.line.StartWidth = rig.line.EndWidth = 0.14f;
                rig.line.StartColor = rig.line.EndColor = Color.Hex("#D8FFFF");
                rig.line.WorldSpace = true;
                thing.Add<MGEffectAttacher>();
            }
        );

    /// <summary>Starts the gun, or restarts its timer if it is already active.</summary>
    public static void Activate(Transform ship, float seconds)
    {
        MGPointDefence rig =
            GameObject.FindFirst<MGPointDefence>() ?? Pools.Spawn<MGPointDefence>(Template, ship.Position);
        MGEffectAttacher place = rig.GameObject.Get<MGEffectAttacher>()!;
        place.target = ship;
        place.detachDelay = seconds;
    }

    protected override void Update()
    {
        line.Enabled = (lineLeft -= Time.Delta) > 0;
        turret.Rotation += Angles.Delta(turret.Rotation, 0) * Math.Min(1, ReturnTurnSpeed * Time.Delta);
        if ((untilNextShot -= Time.Delta) > 0)
            return;
        untilNextShot = interval;
        if (PatternField.FindInCircle(Transform.Position, radius, PatternBulletBuffer) > 0)
        {
            Vector2 at = PatternBulletBuffer[0].Position;
            PatternBulletBuffer[0].End();
            Show(at);
        }
        else if (FindBullet() is { } bullet)
        {
            Vector2 at = bullet.Transform.Position;
            bullet.HitFloor();
            Show(at);
        }
    }

    EBull? FindBullet()
    {
        int count = Physics.OverlapCircle(Transform.Position, radius, ColliderBuffer, Mask);
        return ColliderBuffer
            .Take(count)
            .Select(static shape => shape.GameObject.Get<EBull>())
            .FirstOrDefault(static bullet => bullet != null);
    }

    void Show(Vector2 at)
    {
        turret.Rotation = Angles.Of(at - turret.Position) - 90;
        line.Points.Clear();
        line.Points.Add(turret.Position);
        line.Points.Add(at);
        line.Enabled = true;
        lineLeft = LineSeconds;
        BattleEffects.Impact("EffBossHit", at);
        SoundManager.instance.PlaySoundFx("shot-needle", 0.5f, 0.08f);
    }
}
