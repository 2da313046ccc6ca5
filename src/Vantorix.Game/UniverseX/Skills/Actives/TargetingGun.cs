namespace Vantorix.Game;

/// <summary>
/// A gun that aims at an enemy in front of it and fires bursts. The skill that owns it creates the bullets.
/// </summary>
public sealed class TargetingGun : Component
{
    const float MaxAngle = 60;
    const float AimSeconds = 0.3f;
    const float RecoilSeconds = 0.05f;
    const float SearchRadius = 8;

    /// <summary>How much faster the gun begins to turn than on average, because it slows down on the way.</summary>
    const float TurnHaste = 3;

    /// <summary>The search for a target begins this far in front of the gun, or of its last target.</summary>
    static readonly Vector2 SearchOffset = new(0, 3);
    static readonly Vector2 FieldCenter = Vector2.Zero;

    /// <summary>Where it aims if there is no enemy in front of it.</summary>
    static readonly Vector2 DefaultAim = new(0, 10);

    readonly List<IDamageable> found = [];

    public Transform TurningPart = null!;

    /// <summary>The part that recoils at each shot.</summary>
    public Transform Barrel = null!;
    public ParticleSystem? MuzzleFlash;

    /// <summary>
    /// Whether the gun follows its target during a burst, and picks a new one when the target is gone. Otherwise, the
    /// whole burst goes where the nearest enemy was at the start.
    /// </summary>
    public bool CanFollowTargets;

    /// <summary>Creates a bullet at a position, with an angle.</summary>
    Action<Vector2, float> fire = null!;
    RememberedTarget? target;
    Vector2 lastTargetPosition;
    int shotsLeft;
    float secondsBetweenShots;
    float secondsUntilShot;
    float spread;

    /// <summary>Angle to the target.</summary>
    float aimAngle;

    /// <summary>Angle of the next shot, with its random deviation from the aim.</summary>
    float shotAngle;
    float barrelRestY;

    protected override void Wake() => barrelRestY = Barrel.LocalPosition.Y;

    protected override void OnSpawned()
    {
        shotsLeft = 0;
        shotAngle = 0;
        target = null;
        TurningPart.LocalRotation = 0;
    }

    /// <param name="spread">How far each shot can deviate from the aim, in degrees.</param>
    public void FireBurst(int shots, float interval, float spread, Action<Vector2, float> fire)
    {
        shotsLeft = shots;
        secondsBetweenShots = interval;
        this.spread = spread;
        this.fire = fire;
        secondsUntilShot = AimSeconds;
        if (CanFollowTargets)
        {
            SetTarget(FindTargetAbove(Transform.Position + SearchOffset));
            FollowTarget();
        }
        else
        {
            AimAtNearestTarget();
        }
        shotAngle = aimAngle;
    }

    /// <summary>Aims once for the whole burst.</summary>
    void AimAtNearestTarget()
    {
        TargetDetection.FindInCircle(Transform.Position, SearchRadius, found);
        SetTarget(TargetDetection.FindNearest(Transform.Position, found));
        aimAngle = 0;
        if (target != null)
            aimAngle = Math.Clamp(
                TargetDetection.GetAngle(Transform.Position, lastTargetPosition),
                -MaxAngle,
                MaxAngle
            );
    }

    void SetTarget(IDamageable? newTarget)
    {
        target = newTarget == null ? null : new RememberedTarget(newTarget);
        if (newTarget != null)
            lastTargetPosition = newTarget.Transform.Position;
    }

    /// <summary>Returns the nearest enemy within a wide angle above the given point.</summary>
    IDamageable? FindTargetAbove(Vector2 position)
    {
        TargetDetection.FindInBox(position, size: new Vector2(8, 16), angle: 0, found, maxCount: 20);
        for (int i = found.Count - 1; i >= 0; i--)
        {
            if (Math.Abs(TargetDetection.GetAngle(position, found[i].Transform.Position)) > MaxAngle)
                found.RemoveAt(i);
        }
        return TargetDetection.FindNearest(position, found);
    }

    /// <summary>
    /// Aims at the target for the next shot. If it is gone, the gun first looks for another one near its last position.
    /// If that fails, or the target is too far aside, it picks one in the upper half of the field.
    /// </summary>
    void FollowTarget()
    {
        if (target is not { } current)
            SetTarget(FindTargetAbove(FieldCenter));
        else if (current.IsAlive)
            lastTargetPosition = current.Target.Transform.Position;
        else
            SetTarget(FindTargetAbove(lastTargetPosition + SearchOffset));
        AimAtTarget();
        bool isTooFarAside = Math.Abs(aimAngle) > MaxAngle;
        if (isTooFarAside)
        {
            SetTarget(FindTargetAbove(FieldCenter));
            AimAtTarget();
        }
    }

    void AimAtTarget() =>
        aimAngle = TargetDetection.GetAngle(Transform.Position, target == null ? DefaultAim : lastTargetPosition);

    protected override void Update()
    {
        MoveParts();
        if (shotsLeft <= 0)
            return;
        secondsUntilShot -= Time.Delta;
        if (secondsUntilShot > 0)
            return;
        secondsUntilShot += secondsBetweenShots;
        shotsLeft--;
        FireShot();
        if (CanFollowTargets)
            FollowTarget();
        shotAngle = aimAngle + GameRandom.Range(-spread, spread);
    }

    /// <summary>Turns the gun towards its next shot, and moves the barrel back after a recoil.</summary>
    void MoveParts()
    {
        float turnShare = Math.Min(1, Time.Delta / AimSeconds * TurnHaste);
        float targetAngle = shotsLeft > 0 ? shotAngle : 0;
        TurningPart.Rotation += Angles.GetShortestTurn(TurningPart.Rotation, targetAngle) * turnShare;
        float barrelY = Barrel.LocalPosition.Y;
        float returnShare = Math.Min(1, Time.Delta / RecoilSeconds);
        Barrel.LocalPosition = new Vector2(0, barrelY + (barrelRestY - barrelY) * returnShare);
    }

    void FireShot()
    {
        fire(Transform.Position + Angles.ToDirection(shotAngle + 90) * 0.4f, shotAngle);
        MuzzleFlash?.Play();
        Barrel.LocalPosition = new Vector2(0, barrelRestY - 0.1f);
    }
}
