using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Clips everything below it to its box, both for drawing and for taps.</summary>
public sealed class Mask : Component, IUIModifier
{
    /// <summary>The third byte of <see cref="Quad.Flags"/>.</summary>
    const uint RoundnessBits = 0x00FF0000;

    /// <summary>0 for a box, 1 for a circle or capsule.</summary>
    public float Roundness { get; set; }

    UIRect Rect => GameObject.GetOrAdd<UIRect>();

    void IUIModifier.Modify(ref UIDrawState state)
    {
        Bounds box = Rect.WorldBounds;
        Vector2 low = Vector2.Transform(box.Min, state.View);
        Vector2 high = Vector2.Transform(box.Max, state.View);
        state.NarrowClip(new Bounds(Vector2.Min(low, high), Vector2.Max(low, high)));
        if (Roundness > 0)
        {
            uint roundness = (uint)(Math.Clamp(Roundness, 0, 1) * 255);
            state.Flags = (state.Flags & ~RoundnessBits) | roundness << 16;
        }
    }

    bool IUIModifier.AcceptsTap(Vector2 world) => Rect.WorldBounds.Contains(world);
}
