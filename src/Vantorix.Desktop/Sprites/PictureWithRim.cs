using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>A picture that is ready for the atlas. Its width and height do not include the rim.</summary>
/// <param name="Data">The pixels, with those of the rim.</param>
/// <param name="FilledParts">Null if the picture is mostly filled.</param>
/// <param name="SolidMargin">
/// How many pixels to cut off each side until the rest is fully opaque, or null if it never is.
/// </param>
public sealed record PictureWithRim(int Width, int Height, uint[] Data, SparseTexture? FilledParts, int? SolidMargin)
{
    /// <summary>Width of the rim around each picture, in pixels.</summary>
    public const int RimWidth = 3;

    /// <summary>
    /// Adds a rim to a picture: first a copy of its outermost pixels, so that no seams show, then empty pixels, so that
    /// outlines find its edge.
    /// </summary>
    public static PictureWithRim Create(Pixels pixels)
    {
        int width = pixels.Width + 2 * RimWidth;
        int height = pixels.Height + 2 * RimWidth;
        uint[] framed = new uint[width * height];
        ReadOnlySpan<uint> data = MemoryMarshal.Cast<byte, uint>(pixels.Data);
        for (int row = RimWidth - 1; row <= height - RimWidth; row++)
        {
            int sourceRow = Math.Clamp(row - RimWidth, 0, pixels.Height - 1);
            ReadOnlySpan<uint> source = data.Slice(sourceRow * pixels.Width, pixels.Width);
            Span<uint> target = framed.AsSpan(row * width + RimWidth - 1, pixels.Width + 2);
            source.CopyTo(target[1..]);
            target[0] = source[0];
            target[^1] = source[^1];
        }
        int? solidMargin = FindSolidMargin(data, pixels.Width, pixels.Height);
        return new PictureWithRim(pixels.Width, pixels.Height, framed, SparseTexture.TryCreate(pixels), solidMargin);
    }

    /// <summary>
    /// Returns how many pixels to cut off each side until the rest is fully opaque, or null if it never is. Round
    /// corners and outlines of a panel are cut off in this way.
    /// </summary>
    static int? FindSolidMargin(ReadOnlySpan<uint> pixels, int width, int height)
    {
        const int MinSolidPixels = 8;
        int low = 0;
        int high = (Math.Min(width, height) - MinSolidPixels) / 2;
        if (high < 0 || !IsOpaque(pixels, width, height, high))
            return null;
        // Halve the range between too little and enough until they meet.
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (IsOpaque(pixels, width, height, middle))
                high = middle;
            else
                low = middle + 1;
        }
        return high;
    }

    /// <summary>Whether a picture is fully opaque after a margin has been cut off each side.</summary>
    static bool IsOpaque(ReadOnlySpan<uint> pixels, int width, int height, int margin)
    {
        // The alpha of a pixel is its highest byte.
        const uint MaxTransparent = 0xFEFFFFFF;
        for (int row = margin; row < height - margin; row++)
        {
            ReadOnlySpan<uint> rowWithoutMargin = pixels.Slice(row * width + margin, width - 2 * margin);
            if (rowWithoutMargin.ContainsAnyInRange(0u, MaxTransparent))
                return false;
        }
        return true;
    }
}
