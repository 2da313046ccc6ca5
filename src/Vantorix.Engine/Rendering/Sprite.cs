using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>Where a sprite lies in the textures.</summary>
public readonly record struct TextureRegion(int Page, Vector4 Texture)
{
    public bool IsReady => Page > 0;
}

/// <summary>
/// A sprite drawn much smaller or larger than its own size gets a separate texture for that, so that it stays sharp.
/// Each level halves the one before; level 1 is the sprite's own size.
/// </summary>
[InlineArray(Count)]
struct TextureRegions
{
    public const int Count = 4;
    public const int OwnSizeLevel = 1;

    TextureRegion first;

    public static int LevelFor(float scale) =>
        scale switch
        {
            > 1.3f => 0,
            > 0.6f => OwnSizeLevel,
            > 0.3f => 2,
            _ => 3,
        };
}

/// <summary>
/// An SVG drawing under data/Sprites, with one of its palettes. 100 of its pixels are one world unit.
/// </summary>
public sealed partial class Sprite
{
    static readonly Dictionary<(string, string), Sprite> Loaded = [];

    /// <summary>A white pixel, for anything drawn without a sprite.</summary>
    public static readonly Sprite White = new("", "", new Vector2(0.01f), new Vector2(0.5f), default);

    /// <summary>White with soft sides, for lines without a texture.</summary>
    public static readonly Sprite Band = new("band", "", new Vector2(0.01f), new Vector2(0.5f), default);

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

    /// <summary>The sprites that are in the textures at present.</summary>
    public static IEnumerable<Sprite> InUse =>
        Loaded.Values.Where(static s => s != White && s.Regions[TextureRegions.OwnSizeLevel].IsReady);

    public static bool Exists(string name) => File.Exists(PathOf(name));

    public static string PathOf(string name) => Path.Combine(Assets.DataFolder, "Sprites", name + ".svg");

    [GeneratedRegex("<use file=\"([^\"]+)\"([^>]*)/>")]
    private static partial Regex EmbeddedPattern();

    /// <summary>
    /// Returns the text of a drawing, including the other drawings that it embeds: &lt;use file="bosses/b1-core"
    /// transform="scale(0.9)"/&gt;.
    /// </summary>
    public static string TextOf(string name) =>
        EmbeddedPattern()
            .Replace(
                File.ReadAllText(PathOf(name)),
                static match =>
                    $"<g{match.Groups[2].Value}>{InnerSvg(File.ReadAllText(PathOf(match.Groups[1].Value)))}</g>"
            );

    static string InnerSvg(string drawing)
    {
        int tag = drawing.IndexOf("<svg", StringComparison.Ordinal);
        int start = drawing.IndexOf('>', tag) + 1;
        int end = drawing.LastIndexOf("</svg>", StringComparison.Ordinal);
        return drawing[start..end];
    }

    /// <summary>A missing drawing is logged once and appears as a small white square.</summary>
    public static Sprite Load(string name, string? palette = null)
    {
        (string, string) key = (name, palette ?? "");
        if (Loaded.TryGetValue(key, out Sprite? sprite))
            return sprite;
        if (!Exists(name))
            return Loaded[key] = ReportMissing(name);
        sprite = Loaded[key] = Read(name, key.Item2);
        Graphics.SpriteLoader?.Preload(sprite);
        return sprite;
    }

    static Sprite ReportMissing(string name)
    {
        Log.Error($"There is no sprite \"{name}\"");
        return White;
    }

    static Sprite Read(string name, string palette)
    {
        using StreamReader reader = new(PathOf(name));
        char[] head = new char[2000];
        string text = new(head, 0, reader.ReadBlock(head));
        int tag = Math.Max(0, text.IndexOf("<svg", StringComparison.Ordinal));
        text = text[..(text.IndexOf('>', tag) + 1)];
        Vector2 size = new(Number(text, "width"), Number(text, "height"));
        if (size == default)
        {
            Log.Error($"The sprite \"{name}\" has no width and height");
            size = new Vector2(100);
        }
        float[] pivot = Numbers(text, "data-pivot");
        float[] border = Numbers(text, "data-border");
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
            IsSoft = Number(text, "data-soft") > 0,
        };
    }

    static float Number(string text, string attribute) => Numbers(text, attribute) is [var number, ..] ? number : 0;

    /// <summary>Avoids regular expressions for speed: hundreds of drawings are read while the player waits.</summary>
    static float[] Numbers(string text, string attribute)
    {
        string opening = attribute + "=\"";
        int index = text.IndexOf(opening, StringComparison.Ordinal);
        // Skip longer attributes that end in the same way, such as stroke-width.
        while (index > 0 && !char.IsWhiteSpace(text[index - 1]))
            index = text.IndexOf(opening, index + 1, StringComparison.Ordinal);
        if (index <= 0)
            return [];
        int start = index + opening.Length;
        int end = text.IndexOf('"', start);
        if (end < 0)
            return [];
        string[] numbers = text[start..end].Replace("px", "").Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        return [.. numbers.Select(static n => float.Parse(n, CultureInfo.InvariantCulture))];
    }

    /// <summary>Returns the greater of a matrix's scales along its two axes.</summary>
    public static float ScaleOf(in Matrix3x2 matrix)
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
        White.Regions = Band.Regions = default;
    }

    static Sprite() =>
        TemplateValues.Register(
            static text => text.Split('@') is [var name, var palette] ? Load(name, palette) : Load(text),
            static text => Exists(text.Split('@')[0])
        );
}
