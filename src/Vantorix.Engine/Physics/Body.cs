using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Lets an object fly, fall and spin by itself. Everything else in the game is moved by being placed.</summary>
public sealed class Body : Component
{
    Vector2 force;

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Degrees a second.</summary>
    public float Spin { get; set; }

    /// <summary>1 falls as on the ground, a negative one rises.</summary>
    public float GravityScale { get; set; }

    public float Mass { get; set; } = 1;

    /// <summary>Flies on by its velocity, but nothing pushes it.</summary>
    public bool Kinematic { get; set; }

    /// <summary>The part of its speed that it loses in a second.</summary>
    public float Drag { get; set; }

    internal Vector2 Before;
    internal float TurnBefore;

    internal float Lightness => Kinematic || Mass <= 0 ? 0 : 1 / Mass;

    /// <summary>A blow: changes the speed at once.</summary>
    public void Push(Vector2 impulse) => Velocity += impulse * Lightness;

    /// <summary>A turning blow; 1 gives one radian a second.</summary>
    public void Twist(float impulse) => Spin += impulse * Lightness / Angles.ToRadians;

    /// <summary>A steady push for the coming physics step.</summary>
    public void Force(Vector2 push) => force += push;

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
        Transform at = Transform;
        Before = at.Position;
        TurnBefore = at.Rotation;
        if (!Kinematic)
        {
            Velocity += (force * Lightness - new Vector2(0, Physics.Gravity * GravityScale)) * seconds;
            float keep = Math.Max(0, 1 - Drag * seconds);
            Velocity *= keep;
            Spin *= keep;
        }
        force = Vector2.Zero;
        if (Velocity != Vector2.Zero)
        {
            at.Position = Before + Velocity * seconds;
            StepMotion.Add(at, Velocity * seconds);
        }
        if (Spin != 0)
            at.Rotation = TurnBefore + Spin * seconds;
    }
}
