/*
 * Runs a pooled bomb through falling, armed and exploding. Update moves it and arms it by distance
 * or height, and contacts can arm it or explode it directly. ActivateBomb starts the animated
 * countdown, whose end calls Explosive; that grows the collider and schedules the despawn. SetNew
 * has to prepare the bomb for each use, because an explosion leaves the body hidden and the
 * collider enlarged. With isDynamite set, falling and contacts are ignored and a tween moves the
 * bomb.
 */
namespace Vantorix.Game;

/// <summary>
/// A bomb that falls, arms itself near the ship or low on the field, and explodes. As dynamite it is thrown instead.
/// </summary>
public partial class Ebomb : Component
{
    internal const float BlastRadius = 1.05f;
    const float FallingRadius = 0.2f;
    const float ArmingDistance = 3;
    const float ArmingHeight = -4;

    /// <summary>Seconds for which the blast is visible and deadly.</summary>
    const float BlastSeconds = 0.45f;

    public bool isDynamite;
    public Animator? animBomb;
    public SpriteRenderer? bomb1;
    public SpriteRenderer? bomb2;
    public CircleCollider? collider;
    public GameObject? effect;
    public GameObject? effectDynamite;
    public string bombExplosion = Sounds.SOUND_BOMB;
    public ParticleSystem? dangerousZone;
    public float speed = 3;
    public bool isCreateDangerZone;

    /// <summary>Whether the bomb is armed.</summary>
    public bool isActiveBomb;

    Tween? blast;

    /// <summary>
    /// Explosive sets the speed to 0, and a reused bomb with that speed would neither fall nor
    /// explode.
    /// </summary>
    protected override void OnSpawned() => speed = 3;

    protected override void OnDisable()
    {
        CancelInvoke();
        blast?.Kill();
    }

    public void SetNew(bool isCreateDangerZone)
    {
        // Comes before the radius is reset, because a running blast tween would enlarge it again.
        blast?.Kill();
        if (collider.IsAlive())
        {
            collider.Radius = FallingRadius;
            collider.Enabled = true;
        }
        ShowBody(true);
        bomb2?.SetAlpha(0);
        effect?.SetActive(false);
        isActiveBomb = false;
        this.isCreateDangerZone = isCreateDangerZone;
    }

    void ShowBody(bool on)
    {
        foreach (SpriteRenderer? part in new[] { bomb1, bomb2 })
        {
            if (part.IsAlive())
                part.Enabled = on;
        }
    }

    protected override void Update()
    {
        if (isDynamite)
            return;
        // Falls along its own downward axis, so a rotated bomb flies at an angle.
        Transform.Position -= Transform.Up * (speed * Time.Delta);
        if (isActiveBomb)
            return;
        bool isNear =
            TheShip.Transform is { } ship
            && Vector2.DistanceSquared(ship.Position, Transform.Position) < ArmingDistance * ArmingDistance;
        // An armed bomb keeps falling during its countdown. Without a ship, only the height arms
        // it.
        if (isNear || Transform.Position.Y < ArmingHeight)
            ActivateBomb();
    }

    public void ActivateBomb()
    {
        isActiveBomb = true;
        if (!animBomb.IsAlive())
            return;
        animBomb.SetInt("ActiveBoob", 1);
        // The countdown runs six times as fast, so one of three seconds takes half a second.
        if (isDynamite)
            animBomb.Speed = 6;
    }

    /// <summary>Explodes. Called by the animation at the end of its countdown.</summary>
    public void Explosive()
    {
        // A speed of 0 marks a bomb that has exploded. This ignores the call from the animation if
        // contact with the ship came first.
        if (speed == 0)
            return;
        SoundManager.Instance.PlaySoundFx(bombExplosion, side: SoundManager.PanOf(Transform.Position));
        speed = 0;
        ShowBody(false);
        effect?.SetActive(true);
        // Grows the collider from 0.2 to 1.05 within 0.25 seconds, so the edge of the blast is
        // reached last.
        if (collider.IsAlive())
            blast = Tween.Value(collider.Radius, BlastRadius, 0.25f, radius => collider.Radius = radius, GameObject);
        // With a danger zone, the collider stays on until the bomb despawns after 2.3 seconds.
        // Otherwise it goes off after 0.45 seconds, and the bomb despawns after 0.75.
        if (isCreateDangerZone)
            dangerousZone?.Play();
        else
            Invoke(nameof(EndBlast), BlastSeconds);
        Invoke(nameof(HitFloor), isCreateDangerZone ? 2.3f : 0.75f);
    }

    public void HitFloor() => PoolUtils.Despawn(Transform);

    /// <summary>Throws the bomb as dynamite.</summary>
    public void DynamiteFire()
    {
        // Does not set isDynamite, which must already be true, or Update would add the fall to the
        // throw.
        SetNew(false);
        effectDynamite?.SetActive(true);
        Vector2 target = new(Rng.Range(-3.2f, 3.2f), Rng.Range(-6.2f, -1f));
        Transform
            .TweenPosition(target, 5.5f)
            .SpeedBased()
            .OnComplete(() =>
            {
                ActivateBomb();
                effectDynamite?.SetActive(false);
            });
    }

    /// <summary>
    /// Arms the bomb where it is after 0.3 seconds, without a throw.
    /// </summary>
    public void DynamiteFloat() => Invoke(nameof(ActivateBomb), 0.3f);

    protected override void OnContactBegin(Contact contact)
    {
        if (isDynamite)
            return;
        switch (contact.Tag)
        {
            case "Player":
                ExplodeOnShip();
                break;
            case "destroyall" or "flore":
                ActivateBomb();
                break;
            case "shield":
                ArmByHit(0.5f);
                break;
            // Shots affect the bomb only in these two pairings of ship and bullet type; others
            // leave it as it is.
            case "bull" when contact.Object.Get<BulletController>() is { } shot:
                if (TheShip.Index == ShipIndex.Ship9 && shot.typeBull == BulletController.NIGHT_MARE)
                    ArmByHit(0);
                else if (TheShip.Index == ShipIndex.Ship10 && shot.typeBull == BulletController.BULLET_SKILL10)
                    ActivateBomb();
                break;
        }
    }

    /// <summary>
    /// Explodes on contact with the ship. The effect plays to its end, but the blast is no longer deadly.
    /// </summary>
    void ExplodeOnShip()
    {
        Explosive();
        // Has to follow Explosive, which creates the tween that is killed here. If the bomb had
        // already exploded, this still ends the blast at the first touch.
        EndBlast();
    }

    void EndBlast()
    {
        blast?.Kill();
        if (collider.IsAlive())
            collider.Enabled = false;
    }

    void ArmByHit(float offsetY)
    {
        ActivateBomb();
        GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position + new Vector2(0, offsetY), false, 1);
    }
}
