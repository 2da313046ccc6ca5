using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Packs pictures into a few large textures, the pages. Each page is divided into shelves, on which the pictures stand
/// side by side like books.
/// </summary>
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

    // Areas of a page are in fractions of its size, and their lowest corner is the upper left one.

    /// <summary>The filled parts of mostly empty pictures, by the page number and area of the picture.</summary>
    readonly Dictionary<(int Page, Bounds Area), SparseTexture> sparseTextures = [];

    /// <summary>The fully opaque parts of the pictures.</summary>
    readonly List<(int Page, Bounds Area)> solidAreas = [];

    /// <summary>Number of pages in use.</summary>
    public int PageCount => pages.Count(static p => p.Shelves.Count > 0);

    /// <summary>Height of all pages in use, in pixels.</summary>
    public int UsedHeight => pages.Where(static p => p.Shelves.Count > 0).Sum(static p => p.Height);

    /// <summary>Creates in advance the pages that will certainly be needed.</summary>
    /// <param name="totalHeight">Height of all pages together, in pixels.</param>
    public void CreatePages(int totalHeight)
    {
        for (int existing = pages.Sum(static p => p.Height); existing < totalHeight; existing += PageSize)
            pages.Add(CreatePage(PageSize));
    }

    public uint GetTexture(int page) => pages[page - 1].Texture;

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
        int height = pages.Count == 0 ? PageSize : CalculatePageHeight(picture);
        if (pages.Sum(static p => p.Height) + height > MaxTotalHeight)
            return null;
        pages.Add(CreatePage(height));
        return AddTo(pages.Count, picture);
    }

    /// <summary>Returns null when the page has no room for the picture.</summary>
    TextureRegion? AddTo(int pageNumber, PictureWithRim picture)
    {
        Page page = pages[pageNumber - 1];
        if (TakeRoom(page, picture.Width, picture.Height) is not { } corner)
            return null;
        Upload(page, corner.X, corner.Y, picture);
        return AddRegion(pageNumber, page, corner.X, corner.Y, picture);
    }

    static int CalculatePageHeight(PictureWithRim picture)
    {
        int steps = (picture.Height + 2 * RimWidth + PageHeightStep - 1) / PageHeightStep;
        return Math.Max(MinPageHeight, steps * PageHeightStep);
    }

    /// <summary>Returns the region of a picture, and remembers which parts of it are filled or solid.</summary>
    TextureRegion AddRegion(int pageNumber, Page page, int left, int top, PictureWithRim picture)
    {
        Vector2 pageSize = new(PageSize, page.Height);
        Bounds box = new(new(left, top), new(left + picture.Width, top + picture.Height));
        Bounds area = new(box.Min / pageSize, box.Max / pageSize);
        if (picture.FilledParts is { } parts)
            sparseTextures[(pageNumber, area)] = parts;
        if (picture.SolidMargin is { } margin)
        {
            Bounds solidBox = box.Expand(-margin);
            solidAreas.Add((pageNumber, new Bounds(solidBox.Min / pageSize, solidBox.Max / pageSize)));
        }
        // A quad begins at the lower left corner of its texture.
        return new TextureRegion(pageNumber, new Vector4(area.Min.X, area.Max.Y, area.Max.X, area.Min.Y));
    }

    /// <summary>
    /// Returns the filled parts of the picture that a quad shows. Returns null when the picture is mostly filled, or
    /// when the quad shows only a part of it.
    /// </summary>
    internal SparseTexture? FindFilledParts(int page, Vector4 texture) =>
        sparseTextures.GetValueOrDefault((page, GetArea(texture)));

    /// <summary>Whether the part of a page that a quad shows is fully opaque.</summary>
    internal bool IsSolid(int page, Vector4 texture)
    {
        Bounds area = GetArea(texture);
        return solidAreas.Exists(solid => solid.Page == page && solid.Area.Contains(area));
    }

    /// <summary>Returns the area that a quad shows. It is the same whichever way the quad mirrors it.</summary>
    static Bounds GetArea(Vector4 texture)
    {
        Vector2 start = new(texture.X, texture.Y);
        Vector2 end = new(texture.Z, texture.W);
        return new Bounds(Vector2.Min(start, end), Vector2.Max(start, end));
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

    static Page CreatePage(int height)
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
    /// Takes room for a picture on the shelf whose height fits best. Begins a new shelf if none is high enough, or if
    /// more than a third of the best one's height would stay empty. Returns null if the page has no room.
    /// </summary>
    static (int X, int Y)? TakeRoom(Page page, int width, int height)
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

/// <summary>A picture that is ready for the atlas. Its width and height do not include the rim.</summary>
/// <param name="Data">The pixels, with those of the rim.</param>
/// <param name="FilledParts">Null if the picture is mostly filled.</param>
/// <param name="SolidMargin">
/// How many pixels to cut off each side until the rest is fully opaque, or null if it never is.
/// </param>
public sealed record PictureWithRim(int Width, int Height, uint[] Data, SparseTexture? FilledParts, int? SolidMargin);
