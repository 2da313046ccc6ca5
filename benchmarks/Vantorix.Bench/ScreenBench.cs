using System.Diagnostics;
using Vantorix.Desktop;
using Vantorix.Game;

/// <summary>
/// Measures the processor time of a frame on each screen, summed over all cores, and compares it with a frame that
/// shows only a background. Without a graphics card, this is what the game costs.
/// </summary>
static class ScreenBench
{
    const int FramesPerRound = 30;
    const int Rounds = 5;

    static readonly (string Name, string? Scene, string? Level)[] Screens =
    [
        ("home", "Home", null),
        ("map", "CampaignMap", null),
        ("hangar", "RichHangar", null),
        ("battle", null, "5"),
        ("late battle", null, "122"),
        ("boss", "BossGallery", "12"),
    ];

    public static void Run()
    {
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-bench").FullName;
        Log.HasConsoleOutput = false;
        using GameWindow window = new(
            "Bench",
            new DrawingRasteriser(Path.Combine(Path.GetTempPath(), "vantorix-bench")),
            isHidden: true
        );
        Graphics.SpriteLoader = window.Painter.Textures;
        World.Reset();
        new GameObject("Fill").Add<SpriteRenderer>().Sprite = Sprite.Load("backgrounds/nebula-1");
        World.RunFrame();
        double floor = MeasureMilliseconds(window.DrawAndWait);
        BenchReport.Print("screen.filled once", floor, "ms");
        foreach ((string name, string? scene, string? level) in Screens)
        {
            World.Reset();
            GameStart.Begin(
                scene,
                level == null
                    ? new Dictionary<string, string>()
                    : new Dictionary<string, string> { ["level"] = level, ["immortal"] = "1" }
            );
            for (int i = 0; i < 600; i++)
                World.RunFrame();
            double picture = MeasureMilliseconds(() =>
            {
                World.RunFrame();
                window.DrawAndWait();
            });
            BenchReport.Print("screen." + name, picture, "ms", picture / floor);
        }
    }

    /// <summary>
    /// Returns the milliseconds of processor time per frame in the cheapest of a few rounds, so that other load on the
    /// machine matters little.
    /// </summary>
    static double MeasureMilliseconds(Action draw)
    {
        using Process process = Process.GetCurrentProcess();
        double least = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            process.Refresh();
            TimeSpan before = process.TotalProcessorTime;
            for (int i = 0; i < FramesPerRound; i++)
                draw();
            process.Refresh();
            least = Math.Min(least, (process.TotalProcessorTime - before).TotalMilliseconds / FramesPerRound);
        }
        return least;
    }
}
