/*
 * Runs the game in a visible window at 20 updates per frame and samples its costs from a callback
 * passed to window.Run. The callback measures the processor time since it last finished, files it
 * under loading or play, opens the next screen when one is due, and prints a row every five
 * simulated minutes. The counters are static fields shared by the callback, the scene handler and
 * OpenNextScreen. The order inside the callback matters, because the time must be read first and
 * reset last.
 */
using System.Diagnostics;
using System.Globalization;
using Raylib_cs;
using Vantorix.Desktop;
using Vantorix.Game;

/// <summary>
/// Simulates an hour of play in a few minutes, in a window as large as the screen, alternating between menus and
/// battles. Prints the growth of memory and textures, and the longest processor time that the main thread spent on one
/// frame.
/// </summary>
static class HourBench
{
    const int UpdatesPerFrame = 20;
    const int MenuSeconds = 8;
    const int BattleSeconds = 70;
    const int RowMinutes = 5;

    static readonly string[] Menus =
    [
        "Player60",
        "CampaignMap",
        "RichHangar",
        "RichPilots",
        "ShopRoom",
        "RichTalents",
        "EventsHome",
        "RichClan",
    ];
    static readonly int[] Levels = [5, 12, 20, 33, 40, 57, 64, 80, 97, 105, 122, 136, 150, 167, 180];

    static int screenCount;
    static int updates;
    /// <summary>
    /// Starts at zero, so the first screen opens as soon as the game's clock has moved.
    /// </summary>
    static double nextScreenTime;
    static double processorTimeBefore;
    static double sceneLoadedAt;
    static double longestFrameLoading;
    static double longestFramePlaying;

    public static void Run(string[] args)
    {
        double minutes = args.Length > 0 ? double.Parse(args[0], CultureInfo.InvariantCulture) : 60;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-bench").FullName;
        Log.HasConsoleOutput = false;
        using GameWindow window = new(
            "Bench",
            new DrawingRasteriser(Path.Combine(Path.GetTempPath(), "vantorix-bench"))
        );
        Raylib.SetWindowPosition(0, 0);
        Raylib.SetWindowSize(Raylib.GetMonitorWidth(0), Raylib.GetMonitorHeight(0));
        GameStart.Begin("Player60", new Dictionary<string, string> { ["bot"] = "perfect", ["immortal"] = "1" });
        Scenes.Loaded += static _ => sceneLoadedAt = Time.UnscaledNow;
        Console.WriteLine("minute   process MB   managed MB   pages   longest ms: loading   in play");
        string scene = "";
        window.Run(
            () =>
            {
                // Covers the time from the end of the previous callback to the start of this one,
                // so the callback's own work is left out. The first call has nothing to compare
                // with and counts as 0.
                double frameMilliseconds = updates > 0 ? BenchReport.GetThreadMilliseconds() - processorTimeBefore : 0;
                // Anything within a second after a scene has loaded counts as loading, which keeps
                // those peaks from hiding the ones in play.
                if (Time.UnscaledNow - sceneLoadedAt < 1)
                    longestFrameLoading = Math.Max(longestFrameLoading, frameMilliseconds);
                else if (frameMilliseconds > longestFramePlaying)
                {
                    longestFramePlaying = frameMilliseconds;
                    scene = Scenes.ActiveName;
                }
                if (Time.UnscaledNow > nextScreenTime)
                    OpenNextScreen();
                // A row is due every 18,000 updates. The test for more than one update skips the
                // row at the very start, and the last condition adds a final row when the time is
                // up.
                if (updates++ % (RowMinutes * 3600) == 0 && updates > 1 || updates > minutes * 3600)
                {
                    using Process process = Process.GetCurrentProcess();
                    Console.WriteLine(
                        FormattableString.Invariant(
                            $"{updates / 3600.0, 6:0} {process.WorkingSet64 / 1e6, 12:0} {GC.GetTotalMemory(false) / 1e6, 12:0} {window.Painter.Textures.PageCount, 7} {longestFrameLoading, 20:0} {longestFramePlaying, 9:0} {scene}"
                        )
                    );
                    longestFrameLoading = longestFramePlaying = 0;
                }
                if (updates > minutes * 3600)
                    World.Quit();
                // Must stay the last statement, or printing and opening screens would count
                // towards the next measurement.
                processorTimeBefore = BenchReport.GetThreadMilliseconds();
            },
            static () => UpdatesPerFrame
        );
    }

    /// <summary>Opens two menus, then a battle, and so on.</summary>
    static void OpenNextScreen()
    {
        // Screens 0 and 1 are menus, 2 is a battle, 3 and 4 are menus, 5 is a battle.
        bool isBattle = screenCount % 3 == 2;
        nextScreenTime = Time.UnscaledNow + (isBattle ? BattleSeconds : MenuSeconds);
        PopupManager.Instance.HideAllPopups();
        if (isBattle)
        {
            // The loading screen, which is skipped here, does the same.
            GC.Collect();
            new DevBattle
            {
                // Battles come at screens 2, 5 and 8, which divided by 3 give the places 0, 1 and
                // 2. After the last level, the list starts again.
                Level = Levels[screenCount / 3 % Levels.Length],
                Power = 5,
                HasBot = true,
                IsImmortal = true,
            }.Start();
        }
        else
        {
            // Subtracting the battles so far gives consecutive places: screens 0, 1, 3, 4 and 6
            // open menus 0, 1, 2, 3 and 4.
            Scenes.Load(Menus[(screenCount - screenCount / 3) % Menus.Length]);
        }
        screenCount++;
    }
}
