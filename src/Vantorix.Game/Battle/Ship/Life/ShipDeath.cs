namespace Vantorix.Game;

/// <summary>
/// The ship's death sequence: time nearly stops to show what hit the ship, then the explosion plays in slow motion. The
/// game-over screen waits for its end.
/// </summary>
public sealed class ShipDeath : Component
{
    const string TimeScaleOwner = "a ship dies";
    const float FreezeSeconds = 0.2f;
    const float FreezeTimeScale = 0.02f;
    const float SlowMotionSeconds = 0.9f;
    const float SlowMotionTimeScale = 0.4f;

    /// <summary>Large hazards also hit far from their centre, where a mark would explain nothing.</summary>
    const float MaxHazardDistance = 2;

    /// <summary>Draws what hit the ship above all other bullets.</summary>
    const int CauseOrder = 20;

    static ShipDeath? current;

    PlayerShip ship = null!;
    float elapsedSeconds;

    public static bool IsPlaying => current.Exists();

    /// <summary>Starts the sequence. Call it while the ship is still visible.</summary>
    public static void Play(PlayerShip ship)
    {
        current = new GameObject("Ship death").Add<ShipDeath>();
        current.ship = ship;
        current.ShowGhost();
        current.ShowCause();
        SoundManager.Instance.PlayEffect("hit-player");
        GameSpeed.Request(TimeScaleOwner, FreezeTimeScale);
        BattleCamera.Instance?.ShakeContainer(seconds: 0.5f, distance: 0.22f, swingsPerSecond: 18);
    }

    /// <summary>Marks the bullet or the hazard that hit the ship.</summary>
    void ShowCause()
    {
        if (ship.StrikingBullet is { } bullet)
        {
            CopyBullet(bullet);
            ShowRing(bullet.Transform.Position);
        }
        else if (ship.StrikingObject is { IsActive: true } hazard)
        {
            Vector2 position = hazard.Transform.Position;
            if (Vector2.Distance(position, ship.Transform.Position) < MaxHazardDistance)
                ShowRing(position);
        }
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

    /// <summary>
    /// Shows a slightly larger copy of the bullet that hit the ship, because the bullet itself is gone.
    /// </summary>
    void CopyBullet(EnemyBullet bullet)
    {
        if (BulletLooks.Find(bullet.Name) is not { } look)
            return;
        SpriteRenderer copy = CreateSprite(bullet.Transform.Position, look.LoadedSprite, CauseOrder, "EnemyBullets");
        copy.Transform.Rotation = bullet.Transform.Rotation + look.SpriteRotation;
        copy.Transform.LocalScale = new Vector2(look.Scale * 1.3f);
    }

    void ShowRing(Vector2 position)
    {
        SpriteRenderer ring = CreateSprite(position, Sprite.Load("effects/ring-thin"), CauseOrder + 1, "EnemyBullets");
        ring.Color = Color.FromHex("#FF5A4A");
        ring.Additive = true;
        ring.Transform.LocalScale = new Vector2(1.6f);
        ring.Transform.TweenScale(0.45f, FreezeSeconds).Ease(Ease.OutCubic).RunWhilePaused();
    }

    SpriteRenderer CreateSprite(Vector2 position, Sprite? sprite, int order, string layer = "Effects")
    {
        GameObject spriteObject = new("Picture", parent: Transform);
        spriteObject.Transform.Position = position;
        SpriteRenderer renderer = spriteObject.Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.SortingLayer = layer;
        renderer.Order = order;
        return renderer;
    }

    protected override void Update()
    {
        // Pausing the game also pauses this sequence.
        if (GameSpeed.Current <= 0)
            return;
        bool wasFrozen = elapsedSeconds < FreezeSeconds;
        elapsedSeconds += Time.UnscaledDelta;
        if (wasFrozen && elapsedSeconds >= FreezeSeconds)
            StartSlowMotion();
        if (elapsedSeconds >= FreezeSeconds + SlowMotionSeconds)
            GameObject.Destroy();
    }

    /// <summary>Ends the freeze, and replaces the ghost and the mark by the explosion.</summary>
    void StartSlowMotion()
    {
        GameSpeed.Request(TimeScaleOwner, SlowMotionTimeScale);
        foreach (Transform child in Transform.Children.ToArray())
            child.GameObject.Destroy();
        ship.PlayDeathExplosion(rewind: false);
    }

    protected override void OnDestroy() => GameSpeed.Release(TimeScaleOwner);
}
