using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// A large, mostly empty texture, such as a sheet of stars, of which only the filled boxes are drawn. Without a
/// graphics card every pixel costs time, and the sky covers most of them.
/// </summary>
public sealed class SparseTexture
{
    /// <summary>Width and height in pixels of the cells into which a texture is divided.</summary>
    const int CellSize = 8;

    /// <summary>A smaller texture is drawn as a whole.</summary>
    const int MinPixels = 256 * 256;

    /// <summary>A texture with more filled cells is drawn as a whole.</summary>
    const double MaxFilledShare = 0.75;

    /// <summary>The filled parts, in fractions of the texture: left, top, right, bottom.</summary>
    public readonly Vector4[] Boxes;

    SparseTexture(Vector4[] boxes) => Boxes = boxes;

    /// <summary>Returns null for a texture that is small or mostly filled.</summary>
    public static SparseTexture? Of(Pixels pixels)
    {
        if (pixels.Width * pixels.Height < MinPixels)
            return null;
        int columns = (pixels.Width + CellSize - 1) / CellSize;
        int rows = (pixels.Height + CellSize - 1) / CellSize;
        bool[] filled = new bool[columns * rows];
        for (int i = 0; i < filled.Length; i++)
            filled[i] = IsFilled(pixels, i % columns * CellSize, i / columns * CellSize);
        if (filled.Count(static f => f) > MaxFilledShare * filled.Length)
            return null;
        return new SparseTexture([.. MergeCells(filled, columns, rows).Select(box => ToFractions(box, pixels))]);
    }

    /// <summary>
    /// Whether a cell has a visible pixel. The pixels next to it count too, because texture filtering blends them in.
    /// </summary>
    static bool IsFilled(Pixels pixels, int left, int top)
    {
        ReadOnlySpan<uint> data = MemoryMarshal.Cast<byte, uint>(pixels.Data);
        int startX = Math.Max(0, left - 1);
        int endX = Math.Min(pixels.Width, left + CellSize + 1);
        int startY = Math.Max(0, top - 1);
        int endY = Math.Min(pixels.Height, top + CellSize + 1);
        for (int y = startY; y < endY; y++)
        {
            ReadOnlySpan<uint> row = data.Slice(y * pixels.Width + startX, endX - startX);
            if (row.ContainsAnyExcept(0u))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Merges neighbouring cells into boxes, first along a row and then with the same columns of the rows below.
    /// </summary>
    static IEnumerable<(int Left, int Top, int Right, int Bottom)> MergeCells(bool[] filled, int columns, int rows)
    {
        for (int row = 0; row < rows; row++)
        {
            for (int left = 0; left < columns; left++)
            {
                int right = left;
                while (right < columns && filled[row * columns + right])
                    right++;
                bool isEmpty = right == left;
                if (isEmpty)
                    continue;
                int bottom = row + 1;
                while (bottom < rows && !filled.AsSpan(bottom * columns + left, right - left).Contains(false))
                {
                    // These cells are now part of this box, so no other needs them.
                    filled.AsSpan(bottom * columns + left, right - left).Clear();
                    bottom++;
                }
                yield return (left, row, right, bottom);
                left = right;
            }
        }
    }

    static Vector4 ToFractions((int Left, int Top, int Right, int Bottom) box, Pixels pixels) =>
        new(
            Math.Min(1, box.Left * CellSize / (float)pixels.Width),
            Math.Min(1, box.Top * CellSize / (float)pixels.Height),
            Math.Min(1, box.Right * CellSize / (float)pixels.Width),
            Math.Min(1, box.Bottom * CellSize / (float)pixels.Height)
        );

    /// <summary>
    /// Returns the part of a quad that shows one box. The box is in fractions of the texture, which the quad may show
    /// mirrored.
    /// </summary>
    public static Quad PartInBox(in Quad whole, Vector4 box)
    {
        Vector4 texture = whole.Texture;
        // The quad runs from the first corner of its texture to the second, but the box is measured from the left and
        // the top.
        (float startX, float endX) = texture.X < texture.Z ? (box.X, box.Z) : (1 - box.Z, 1 - box.X);
        (float startY, float endY) = texture.Y < texture.W ? (box.Y, box.W) : (1 - box.W, 1 - box.Y);
        return Part(whole, startX, endX, startY, endY);
    }

    /// <summary>Returns the part of a quad between two fractions (0 to 1) of each axis.</summary>
    public static Quad Part(in Quad whole, float startX, float endX, float startY, float endY)
    {
        Quad part = whole;
        Vector4 texture = whole.Texture;
        part.Center = whole.Center + whole.AxisX * (startX + endX - 1) + whole.AxisY * (startY + endY - 1);
        part.AxisX = whole.AxisX * (endX - startX);
        part.AxisY = whole.AxisY * (endY - startY);
        part.Texture = new Vector4(
            float.Lerp(texture.X, texture.Z, startX),
            float.Lerp(texture.Y, texture.W, startY),
            float.Lerp(texture.X, texture.Z, endX),
            float.Lerp(texture.Y, texture.W, endY)
        );
        return part;
    }
}
