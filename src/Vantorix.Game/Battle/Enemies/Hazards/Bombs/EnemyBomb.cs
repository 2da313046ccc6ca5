namespace Vantorix.Game;

/// <summary>
/// A bomb that falls, arms itself near the ship or low on the field, and explodes. As dynamite it is thrown instead.
/// </summary>
public partial class EnemyBomb : Component
{
    internal const float BlastRadius = 1.05f;
    const float FallingRadius = 0.2f;

    /// <summary>The bomb arms itself when it is this near to the ship.</summary>
    const float ArmingDistance = 3;

    /// <summary>Below this height, it arms itself in any case.</summary>
    const float ArmingHeight = -4;

    /// <summary>Seconds for which the blast is visible and deadly.</summary>
    const float BlastSeconds = 0.45f;

    public bool IsDynamite;
    public Animator? Animator;
    public SpriteRenderer? BodySprite;
    public SpriteRenderer? ArmedSprite;
    public CircleCollider? Collider;
    public GameObject? BlastEffect;
    public GameObject? ThrowEffect;
    public string ExplosionSound = Sounds.Bomb;
    public ParticleSystem? DangerZoneEffect;
    public float FallSpeed = 3;
    public bool ShouldLeaveDangerZone;

    public bool IsArmed;

    Tween? blastTween;

    protected override void OnSpawned() => FallSpeed = 3;

    protected override void OnDisable()
    {
        CancelCalls();
        blastTween?.Stop();
    }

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
        if (IsDynamite)
            return;
        Transform.Position -= Transform.Up * (FallSpeed * Time.Delta);
        if (IsArmed)
            return;
        bool isNear =
            TheShip.Transform is { } ship
            && Vector2.DistanceSquared(ship.Position, Transform.Position) < ArmingDistance * ArmingDistance;
        if (isNear || Transform.Position.Y < ArmingHeight)
            Arm();
    }

    public void Arm()
    {
        IsArmed = true;
        if (!Animator.Exists())
            return;
        Animator.SetInt("IsArmed", 1);
        if (IsDynamite)
            Animator.Speed = 6;
    }

    /// <summary>Called by the animation at the end of its countdown.</summary>
    public void Explode()
    {
        bool hasExploded = FallSpeed == 0;
        if (hasExploded)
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

    public void ThrowAsDynamite()
    {
        Prepare(false);
        ThrowEffect?.SetActive(true);
        Vector2 target = new(GameRandom.Range(-3.2f, 3.2f), GameRandom.Range(-6.2f, -1f));
        Transform
            .TweenPosition(target, 5.5f)
            .TreatDurationAsSpeed()
            .OnComplete(() =>
            {
                Arm();
                ThrowEffect?.SetActive(false);
            });
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (IsDynamite)
            return;
        switch (contact.Tag)
        {
            case "Player":
                ExplodeOnShip();
                break;
            case "destroyall" or "flore":
                Arm();
                break;
            case "shield":
                ArmWithEffect(0.5f);
                break;
            case "bull" when contact.Object.Get<PlayerBullet>() is { } shot:
                if (TheShip.Weapon?.IsBulletClearer(shot) == true)
                    ArmWithEffect(0);
                else if (TheShip.Weapon?.IsTotalBulletClearer(shot) == true)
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
        Explosions.Play("EffHitBull8", Transform.Position + new Vector2(0, offsetY));
    }
}
