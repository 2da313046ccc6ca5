namespace Vantorix.Game;

/// <summary>
/// The ship's death sequence: time nearly stops to show what hit the ship, then the explosion plays in slow motion. The
/// game-over screen waits for its end.
/// </summary>
public sealed class ShipDeath : Component
{
    const string Owner = "a ship dies";
    const float FreezeSeconds = 0.2f;
    const float FreezeTimeScale = 0.02f;
    const float SlowMotionSeconds = 0.9f;
    const float SlowMotionTimeScale = 0.4f;
    const float MaxHazardDistance = 2;

    static ShipDeath? live;

    Player ship = null!;
    float time;

    public static bool IsPlaying => live.IsAlive();

    /// <summary>Starts the sequence. Call it while the ship is still visible.</summary>
    public static void Play(Player ship)
    {
        live = new GameObject("Ship death").Add<ShipDeath>();
        live.ship = ship;
        live.ShowGhost();
        if (ship.ebull is { } bullet)
            live.ShowBullet(bullet);
        else if (
            ship.struckBy is { Active: true } hazard
            && Vector2.Distance(hazard.Transform.Position, ship.Transform.Position) < MaxHazardDistance
        )
            live.ShowRing(hazard.Transform.Position);
        SoundManager.Instance.PlaySoundFx("hit-player");
        TimeScale.Request(Owner, FreezeTimeScale);
        CameraFollow.Instance?.ShakeContainer(0.5f, 0.22f, 18, 90, false, true);
    }

    /// <summary>Leaves a white copy of the ship in its place, because the ship itself is about to be hidden.</summary>
    void ShowGhost()
    {
        foreach (SpriteRenderer part in ship.GetAllInChildren<SpriteRenderer>())
        {
            if (part.Additive || !part.IsActiveAndEnabled)
                continue;
            SpriteRenderer ghost = CreateSprite(part.Transform.Position, part.Sprite, part.Order);
            ghost.Transform.Rotation = part.Transform.Rotation;
            ghost.Transform.LocalScale = part.Transform.WorldScale;
            ghost.Effects.Flash = 0.85f;
        }
    }

    /// <summary>Shows the bullet that hit the ship, with a ring around it.</summary>
    void ShowBullet(EBull bullet)
    {
        Vector2 at = bullet.Transform.Position;
        if (BulletLooks.Find(bullet.Name) is { } look)
        {
            SpriteRenderer copy = CreateSprite(at, look.Picture, 20, "EnemyBullets");
            copy.Transform.Rotation = bullet.Transform.Rotation + look.Turn;
            copy.Transform.LocalScale = new Vector2(look.Scale * 1.3f);
        }
        ShowRing(at);
    }

    void ShowRing(Vector2 at)
    {
        SpriteRenderer ring = CreateSprite(at, Sprite.Load("effects/ring-thin"), 21, "EnemyBullets");
        ring.Color = Color.Hex("#FF5A4A");
        ring.Additive = true;
        ring.Transform.LocalScale = new Vector2(1.6f);
        ring.Transform.TweenScale(0.45f, FreezeSeconds).Ease(Ease.OutCubic).Unscaled();
    }

    SpriteRenderer CreateSprite(Vector2 at, Sprite? sprite, int order, string layer = "Effects")
    {
        SpriteRenderer picture = new GameObject("Picture", parent: Transform)
        {
            Transform = { Position = at },
        }.Add<SpriteRenderer>();
        picture.Sprite = sprite;
        picture.SortingLayer = layer;
        picture.Order = order;
        return picture;
    }

    protected override void Update()
    {
        // Pausing the game also pauses this sequence.
        if (TimeScale.Current <= 0)
            return;
        bool wasStill = time < FreezeSeconds;
        time += Time.UnscaledDelta;
        if (wasStill && time >= FreezeSeconds)
        {
            TimeScale.Request(Owner, SlowMotionTimeScale);
            foreach (Transform picture in Transform.Children.ToArray())
                picture.GameObject.Destroy();
            ship.PlayDeadExplosion(false);
        }
        if (time >= FreezeSeconds + SlowMotionSeconds)
            GameObject.Destroy();
    }

    protected override void OnDestroy() => TimeScale.Release(Owner);
}
