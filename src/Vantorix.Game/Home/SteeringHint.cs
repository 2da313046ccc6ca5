namespace Vantorix.Game;

/// <summary>A hand that moves in a horizontal figure of eight, to show how to steer the ship.</summary>
public sealed class SteeringHint : Component
{
    const float Width = 1.5f;
    const float Height = 0.45f;
    const float Seconds = 2.6f;

    Vector2 home;
    float time;

    protected override void Wake() => home = Transform.LocalPosition;

    protected override void OnEnable() => time = 0;

    protected override void Update()
    {
        time += Time.UnscaledDelta;
        float angle = time / Seconds * MathF.Tau;
        Transform.LocalPosition = home + new Vector2(Width * MathF.Sin(angle), Height * MathF.Sin(2 * angle));
    }
}
