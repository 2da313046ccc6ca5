using SkiaSharp;
using Svg.Skia;

namespace Vantorix.Desktop;

/// <summary>Pixels with their colours premultiplied by alpha, top row first.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data);

/// <summary>
/// Reads and rasterises drawings. A drawing is the SVG text of a sprite, in the colours of a palette. A picture
/// consists of the pixels that a drawing has at a certain scale.
/// </summary>
static class SvgDrawing
{
    const string SpriteFolder = "Sprites";
    const string SpriteExtension = ".svg";

    /// <summary>
    /// Soft drawings such as clouds look the same at half their size, and take a quarter of the time to draw, store and
    /// load.
    /// </summary>
    const float SoftScale = 0.5f;

    /// <summary>Returns the names of all sprites.</summary>
    public static IEnumerable<string> ListSprites() => Assets.ListNames(SpriteFolder, SpriteExtension);

    /// <summary>
    /// Returns the drawing of a sprite, or null. Drawings may be edited while the game runs, so a missing file must not
    /// end it.
    /// </summary>
    public static string? Read(string sprite, string palette)
    {
        try
        {
            return Palettes.Apply(Sprite.ReadDrawing(sprite), palette);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Returns the scale at which to rasterise a sprite: the usual one, unless the sprite is soft.</summary>
    public static float GetScale(Sprite sprite, float usual) => sprite.IsSoft ? SoftScale : usual;

    /// <summary>Does the same by the text of the drawing, for sprites that are not loaded.</summary>
    public static float GetScale(string drawing, float usual)
    {
        ReadOnlySpan<char> rootElement = drawing.AsSpan(0, drawing.IndexOf('>') + 1);
        return rootElement.Contains(" data-soft=", StringComparison.Ordinal) ? SoftScale : usual;
    }

    public static Pixels Rasterise(string drawing, float scale)
    {
        using SKSvg svg = new();
        SKPicture picture = svg.FromSvg(drawing) ?? throw new FormatException("the file contains no drawing");
        SKRect box = picture.CullRect;
        int width = Math.Max(1, (int)MathF.Ceiling(box.Width * scale));
        int height = Math.Max(1, (int)MathF.Ceiling(box.Height * scale));
        SKImageInfo info = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using SKBitmap bitmap = new(info);
        using (SKCanvas canvas = new(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(width / box.Width, height / box.Height);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(picture);
        }
        return new Pixels(width, height, bitmap.GetPixelSpan().ToArray());
    }

    /// <summary>Rasterises every drawing once at a small size for the data check, and returns the errors.</summary>
    public static IEnumerable<string> FindErrors() =>
        ListSprites().AsParallel().AsOrdered().Select(FindError).OfType<string>();

    static string? FindError(string sprite)
    {
        const float SmallScale = 0.1f;
        try
        {
            Rasterise(Palettes.Apply(Sprite.ReadDrawing(sprite), ""), SmallScale);
            return null;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return $"{SpriteFolder}/{sprite}{SpriteExtension}: {error.Message}";
        }
    }
}
