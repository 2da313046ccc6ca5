namespace Vantorix.Desktop;

/// <summary>
/// Sprites that a first start shows are rasterised when the game is built, so that no player waits for them.
/// </summary>
public sealed partial class Drawings
{
    /// <summary>For windows on screens with 1080 lines, with 1440, and with 2160 at double size.</summary>
    static readonly float[] UsualScales = [0.75f, 1, 2];

    static IEnumerable<float> ScalesOf(string name, string drawing) =>
        name == WindowIcon.Drawing
            ? [WindowIcon.Scale]
            : UsualScales.Select(usual => ScaleOf(drawing, usual)).Distinct();

    static string DeliveredFile => Path.Combine(AppContext.BaseDirectory, "pictures.pack");

    static string[] FirstShown() =>
        (Assets.Text("Sprites/First") ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );

    /// <summary>
    /// Writes the file of sprites for a first start. Rasterises only those that have changed since the last time.
    /// </summary>
    public static void PackFirstSprites()
    {
        string[] first = FirstShown();
        (string Name, string Drawing, float Scale)[] wanted =
        [
            .. from path in Assets.List("Sprites", ".svg")
            let sprite = path["Sprites/".Length..]
            where Array.Exists(first, f => sprite.StartsWith(f, StringComparison.Ordinal))
            let drawing = Palettes.Apply(Sprite.TextOf(sprite), "")
            from scale in ScalesOf(sprite, drawing)
            select (PictureCache.NameOf(drawing, scale), drawing, scale),
        ];
        wanted = [.. wanted.DistinctBy(static w => w.Name)];
        PicturePack? old = PicturePack.Open(DeliveredFile);
        if (old?.Count == wanted.Length && Array.TrueForAll(wanted, w => old.Holds(w.Name)))
            return;
        PicturePack.Write(
            DeliveredFile,
            wanted
                .AsParallel()
                .AsOrdered()
                .Select(w =>
                    (w.Name, old?.Read(w.Name) ?? PackedPicture.Pack(Rasterise(w.Drawing, w.Scale), isForMany: true))
                )
                .ToArray()
        );
    }
}
