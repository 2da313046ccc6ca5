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

    /// <summary>The filled parts, in fractions of the texture and measured from its upper left corner.</summary>
    public readonly Bounds[] Boxes;

    SparseTexture(Bounds[] boxes) => Boxes = boxes;

    /// <summary>Returns null for a texture that is small or mostly filled.</summary>
    public static SparseTexture? TryCreate(Pixels pixels)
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
                if (!filled[row * columns + left])
                    continue;
                int right = left + 1;
                while (right < columns && filled[row * columns + right])
                    right++;
                int bottom = row + 1;
                while (bottom < rows && TryTake(filled.AsSpan(bottom * columns + left, right - left)))
                    bottom++;
                yield return (left, row, right, bottom);
                left = right;
            }
        }
    }

    /// <summary>If all these cells are filled, takes them for a box, so that no other box contains them too.</summary>
    static bool TryTake(Span<bool> cells)
    {
        if (cells.Contains(false))
            return false;
        cells.Clear();
        return true;
    }

    /// <summary>
    /// Converts a box of cells to fractions of the texture. The last cells may reach beyond its edges.
    /// </summary>
    static Bounds ToFractions((int Left, int Top, int Right, int Bottom) cells, Pixels pixels)
    {
        Vector2 size = new(pixels.Width, pixels.Height);
        Vector2 start = new Vector2(cells.Left * CellSize, cells.Top * CellSize) / size;
        Vector2 end = new Vector2(cells.Right * CellSize, cells.Bottom * CellSize) / size;
        return new Bounds(start, Vector2.Min(end, Vector2.One));
    }

    /// <summary>Returns the part of a quad that shows one of the <see cref="Boxes"/>.</summary>
    public static Quad GetPartInBox(in Quad whole, Bounds box)
    {
        // If the quad shows the texture mirrored, its axis begins at the other end of the texture.
        Vector4 texture = whole.TextureArea;
        (float startX, float endX) = texture.X < texture.Z ? (box.Min.X, box.Max.X) : (1 - box.Max.X, 1 - box.Min.X);
        (float startY, float endY) = texture.Y < texture.W ? (box.Min.Y, box.Max.Y) : (1 - box.Max.Y, 1 - box.Min.Y);
        return GetPart(whole, new Bounds(new(startX, startY), new(endX, endY)));
    }

    /// <summary>Returns a part of a quad.</summary>
    /// <param name="fractions">Where the part begins and ends along the quad's axes, from 0 to 1.</param>
    public static Quad GetPart(in Quad whole, Bounds fractions)
    {
        (Vector2 start, Vector2 end) = fractions;
        Vector4 texture = whole.TextureArea;
        Quad part = whole;
        part.Center = whole.Center + whole.AxisX * (start.X + end.X - 1) + whole.AxisY * (start.Y + end.Y - 1);
        part.AxisX = whole.AxisX * (end.X - start.X);
        part.AxisY = whole.AxisY * (end.Y - start.Y);
        part.TextureArea = new Vector4(
            float.Lerp(texture.X, texture.Z, start.X),
            float.Lerp(texture.Y, texture.W, start.Y),
            float.Lerp(texture.X, texture.Z, end.X),
            float.Lerp(texture.Y, texture.W, end.Y)
        );
        return part;
    }
}
