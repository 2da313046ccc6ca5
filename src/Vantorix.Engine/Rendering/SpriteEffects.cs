namespace Vantorix.Engine;

/// <summary>The effects of the sprite shader. They can differ from sprite to sprite within a batch.</summary>
public struct SpriteEffects
{
    /// <summary>Blends towards the flash colour, 0 to 1.</summary>
    public float Flash;

    /// <summary>If it is not set, the flash is white.</summary>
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
        // The shader knows no negative hues: -90 degrees are the same as 270.
        float hueShare = Hue / 360 + (Hue < 0 ? 1 : 0);
        quad.Effects = Quad.PackEffects(Flash, Grey, Dissolve, hueShare);
        if (Flash > 0)
            quad.FlashColor = FlashColor.A > 0 ? FlashColor.Packed : 0xFFFFFFFF;
        // For the shader, a glow is a soft outline.
        bool hasGlow = GlowWidth > 0;
        float width = hasGlow ? GlowWidth : OutlineWidth;
        if (width <= 0)
            return;
        quad.OutlineColor = hasGlow ? GlowColor.Packed : OutlineColor.Packed;
        quad.Flags |= Quad.PackOutline(width, isSoft: hasGlow);
    }
}
