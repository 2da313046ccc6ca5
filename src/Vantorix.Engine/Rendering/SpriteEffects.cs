namespace Vantorix.Engine;

/// <summary>What the one sprite shader can do to a picture. All of it may differ from sprite to sprite in a batch.</summary>
public struct SpriteEffects
{
    /// <summary>Widths reach the shader in eighths of a pixel.</summary>
    const float WidthSteps = 8;

    /// <summary>0 to 1, towards the flash colour; white when none is set.</summary>
    public float Flash;
    public Color FlashColor;

    /// <summary>0 to 1: loses its colours.</summary>
    public float Grey;

    /// <summary>0 to 1: burns away.</summary>
    public float Dissolve;

    /// <summary>Degrees, -180 to 180.</summary>
    public float Hue;

    /// <summary>In pixels of the 720 × 1280 view.</summary>
    public float OutlineWidth;
    public Color OutlineColor;

    /// <summary>Light around the picture, in the same pixels. It takes the place of an outline.</summary>
    public float GlowWidth;
    public Color GlowColor;

    public readonly void Apply(ref Quad quad)
    {
        quad.Effects = Byte(Flash) | Byte(Grey) << 8 | Byte(Dissolve) << 16 | Byte(Hue / 360 + (Hue < 0 ? 1 : 0)) << 24;
        if (Flash > 0)
            quad.FlashColor = FlashColor.A > 0 ? FlashColor.Packed : 0xFFFFFFFF;
        float width = GlowWidth > 0 ? GlowWidth : OutlineWidth;
        if (width <= 0)
            return;
        quad.OutlineColor = GlowWidth > 0 ? GlowColor.Packed : OutlineColor.Packed;
        quad.Flags |= (uint)Math.Clamp(width * WidthSteps, 1, 255) << 8 | (GlowWidth > 0 ? 0xFF000000 : 0);
    }

    static uint Byte(float part) => (uint)(Math.Clamp(part, 0f, 1f) * 255 + 0.5f);
}
