using System.IO.Compression;

namespace Vantorix.Desktop;

/// <summary>What a first start shows is drawn when the game is built, so that nobody waits for it.</summary>
public sealed partial class Drawings
{
    /// <summary>Of windows on screens with 1080 lines, with 1440, and with 2160 that are shown at double size.</summary>
    static readonly float[] UsualScales = [0.75f, 1, 2];

    static IEnumerable<float> ScalesOf(string name, string drawing) =>
        name == WindowIcon.Drawing ? [WindowIcon.Scale] : UsualScales.Select(usual => ScaleOf(drawing, usual)).Distinct();

    static string Delivered => Path.Combine(AppContext.BaseDirectory, "pictures");

    static string[] FirstShown() =>
        (Assets.Text("Sprites/First") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Draws only what has changed since the last time.</summary>
    public static void DeliverFirst()
    {
        string[] first = FirstShown();
        PictureCache cache = new(Delivered) { Packing = CompressionLevel.Optimal };
        Assets.List("Sprites", ".svg").AsParallel()
            .Where(name => Array.Exists(first, f => name["Sprites/".Length..].StartsWith(f, StringComparison.Ordinal)))
            .ForAll(name =>
            {
                string drawing = Palettes.Apply(Assets.Text(name + ".svg")!, "");
                foreach (float scale in ScalesOf(name["Sprites/".Length..], drawing).Where(s => cache.Read(drawing, s) == null))
                    cache.Write(drawing, scale, Rasterise(drawing, scale));
            });
        cache.Prune();
    }
}
