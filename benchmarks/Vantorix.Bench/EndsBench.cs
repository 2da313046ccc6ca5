/*
 * Flies each level of a range once with an immortal bot ship and prints one line per level with
 * its duration, its longest wave and a remark if something stands out. Run handles the arguments,
 * the temporary save folder and the console, while Play sets up a fresh world and watches it frame
 * by frame. Levels do not build on each other, since the player is set up anew for each.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Plays levels with an immortal ship and prints whether each one ends, after what time, and which wave took longest:
/// ./bench ends [FROM-TO] [DIFFICULTY, 1 to 3]
/// Only lines with a remark need attention.
/// </summary>
static class EndsBench
{
    const int MaxFrames = 16 * 60 * 60;
    /// <summary>
    /// In seconds, like LongWave, whereas MaxFrames counts frames.
    /// </summary>
    const float LongLevel = 9 * 60;
    const float LongWave = 75;

    public static void Run(string[] args)
    {
        // A single number such as "7" gives one part, which is then both the first and the last
        // level.
        string[] span = (args.ElementAtOrDefault(0) ?? "1-180").Split('-');
        int difficulty = int.Parse(args.ElementAtOrDefault(1) ?? "1", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-ends").FullName;
        SavedValues.IsReadOnly = true;
        for (
            int level = int.Parse(span[0], CultureInfo.InvariantCulture);
            level <= int.Parse(span[^1], CultureInfo.InvariantCulture);
            level++
        )
        {
            // The game's own output would clutter the table. Errors are still shown.
            Console.SetOut(TextWriter.Null);
            string line = Play(level, difficulty);
            Console.SetOut(output);
            output.WriteLine(line);
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    static string Play(int level, int difficulty)
    {
        World.Reset();
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(level);
        GameStart.RegisterAll();
        // Seeding with the level number gives a level the same seed whichever range it is part of.
        GameRandom.Seed(level);
        new DevBattle
        {
            Level = level,
            Difficulty = difficulty,
            HasBot = true,
            BotSkillName = BotSkill.Careful.Name,
            IsImmortal = true,
        }.Start();
        BattleStatistics statistics = new();
        int wave = 0;
        int waveStart = 0;
        int longestWave = 0;
        int longest = 0;
        for (int frame = 0; frame < MaxFrames && !statistics.IsOver; frame++)
        {
            World.RunFrame();
            statistics.AddUpdate();
            int currentWave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
            // The clock also restarts in each frame with a boss present, so a long boss fight does
            // not count as a long wave.
            if (currentWave != wave || GameObject.FindFirst<BossController>() != null)
            {
                wave = currentWave;
                waveStart = frame;
            }
            if (frame - waveStart > longest)
            {
                longestWave = wave;
                longest = frame - waveStart;
            }
        }
        // The first match wins, so a level that was not won is reported as such even if it was
        // also long.
        string remark =
            !statistics.IsWon ? "DOES NOT END " + string.Join("; ", statistics.Deaths)
            : statistics.Seconds > LongLevel ? "LONG"
            : longest / 60f > LongWave ? "LONG WAVE"
            : "";
        // The wave time is cut to whole seconds here but compared with its fraction above: 4530
        // frames print as 75 s and still count as a long wave.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{level, 3} {difficulty} {statistics.Seconds, 4:0} s, longest wave {longestWave, 2}: {longest / 60, 3} s  {remark}"
        );
    }
}
