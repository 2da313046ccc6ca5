using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;

namespace Vantorix.Engine;

/// <summary>Where a sprite lies in the textures.</summary>
public readonly record struct TextureRegion(int Page, [property: JsonPropertyName("Texture")] Vector4 TextureArea)
{
    public bool IsReady => Page > 0;
}

/// <summary>
/// The regions of a sprite, one per level. A sprite that is drawn much smaller or larger than its own size gets a
/// separate texture for this, so that it stays sharp. Level 0 is twice as large as the sprite, level 1 has its own
/// size, level 2 is half as large, and level 3 a quarter.
/// </summary>
[InlineArray(Count)]
struct TextureRegions
{
    public const int Count = 4;
    public const int OwnSizeLevel = 1;

    TextureRegion first;

    /// <summary>Returns the size of a level, relative to the sprite's own size.</summary>
    public static float GetScale(int level) => 2f / (1 << level);

    /// <summary>
    /// Returns the smallest level that looks sharp at this scale. A texture may be enlarged by up to 30 percent.
    /// </summary>
    public static int GetLevel(float scale) =>
        scale switch
        {
            > 1.3f => 0,
            > 0.6f => OwnSizeLevel,
            > 0.3f => 2,
            _ => 3,
        };
}
