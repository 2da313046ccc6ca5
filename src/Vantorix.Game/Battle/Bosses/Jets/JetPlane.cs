using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A small fighter that flies like a plane: it thrusts along its nose, turns slowly towards its target, and fires while
/// that is ahead. After leaving the screen it returns from above.
/// </summary>
public class JetPlane : Component
{
    public Enemy Enemy = null!;
    public PatternGun Gun = null!;
    public Transform? Target;
    public JetSpawner? Spawner;

    /// <summary>Height at which the jet returns after leaving the screen.</summary>
    public float ReturnHeight = 8;

    /// <summary>Greatest distance from the middle at which it returns.</summary>
    public float ReturnMaxX = 3.4f;
    public float[] ReturnDelayRange = [2, 4];

    /// <summary>Seconds for which a jet that returns does not fire.</summary>
    public float FireDelay = 1;

    /// <summary>The jet fires while its target is less than this angle, in degrees, off its nose.</summary>
    public float FiringAngle = 20;
    public float MaxThrust = 5;
    public float[] MaxSpeedRange = [4, 6];

    /// <summary>
    /// Angle to the target, in degrees, below which the jet turns at the constant <see cref="SnapTurnSpeed"/>.
    /// </summary>
    public float SnapTurnDegrees = 30;

    /// <summary>Degrees per second.</summary>
    public float SnapTurnSpeed = 60;

    /// <summary>
    /// Fraction of the angle to the target by which the jet turns per second if that angle is larger.
    /// </summary>
    public float NormalTurnRate = 1.5f;

    // The state of the current flight.

    public bool CanFire;
    public bool HasEnteredScreen;
    public bool IsLaunched;
    public bool IsFiring;

    /// <summary>Drawn from <see cref="MaxSpeedRange"/> for each flight.</summary>
    public float MaxSpeed = 4;
    public float CurrentThrust;
    public float AngleToTarget;

    Vector2 currentVelocity;

    public Vector2 Velocity
    {
        get => currentVelocity;
        set => currentVelocity = value.Length() <= MaxSpeed ? value : Vector2.Normalize(value) * MaxSpeed;
    }

    protected override void OnEnable()
    {
        currentVelocity = Vector2.Zero;
        CanFire = false;
        IsFiring = false;
        // Not measured yet, so the jet does not fire in its first frame.
        AngleToTarget = 180;
    }

    protected override void OnDisable()
    {
        CancelCalls();
        Spawner?.Jets.Remove(this);
    }

    /// <param name="isReturning">Whether the jet has left the screen and comes back, instead of taking off.</param>
    public void BeginFlight(Transform target, bool isReturning)
    {
        Target = target;
        MaxSpeed = MaxSpeedRange.GetRandomFloatWithin();
        Velocity = Vector2.Zero;
        CanFire = false;
        HasEnteredScreen = !isReturning;
        IsLaunched = false;
        if (isReturning)
            StartRoutine(ReturnFromAbove());
        else
            Launch(isReturning: false);
    }

    IEnumerator ReturnFromAbove()
    {
        SetFiring(false);
        Transform.Position = new Vector2(GameRandom.Range(-ReturnMaxX, ReturnMaxX), ReturnHeight);
        yield return Wait.Seconds(ReturnDelayRange.GetRandomFloatWithin());
        Launch(isReturning: true);
    }

    /// <summary>
    /// Lets the jet fly. If it returns to the screen, it faces its target at once, but fires only after a while.
    /// </summary>
    public void Launch(bool isReturning)
    {
        if (isReturning && Target.Exists())
            Transform.Rotation = GetHeadingTo(Target.Position);
        IsLaunched = true;
        CurrentThrust = MaxThrust;
        if (isReturning)
            CallLater(nameof(AllowFire), FireDelay);
        else
            AllowFire();
    }

    public void AllowFire() => CanFire = true;

    float GetHeadingTo(Vector2 position) => Angles.FromDirection(position - Transform.Position) - 90;

    protected override void Update()
    {
        if (TheShip.Player is not { IsDead: false })
            return;
        if (!Target.Exists() || !Target.GameObject.IsActive)
            Target = JetTarget.Choose()!;
        bool isInside = Battlefield.Contains(Transform.Position);
        if (HasEnteredScreen && !isInside)
        {
            BeginFlight(JetTarget.Choose()!, isReturning: true);
            return;
        }
        HasEnteredScreen |= isInside;
        if (!IsLaunched)
            return;
        // The angle is still that of the previous frame.
        SetFiring(CanFire && AngleToTarget < FiringAngle);
        TurnTowards(Target.Position);
        Velocity += Transform.Up * (CurrentThrust * Time.Delta);
        Transform.Position += Velocity * Time.Delta;
    }

    public void TurnTowards(Vector2 position)
    {
        float heading = GetHeadingTo(position);
        float angle = Angles.GetShortestTurn(Transform.Rotation, heading);
        AngleToTarget = Math.Abs(angle);
        Transform.Rotation =
            AngleToTarget < SnapTurnDegrees
                ? Angles.TurnTowards(Transform.Rotation, heading, SnapTurnSpeed * Time.Delta)
                : Transform.Rotation + angle * Math.Min(1, NormalTurnRate * Time.Delta);
    }

    public void SetFiring(bool isOn)
    {
        if (isOn == IsFiring)
            return;
        IsFiring = isOn;
        if (isOn)
            Gun.StartShooting();
        else
            Gun.StopShooting();
    }
}
