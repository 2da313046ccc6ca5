using System.Collections;

namespace Vantorix.Game;

/// <summary>Swings to one random angle after another, each time at a random speed.</summary>
public class MGRandomRotateRange : Component
{
    /// <summary>Ranges, in degrees and in degrees per second.</summary>
    public float[] angle = [-60, 60];
    public float[] speed = [20, 60];

    Tween? twn;

    protected override void OnEnable() => Swing();

    protected override void OnDisable() => MGUtils.KillTween(twn);

    void Swing() =>
        twn = Transform
            .TweenLocalRotation(angle.GetRandomWithin(), speed.GetRandomWithin())
            .SpeedBased()
            .Ease(Ease.InOutQuad)
            .OnComplete(Swing);
}

/// <summary>
/// Shakes the target while it is active. A target that something else is already shaking is left alone.
/// </summary>
public class MGAnimShake : Component
{
    static readonly HashSet<Transform> Shaken = [];

    static MGAnimShake() => World.OnSceneEnd(Shaken.Clear);

    public Transform target = null!;
    public Vector2 direction = new(0, 1);
    public Vector2 oriPos;
    public float distance = 0.05f;
    public float gap = 0.02f;

    bool isMine;

    protected override void OnEnable()
    {
        isMine = Shaken.Add(target);
        if (isMine)
            StartRoutine(Shake());
    }

    protected override void OnDisable()
    {
        if (!isMine)
            return;
        Shaken.Remove(target);
        target.LocalPosition = oriPos;
    }

    IEnumerator Shake()
    {
        for (int side = 1; true; side = -side)
        {
            target.LocalPosition = oriPos + direction * (side * distance);
            yield return Wait.Seconds(gap);
        }
    }
}

/// <summary>Sinks like a feather: it swings and drifts to either side, but never leaves the field.</summary>
public class PluvetHair : Component
{
    const float HalfField = 3.6f;
    const float Step = 1;
    const float Swing = 70;

    public float sinkSpeed = 1.6f;

    int driftDirection;

    protected override void OnEnable()
    {
        driftDirection = Rng.Range(0, 2) * 2 - 1;
        Transform.LocalRotation = -Swing / 2;
        Transform.TweenLocalRotation(Swing / 2, Rng.Range(1.4f, 2f)).Ease(Ease.InOutSine).Loops(-1, pingPong: true);
        Drift();
    }

    protected override void OnDisable() => Tweens.KillAll(Transform);

    void Drift()
    {
        float x = Transform.Position.X;
        float time = Rng.Range(1.4f, 2f);
        if (MathF.Abs(x + driftDirection * 2 * Step) > HalfField)
            driftDirection = -MathF.Sign(x);
        Transform.TweenX(x + driftDirection * Step, time).Ease(Ease.InOutQuad).OnComplete(Drift);
        Transform.TweenY(Transform.Position.Y - Rng.Range(0.4f, 1) * sinkSpeed, time).Ease(Ease.Linear);
        driftDirection = Rng.Range(0, 2) * 2 - 1;
    }
}
