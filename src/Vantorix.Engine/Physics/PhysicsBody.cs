using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Moves an object by velocity, gravity and forces. Everything else in the game is moved by setting its position.
/// </summary>
public sealed class PhysicsBody : Component
{
    /// <summary>Sum of the forces that act during the next physics step.</summary>
    Vector2 force;

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Degrees per second.</summary>
    public float Spin { get; set; }

    /// <summary>Factor for gravity: 1 falls normally, a negative value rises.</summary>
    public float GravityScale { get; set; }

    public float Mass { get; set; } = 1;

    /// <summary>Whether the body keeps its velocity and ignores gravity, drag, forces and impulses.</summary>
    public bool IsUnaffectedByForces { get; set; }

    /// <summary>The share of its speed that the body loses per second.</summary>
    public float Drag { get; set; }

    /// <summary>Where the body was before the current physics step.</summary>
    internal Vector2 PreviousPosition;
    internal float PreviousRotation;

    internal float InverseMass => IsUnaffectedByForces || Mass <= 0 ? 0 : 1 / Mass;

    /// <summary>Changes the velocity at once.</summary>
    public void ApplyImpulse(Vector2 impulse) => Velocity += impulse * InverseMass;

    /// <summary>Changes the spin at once. At a mass of 1, an impulse of 1 adds one radian per second.</summary>
    public void ApplySpinImpulse(float impulse) => Spin += impulse * InverseMass / Angles.RadiansPerDegree;

    /// <summary>Applies a force during the next physics step.</summary>
    public void ApplyForce(Vector2 amount) => force += amount;

    public void Halt()
    {
        Velocity = Vector2.Zero;
        Spin = 0;
        force = Vector2.Zero;
    }

    protected internal override void OnEnable() => Physics.Bodies.Add(this);

    protected internal override void OnDisable()
    {
        Physics.Bodies.Remove(this);
        force = Vector2.Zero;
    }

    protected internal override void OnSpawned() => Halt();

    internal void Move(float seconds)
    {
        Transform transform = Transform;
        PreviousPosition = transform.Position;
        PreviousRotation = transform.Rotation;
        if (!IsUnaffectedByForces)
        {
            Vector2 gravity = new(0, Physics.Gravity * GravityScale);
            Velocity += (force * InverseMass - gravity) * seconds;
            float remainingShare = Math.Max(0, 1 - Drag * seconds);
            Velocity *= remainingShare;
            Spin *= remainingShare;
        }
        force = Vector2.Zero;
        if (Velocity != Vector2.Zero)
        {
            transform.Position = PreviousPosition + Velocity * seconds;
            StepSmoothing.AddMotion(transform, Velocity * seconds);
        }
        if (Spin != 0)
            transform.Rotation = PreviousRotation + Spin * seconds;
    }
}
