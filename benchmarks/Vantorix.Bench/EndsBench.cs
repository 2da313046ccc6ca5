using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Plays levels with an immortal ship and prints whether each one ends, after what time, and which wave took longest:
/// ./bench ends [FROM-TO] [DIFFICULTY, 0 to 2]
/// Only lines with a remark need attention.
/// </summary>
static class EndsBench
{
    const int MaxFrames = 16 * 60 * 60;
    const float LongLevel = 9 * 60;
    const float LongWave = 75;

    public static void Run(string[] words)
    {
        string[] span = (words.ElementAtOrDefault(0) ?? "1-180").Split('-');
        int difficulty = int.Parse(words.ElementAtOrDefault(1) ?? "0", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        Prefs.Folder = Directory.CreateTempSubdirectory("vantorix-ends").FullName;
        Prefs.IsReadOnly = true;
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
        Directory.Delete(Prefs.Folder, recursive: true);
    }

    static string Play(int level, int difficulty)
    {
        World.Reset();
        MGEncryptedData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(level);
        GameStart.Register();
        Rng.Seed(level);
        new DevBattle
        {
            Level = level,
            Difficulty = difficulty,
            Bot = true,
            BotSkill = BotSkill.Careful.Name,
            Immortal = true,
        }.Begin();
        BattleStatistics census = new();
        int wave = 0;
        int since = 0;
        int longestWave = 0;
        int longest = 0;
        for (int frame = 0; frame < MaxFrames && !census.IsOver; frame++)
        {
            World.Tick();
            census.Sample();
            int now = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
            if (now != wave || GameObject.FindFirst<MGBossController>() != null)
            {
                wave = now;
                since = frame;
            }
            if (frame - since > longest)
            {
                longestWave = wave;
                longest = frame - since;
            }
        }
        string remark =
            !census.IsWon ? "DOES NOT END " + string.Join("; ", census.Deaths)
            : census.Seconds > LongLevel ? "LONG"
            : longest / 60f > LongWave ? "LONG WAVE"
            : "";
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{level, 3} {difficulty} {census.Seconds, 4:0} s, longest wave {longestWave, 2}: {longest / 60, 3} s  {remark}"
        );
    }
}
