using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// An SVG drawing under data/Sprites, in the colours of a palette. 100 of its pixels are one world unit.
/// </summary>
public sealed partial class Sprite
{
    static readonly Dictionary<(string Name, string Palette), Sprite> Loaded = [];

    /// <summary>A white pixel, for anything drawn without a sprite.</summary>
    public static readonly Sprite WhitePixel = new("", "", new Vector2(0.01f), new Vector2(0.5f), default);

    /// <summary>White with soft sides, for lines without a texture.</summary>
    public static readonly Sprite SoftBand = new("band", "", new Vector2(0.01f), new Vector2(0.5f), default);

    static Sprite() =>
        TemplateValues.Register(
            parse: static text => text.Split('@') is [var name, var palette] ? Load(name, palette) : Load(text),
            assetExists: static text => Exists(text.Split('@')[0])
        );

    Sprite(string name, string palette, Vector2 size, Vector2 pivot, Vector4 border)
    {
        Name = name;
        Palette = palette;
        Size = size;
        Pivot = pivot;
        Border = border;
    }

    public string Name { get; }
    public string Palette { get; }

    /// <summary>In world units.</summary>
    public Vector2 Size { get; }

    /// <summary>0,0 is the lower left corner.</summary>
    public Vector2 Pivot { get; }

    /// <summary>Widths of the borders that do not stretch, in world units: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>Whether the drawing has no sharp edges, so that a small texture looks just as good.</summary>
    public bool IsSoft { get; private init; }

    /// <summary>Its texture regions, one per level, each loaded when first needed.</summary>
    internal TextureRegions Regions;

    /// <summary>The sprites loaded so far whose palette does not exist, for the data check.</summary>
    internal static IEnumerable<Sprite> WithoutPalette => Loaded.Values.Where(static s => !Palettes.Exists(s.Palette));

    /// <summary>The sprites that are in the textures at present.</summary>
    public static IEnumerable<Sprite> InUse =>
        Loaded.Values.Where(static s => s != WhitePixel && s.Regions[TextureRegions.OwnSizeLevel].IsReady);

    /// <summary>
    /// Returns the sprite with this name. If its drawing is missing, this is logged once, and the sprite appears as a
    /// small white square.
    /// </summary>
    public static Sprite Load(string name, string? palette = null)
    {
        palette ??= "";
        if (Loaded.TryGetValue((name, palette), out Sprite? sprite))
            return sprite;
        if (!Exists(name))
        {
            Log.Error($"There is no sprite \"{name}\"");
            return Loaded[(name, palette)] = WhitePixel;
        }
        sprite = Loaded[(name, palette)] = ReadProperties(name, palette);
        Graphics.SpriteLoader?.Preload(sprite);
        return sprite;
    }

    /// <summary>Returns the greater of a matrix's scales along its two axes.</summary>
    public static float GetScale(in Matrix3x2 matrix)
    {
        float squaredX = matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12;
        float squaredY = matrix.M21 * matrix.M21 + matrix.M22 * matrix.M22;
        return MathF.Sqrt(Math.Max(squaredX, squaredY));
    }

    /// <summary>How often <see cref="ClearRegions"/> has been called.</summary>
    internal static int RegionClearCount { get; private set; }

    /// <summary>
    /// Drops all texture regions, because the textures have been cleared. Sprites are loaded again when next drawn.
    /// </summary>
    public static void ClearRegions()
    {
        RegionClearCount++;
        foreach (Sprite sprite in Loaded.Values)
            sprite.Regions = default;
        WhitePixel.Regions = SoftBand.Regions = default;
    }
}
