using System.Numerics;

namespace Vantorix.Game;

/// <summary>A flickering engine flame, longer while the ship moves up and shorter while it moves down.</summary>
public sealed class EngineFlame : Component
{
    /// <summary>Speed at which the flame is twice as long as usual.</summary>
    const float DoubleLengthSpeed = 8;

    public float Size = 1;

    float height;
    float lastY;

    protected override void OnEnable()
    {
        lastY = Transform.Position.Y;
        height = 1;
    }

    /// <summary>Lets the length follow the vertical speed, and adds the flicker.</summary>
    protected override void LateUpdate()
    {
        if (Time.Delta <= 0)
            return;
        float y = Transform.Position.Y;
        float speed = (y - lastY) / Time.Delta;
        lastY = y;
        float stretch = Math.Clamp(speed / DoubleLengthSpeed, -0.6f, 1.2f);
        height += (1 + stretch - height) * Math.Min(1, 10 * Time.Delta);
        float flicker = 0.9f + 0.2f * EffectRandom.Fraction;
        Transform.LocalScale = new Vector2(Size * (0.94f + 0.12f * EffectRandom.Fraction), Size * height * flicker);
    }
}
