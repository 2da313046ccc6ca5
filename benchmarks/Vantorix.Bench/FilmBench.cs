/*
 * Flies each level with an immortal bot, takes screenshots at a fixed interval and tiles them into
 * one PNG per level. RecordLevel sets up the world, runs it until a boss appears and returns the
 * shrunken pictures, and Save draws them onto a sheet and frees them. The window is hidden and
 * shared by all levels. The sheets stay in the output folder, while the temporary save folder,
 * which also holds the current screenshot, is deleted at the end.
 */
using System.Globalization;
using Raylib_cs;
using Vantorix.Desktop;
using Vantorix.Game;
using Color = Raylib_cs.Color;
using Image = Raylib_cs.Image;

/// <summary>
/// Shows levels at a glance: ./bench film [FROM-TO] [FOLDER] [SECONDS]
/// An immortal ship flies each level up to its boss. A screenshot every SECONDS (4 by default) goes into one contact
/// sheet per level. Any two levels should be easy to tell apart.
/// </summary>
static class FilmBench
{
    const int Width = 150;
    const int Height = 266;
    const int PicturesPerRow = 12;
    const int Gap = 2;
    const int MaxFrames = 10 * 60 * 60;

    public static void Run(string[] args)
    {
        string[] span = (args.ElementAtOrDefault(0) ?? "1-4").Split('-');
        int first = int.Parse(span[0], CultureInfo.InvariantCulture);
        int last = int.Parse(span[^1], CultureInfo.InvariantCulture);
        string folder = Directory
            .CreateDirectory(args.ElementAtOrDefault(1) ?? Path.Combine(Path.GetTempPath(), "vantorix-film"))
            .FullName;
        // Seconds become frames at 60 per second, so the default of 4 gives a picture every 240
        // frames.
        int frameInterval = (int)(60 * float.Parse(args.ElementAtOrDefault(2) ?? "4", CultureInfo.InvariantCulture));
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-film").FullName;
        SavedValues.IsReadOnly = true;
        using GameWindow window = new(
            "Film",
            new DrawingRasteriser(Path.Combine(Path.GetTempPath(), "vantorix-bench")),
            isHidden: true
        );
        Graphics.SpriteLoader = window.Painter.Textures;
        TextWriter output = Console.Out;
        for (int level = first; level <= last; level++)
        {
            string file = Path.Combine(folder, $"level-{level:000}.png");
            Console.SetOut(TextWriter.Null);
            Save(RecordLevel(window, level, frameInterval), file);
            Console.SetOut(output);
            output.WriteLine(file);
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    /// <summary>
    /// The pictures are native images that the caller owns and must unload, which Save does.
    /// </summary>
    static List<Image> RecordLevel(GameWindow window, int level, int frameInterval)
    {
        World.Reset();
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(level);
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        GameStart.RegisterAll();
        Text.Translate = static key => LocalizationManager.Instance.GetText(key);
        // All levels share one seed, so differences between sheets do not come from different
        // seeds.
        GameRandom.Seed(1);
        new DevBattle
        {
            Level = level,
            HasBot = true,
            BotSkillName = BotSkill.Careful.Name,
            IsImmortal = true,
        }.Start();
        List<Image> pictures = [];
        string shot = Path.Combine(SavedValues.Folder, "shot.png");
        // Goes on while there is no bot yet, since its result then reads as null too. It ends when
        // the bot has a result, a boss appears or ten minutes have passed.
        for (
            int frame = 1;
            frame < MaxFrames
                && GameObject.FindFirst<BotRun>()?.Result == null
                && GameObject.FindFirst<BossVariant>() == null;
            frame++
        )
        {
            World.RunFrame();
            // A picture that falls due outside of play is dropped, not postponed, so a sheet may
            // cover more time than its number of pictures suggests.
            if (frame % frameInterval != 0 || BattleManager.State != BattleState.Playing)
                continue;
            // The screenshot goes through a file that is overwritten each time, so it must be
            // loaded before the next one is taken.
            window.SaveScreenshot(shot);
            Image picture = Raylib.LoadImage(shot);
            // Shrunk right away, so that only small pictures are held in memory until the sheet is
            // drawn.
            Raylib.ImageResize(ref picture, Width, Height);
            pictures.Add(picture);
        }
        return pictures;
    }

    static void Save(List<Image> pictures, string file)
    {
        // Rounds up: 13 pictures give (13 + 11) / 12 = 2 rows.
        int rows = (pictures.Count + PicturesPerRow - 1) / PicturesPerRow;
        // At least one row is created, so a level without pictures still yields a blank sheet of
        // valid size.
        Image strip = Raylib.GenImageColor(
            PicturesPerRow * (Width + Gap),
            Math.Max(1, rows) * (Height + Gap),
            Color.White
        );
        for (int i = 0; i < pictures.Count; i++)
        {
            // Fills the rows from left to right: picture 13 lands in column 1 of row 1, at (152,
            // 268).
            Raylib.ImageDraw(
                ref strip,
                pictures[i],
                new Rectangle(0, 0, Width, Height),
                new Rectangle(i % PicturesPerRow * (Width + Gap), i / PicturesPerRow * (Height + Gap), Width, Height),
                Color.White
            );
            // The garbage collector does not free native images. After this loop the list holds
            // only released pictures and must not be used again.
            Raylib.UnloadImage(pictures[i]);
        }
        Raylib.ExportImage(strip, file);
        Raylib.UnloadImage(strip);
    }
}
