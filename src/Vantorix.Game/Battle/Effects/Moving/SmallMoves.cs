using System.Collections;

namespace Vantorix.Game;

/// <summary>Swings to one random angle after another, each time at a random speed.</summary>
public class RandomSwing : Component
{
    public float[] AngleRange = [-60, 60];

    /// <summary>In degrees per second.</summary>
    public float[] SpeedRange = [20, 60];

    Tween? tween;

    protected override void OnEnable() => SwingToRandomAngle();

    protected override void OnDisable() => GameUtilities.KillTween(tween);

    void SwingToRandomAngle() =>
        tween = Transform
            .TweenLocalRotation(AngleRange.GetRandomFloatWithin(), SpeedRange.GetRandomFloatWithin())
            .TreatDurationAsSpeed()
            .Ease(Ease.InOutQuad)
            .OnComplete(SwingToRandomAngle);
}

/// <summary>
/// Shakes the target while it is active. A target that something else is already shaking is left alone.
/// </summary>
public class ObjectShaker : Component
{
    static readonly HashSet<Transform> ShakenObjects = [];

    static ObjectShaker() => World.OnSceneEnd(ShakenObjects.Clear);

    public Transform Target = null!;
    public Vector2 Direction = new(0, 1);
    public Vector2 RestPosition;
    public float Distance = 0.05f;
    public float StepSeconds = 0.02f;

    bool isShaking;

    protected override void OnEnable()
    {
        isShaking = ShakenObjects.Add(Target);
        if (isShaking)
            StartRoutine(Shake());
    }

    protected override void OnDisable()
    {
        if (!isShaking)
            return;
        ShakenObjects.Remove(Target);
        Target.LocalPosition = RestPosition;
    }

    IEnumerator Shake()
    {
        for (int side = 1; true; side = -side)
        {
            Target.LocalPosition = RestPosition + Direction * (side * Distance);
            yield return Wait.Seconds(StepSeconds);
        }
    }
}

/// <summary>Sinks like a feather: it swings and drifts to either side, but never leaves the field.</summary>
public class SinkingFeather : Component
{
    const float FieldHalfWidth = 3.6f;
    const float DriftDistance = 1;
    const float SwingAngle = 70;

    public float SinkSpeed = 1.6f;

    /// <summary>-1 to the left, 1 to the right.</summary>
    int driftDirection;

    protected override void OnEnable()
    {
        driftDirection = PickDirection();
        Transform.LocalRotation = -SwingAngle / 2;
        Transform
            .TweenLocalRotation(SwingAngle / 2, GameRandom.Range(1.4f, 2f))
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true);
        Drift();
    }

    protected override void OnDisable() => Tweens.StopAll(Transform);

    void Drift()
    {
        float x = Transform.Position.X;
        float seconds = GameRandom.Range(1.4f, 2f);
        bool isNearEdge = MathF.Abs(x + driftDirection * 2 * DriftDistance) > FieldHalfWidth;
        if (isNearEdge)
            driftDirection = -MathF.Sign(x);
        Transform.TweenX(x + driftDirection * DriftDistance, seconds).Ease(Ease.InOutQuad).OnComplete(Drift);
        Transform.TweenY(Transform.Position.Y - GameRandom.Range(0.4f, 1) * SinkSpeed, seconds).Ease(Ease.Linear);
        driftDirection = PickDirection();
    }

    static int PickDirection() => GameRandom.Range(0, 2) == 0 ? -1 : 1;
}
