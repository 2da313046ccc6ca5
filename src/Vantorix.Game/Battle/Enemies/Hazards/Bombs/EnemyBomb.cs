namespace Vantorix.Game;

/// <summary>
/// A bomb that falls from an enemy. It is armed near the ship, low on the field, or by a hit. Then its animation counts
/// down, and makes it explode.
/// </summary>
public partial class EnemyBomb : Component
{
    public const string Template = "EnemyBomb";

    internal const float BlastRadius = 1.05f;
    const float FallingRadius = 0.2f;

    /// <summary>The bomb arms itself when it is this near to the ship.</summary>
    const float ArmingDistance = 3;

    /// <summary>Below this height, it arms itself in any case.</summary>
    const float ArmingHeight = -4;

    /// <summary>Seconds for which the blast is visible and deadly.</summary>
    const float BlastSeconds = 0.45f;

    public Animator? Animator;
    public SpriteRenderer? BodySprite;
    public SpriteRenderer? ArmedSprite;
    public CircleCollider? Collider;
    public GameObject? BlastEffect;
    public string ExplosionSound = Sounds.Bomb;
    public ParticleSystem? DangerZoneEffect;
    public float FallSpeed = 3;
    public bool ShouldLeaveDangerZone;

    /// <summary>Whether the countdown has begun.</summary>
    public bool IsArmed;

    Tween? blastTween;

    /// <summary>A bomb stops falling when it explodes.</summary>
    bool HasExploded => FallSpeed == 0;

    protected override void OnSpawned() => FallSpeed = 3;

    protected override void OnDisable()
    {
        CancelCalls();
        blastTween?.Stop();
    }

    /// <summary>Makes the bomb of an earlier life look and work like a new one.</summary>
    public void Prepare(bool shouldLeaveDangerZone)
    {
        blastTween?.Stop();
        if (Collider.Exists())
        {
            Collider.Radius = FallingRadius;
            Collider.Enabled = true;
        }
        ShowBody(true);
        ArmedSprite?.SetAlpha(0);
        BlastEffect?.SetActive(false);
        IsArmed = false;
        ShouldLeaveDangerZone = shouldLeaveDangerZone;
    }

    void ShowBody(bool isOn)
    {
        foreach (SpriteRenderer? part in new[] { BodySprite, ArmedSprite })
        {
            if (part.Exists())
                part.Enabled = isOn;
        }
    }

    protected override void Update()
    {
        Transform.Position -= Transform.Up * (FallSpeed * Time.Delta);
        if (IsArmed)
            return;
        bool isNear =
            TheShip.Transform is { } ship
            && Vector2.DistanceSquared(ship.Position, Transform.Position) < ArmingDistance * ArmingDistance;
        if (isNear || Transform.Position.Y < ArmingHeight)
            Arm();
    }

    /// <summary>Starts the countdown of the animation, which then calls <see cref="Explode"/>.</summary>
    public void Arm()
    {
        IsArmed = true;
        if (Animator.Exists())
            Animator.SetInt("IsArmed", 1);
    }

    public void Explode()
    {
        if (HasExploded)
            return;
        SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.GetSide(Transform.Position));
        FallSpeed = 0;
        ShowBody(false);
        BlastEffect?.SetActive(true);
        if (Collider.Exists())
            blastTween = Tween.Value(
                Collider.Radius,
                BlastRadius,
                0.25f,
                radius => Collider.Radius = radius,
                GameObject
            );
        if (ShouldLeaveDangerZone)
            DangerZoneEffect?.Play();
        else
            CallLater(nameof(EndBlast), BlastSeconds);
        CallLater(nameof(Despawn), ShouldLeaveDangerZone ? 2.3f : 0.75f);
    }

    public void Despawn() => BattlePool.Despawn(Transform);

    protected override void OnContactBegin(Contact contact)
    {
        switch (contact.Tag)
        {
            case ContactTags.Ship:
                ExplodeOnShip();
                break;
            case ContactTags.ClearingBlast or ContactTags.Floor:
                Arm();
                break;
            case ContactTags.ShipShield:
                ArmWithEffect(0.5f);
                break;
            case ContactTags.PlayerShot when contact.Object.Get<PlayerBullet>() is { } shot:
                if (TheShip.Weapon?.ClearsMostBullets(shot) == true)
                    ArmWithEffect(0);
                else if (TheShip.Weapon?.ClearsAllBullets(shot) == true)
                    Arm();
                break;
        }
    }

    /// <summary>
    /// Explodes on contact with the ship. The effect plays to its end, but the blast is no longer deadly.
    /// </summary>
    void ExplodeOnShip()
    {
        Explode();
        EndBlast();
    }

    void EndBlast()
    {
        blastTween?.Stop();
        if (Collider.Exists())
            Collider.Enabled = false;
    }

    void ArmWithEffect(float offsetY)
    {
        Arm();
        Explosions.Play("BlueHit", Transform.Position + new Vector2(0, offsetY));
    }
}
