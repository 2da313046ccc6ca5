/*
 * Lets a bot play whole roguelite runs without a window and compares card strategies, weapons or
 * the cost of late waves. Run reads the options and picks one of these modes. Begin prepares a
 * fresh world, save folder and seed for each run; Play then advances updates until the run ends
 * and returns a RogueliteRun, while PlayLateWaves times updates in blocks of a second. Tables go
 * to the writer that Run took from the console beforehand, since RunQuietly silences the console
 * during play.
 */
using System.Diagnostics;
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Lets a bot play the roguelite with three strategies for choosing cards: ./bench roguelite [RUNS] [CHAPTER] [BOT]
/// [Wise] Prints how far the runs got, how far those with each skill got, and the cost of the densest wave.
/// To split many runs among processes, add "from=101" for another first seed and "into=FILE" to save each finished run.
/// Then ./bench roguelite table FILE... prints the combined results.
/// </summary>
static class RogueliteBench
{
    /// <summary>
    /// 40 minutes at 60 updates per second, or 144,000 updates. A run still undecided by then is
    /// reported as stuck.
    /// </summary>
    const int MaxFrames = 40 * 60 * 60;

    /// <summary>By chapter: rows of the talent tree that a player has typically unlocked on reaching it.</summary>
    static readonly int[] RowsByChapter = [0, 4, 7, 11, 15, 23, 31, 36];

    /// <summary>
    /// The weapon to use. Null selects the newest long-range one, because the bot keeps its distance from enemies.
    /// </summary>
    static UniverseXTypes.WeaponId? weapon;

    /// <summary>Parent folder of the save files. Each run has its own.</summary>
    internal static string Folder = "";
    /// <summary>
    /// Names the save folder of each run. It only grows, so no two runs of the process share saved
    /// values.
    /// </summary>
    static int runCount;

    /// <param name="AllocatedMean">
    /// Mean bytes per update in a typical second. Unlike the median update, it includes spawning, which is what
    /// allocates.
    /// </param>
    readonly record struct LateWave(double Median, double Densest, double Allocated, double AllocatedMean, int Enemies);

    public static void Run(string[] args)
    {
        if (args.FirstOrDefault() == "table")
        {
            RogueliteTable.PrintAll(Console.Out, [.. args[1..].SelectMany(RogueliteTable.Read)]);
            return;
        }
        // Returns what follows the prefix in the first matching argument, so "from=101" gives
        // "101", or null if there is none.
        string? FindOption(string name) =>
            args.FirstOrDefault(word => word.StartsWith(name, StringComparison.Ordinal))?[name.Length..];
        int first = int.Parse(FindOption("from=") ?? "1", CultureInfo.InvariantCulture);
        string? outputFile = FindOption("into=");
        // Goes by position and fails on anything but a number, so words such as "from=101" have to
        // come after the runs and the chapter.
        int ParseNumber(int place, int defaultValue) =>
            args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : defaultValue;
        int runs = ParseNumber(0, 100);
        int chapter = ParseNumber(1, 1);
        BotSkill bot = BotSkill.FindByName(args.ElementAtOrDefault(2) ?? BotSkill.Careful.Name);
        TextWriter output = Console.Out;
        Folder = Directory.CreateTempSubdirectory("vantorix-roguelite").FullName;
        // Strategies are recognised by name anywhere among the arguments. If none is named, all
        // are played.
        BotCardPicker.Strategy[] strategies =
        [
            .. Enum.GetValues<BotCardPicker.Strategy>().Where(strategy => args.Contains(strategy.ToString())),
        ];
        if (strategies.Length == 0)
            strategies = Enum.GetValues<BotCardPicker.Strategy>();
        if (args.Contains("hits"))
        {
            WaveHits.Print(output, runs, chapter, bot, strategies);
            return;
        }
        if (args.Contains("allocations"))
        {
            using AllocationSampler sampler = new();
            // The callback switches the sampler on for measured seconds only, so setup and early
            // waves stay out of the samples.
            RunQuietly(output, () => _ = PlayLateWaves(bot, isOn => sampler.IsOn = isOn));
            output.WriteLine(string.Join('\n', sampler.Lines));
            return;
        }
        // Skipped when a single strategy is chosen, which also spares processes that share out the
        // runs of one strategy.
        if (strategies.Length > 1)
            MeasureLateWaves(output, bot);
        if (args.Contains("weapons"))
        {
            CompareWeapons(output, runs, chapter, bot);
            return;
        }
        RogueliteTable.PrintHeader(output, $"Chapter {chapter}, {bot.Name} player, {runs} runs each");
        List<RogueliteRun> all = [];
        foreach (BotCardPicker.Strategy strategy in strategies)
        {
            RogueliteRun[] strategyRuns = [];
            // The second argument of Range is a count: from=101 with 100 runs plays seeds 101 to
            // 200. The array is filled inside the action, so the runs happen while the console is
            // silent, and each is saved as soon as it ends.
            RunQuietly(
                output,
                () =>
                    strategyRuns = [
                        .. Enumerable
                            .Range(first, runs)
                            .Select(seed => SaveRun(Play(chapter, strategy, bot, seed), outputFile)),
                    ]
            );
            RogueliteTable.Print(output, strategyRuns);
            all.AddRange(strategyRuns);
        }
        RogueliteTable.PrintSkills(output, all);
        Directory.Delete(Folder, recursive: true);
    }

    static void MeasureLateWaves(TextWriter output, BotSkill bot)
    {
        LateWave late = new();
        RunQuietly(output, () => late = PlayLateWaves(bot));
        BenchReport.Print("roguelite.update", late.Median, "ms");
        BenchReport.Print("roguelite.update.densest", late.Densest, "ms");
        BenchReport.Print("roguelite.allocated", late.Allocated, "bytes in the median update");
        BenchReport.Print("roguelite.allocated.mean", late.AllocatedMean, "bytes");
        output.WriteLine(
            $"measured with up to {late.Enemies} enemies and the skills {string.Join(", ", LateWaveSkills)}\n"
        );
    }

    static RogueliteRun SaveRun(RogueliteRun run, string? outputFile)
    {
        if (outputFile != null)
            RogueliteTable.AppendToFile(run, outputFile);
        return run;
    }

    /// <summary>Plays the same chapter with each of the eleven weapons, all without upgrades.</summary>
    static void CompareWeapons(TextWriter output, int runs, int chapter, BotSkill bot)
    {
        output.WriteLine(
            $"Chapter {chapter}, {bot.Name} player, {runs} runs each\nweapon             won  mean wave     min-max  minutes  stuck  defeats as wave:runs"
        );
        for (int number = 1; number <= UniverseXWeapons.Count; number++)
        {
            RogueliteRun[] weaponRuns = [];
            // Begin reads this field, so it has to be set before the runs start. Each weapon gets
            // the same seeds.
            weapon = (UniverseXTypes.WeaponId)number;
            RunQuietly(
                output,
                () =>
                    weaponRuns = [
                        .. Enumerable
                            .Range(1, runs)
                            .Select(seed => Play(chapter, BotCardPicker.Strategy.Wise, bot, seed)),
                    ]
            );
            output.WriteLine($"{weapon, -18}{RogueliteTable.FormatRuns(weaponRuns)}");
        }
    }

    /// <summary>Suppresses the game's own output, which would clutter the table.</summary>
    internal static void RunQuietly(TextWriter output, Action action)
    {
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        action();
        Console.SetOut(output);
    }

    /// <summary>
    /// The order matters: the save folder is set before the save data is opened, talents are stored
    /// before they are applied, and the scene is loaded last, when seed, chapter, weapon and bot
    /// are in place.
    /// </summary>
    internal static void Begin(int chapter, BotSkill bot, int seed)
    {
        World.Reset();
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(Folder, $"{runCount++}")).FullName;
        SaveData.OpenWithoutBoot();
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        UniverseXManager.Instance.Run.ChapterNumber = chapter;
        // Chapters count from one and the table from zero, so chapter 3 unlocks rows 1 to 7. The
        // chapter must lie between 1 and 8.
        for (int row = 1; row <= RowsByChapter[chapter - 1]; row++)
            ProtectedData.Set(SaveKeys.UniverseMiddleTalentLearned + row, 1);
        if (chapter > 1)
            ProtectedData.Set(SaveKeys.UniverseLeftTalentLearned + 0, 1);
        UniverseXTalentTree.ApplyLearnedTalents();
        // Without a chosen weapon, the number after the ship class is used, capped at SlashGun.
        UniverseXShipStats.Instance.Weapon =
            weapon
            ?? (UniverseXTypes.WeaponId)
                Math.Min((int)UniverseXShipStats.Instance.ShipClass + 1, (int)UniverseXTypes.WeaponId.SlashGun);
        PlayerBot.SetEnabled(true).Skill = bot;
        // The scene is loaded right after this, and the bot has to survive the change.
        PlayerBot.Instance!.GameObject.KeepAcrossScenes();
        Scenes.Load("UniverseX");
    }

    static RogueliteRun Play(int chapter, BotCardPicker.Strategy strategy, BotSkill bot, int seed)
    {
        BotCardPicker.ActiveStrategy = strategy;
        Begin(chapter, bot, seed);
        UniverseXManager mode = UniverseXManager.Instance;
        // Null means undecided. It keeps the loop going and marks the run as stuck if the updates
        // run out.
        bool? won = null;
        string[] skills = [];
        Dictionary<string, int> reactions = [];
        UniverseXTarget.OnEffectsReact += reaction =>
            reactions[reaction.TextKey] = reactions.GetValueOrDefault(reaction.TextKey) + 1;
        // The skills are copied at the moment the run ends, so a stuck run reports none.
        mode.Run.OnEnded += isWon =>
        {
            won = isWon;
            skills = [.. UniverseXSkillManager.Instance!.PlayerSkills.Select(static skill => skill.GetType().Name)];
        };
        for (int frame = 0; frame < MaxFrames && won == null; frame++)
            World.RunFrame();
        return new RogueliteRun(
            chapter,
            strategy,
            won == true ? UniverseXWaves.WaveCount : mode.Run.CurrentWave,
            won == true,
            won == null,
            UniverseXRun.Instance?.ElapsedSeconds ?? 0,
            skills,
            reactions
        );
    }

    /// <summary>
    /// Measures updates from wave 25 on, with the weapon and five skills at their highest level. The densest second is
    /// the one with the highest median.
    /// </summary>
    static LateWave PlayLateWaves(BotSkill bot, Action<bool>? measures = null)
    {
        const int Second = 60;
        BotCardPicker.ActiveStrategy = BotCardPicker.Strategy.Wise;
        Begin(UniverseXManager.ChapterCount, bot, 1);
        List<double> medians = [];
        List<double> bytes = [];
        List<double> means = [];
        double[] times = new double[Second];
        double[] allocated = new double[Second];
        int enemies = 0;
        bool isOver = false;
        UniverseXManager.Instance.Run.OnEnded += _ => isOver = true;
        // One pass is a second of 60 updates, not a single update, so the limit is 2400 passes.
        for (int frame = 0; frame < MaxFrames / Second && !isOver; frame++)
        {
            // The bot itself allocates memory, so switch it off while measuring.
            bool isMeasured =
                UniverseXManager.Instance.Run.CurrentWave >= 25
                && UniverseXRun.Instance is { Step: UniverseXRun.RunStep.Fighting };
            // Decided once per second. A second that starts while fighting in wave 25 or later is
            // measured whole, even if the fight ends within it.
            PlayerBot.SetEnabled(!isMeasured);
            measures?.Invoke(isMeasured);
            for (int i = 0; i < Second; i++)
            {
                // Counts only what this thread allocates, so work on other threads does not show
                // up.
                long before = GC.GetAllocatedBytesForCurrentThread();
                long start = Stopwatch.GetTimestamp();
                World.RunFrame();
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                allocated[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            }
            // Done once, after the fourth second, when the run has its skill manager and weapon.
            if (frame == 3)
                MaximizeSkills();
            if (!isMeasured)
                continue;
            Array.Sort(times);
            // The times are sorted, so the middle one is the median of this second. The median of
            // each second is kept, and the highest of them later stands for the densest.
            medians.Add(times[Second / 2]);
            bytes.AddRange(allocated);
            means.Add(allocated.Average());
            enemies = Math.Max(enemies, Battlefield.Enemies.Count);
        }
        // The results are read by position, so the lists must be sorted first and hold at least
        // one measured second.
        medians.Sort();
        bytes.Sort();
        means.Sort();
        return new LateWave(
            medians[medians.Count / 2],
            medians[^1],
            bytes[bytes.Count / 2],
            means[means.Count / 2],
            enemies
        );
    }

    /// <summary>
    /// Compared with the type names of the skills, so renaming such a class means changing its
    /// entry here.
    /// </summary>
    static readonly string[] LateWaveSkills =
    [
        "TrackingMissileSkill",
        "ElectricBallProtectionSkill",
        "FireSpiritSkill",
        "LaserCorpSkill",
        "SpreadThunderSkill",
    ];

    internal static void MaximizeSkills()
    {
        UniverseXSkillManager skillManager = UniverseXSkillManager.Instance!;
        skillManager.Weapon.SetLevel(UniverseXSkill.MaxLevel);
        foreach (
            UniverseXSkill skill in skillManager.AllActiveSkills.Where(static skill =>
                LateWaveSkills.Contains(skill.GetType().Name)
            )
        )
            skillManager.SetSkillLevel(skill, UniverseXSkill.MaxLevel);
        // While updates are measured the bot is off and nobody steers, so the ship must not be
        // able to die.
        UniverseXShipStats.Instance.IsImmortal = true;
    }
}
