namespace Vantorix.Engine;

/// <summary>The effects of the sprite shader. They can differ from sprite to sprite within a batch.</summary>
public struct SpriteEffects
{
    /// <summary>Widths are passed to the shader in eighths of a pixel.</summary>
    const float WidthSteps = 8;

    /// <summary>Blends towards the flash colour, 0 to 1. Without a flash colour, white is used.</summary>
    public float Flash;
    public Color FlashColor;

    /// <summary>Turns the colours to grey, 0 to 1.</summary>
    public float Grey;

    /// <summary>Burns the sprite away, 0 to 1.</summary>
    public float Dissolve;

    /// <summary>Hue shift in degrees, -180 to 180.</summary>
    public float Hue;

    /// <summary>In pixels of the 720 × 1280 view.</summary>
    public float OutlineWidth;
    public Color OutlineColor;

    /// <summary>Width of a glow around the sprite, in the same pixels. A glow replaces the outline.</summary>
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
        uint outlineWidth = (uint)Math.Clamp(width * WidthSteps, 1, 255);
        uint softness = GlowWidth > 0 ? 255u : 0;
        quad.Flags |= outlineWidth << 8 | softness << 24;
    }

    static uint Byte(float part) => (uint)(Math.Clamp(part, 0f, 1f) * 255 + 0.5f);
}
