using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Packs pictures into a few large textures (pages), shelf by shelf, as they are requested.</summary>
public sealed unsafe class TextureAtlas
{
    public const int PageSize = 4096;

    /// <summary>Maximum height of all pages together, in pixels.</summary>
    public const int MaxTotalHeight = 8 * PageSize;

    /// <summary>
    /// Minimum height of the pages after the first. A full page takes 0.2 s to create without a graphics card, which
    /// goes unnoticed only while the window opens. Much lower pages would spread sprites over more textures, and each
    /// texture change costs time.
    /// </summary>
    const int MinPageHeight = 2048;

    /// <summary>A page for a higher picture has a height that is a multiple of this.</summary>
    const int PageHeightStep = 256;

    /// <summary>Width of the rim around each picture, in pixels.</summary>
    const int RimWidth = 3;

    sealed class Page(uint texture, int height)
    {
        public readonly uint Texture = texture;
        public readonly int Height = height;
        public readonly List<Shelf> Shelves = [];

        /// <summary>Where the next shelf begins.</summary>
        public int NextShelfY = RimWidth;

        public void Clear()
        {
            Shelves.Clear();
            NextShelfY = RimWidth;
        }
    }

    sealed class Shelf(int y, int height)
    {
        public readonly int Y = y;
        public readonly int Height = height;

        /// <summary>Where the next picture begins.</summary>
        public int NextPictureX = RimWidth;
    }

    /// <summary>Regions refer to them by their number, which begins at 1.</summary>
    readonly List<Page> pages = [];

    /// <summary>The filled parts of mostly empty pictures, by their page number and area.</summary>
    readonly Dictionary<(int Page, Vector4 Area), SparseTexture> sparseTextures = [];

    /// <summary>Fully opaque areas by page: left, top, right, bottom.</summary>
    readonly List<(int Page, Vector4 Box)> solidAreas = [];

    /// <summary>Number of pages in use.</summary>
    public int PageCount => pages.Count(static p => p.Shelves.Count > 0);

    /// <summary>Height of all pages in use, in pixels.</summary>
    public int UsedHeight => pages.Where(static p => p.Shelves.Count > 0).Sum(static p => p.Height);

    /// <summary>Creates in advance the pages that will certainly be needed.</summary>
    public void Reserve(int rows)
    {
        for (int existing = pages.Sum(static p => p.Height); existing < rows; existing += PageSize)
            pages.Add(NewPage(PageSize));
    }

    public uint Texture(int page) => pages[page - 1].Texture;

    public static bool Fits(PictureWithRim picture) =>
        picture.Width + 2 * RimWidth <= PageSize && picture.Height + 2 * RimWidth <= PageSize;

    /// <summary>Returns null when all pages are full, or when the picture is larger than a page.</summary>
    public TextureRegion? Add(PictureWithRim picture)
    {
        if (!Fits(picture))
            return null;
        for (int number = 1; number <= pages.Count; number++)
        {
            if (AddTo(number, picture) is { } region)
                return region;
        }
        int height = pages.Count == 0 ? PageSize : PageHeightFor(picture);
        if (pages.Sum(static p => p.Height) + height > MaxTotalHeight)
            return null;
        pages.Add(NewPage(height));
        return AddTo(pages.Count, picture);
    }

    /// <summary>Returns null when the page has no room for the picture.</summary>
    TextureRegion? AddTo(int pageNumber, PictureWithRim picture)
    {
        Page page = pages[pageNumber - 1];
        if (FindRoom(page, picture.Width, picture.Height) is not { } corner)
            return null;
        Upload(page, corner.X, corner.Y, picture);
        return AddRegion(pageNumber, page, corner.X, corner.Y, picture);
    }

    static int PageHeightFor(PictureWithRim picture)
    {
        int steps = (picture.Height + 2 * RimWidth + PageHeightStep - 1) / PageHeightStep;
        return Math.Max(MinPageHeight, steps * PageHeightStep);
    }

    /// <summary>Returns the region of a picture, and remembers which parts of it are filled or solid.</summary>
    TextureRegion AddRegion(int pageNumber, Page page, int left, int top, PictureWithRim picture)
    {
        int right = left + picture.Width;
        int bottom = top + picture.Height;
        Vector4 pageSize = new(PageSize, page.Height, PageSize, page.Height);
        TextureRegion region = new(pageNumber, new Vector4(left, bottom, right, top) / pageSize);
        if (picture.FilledParts is { } parts)
            sparseTextures[(pageNumber, Unmirrored(region.Texture))] = parts;
        if (picture.SolidMargin is { } margin)
        {
            Vector4 solidBox = new(left + margin, top + margin, right - margin, bottom - margin);
            solidAreas.Add((pageNumber, solidBox / pageSize));
        }
        return region;
    }

    /// <summary>Returns null when the quad shows a mostly filled picture, or only a part of one.</summary>
    internal SparseTexture? FilledPartsOf(int page, Vector4 texture) =>
        sparseTextures.GetValueOrDefault((page, Unmirrored(texture)));

    /// <summary>Whether that area of a texture is fully opaque.</summary>
    internal bool IsSolid(int page, Vector4 texture)
    {
        Vector4 area = Unmirrored(texture);
        return solidAreas.Exists(solid =>
            solid.Page == page
            && area.X >= solid.Box.X
            && area.Y >= solid.Box.Y
            && area.Z <= solid.Box.Z
            && area.W <= solid.Box.W
        );
    }

    /// <summary>Returns the same area whichever way a quad mirrors it: left, top, right, bottom.</summary>
    static Vector4 Unmirrored(Vector4 texture)
    {
        float left = Math.Min(texture.X, texture.Z);
        float top = Math.Min(texture.Y, texture.W);
        float right = Math.Max(texture.X, texture.Z);
        float bottom = Math.Max(texture.Y, texture.W);
        return new Vector4(left, top, right, bottom);
    }

    /// <summary>Empties the pages, but keeps them for reuse.</summary>
    public void Clear()
    {
        sparseTextures.Clear();
        solidAreas.Clear();
        foreach (Page page in pages)
            page.Clear();
    }

    public void DeletePages()
    {
        Clear();
        foreach (Page page in pages)
            Rlgl.UnloadTexture(page.Texture);
        pages.Clear();
    }

    static Page NewPage(int height)
    {
        // OpenGL's constants.
        const int MinFilter = 0x2801;
        const int MagFilter = 0x2800;
        const int Linear = 0x2601;
        uint texture = Rlgl.LoadTexture(null, PageSize, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(texture, MinFilter, Linear);
        Rlgl.TextureParameters(texture, MagFilter, Linear);
        return new Page(texture, height);
    }

    /// <summary>
    /// Finds room on the shelf whose height fits best. Starts a new one if none is high enough, or if more than a third
    /// of the best one's height would stay empty.
    /// </summary>
    static (int X, int Y)? FindRoom(Page page, int width, int height)
    {
        Shelf? shelf = page
            .Shelves.Where(s => s.Height >= height && s.NextPictureX + width + RimWidth <= PageSize)
            .MinBy(static s => s.Height);
        bool needsNewShelf = shelf == null || shelf.Height > height * 3 / 2;
        bool hasRoomForShelf = page.NextShelfY + height + RimWidth <= page.Height;
        if (needsNewShelf && hasRoomForShelf)
        {
            shelf = new Shelf(page.NextShelfY, height);
            page.Shelves.Add(shelf);
            page.NextShelfY += height + 2 * RimWidth;
        }
        if (shelf == null)
            return null;
        int x = shelf.NextPictureX;
        shelf.NextPictureX += width + 2 * RimWidth;
        return (x, shelf.Y);
    }

    /// <summary>
    /// Adds a rim to a picture: first a copy of its outermost pixels, so that no seams show, then empty pixels, so that
    /// outlines find its edge.
    /// </summary>
    public static PictureWithRim AddRim(Pixels pixels)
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
        return new PictureWithRim(pixels.Width, pixels.Height, framed, SparseTexture.Of(pixels), solidMargin);
    }

    /// <summary>
    /// Returns how many pixels to cut off each side until the rest is fully opaque, or null if it never is.
    /// </summary>
    static int? FindSolidMargin(ReadOnlySpan<uint> pixels, int width, int height)
    {
        const int MinSolidPixels = 8;
        int low = 0;
        int high = (Math.Min(width, height) - MinSolidPixels) / 2;
        if (high < 0 || !IsSolid(pixels, width, height, high))
            return null;
        // Halve the range between too little and enough until they meet.
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (IsSolid(pixels, width, height, middle))
                high = middle;
            else
                low = middle + 1;
        }
        return high;
    }

    /// <summary>Whether a picture is fully opaque without a margin on each side.</summary>
    static bool IsSolid(ReadOnlySpan<uint> pixels, int width, int height, int margin)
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

    static void Upload(Page page, int x, int y, PictureWithRim picture)
    {
        fixed (uint* data = picture.Data)
            Rlgl.UpdateTexture(
                page.Texture,
                x - RimWidth,
                y - RimWidth,
                picture.Width + 2 * RimWidth,
                picture.Height + 2 * RimWidth,
                PixelFormat.UncompressedR8G8B8A8,
                data
            );
    }
}

/// <summary>
/// A picture ready for the atlas. Its data include a rim, which its width and height do not. A mostly empty one lists
/// its filled parts. The solid margin is how many pixels to cut off each side until the rest is fully opaque.
/// </summary>
public sealed record PictureWithRim(int Width, int Height, uint[] Data, SparseTexture? FilledParts, int? SolidMargin);
