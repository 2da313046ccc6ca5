/*
 * Flies the side modes with a bot and prints a row of averages for each level, then the killers
 * and small bosses for each mode. Run picks the modes and calls Play once per seed; Play sets up a
 * world and a save folder of its own, updates until BattleStatistics says the battle is over, and
 * returns those statistics. The battles depend on each other through the static field passed,
 * which carries endless progress from one seed to the next. They must therefore run in order,
 * starting with seed 1.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Lets a bot with human limits fly the modes other than the campaign, and prints how hard they are: ./bench modes
/// [NAME] [SKILL] [BATTLES] [AHEAD] [APART]
/// It has the ships that a player owns when a level opens, or AHEAD campaign levels later. APART is the step between
/// the levels tested, 3 by default.
/// </summary>
static class ModesBench
{
    /// <summary>
    /// Gives up after 57,600 updates, or 16 minutes at 60 per second.
    /// </summary>
    const int MaxFrames = 16 * 60 * 60;

    /// <summary>
    /// The waves that the next attempt at an endless run may skip. Play resets it for seed 1 and
    /// after a victory.
    /// </summary>
    static int passed;

    public static void Run(string[] args)
    {
        string modeName = args.ElementAtOrDefault(0) ?? "all";
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(1) ?? BotSkill.Careful.Name);
        int ParseNumber(int place, int defaultValue) =>
            args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : defaultValue;
        int battles = ParseNumber(2, 4);
        int levelsAhead = ParseNumber(3, 0);
        int levelStep = ParseNumber(4, 3);
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-modes").FullName;
        SavedValues.IsReadOnly = true;
        output.WriteLine(
            $"{skill.Name} player, {battles} battles per level\nempty: time without targets; seen: targets in sight; boss: seconds against bosses; late: waves that ran out of time; wave: highest one reached\nmode          level  wins deaths  min empty  seen boss late wave  ships lost by wave"
        );
        foreach (
            SideMode row in SideMode.All.Where(row =>
                modeName is "all" || row.Name.Equals(modeName, StringComparison.OrdinalIgnoreCase)
            )
        )
        {
            List<BattleStatistics> flown = [];
            // With a step of 3, this plays levels 1, 4, 7 and so on, up to the mode's last level.
            for (int level = 1; level <= row.LevelCount; level += levelStep)
            {
                Console.SetOut(TextWriter.Null);
                Console.SetError(TextWriter.Null);
                // The spread plays all battles right here, in order of their seeds. A lazy query
                // would play them later, with the console no longer muted, and again on each use.
                BattleStatistics[] all =
                [
                    .. Enumerable.Range(1, battles).Select(seed => Play(row, level, levelsAhead, skill, seed)),
                ];
                Console.SetOut(output);
                flown.AddRange(all);
                // Lists the waves in which ships were lost, with counts. Sorting by length before
                // text puts wave 9 ahead of wave 10.
                string waves = string.Join(
                    ' ',
                    all.SelectMany(static battle => battle.Deaths)
                        .GroupBy(static wave => wave)
                        .OrderBy(static wave => wave.Key.Length)
                        .ThenBy(static wave => wave.Key)
                        .Select(static wave => $"{wave.Key}:{wave.Count()}")
                );
                output.WriteLine(
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"{row.Name, -13} {level, 4} {all.Count(static b => b.IsWon), 3}/{all.Length} {all.Average(static b => b.Deaths.Count), 6:0.0} {all.Average(static b => b.Seconds / 60), 4:0.0} {100 * all.Average(static b => b.EmptyTimeShare), 4:0}% {all.Average(static b => b.TargetsInSight), 5:0.0} {all.Average(static b => b.BossSeconds), 4:0} {all.Average(static b => b.TimedOutWaves), 4:0.0} {all.Average(static b => b.HighestWave), 4:0}  {waves}"
                    )
                );
            }
            output.WriteLine("ships lost to " + CountNames(flown.SelectMany(static battle => battle.Killers)));
            PrintSmallBosses(flown, output);
        }
        // Waits for saves that are still being written to the folder.
        SavedValues.Save();
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    /// <summary>
    /// Gives pairs such as "a:3 b:1", the most frequent name first.
    /// </summary>
    static string CountNames(IEnumerable<string> names) =>
        string.Join(
            ' ',
            names
                .GroupBy(static name => name)
                .OrderByDescending(static name => name.Count())
                .Select(static name => $"{name.Key}:{name.Count()}")
        );

    /// <summary>Prints how many ships each small boss costs, the deadliest first.</summary>
    static void PrintSmallBosses(List<BattleStatistics> flown, TextWriter output)
    {
        // Groups the fights of all levels of the mode by boss, so the averages are per fight and
        // not per battle.
        foreach (
            var boss in flown
                .SelectMany(static battle => battle.SmallBosses)
                .GroupBy(static pair => pair.Key, static pair => pair.Value)
                .OrderByDescending(static boss => boss.Average(static fight => fight.Killers.Length))
        )
        {
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"mini-boss {boss.Key, 3}: {boss.Average(static fight => fight.Killers.Length), 4:0.00} ships lost in {boss.Average(static fight => fight.Updates / 60.0), 3:0} s, average of {boss.Count()} fights; lost to {CountNames(boss.SelectMany(static fight => fight.Killers))}"
                )
            );
        }
    }

    static BattleStatistics Play(SideMode row, int level, int levelsAhead, BotSkill skill, int seed)
    {
        // Remembers the common folder, because the battle gets a subfolder named after mode, level
        // and seed. It is put back before returning, or the next battle's folder would be nested
        // in this one.
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{row.Name}-{level}-{seed}")).FullName;
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        // The seed makes the battles of one level differ from each other, while the same number
        // starts the random sequence at the same point again.
        GameRandom.Seed(seed);
        if (seed == 1)
            passed = 0;
        // An endless run continues where the previous attempt was lost.
        EndlessProgress.SaveMostPassedWaves(passed);
        row.StartLevel(level, levelsAhead);
        // Waits at most 600 updates for the battle to begin. These are not counted in the
        // statistics, which are created afterwards.
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            World.RunFrame();
        PlayerBot.SetEnabled(true).Skill = skill;
        new GameObject("BotRun").Add<BotRun>();
        BattleStatistics statistics = new();
        for (int frame = 0; frame < MaxFrames && !statistics.IsOver; frame++)
        {
            World.RunFrame();
            statistics.AddUpdate();
        }
        // A loss at wave 12 means that 11 were passed. The maximum keeps earlier progress if this
        // attempt ended sooner, and a victory makes the next attempt start from the beginning.
        passed = statistics.IsWon ? 0 : Math.Max(passed, statistics.HighestWave - 1);
        RunningMission.End();
        SavedValues.Folder = folder;
        return statistics;
    }
}
