using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>Where a sprite lies in the textures.</summary>
public readonly record struct TextureRegion(int Page, [property: JsonPropertyName("Texture")] Vector4 TextureArea)
{
    public bool IsReady => Page > 0;
}

/// <summary>
/// The regions of a sprite, one per level. A sprite that is drawn much smaller or larger than its own size gets a
/// separate texture for this, so that it stays sharp. Each level is half as large as the one before.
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

    public static bool Exists(string name) => File.Exists(GetPath(name));

    public static string GetPath(string name) => Path.Combine(Assets.DataFolder, "Sprites", name + ".svg");

    /// <summary>Matches an element that embeds another drawing, with its name and all further attributes.</summary>
    [GeneratedRegex("<use file=\"(?<name>[^\"]+)\"(?<attributes>[^>]*)/>")]
    private static partial Regex EmbeddedPattern();

    /// <summary>
    /// Returns the text of a drawing. It may embed other drawings, as in
    /// &lt;use file="bosses/b1-core" transform="scale(0.9)"/&gt;. Their text replaces these elements.
    /// </summary>
    public static string ReadDrawing(string name)
    {
        return EmbeddedPattern().Replace(File.ReadAllText(GetPath(name)), Embed);

        static string Embed(Match match)
        {
            string embedded = File.ReadAllText(GetPath(match.Groups["name"].Value));
            return $"<g{match.Groups["attributes"].Value}>{ExtractInnerSvg(embedded)}</g>";
        }
    }

    /// <summary>Returns what lies between the outermost tags of a drawing.</summary>
    static string ExtractInnerSvg(string drawing)
    {
        int tag = drawing.IndexOf("<svg", StringComparison.Ordinal);
        int start = drawing.IndexOf('>', tag) + 1;
        int end = drawing.LastIndexOf("</svg>", StringComparison.Ordinal);
        return drawing[start..end];
    }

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

    /// <summary>
    /// Reads the size, the pivot and the borders of a drawing. They are attributes of its svg tag, so the rest of the
    /// file is not needed here.
    /// </summary>
    static Sprite ReadProperties(string name, string palette)
    {
        string svgTag = ReadSvgTag(name);
        Vector2 size = new(ReadNumber(svgTag, "width"), ReadNumber(svgTag, "height"));
        if (size.X <= 0 || size.Y <= 0)
        {
            Log.Error($"The sprite \"{name}\" has no width or no height");
            size = new Vector2(100);
        }
        float[] pivot = ReadNumbers(svgTag, "data-pivot");
        float[] border = ReadNumbers(svgTag, "data-border");
        return new Sprite(
            name,
            palette,
            size / Camera.PixelsPerUnit,
            pivot.Length == 2 ? new Vector2(pivot[0], pivot[1]) : new Vector2(0.5f),
            border.Length switch
            {
                1 => new Vector4(border[0]) / Camera.PixelsPerUnit,
                4 => new Vector4(border[0], border[1], border[2], border[3]) / Camera.PixelsPerUnit,
                _ => default,
            }
        )
        {
            IsSoft = ReadNumber(svgTag, "data-soft") > 0,
        };
    }

    static string ReadSvgTag(string name)
    {
        const int MaxLength = 2000;
        using StreamReader reader = new(GetPath(name));
        char[] buffer = new char[MaxLength];
        string text = new(buffer, 0, reader.ReadBlock(buffer));
        int start = Math.Max(0, text.IndexOf("<svg", StringComparison.Ordinal));
        return text[..(text.IndexOf('>', start) + 1)];
    }

    static float ReadNumber(string tag, string attribute) =>
        ReadNumbers(tag, attribute) is [var number, ..] ? number : 0;

    /// <summary>
    /// Returns the numbers in an attribute. Avoids regular expressions for speed: hundreds of drawings are read while
    /// the player waits.
    /// </summary>
    static float[] ReadNumbers(string tag, string attribute)
    {
        string opening = attribute + "=\"";
        int index = tag.IndexOf(opening, StringComparison.Ordinal);
        // Skip longer attributes that end in the same way, such as stroke-width.
        while (index > 0 && !char.IsWhiteSpace(tag[index - 1]))
            index = tag.IndexOf(opening, index + 1, StringComparison.Ordinal);
        if (index <= 0)
            return [];
        int start = index + opening.Length;
        int end = tag.IndexOf('"', start);
        if (end < 0)
            return [];
        string[] numbers = tag[start..end].Replace("px", "").Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        return [.. numbers.Select(static n => float.Parse(n, CultureInfo.InvariantCulture))];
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

    static Sprite() =>
        TemplateValues.Register(
            parse: static text => text.Split('@') is [var name, var palette] ? Load(name, palette) : Load(text),
            exists: static text => Exists(text.Split('@')[0])
        );
}
