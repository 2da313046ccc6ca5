using System.Collections;

namespace Vantorix.Game;

/// <summary>A coin that jumps out and flies to the score. It is only an effect and has no value itself.</summary>
public class HomingCoin : Component
{
    public Transform? Target;
    public Signal TargetReached { get; } = new();
    public float MaxSidewaysPush = 2;
    public float SquaredReachDistance = 0.01f;
    public float MaxSpeed = 5;
    public float CurrentSpeed;
    public float GravityScale = 1;
    public float SquaredDistance;
    public float[] UpwardPushRange = [2, 3];
    public float[] ChaseDelayRange = [0.4f, 0.6f];
    public bool IsChasing;

    PhysicsBody body = null!;

    protected override void Wake() => body = Get<PhysicsBody>()!;

    protected override void OnEnable()
    {
        IsChasing = false;
        CurrentSpeed = 0;
        body.GravityScale = GravityScale;
        body.Velocity = Vector2.Zero;
        body.ApplyImpulse(
            new Vector2(GameRandom.Range(-MaxSidewaysPush, MaxSidewaysPush), UpwardPushRange.GetRandomFloatWithin())
        );
        StartRoutine(StartChasing());
    }

    IEnumerator StartChasing()
    {
        yield return Wait.Seconds(ChaseDelayRange.GetRandomFloatWithin());
        IsChasing = true;
        CurrentSpeed = 0;
        body.GravityScale = 0;
    }

    protected override void PhysicsStep()
    {
        if (!IsChasing)
            return;
        if (!Target.Exists() || !Target.GameObject.IsActive)
        {
            Pools.Despawn(GameObject);
            return;
        }
        CurrentSpeed = Math.Min(MaxSpeed, CurrentSpeed + MaxSpeed * Time.PhysicsDelta);
        SquaredDistance = Vector2.DistanceSquared(Target.Position, Transform.Position);
        float step = CurrentSpeed * Time.PhysicsDelta;
        body.Velocity = StepTowards(body.Velocity, Vector2.Zero, step);
        Transform.Position = StepTowards(Transform.Position, Target.Position, step);
        if (SquaredDistance >= SquaredReachDistance)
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
