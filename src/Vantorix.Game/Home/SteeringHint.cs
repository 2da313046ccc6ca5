namespace Vantorix.Game;

/// <summary>A hand that moves in a horizontal figure of eight, to show how to steer the ship.</summary>
public sealed class SteeringHint : Component
{
    const float Width = 1.5f;
    const float Height = 0.45f;
    const float SecondsPerLoop = 2.6f;

    Vector2 centre;
    float time;

    protected override void Wake() => centre = Transform.LocalPosition;

    protected override void OnEnable() => time = 0;

    protected override void Update()
    {
        time += Time.UnscaledDelta;
        float angle = time / SecondsPerLoop * MathF.Tau;
        Transform.LocalPosition = centre + new Vector2(Width * MathF.Sin(angle), Height * MathF.Sin(2 * angle));
    }
}
