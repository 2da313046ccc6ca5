/*
 * Runs simulated battles level by level and condenses each level into one table row. Run reads the
 * arguments and calls Play once per seed, and Play sets the game up afresh and steps it frame by
 * frame while a BattleStatistics collects the figures. FormatRow and FormatTargetsByWave then turn
 * a level's statistics into text, and the totals over all levels follow at the end. The battles
 * share static game state, such as World and SavedValues.Folder, so they run one after another.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Lets a bot with human limits fly campaign levels, and prints how hard they are: ./bench wins [FROM-TO] [SKILL]
/// [BATTLES] [new] [ahead=N] [sky] [lost=N] [ship=N] [life]
/// It has the ships that a player owns by then; with "new" those of the first day, with "ahead=-30" those of thirty
/// levels earlier. "lost=3" plays as if the level had just been lost three times. "ship=4" starts with the fourth ship,
/// "life" with the extra-life booster. "sky" adds the number of enemies in sight in each wave.
/// </summary>
static class WinsBench
{
    /// <summary>
    /// That is 57,600 frames, or 16 minutes of game time at 60 updates per second. A battle that
    /// reaches this limit ends with the statistics it has by then.
    /// </summary>
    const int MaxFrames = 16 * 60 * 60;
    const int NewcomerTries = 3;

    /// <summary>
    /// The level span, the skill and the number of battles are read by position, so an option such
    /// as "new" can only follow all three. Options may stand in any order among themselves.
    /// </summary>
    public static void Run(string[] args)
    {
        // A single number such as "7" gives one element, which is then both the first and the last
        // level.
        string[] span = (args.ElementAtOrDefault(0) ?? "1-40").Split('-');
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(1) ?? BotSkill.Careful.Name);
        int battles = int.Parse(args.ElementAtOrDefault(2) ?? "6", CultureInfo.InvariantCulture);
        // Kept because Console.Out is silenced during the battles, while the table must still
        // reach the terminal.
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-wins").FullName;
        SavedValues.IsReadOnly = true;
        // The column titles must keep the order and widths that FormatRow uses.
        output.WriteLine(
            $"{skill.Name} player, {battles} battles per level\ncheap: wins with two revives at most; empty: time without targets; first45s: kills in the first 45 s; boss: seconds against the boss; power: firepower at the boss\nlevel  wins cheap deaths  min empty enemies first45s boss power  ships lost by wave (b: to a bullet, r: to a ramming enemy, s: to a rock, x: to something else)"
        );
        List<string> killers = [];
        int flown = 0;
        int won = 0;
        for (
            int level = int.Parse(span[0], CultureInfo.InvariantCulture);
            level <= int.Parse(span[^1], CultureInfo.InvariantCulture);
            level++
        )
        {
            // Gives 0 if the option is missing, and the last value if it is repeated. A sign is
            // accepted: "ahead=-30" gives -30.
            int ReadOption(string name) =>
                args.Where(word => word.StartsWith(name, StringComparison.Ordinal))
                    .Select(word => int.Parse(word.AsSpan(name.Length), CultureInfo.InvariantCulture))
                    .LastOrDefault();
            int losses = ReadOption("lost=");
            // With "ahead=-30", level 40 is played with the ships of level 10, and level 5 with
            // those of level 1, because -25 is clamped. "new" takes precedence over "ahead=".
            int playerLevel = args.Contains("new")
                ? 1
                : Math.Clamp(level + ReadOption("ahead="), 1, GameNumbers.CampaignLevelCount);
            // The game's own output would clutter the table.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            // The array is filled at once, so all battles of the level are over before the console
            // is restored. Seeds run from 1 to the number of battles and are the same for each
            // level.
            BattleStatistics[] all =
            [
                .. Enumerable
                    .Range(1, battles)
                    .Select(seed =>
                        Play(level, skill, playerLevel, losses, seed, ReadOption("ship="), args.Contains("life"))
                    ),
            ];
            Console.SetOut(output);
            output.WriteLine(
                FormatRow(level, all)
                    + (
                        args.Contains("sky")
                            ? "\n      enemies in sight/seconds by wave: " + FormatTargetsByWave(level, all)
                            : ""
                    )
            );
            (flown, won) = (flown + battles, won + all.Count(static battle => battle.IsWonCheaply));
            killers.AddRange(all.SelectMany(static battle => battle.Killers));
        }
        output.WriteLine($"won with two revives at most: {won} of {flown}");
        output.WriteLine(
            "ships lost to: "
                + string.Join(
                    ", ",
                    killers
                        .GroupBy(static name => name)
                        .OrderByDescending(static name => name.Count())
                        .Select(static name => $"{name.Key} {name.Count()}")
                )
        );
        // Deletes the folders of all battles, because Play has set the folder back to their common
        // parent.
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    static BattleStatistics Play(int level, BotSkill skill, int playerLevel, int losses, int seed, int ship, bool life)
    {
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{level}-{seed}")).FullName;
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(playerLevel);
        // Written after SetUpPlayer, so that it holds the level to fly even if the player's
        // equipment belongs to another level.
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        for (int loss = 0; loss < losses; loss++)
            LosingStreakHelp.CountLoss();
        // Without "ship=" the value is 0, which becomes the first ship.
        BattleEquipment.StartShip = Math.Max(1, ship);
        ActiveBoosters.HasExtraLife = life;
        new DevBattle
        {
            Level = level,
            HasBot = true,
            BotSkillName = skill.Name,
        }.Start();
        BattleStatistics statistics = new();
        for (int frame = 0; frame < MaxFrames && !statistics.IsOver; frame++)
        {
            World.RunFrame();
            statistics.AddUpdate();
        }
        // Without this, the next battle's folder would be created inside this one's.
        SavedValues.Folder = folder;
        return statistics;
    }

    /// <summary>
    /// Lists the average number of enemies in sight and the seconds of each wave. "r" marks waves with rocks.
    /// </summary>
    static string FormatTargetsByWave(int level, BattleStatistics[] all) =>
        string.Join(
            "  ",
            all.SelectMany(static battle => battle.TargetsByWave)
                .GroupBy(static wave => wave.Key)
                .OrderBy(static wave => wave.Key)
                .Select(wave =>
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"{wave.Sum(static w => w.Value.Seen) / (double)wave.Sum(static w => w.Value.Updates):0.0}{(LevelLibrary.GetPlan(level, wave.Key).RockCount > 0 ? "r" : "")}/{wave.Average(static w => w.Value.Updates) / 60:0}s"
                    )
                )
        );

    static string FormatRow(int level, BattleStatistics[] all)
    {
        // Average throws on an empty array, so a level needs at least one battle.
        double Mean(Func<BattleStatistics, double> selector) => all.Average(selector);
        // Sorting by length first puts shorter keys ahead, as text order alone would place "10"
        // before "9".
        string waves = string.Join(
            ' ',
            all.SelectMany(static battle => battle.Deaths)
                .GroupBy(static wave => wave)
                .OrderBy(static wave => wave.Key.Length)
                .ThenBy(static wave => wave.Key)
                .Select(static wave => $"{wave.Key}:{wave.Count()}")
        );
        double lossRate = 1 - all.Count(static battle => battle.IsWon) / (double)all.Length;
        // HARD means that the chance of losing three independent tries in a row is above 10%. With
        // 3 wins in 6 battles it is 0.5³ = 0.125, so the level is marked; with 4 wins it is about
        // 0.037, so it is not. Expensive wins count here too, unlike in the final total.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{level, 5} {all.Count(static b => b.IsWon), 3}/{all.Length} {all.Count(static b => b.IsWonCheaply), 5} {Mean(static b => b.Deaths.Count), 6:0.0} {Mean(static b => b.Seconds / 60), 4:0.0} {Mean(static b => b.EmptyTimeShare), 5:P0} {Mean(static b => b.TargetsInSight), 7:0.0} {Mean(static b => b.EarlyKills), 8:0} {Mean(static b => b.BossSeconds), 4:0} {Mean(static b => b.WeaponLevelAtBoss), 5:0.0}  {waves}{(Math.Pow(lossRate, NewcomerTries) > 0.1 ? "  HARD" : "")}"
        );
    }
}
