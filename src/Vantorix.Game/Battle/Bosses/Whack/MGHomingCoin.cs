/*
 * Enabling the coin resets its motion and pushes it up with a random sideways force, while the
 * Chase routine waits a random delay before it turns gravity off and sets isChasing. From then on
 * PhysicsStep moves the coin towards target, and raises onReachTarget and despawns it on arrival.
 * If the target is gone or inactive, the coin despawns without the signal.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A coin that jumps out and flies to the score. It is only an effect and has no value itself.</summary>
public class MGHomingCoin : Component
{
    public Transform? target;
    public Signal onReachTarget { get; } = new();
    public float forceX = 2;
    public float reachDistanceSqr = 0.01f;
    public float speed = 5;
    public float spd;
    public float gravityScale = 1;
    public float sqrDistance;
    public float[] forceY = [2, 3];
    public float[] rigDelay = [0.4f, 0.6f];
    public bool isChasing;

    Body body = null!;

    protected override void Wake() => body = Get<Body>()!;

    protected override void OnEnable()
    {
        isChasing = false;
        spd = 0;
        body.GravityScale = gravityScale;
        body.Velocity = Vector2.Zero;
        body.Push(new Vector2(Rng.Range(-forceX, forceX), forceY.GetRandomWithin()));
        StartRoutine(Chase());
    }

    IEnumerator Chase()
    {
        yield return Wait.Seconds(rigDelay.GetRandomWithin());
        isChasing = true;
        spd = 0;
        body.GravityScale = 0;
    }

    protected override void PhysicsStep()
    {
        if (!isChasing)
            return;
        if (!target.IsAlive() || !target.GameObject.Active)
        {
            Pools.Despawn(GameObject);
            return;
        }
        // Grows by a full speed per second: with 5, it is 2.5 after half a second and stays at 5
        // after one.
        spd = Math.Min(speed, spd + speed * Time.StepDelta);
        // Measured before the move, so a coin that lands on the target in this step reports it in
        // the next.
        sqrDistance = Vector2.DistanceSquared(target.Position, Transform.Position);
        float step = spd * Time.StepDelta;
        body.Velocity = Towards(body.Velocity, Vector2.Zero, step);
        Transform.Position = Towards(Transform.Position, target.Position, step);
        if (sqrDistance >= reachDistanceSqr)
            return;
        onReachTarget.Raise();
        Pools.Despawn(GameObject);
    }

    static Vector2 Towards(Vector2 from, Vector2 to, float step)
    {
        Vector2 difference = to - from;
        float distance = difference.Length();
        // Landing exactly on the goal prevents overshooting, and a distance of zero never reaches
        // the division.
        return distance <= step ? to : from + difference / distance * step;
    }
}
