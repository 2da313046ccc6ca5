namespace Vantorix.Game;

/// <summary>
/// An object with which a skill touches enemies, such as a shot, a blade or a ball. It tells its skill what it touches.
/// Some skills move it themselves, others let it fly.
/// </summary>
public sealed class SkillShot : Component
{
    // Slightly outside the visible area.
    const float MaxX = 4.4f;
    const float MaxY = 7.4f;

    public UniverseXSkill? Owner;

    /// <summary>For skills with several kinds of shots.</summary>
    public int Kind;

    /// <summary>Units per second along the shot's own up axis.</summary>
    public float Speed;

    /// <summary>Shows the sprite for the skill's level. Null for a shot whose look does not change.</summary>
    public SpriteRenderer? LevelSprite;

    public bool CanLeaveScreen;

    LastKnownPosition aimTarget;

    /// <summary>How far the shot can turn towards its target in each update.</summary>
    public float MaxTurnDegrees;

    Collider? ownCollider;

    /// <summary>The shot turns towards this target as long as it is alive.</summary>
    public Transform? AimTarget
    {
        get => aimTarget.LivingTarget;
        set => aimTarget = LastKnownPosition.Of(value);
    }

    protected override void Wake() => ownCollider = Get<Collider>();

    protected override void OnSpawned()
    {
        Owner = null;
        Kind = 0;
        Speed = 0;
        CanLeaveScreen = false;
        AimTarget = null;
        Transform.LocalScale = Vector2.One;
        SetColliderEnabled(true);
    }

    public void ShowLevelSprite(Sprite? sprite)
    {
        if (LevelSprite != null && sprite != null)
            LevelSprite.Sprite = sprite;
    }

    public void Fly(float unitsPerSecond) => Speed = unitsPerSecond;

    public void SetColliderEnabled(bool isEnabled)
    {
        if (ownCollider != null)
            ownCollider.Enabled = isEnabled;
    }

    /// <summary>Returns the shot to its pool, at once or after some seconds. Until then, it touches nothing.</summary>
    public void End(float after = 0)
    {
        if (after > 0)
            SetColliderEnabled(false);
        Pools.Despawn(GameObject, after);
    }

    protected override void Update()
    {
        if (Speed == 0)
            return;
        TurnToAim();
        Vector2 position = Transform.Position + Transform.Up * (Speed * Time.Delta);
        Transform.Position = position;
        if (!CanLeaveScreen && (Math.Abs(position.X) > MaxX || Math.Abs(position.Y) > MaxY))
            Owner?.OnLeftScreen(this);
    }

    void TurnToAim()
    {
        if (AimTarget is not { } target || target.GameObject.Get<IDamageable>() is { Health: <= 0 })
            return;
        float targetAngle = TargetDetection.GetAngle(Transform.Position, target.Position);
        Transform.Rotation = Angles.TurnTowards(Transform.Rotation, targetAngle, MaxTurnDegrees);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (Owner == null)
            return;
        if (contact.Layer == CollisionLayers.Enemy && IDamageable.FindTarget(contact.OtherCollider) is { } target)
            Owner.OnTargetHit(this, target);
        else if (contact.Layer == CollisionLayers.EnemyBullet && contact.Object.Get<IEnemyProjectile>() is { } bullet)
            Owner.OnBulletHit(this, bullet);
    }
}
