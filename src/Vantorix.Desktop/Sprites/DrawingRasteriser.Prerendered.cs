namespace Vantorix.Desktop;

/// <summary>
/// Sprites that a first start shows are rasterised when the game is built, so that no player waits for them.
/// </summary>
public sealed partial class DrawingRasteriser
{
    /// <summary>The scales for windows on screens with 1080 lines, with 1440, and with 2160 at double size.</summary>
    static readonly float[] UsualScales = [0.75f, 1, 2];

    /// <summary>The file of sprites that is delivered with the game.</summary>
    static string DeliveredFile => Path.Combine(AppContext.BaseDirectory, "pictures.pack");

    /// <summary>Returns prefixes of the names of all sprites that a first start shows, the most urgent first.</summary>
    static string[] ReadFirstSpritePrefixes() =>
        (Assets.ReadText("Sprites/First") ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );

    /// <summary>
    /// Writes the file of sprites for a first start. Rasterises only those that have changed since the last time.
    /// </summary>
    public static void PackFirstSprites()
    {
        // Two sprites may have the same drawing, and so the same picture.
        (string Name, string Drawing, float Scale)[] pictures = [.. ListFirstPictures().DistinctBy(static p => p.Name)];
        PictureArchive? oldArchive = PictureArchive.Open(DeliveredFile);
        bool isUpToDate =
            oldArchive?.Count == pictures.Length && Array.TrueForAll(pictures, p => oldArchive.Contains(p.Name));
        if (isUpToDate)
            return;
        (string Name, byte[] Data)[] packed =
        [
            .. pictures.AsParallel().AsOrdered().Select(p => (p.Name, ReadOrPack(p.Name, p.Drawing, p.Scale))),
        ];
        PictureArchive.Write(DeliveredFile, packed);

        byte[] ReadOrPack(string name, string drawing, float scale) =>
            oldArchive?.Read(name) ?? PictureFormat.Pack(Rasterise(drawing, scale), isDelivered: true);
    }

    /// <summary>
    /// Returns all pictures that a first start shows, each at all scales that it may need. Their names are those in the
    /// <see cref="PictureCache"/>.
    /// </summary>
    static IEnumerable<(string Name, string Drawing, float Scale)> ListFirstPictures()
    {
        string[] prefixes = ReadFirstSpritePrefixes();
        foreach (string sprite in ListSprites())
        {
            bool isFirst = Array.Exists(prefixes, prefix => sprite.StartsWith(prefix, StringComparison.Ordinal));
            if (!isFirst)
                continue;
            string drawing = Palettes.Apply(Sprite.ReadDrawing(sprite), "");
            foreach (float scale in GetScales(sprite, drawing))
                yield return (PictureCache.GetName(drawing, scale), drawing, scale);
        }
    }

    static IEnumerable<float> GetScales(string name, string drawing) =>
        name == WindowIcon.Drawing
            ? [WindowIcon.Scale]
            : UsualScales.Select(usual => GetScale(drawing, usual)).Distinct();
}
