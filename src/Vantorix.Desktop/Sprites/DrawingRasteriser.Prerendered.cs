namespace Vantorix.Desktop;

/// <summary>
/// Sprites that a first start shows are rasterised when the game is built, so that no player waits for them.
/// </summary>
public sealed partial class DrawingRasteriser
{
    /// <summary>For windows on screens with 1080 lines, with 1440, and with 2160 at double size.</summary>
    static readonly float[] UsualScales = [0.75f, 1, 2];

    static IEnumerable<float> ScalesOf(string name, string drawing) =>
        name == WindowIcon.Drawing
            ? [WindowIcon.Scale]
            : UsualScales.Select(usual => ScaleOf(drawing, usual)).Distinct();

    /// <summary>The file of sprites that is delivered with the game.</summary>
    static string DeliveredFile => Path.Combine(AppContext.BaseDirectory, "pictures.pack");

    /// <summary>Returns prefixes of the names of all sprites that a first start shows, the most urgent first.</summary>
    static string[] FirstSpritePrefixes() =>
        (Assets.ReadText("Sprites/First") ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );

    /// <summary>
    /// Writes the file of sprites for a first start. Rasterises only those that have changed since the last time.
    /// </summary>
    public static void PackFirstSprites()
    {
        string[] prefixes = FirstSpritePrefixes();
        (string Name, string Drawing, float Scale)[] pictures =
        [
            .. from path in Assets.ListFiles("Sprites", ".svg")
            let sprite = path["Sprites/".Length..]
            where Array.Exists(prefixes, prefix => sprite.StartsWith(prefix, StringComparison.Ordinal))
            let drawing = Palettes.Apply(Sprite.TextOf(sprite), "")
            from scale in ScalesOf(sprite, drawing)
            select (PictureCache.NameOf(drawing, scale), drawing, scale),
        ];
        pictures = [.. pictures.DistinctBy(static p => p.Name)];
        PictureArchive? oldPack = PictureArchive.Open(DeliveredFile);
        if (oldPack?.Count == pictures.Length && Array.TrueForAll(pictures, p => oldPack.Contains(p.Name)))
            return;
        (string Name, byte[] Data)[] packed =
        [
            .. pictures.AsParallel().AsOrdered().Select(p => (p.Name, ReadOrPack(p.Name, p.Drawing, p.Scale))),
        ];
        PictureArchive.Write(DeliveredFile, packed);

        byte[] ReadOrPack(string name, string drawing, float scale) =>
            oldPack?.Read(name) ?? PictureFormat.Pack(Rasterise(drawing, scale), isDelivered: true);
    }
}
