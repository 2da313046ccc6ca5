using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>
/// The symbol for play money, which no font has: a coin with a star. Texts contain it as a character.
/// </summary>
static class CoinSign
{
    public const char Letter = '\uE000';

    /// <summary>Used in place of a font index.</summary>
    public const int Font = -1;

    /// <summary>As a fraction of the font size, including the gap before the amount.</summary>
    public const float Advance = 0.98f;

    const float Radius = 0.39f;
    const float Middle = 0.36f;
    const float StarOuter = 0.25f;
    const float StarInner = 0.11f;

    public static SKPath Draw(float size)
    {
        using SKPathBuilder path = new() { FillType = SKPathFillType.EvenOdd };
        SKPoint middle = new((Radius + 0.04f) * size, -Middle * size);
        path.AddCircle(middle.X, middle.Y, Radius * size);
        path.AddPoly(
            Enumerable
                .Range(0, 10)
                .Select(corner =>
                {
                    float angle = MathF.PI * (corner / 5f - 0.5f);
                    float reach = size * (corner % 2 == 0 ? StarOuter : StarInner);
                    return new SKPoint(middle.X + reach * MathF.Cos(angle), middle.Y + reach * MathF.Sin(angle));
                })
                .ToArray(),
            true
        );
        return path.Detach();
    }
}
