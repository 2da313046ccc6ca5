namespace Vantorix.Game;

/// <summary>A gun on the ship that shoots down nearby enemy bullets one by one.</summary>
public sealed class PointDefence : Component
{
    public const string Template = "PointDefence";
    const float ShotLineSeconds = 0.06f;
    const float ReturnTurnSpeed = 5;

    static readonly Collider[] ColliderBuffer = new Collider[16];
    static readonly BulletHandle[] PatternBulletBuffer = new BulletHandle[1];
    static readonly int Mask = CollisionLayers.GetMask("EnemyBullet");

    public float Range = 1.5f;
    public float ShotInterval = 0.02f;
    public LineRenderer ShotLine = null!;
    public Transform Turret = null!;

    float secondsToNextShot;
    float lineSecondsLeft;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                PointDefence gun = root.Add<PointDefence>();
                AddRadar(root, gun.Range);
                gun.Turret = ShipLooks.AddSprite(root, "Turret", "ships/turret", 15).Transform;
                // Behind the cockpit, which is the part that can be hit and must stay visible.
                gun.Turret.LocalPosition = new Vector2(0, -0.25f);
                gun.Turret.LocalScale = new Vector2(0.5f);
                gun.ShotLine = AddShotLine(root);
                root.Add<FollowingEffect>();
            }
        );

    /// <summary>
    /// Adds a ring that shows the range, and a beam that turns in it. It is not drawn as a bubble, because the gun only
    /// stops bullets and is no shield.
    /// </summary>
    static void AddRadar(GameObject root, float range)
    {
        SpriteRenderer reach = ShipLooks.AddSprite(root, "Reach", "effects/ring-thin", 14, additive: true);
        SpriteRenderer sweep = ShipLooks.AddSprite(root, "Sweep", "effects/light-cone", 14, additive: true);
        reach.Color = Color.FromHex("#7CF0FF80");
        sweep.Color = Color.FromHex("#7CF0FF");
        reach.Transform.LocalScale = new Vector2(2 * range / reach.Sprite!.Size.X);
        sweep.Transform.LocalScale = new Vector2(range / sweep.Sprite!.Size.Y);
        sweep.GameObject.Add<Rotator>().Speed = -240;
    }

    static LineRenderer AddShotLine(GameObject root)
    {
        LineRenderer line = ShipLooks.AddChild(root, "Shot").Add<LineRenderer>();
        line.Texture = Sprite.Load("effects/beam");
        line.Additive = true;
        line.SortingLayer = "Effects";
        line.Order = 4;
        line.StartWidth = 0.14f;
        line.EndWidth = 0.14f;
        line.StartColor = Color.FromHex("#D8FFFF");
        line.EndColor = line.StartColor;
        line.WorldSpace = true;
        return line;
    }

    /// <summary>Starts the gun, or restarts its timer if it is already active.</summary>
    public static void Activate(Transform ship, float seconds)
    {
        PointDefence gun = GameObject.FindFirst<PointDefence>() ?? Pools.Spawn<PointDefence>(Template, ship.Position);
        FollowingEffect follower = gun.GameObject.Get<FollowingEffect>()!;
        follower.Target = ship;
        follower.DetachAfter(seconds);
    }

    protected override void Update()
    {
        lineSecondsLeft -= Time.Delta;
        ShotLine.Enabled = lineSecondsLeft > 0;
        Turret.Rotation += Angles.GetShortestTurn(Turret.Rotation, 0) * Math.Min(1, ReturnTurnSpeed * Time.Delta);
        secondsToNextShot -= Time.Delta;
        if (secondsToNextShot > 0)
            return;
        secondsToNextShot = ShotInterval;
        ShootDownBullet();
    }

    /// <summary>Shoots down one bullet in range. The bullets of large patterns come before single ones.</summary>
    void ShootDownBullet()
    {
        if (PatternField.FindInCircle(Transform.Position, Range, PatternBulletBuffer) > 0)
        {
            Vector2 position = PatternBulletBuffer[0].Position;
            PatternBulletBuffer[0].End();
            ShowShot(position);
        }
        else if (FindBullet() is { } bullet)
        {
            Vector2 position = bullet.Transform.Position;
            bullet.EndBullet();
            ShowShot(position);
        }
    }

    EnemyBullet? FindBullet()
    {
        int count = Physics.FindInCircle(Transform.Position, Range, ColliderBuffer, Mask);
        return ColliderBuffer
            .Take(count)
            .Select(static collider => collider.GameObject.Get<EnemyBullet>())
            .FirstOrDefault(static bullet => bullet != null);
    }

    /// <summary>Turns the turret to the bullet, and draws the shot.</summary>
    void ShowShot(Vector2 target)
    {
        Turret.Rotation = Angles.FromDirection(target - Turret.Position) - 90;
        ShotLine.Points.Clear();
        ShotLine.Points.Add(Turret.Position);
        ShotLine.Points.Add(target);
        ShotLine.Enabled = true;
        lineSecondsLeft = ShotLineSeconds;
        BattleEffects.PlayImpact("BossHit", target);
        SoundManager.Instance.PlayEffect("shot-needle", 0.5f, 0.08f);
    }
}
