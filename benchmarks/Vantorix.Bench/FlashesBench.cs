/*
 * Plays the chosen levels with a bot in a hidden window and reports the highest share of a field
 * that FlashMeter finds flashing. Run turns the arguments into flights, prepares a temporary save
 * folder and one shared window, and hands each level to MeasureFlashes. That method calls Begin to
 * start the mode, then alternates one game update with drawing and measuring one frame. The game's
 * state is global, so the levels run one after another, and the save folder must be set before the
 * first one begins.
 */
using System.Globalization;
using Raylib_cs;
using Vantorix.Desktop;
using Vantorix.Game;

/// <summary>
/// Looks for harmful flashes: ./bench flashes [NAME] [FROM-TO] [APART]
/// NAME is Campaign, Roguelite or one of <see cref="SideMode"/>; without it, a selection of all modes is played.
/// Whatever flashes on a quarter of a field or more must be fixed. A screenshot of the worst moment is saved.
/// </summary>
static class FlashesBench
{
    const int Width = 2 * FlashMeter.Width;
    const int Height = 2 * FlashMeter.Height;
    /// <summary>
    /// An upper limit for battles that do not end: 28,800 updates, or 8 minutes at 60 per second.
    /// </summary>
    const int MaxFrames = 8 * 60 * 60;
    const float HarmfulShare = 0.25f;

    static readonly (string Name, int From, int To, int Apart)[] DefaultSelection =
    [
        ("Roguelite", UniverseXManager.ChapterCount, UniverseXManager.ChapterCount, 1),
        ("Bosses3", 4, GameNumbers.BossCount, 5),
        ("Campaign", 20, GameNumbers.CampaignLevelCount, 40),
        ("Guardian", 5, 5, 1),
        ("Hell", 8, 8, 1),
    ];

    public static void Run(string[] args)
    {
        int ParseNumber(string? text, int defaultValue) =>
            text == null ? defaultValue : int.Parse(text, CultureInfo.InvariantCulture);
        // "20-60" gives 20 and 60. A single "20" has no dash, so the first and the last part are
        // the same and one level is played. Without the argument, level 1 is played.
        string[] span = (args.ElementAtOrDefault(1) ?? "1").Split('-');
        var flights =
            args.Length == 0
                ? DefaultSelection
                :
                [
                    (
                        args[0],
                        ParseNumber(span[0], 1),
                        ParseNumber(span[^1], 1),
                        ParseNumber(args.ElementAtOrDefault(2), 1)
                    ),
                ];
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-flashes").FullName;
        SavedValues.IsReadOnly = true;
        RogueliteBench.Folder = SavedValues.Folder;
        using GameWindow window = new(
            "Flashes",
            new DrawingRasteriser(Path.Combine(Path.GetTempPath(), "vantorix-bench")),
            isHidden: true
        );
        Raylib.SetWindowSize(Width, Height);
        window.DrawIfVisible(0);
        window.Painter.Textures.SetScale(0.5f);
        Graphics.SpriteLoader = window.Painter.Textures;
        TextWriter output = Console.Out;
        foreach ((string name, int from, int to, int levelStep) in flights)
        {
            for (int level = from; level <= to; level += levelStep)
            {
                string file = Path.Combine(Path.GetTempPath(), $"vantorix-flashes-{name}-{level}.png");
                float worst = 0;
                int at = 0;
                // The lambda assigns the captured variables, because the measurement runs inside
                // the quiet section while its result is printed outside it.
                RogueliteBench.RunQuietly(output, () => (worst, at) = MeasureFlashes(window, name, level, file));
                output.WriteLine(
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"{name, -12} {level, 3}  {100 * worst, 3:0} % of a field flashes after {at / 60} s{(worst >= HarmfulShare ? $"  HARMFUL: {file}" : "")}"
                    )
                );
            }
        }
        Directory.Delete(RogueliteBench.Folder, recursive: true);
    }

    static void Begin(string name, int level)
    {
        if (name == "Roguelite")
        {
            BotCardPicker.ActiveStrategy = BotCardPicker.Strategy.Wise;
            RogueliteBench.Begin(level, BotSkill.Perfect, 1);
            return;
        }
        World.Reset();
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        GameRandom.Seed(1);
        if (name == "Campaign")
        {
            TypicalPlayers.SetUpPlayer(level);
            new DevBattle
            {
                Level = level,
                Power = WeaponPower.MaxLevel + 1,
                HasBot = true,
                IsImmortal = true,
            }.Start();
            return;
        }
        SideMode.FindByName(name).StartLevel(level);
        // Gives the battle at most 600 updates, 10 seconds at 60 per second, to begin. The bot is
        // switched on after that.
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            World.RunFrame();
        PlayerBot.SetEnabled(true).Skill = BotSkill.Perfect;
        new GameObject("BotRun").Add<BotRun>();
    }

    static unsafe (float Worst, int At) MeasureFlashes(GameWindow window, string name, int level, string file)
    {
        Begin(name, level);
        Text.Translate = static key => LocalizationManager.Instance.GetText(key);
        FlashMeter meter = new();
        (float Worst, int At) found = (0, 0);
        // The variable left falls by one per update once BotRun has a result, so 300 more updates,
        // about 5 seconds, are measured after the end. Until then it stays at 300.
        for (int frame = 1, left = 300; frame < MaxFrames && left > 0; frame++)
        {
            World.RunFrame();
            if (name == "Roguelite" && frame == 180)
                RogueliteBench.MaximizeSkills();
            // Keep measuring for a while after the battle has ended.
            left -= GameObject.FindFirst<BotRun>()?.Result != null ? 1 : 0;
            Raylib.BeginDrawing();
            window.Painter.Draw(Graphics.DrawList, 0);
            // Must happen after drawing and before EndDrawing, which swaps the buffers. The pixels
            // are four bytes each in native memory that the garbage collector does not know, so
            // they are freed by hand below.
            byte* pixels = Rlgl.ReadScreenPixels(Width, Height);
            float now = meter.MeasureFrame(new ReadOnlySpan<byte>(pixels, Width * Height * 4), Width);
            Raylib.MemFree(pixels);
            Raylib.EndDrawing();
            // Only a new maximum gets past this line. Each harmful one overwrites the same file,
            // so the last picture saved belongs to the worst frame. Below HarmfulShare, no file is
            // written.
            if (now <= found.Worst)
                continue;
            found = (now, frame);
            if (now >= HarmfulShare)
                window.SaveScreenshot(file);
        }
        return found;
    }
}
