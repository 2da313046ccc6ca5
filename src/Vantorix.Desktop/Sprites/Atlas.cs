using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Packs pictures into a few large textures (pages), shelf by shelf, as they are requested.</summary>
public sealed unsafe class Atlas
{
    public const int PageSize = 4096;

    /// <summary>Maximum height of all pages together, in pixels.</summary>
    public const int MaxRows = 8 * PageSize;

    /// <summary>
    /// Minimum height of the pages after the first, and the step by which they are higher. A full page takes 0.2 s to
    /// create without a graphics card, which goes unnoticed only while the window opens. Much lower pages would spread
    /// sprites over more textures, and each texture change costs time.
    /// </summary>
    const int MinPageHeight = 2048;
    const int PageHeightStep = 256;

    const int Gap = 3;

    sealed class Page(uint texture, int height)
    {
        public readonly uint Texture = texture;
        public readonly int Height = height;
        public readonly List<Shelf> Shelves = [];
        public int Y = Gap;

        public void Clear()
        {
            Shelves.Clear();
            Y = Gap;
        }
    }

    sealed class Shelf(int y, int height)
    {
        public readonly int Y = y;
        public readonly int Height = height;
        public int X = Gap;
    }

    readonly List<Page> pages = [];
    readonly Dictionary<(int, Vector4), SparseTexture> sparseTextures = [];

    /// <summary>Fully opaque areas by page: left, top, right, bottom.</summary>
    readonly List<(int Page, Vector4 Box)> solidAreas = [];

    /// <summary>Number of pages in use.</summary>
    public int PageCount => pages.Count(static p => p.Shelves.Count > 0);

    /// <summary>Height of all pages in use, in pixels.</summary>
    public int Rows => pages.Where(static p => p.Shelves.Count > 0).Sum(static p => p.Height);

    /// <summary>Creates in advance the pages that will certainly be needed.</summary>
    public void Reserve(int rows)
    {
        for (int made = pages.Sum(static p => p.Height); made < rows; made += PageSize)
            pages.Add(NewPage(PageSize));
    }

    public uint Texture(int page) => pages[page - 1].Texture;

    public static bool Fits(FramedPicture picture) =>
        picture.Width + 2 * Gap <= PageSize && picture.Height + 2 * Gap <= PageSize;

    /// <summary>Returns null when all pages are full, or when the picture is larger than a page.</summary>
    public Region? Add(FramedPicture picture)
    {
        if (!Fits(picture))
            return null;
        for (int i = 0; ; i++)
        {
            if (i == pages.Count)
            {
                int height =
                    i == 0
                        ? PageSize
                        : Math.Max(
                            MinPageHeight,
                            (picture.Height + 2 * Gap + PageHeightStep - 1) / PageHeightStep * PageHeightStep
                        );
                if (pages.Sum(static p => p.Height) + height > MaxRows)
                    return null;
                pages.Add(NewPage(height));
            }
            if (Place(pages[i], picture.Width, picture.Height) is not { } at)
                continue;
            Upload(pages[i], at.X, at.Y, picture);
            Vector4 size = new(PageSize, pages[i].Height, PageSize, pages[i].Height);
            Region region = new(i + 1, new Vector4(at.X, at.Y + picture.Height, at.X + picture.Width, at.Y) / size);
            if (picture.Parts is { } parts)
                sparseTextures[UnmirroredKey(i + 1, region.Texture)] = parts;
            if (picture.SolidFrom is { } rim)
                solidAreas.Add(
                    (
                        i + 1,
                        new Vector4(at.X + rim, at.Y + rim, at.X + picture.Width - rim, at.Y + picture.Height - rim)
                            / size
                    )
                );
            return region;
        }
    }

    /// <summary>Returns null when the quad shows a mostly filled picture, or only a part of one.</summary>
    internal SparseTexture? PartsOf(int page, Vector4 texture) =>
        sparseTextures.GetValueOrDefault(UnmirroredKey(page, texture));

    /// <summary>Whether that area of a texture is fully opaque.</summary>
    internal bool IsSolid(int page, Vector4 texture)
    {
        Vector4 t = UnmirroredKey(page, texture).Item2;
        return solidAreas.Exists(s =>
            s.Page == page && t.X >= s.Box.X && t.Y >= s.Box.Y && t.Z <= s.Box.Z && t.W <= s.Box.W
        );
    }

    /// <summary>Returns the same key whichever way the picture is mirrored.</summary>
    static (int, Vector4) UnmirroredKey(int page, Vector4 t) =>
        (page, new Vector4(Math.Min(t.X, t.Z), Math.Min(t.Y, t.W), Math.Max(t.X, t.Z), Math.Max(t.Y, t.W)));

    /// <summary>Empties the pages, but keeps them for reuse.</summary>
    public void Clear()
    {
        sparseTextures.Clear();
        solidAreas.Clear();
        foreach (Page page in pages)
            page.Clear();
    }

    public void Free()
    {
        Clear();
        foreach (Page page in pages)
            Rlgl.UnloadTexture(page.Texture);
        pages.Clear();
    }

    static Page NewPage(int height)
    {
        uint texture = Rlgl.LoadTexture(null, PageSize, height, PixelFormat.UncompressedR8G8B8A8, 1);
        const int MinFilter = 0x2801;
        const int MagFilter = 0x2800;
        const int Linear = 0x2601;
        Rlgl.TextureParameters(texture, MinFilter, Linear);
        Rlgl.TextureParameters(texture, MagFilter, Linear);
        return new Page(texture, height);
    }

    /// <summary>
    /// Finds room on the lowest shelf that is high enough, or on a new one where more than a third of that shelf's
    /// height would stay empty.
    /// </summary>
    static (int X, int Y)? Place(Page page, int width, int height)
    {
        Shelf? shelf = page
            .Shelves.Where(s => s.Height >= height && s.X + width + Gap <= PageSize)
            .MinBy(static s => s.Height);
        bool hasRoom = page.Y + height + Gap <= page.Height;
        if (hasRoom && (shelf == null || shelf.Height > height * 3 / 2))
        {
            page.Shelves.Add(shelf = new Shelf(page.Y, height));
            page.Y += height + 2 * Gap;
        }
        if (shelf == null)
            return null;
        (int, int) at = (shelf.X, shelf.Y);
        shelf.X += width + 2 * Gap;
        return at;
    }

    /// <summary>
    /// Adds a rim to a picture: first a copy of its outermost pixels, so that no seams show, then empty pixels, so that
    /// outlines find its edge.
    /// </summary>
    public static FramedPicture Frame(Pixels pixels)
    {
        int width = pixels.Width + 2 * Gap;
        int height = pixels.Height + 2 * Gap;
        uint[] framed = new uint[width * height];
        ReadOnlySpan<uint> all = MemoryMarshal.Cast<byte, uint>(pixels.Data);
        for (int row = Gap - 1; row <= height - Gap; row++)
        {
            ReadOnlySpan<uint> from = all.Slice(
                Math.Clamp(row - Gap, 0, pixels.Height - 1) * pixels.Width,
                pixels.Width
            );
            Span<uint> into = framed.AsSpan(row * width + Gap - 1, pixels.Width + 2);
            from.CopyTo(into[1..]);
            (into[0], into[^1]) = (from[0], from[^1]);
        }
        return new FramedPicture(
            pixels.Width,
            pixels.Height,
            framed,
            SparseTexture.Of(pixels),
            SolidFrom(all, pixels.Width, pixels.Height)
        );
    }

    /// <summary>
    /// Returns how many pixels to cut off each side until the rest is fully opaque, or null if it never is.
    /// </summary>
    static int? SolidFrom(ReadOnlySpan<uint> pixels, int width, int height)
    {
        const int Smallest = 8;
        int far = (Math.Min(width, height) - Smallest) / 2;
        int near = 0;
        if (far < 0 || !IsSolid(pixels, width, height, far))
            return null;
        while (near < far)
        {
            int middle = (near + far) / 2;
            (near, far) = IsSolid(pixels, width, height, middle) ? (near, middle) : (middle + 1, far);
        }
        return far;
    }

    static bool IsSolid(ReadOnlySpan<uint> pixels, int width, int height, int rim)
    {
        for (int row = rim; row < height - rim; row++)
        {
            if (pixels.Slice(row * width + rim, width - 2 * rim).ContainsAnyInRange(0u, 0xFEFFFFFF))
                return false;
        }
        return true;
    }

    static void Upload(Page page, int x, int y, FramedPicture picture)
    {
        fixed (uint* data = picture.Data)
            Rlgl.UpdateTexture(
                page.Texture,
                x - Gap,
                y - Gap,
                picture.Width + 2 * Gap,
                picture.Height + 2 * Gap,
                PixelFormat.UncompressedR8G8B8A8,
                data
            );
    }
}

/// <summary>
/// A picture ready for the atlas: its pixels include a rim. A mostly empty one lists its filled parts.
/// </summary>
public sealed record FramedPicture(int Width, int Height, uint[] Data, SparseTexture? Parts, int? SolidFrom);
