using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>
/// The symbol for play money, which no font has: a coin with a star. Texts contain it as a character.
/// </summary>
static class CoinSymbol
{
    public const char Character = '\uE000';

    /// <summary>Stands for a font index, since the symbol is drawn by this class.</summary>
    public const int Font = -1;

    // All sizes are fractions of the font size.

    /// <summary>Width of the symbol, including the gap before the amount.</summary>
    public const float Width = 0.98f;

    const float Radius = 0.39f;
    const float LeftGap = 0.04f;

    /// <summary>How high the centre of the coin is above the baseline.</summary>
    const float Middle = 0.36f;

    /// <summary>From the centre to the tips of the star.</summary>
    const float StarOuter = 0.25f;

    /// <summary>From the centre to the corners between two tips.</summary>
    const float StarInner = 0.11f;

    public static SKPath Draw(float size)
    {
        using SKPathBuilder path = new() { FillType = SKPathFillType.EvenOdd };
        SKPoint middle = new((LeftGap + Radius) * size, -Middle * size);
        path.AddCircle(middle.X, middle.Y, Radius * size);
        // Five tips, and the corners between them.
        SKPoint[] star = new SKPoint[10];
        for (int corner = 0; corner < star.Length; corner++)
        {
            float angle = MathF.PI * (corner / 5f - 0.5f);
            bool isTip = corner % 2 == 0;
            float radius = size * (isTip ? StarOuter : StarInner);
            star[corner] = new SKPoint(middle.X + radius * MathF.Cos(angle), middle.Y + radius * MathF.Sin(angle));
        }
        path.AddPoly(star, true);
        return path.Detach();
    }
}
