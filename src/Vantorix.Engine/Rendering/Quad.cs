using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Engine;

/// <summary>
/// A textured quad in view units (centre 0,0, half height 6.4), in the memory layout that the shader reads. Colours,
/// effects and clip rectangles are all fields here, so that quads which differ in them still share a draw call.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Quad
{
    public Vector2 Center;

    /// <summary>Vector from the centre to the middle of the right edge.</summary>
    public Vector2 AxisX;

    /// <summary>Vector from the centre to the middle of the upper edge.</summary>
    public Vector2 AxisY;

    /// <summary>
    /// Movement since the last update, used to draw positions in between on displays with a higher refresh rate.
    /// </summary>
    public Vector2 Motion;

    /// <summary>Its part of the texture: left, bottom, right, top.</summary>
    public Vector4 TextureArea;

    /// <summary>Clip rectangle: left, bottom, right, top.</summary>
    public Vector4 Clip;

    public uint Tint;
    public uint FlashColor;
    public uint OutlineColor;

    /// <summary>
    /// Four values of one byte each, from the lowest: flash, greyscale, dissolve, hue. <see cref="PackEffects"/> puts
    /// them together.
    /// </summary>
    public uint Effects;

    /// <summary>
    /// Four values of one byte each, from the lowest: the flags defined below, outline width, roundness of the clip
    /// rectangle, softness of the outline. <see cref="PackOutline"/> and <see cref="PackRoundness"/> return their
    /// parts.
    /// </summary>
    public uint Flags;

    /// <summary>
    /// Moves the upper right and lower left corners by this much, and the other two the opposite way. With it, a quad
    /// can be any quadrilateral.
    /// </summary>
    public Vector2 CornerOffset;

    /// <summary>The tint at the upper edge of a gradient, or the visible share of a sector.</summary>
    public uint TopTintOrSectorShare;

    /// <summary>The colours are added to what lies behind, like light.</summary>
    public const uint Additive = 1;

    /// <summary>The tint changes from the lower to the upper edge.</summary>
    public const uint Gradient = 2;

    /// <summary>Only a slice is drawn, clockwise from the top, as on a clock face.</summary>
    public const uint Sector = 4;

    /// <summary>The slice goes anticlockwise.</summary>
    public const uint SectorBackwards = 8;

    /// <summary>If the window is wider than the view, the quad is continued there as its own mirror image.</summary>
    public const uint MirroredOutside = 16;

    /// <summary>If the window is wider than the view, the part of the quad outside the view is drawn there.</summary>
    public const uint DrawnOutside = 32;

    /// <summary>The bits of the flags that contain the roundness of the clip rectangle.</summary>
    public const uint RoundnessBits = 0x00FF0000;

    public static readonly Vector4 Unclipped = new(-1000, -1000, 1000, 1000);

    /// <summary>Returns the value for <see cref="Effects"/>. All arguments are between 0 and 1.</summary>
    public static uint PackEffects(float flash, float grey, float dissolve, float hue) =>
        ToByte(flash) | ToByte(grey) << 8 | ToByte(dissolve) << 16 | ToByte(hue) << 24;

    /// <summary>Returns the <see cref="Flags"/> for an outline.</summary>
    /// <param name="width">In pixels. The shader gets it in eighths of a pixel.</param>
    public static uint PackOutline(float width, bool isSoft)
    {
        const float StepsPerPixel = 8;
        uint widthInSteps = (uint)Math.Clamp(width * StepsPerPixel, 1, 255);
        uint softness = isSoft ? 255u : 0;
        return widthInSteps << 8 | softness << 24;
    }

    /// <summary>Returns the <see cref="Flags"/> for a clip rectangle with round corners.</summary>
    /// <param name="roundness">0 for a box, 1 for a circle or capsule.</param>
    public static uint PackRoundness(float roundness) => (uint)(Math.Clamp(roundness, 0, 1) * 255) << 16;

    /// <summary>Converts a value between 0 and 1 to a byte.</summary>
    static uint ToByte(float value) => (uint)(Math.Clamp(value, 0f, 1f) * 255 + 0.5f);
}
