using System.Numerics;

namespace Vantorix.Game;

/// <summary>A flickering engine flame, longer while the ship moves up and shorter while it moves down.</summary>
public sealed class EngineFlame : Component
{
    static readonly Random Chance = new(3);

    public float size = 1;

    float height;
    float lastY;

    protected override void OnEnable()
    {
        lastY = Transform.Position.Y;
        height = 1;
    }

    protected override void LateUpdate()
    {
        if (Time.Delta <= 0)
            return;
        float y = Transform.Position.Y;
        float stretch = Math.Clamp((y - lastY) / Time.Delta / 8, -0.6f, 1.2f);
        lastY = y;
        height += (1 + stretch - height) * Math.Min(1, 10 * Time.Delta);
        float flicker = 0.9f + 0.2f * Chance.NextSingle();
        Transform.LocalScale = new Vector2(size * (0.94f + 0.12f * Chance.NextSingle()), size * height * flicker);
    }
}
