namespace Vantorix.Desktop;

/// <summary>
/// The sprites that a first start shows. Their pictures are made when the game is built and delivered with it, so that
/// no player waits for them.
/// </summary>
static class FirstSprites
{
    /// <summary>The scales for windows on screens with 1080 lines, with 1440, and with 2160 at double size.</summary>
    static readonly float[] UsualScales = [0.75f, 1, 2];

    /// <summary>The file with the delivered pictures.</summary>
    static string PackFile => Path.Combine(AppContext.BaseDirectory, "pictures.pack");

    /// <summary>Returns the delivered pictures, or null if there are none.</summary>
    public static PictureArchive? OpenPack() => PictureArchive.Open(PackFile);

    /// <summary>Returns those of the sprites that a first start shows, the most urgent first.</summary>
    public static IEnumerable<string> SelectFrom(IEnumerable<string> sprites)
    {
        string[] prefixes = ReadPrefixes();
        return sprites
            .Select(sprite => (Name: sprite, Rank: FindRank(sprite, prefixes)))
            .Where(static sprite => sprite.Rank >= 0)
            .OrderBy(static sprite => sprite.Rank)
            .Select(static sprite => sprite.Name);
    }

    /// <summary>Returns what the names of these sprites begin with, the most urgent first.</summary>
    static string[] ReadPrefixes() =>
        (Assets.ReadText("Sprites/First") ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );

    /// <summary>Returns -1 for a sprite that a first start does not show.</summary>
    static int FindRank(string sprite, string[] prefixes) =>
        Array.FindIndex(prefixes, prefix => sprite.StartsWith(prefix, StringComparison.Ordinal));

    /// <summary>Writes the file of pictures. Makes only those that have changed since the last time.</summary>
    public static void Pack()
    {
        // Two sprites may have the same drawing, and so the same picture.
        (string Name, string Drawing, float Scale)[] pictures = [.. ListPictures().DistinctBy(static p => p.Name)];
        PictureArchive? oldPack = OpenPack();
        bool isUpToDate =
            oldPack?.Count == pictures.Length && Array.TrueForAll(pictures, p => oldPack.Contains(p.Name));
        if (isUpToDate)
            return;
        (string Name, byte[] Data)[] packed =
        [
            .. pictures.AsParallel().AsOrdered().Select(p => (p.Name, ReadOrMake(p.Name, p.Drawing, p.Scale))),
        ];
        PictureArchive.Write(PackFile, packed);

        byte[] ReadOrMake(string name, string drawing, float scale) =>
            oldPack?.Read(name) ?? PictureFormat.Pack(SvgDrawing.Rasterise(drawing, scale), isDelivered: true);
    }

    /// <summary>
    /// Returns the pictures of these sprites at all scales that a first start may need. Their names are those in the
    /// <see cref="PictureCache"/>.
    /// </summary>
    static IEnumerable<(string Name, string Drawing, float Scale)> ListPictures()
    {
        string[] prefixes = ReadPrefixes();
        foreach (string sprite in SvgDrawing.ListSprites())
        {
            if (FindRank(sprite, prefixes) < 0)
                continue;
            string drawing = Palettes.Apply(Sprite.ReadDrawing(sprite), "");
            foreach (float scale in GetNeededScales(sprite, drawing))
                yield return (PictureCache.GetName(drawing, scale), drawing, scale);
        }
    }

    /// <summary>
    /// The size of the window's icon does not depend on the screen, unlike that of all other sprites.
    /// </summary>
    static IEnumerable<float> GetNeededScales(string sprite, string drawing) =>
        sprite == WindowIcon.SpriteName
            ? [WindowIcon.Scale]
            : UsualScales.Select(usual => SvgDrawing.GetScale(drawing, usual)).Distinct();
}
