using System.Numerics;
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

    const int RimWidth = PictureWithRim.RimWidth;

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

    // Areas of a page are in fractions of its size, and measured from its upper left corner.

    /// <summary>The filled parts of mostly empty pictures, by the page number and area of the picture.</summary>
    readonly Dictionary<(int PageNumber, Bounds Area), SparseTexture> sparseTextures = [];

    /// <summary>The fully opaque parts of the pictures.</summary>
    readonly List<(int PageNumber, Bounds Area)> solidAreas = [];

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

    public uint GetTexture(int pageNumber) => pages[pageNumber - 1].Texture;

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
    internal SparseTexture? FindFilledParts(int pageNumber, Vector4 textureArea) =>
        sparseTextures.GetValueOrDefault((pageNumber, ToBounds(textureArea)));

    /// <summary>Whether the part of a page that a quad shows is fully opaque.</summary>
    internal bool IsSolid(int pageNumber, Vector4 textureArea)
    {
        Bounds area = ToBounds(textureArea);
        return solidAreas.Exists(solid => solid.PageNumber == pageNumber && solid.Area.Contains(area));
    }

    /// <summary>
    /// Converts the texture area of a quad. The result is the same whichever way the quad mirrors it.
    /// </summary>
    static Bounds ToBounds(Vector4 textureArea)
    {
        Vector2 start = new(textureArea.X, textureArea.Y);
        Vector2 end = new(textureArea.Z, textureArea.W);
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
