using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Clips everything below it to its box, both for drawing and for taps.</summary>
public sealed class Mask : Component, IUIModifier
{
    /// <summary>0 for a box, 1 for a circle or capsule.</summary>
    public float Roundness { get; set; }

    UIRect Rect => GameObject.GetOrAdd<UIRect>();

    void IUIModifier.Modify(ref UIDrawState pen)
    {
        Bounds box = Rect.WorldBounds;
        Vector2 low = Vector2.Transform(box.Min, pen.View);
        Vector2 high = Vector2.Transform(box.Max, pen.View);
        pen.NarrowClip(new Bounds(Vector2.Min(low, high), Vector2.Max(low, high)));
        if (Roundness > 0)
            pen.Flags = (pen.Flags & ~0xFF0000u) | (uint)(Math.Clamp(Roundness, 0, 1) * 255) << 16;
    }

    bool IUIModifier.AcceptsTap(Vector2 world) => Rect.WorldBounds.Contains(world);
}
