using System.Collections;

namespace Vantorix.Game;

/// <summary>A coin that jumps out and flies to the score. It is only an effect and has no value itself.</summary>
public class HomingCoin : Component
{
    const float MaxSidewaysPush = 2;

    /// <summary>The coin has arrived at a tenth of a unit from its target.</summary>
    const float SquaredArrivalDistance = 0.01f;

    /// <summary>The coin reaches this speed one second after it has begun to chase its target.</summary>
    public float MaxSpeed = 5;

    internal Transform? Target;

    PhysicsBody body = null!;
    bool isChasing;
    float speed;

    public Signal TargetReached { get; } = new();

    protected override void Wake() => body = Get<PhysicsBody>()!;

    protected override void OnEnable()
    {
        isChasing = false;
        speed = 0;
        body.GravityScale = 1;
        body.Velocity = Vector2.Zero;
        body.ApplyImpulse(new Vector2(GameRandom.Range(-MaxSidewaysPush, MaxSidewaysPush), GameRandom.Range(2f, 3f)));
        StartRoutine(ChaseTargetLater());
    }

    IEnumerator ChaseTargetLater()
    {
        yield return Wait.Seconds(GameRandom.Range(0.4f, 0.6f));
        isChasing = true;
        body.GravityScale = 0;
    }

    protected override void PhysicsStep()
    {
        if (!isChasing)
            return;
        if (!Target.Exists() || !Target.GameObject.IsActive)
        {
            Pools.Despawn(GameObject);
            return;
        }
        speed = Math.Min(MaxSpeed, speed + MaxSpeed * Time.PhysicsDelta);
        float step = speed * Time.PhysicsDelta;
        bool hasArrived = Vector2.DistanceSquared(Target.Position, Transform.Position) < SquaredArrivalDistance;
        // What is left of the jump fades, so that it does not carry the coin past its target.
        body.Velocity = StepTowards(body.Velocity, Vector2.Zero, step);
        Transform.Position = StepTowards(Transform.Position, Target.Position, step);
        if (!hasArrived)
            return;
        TargetReached.Raise();
        Pools.Despawn(GameObject);
    }

    static Vector2 StepTowards(Vector2 from, Vector2 to, float step)
    {
        Vector2 difference = to - from;
        float distance = difference.Length();
        return distance <= step ? to : from + difference / distance * step;
    }
}
