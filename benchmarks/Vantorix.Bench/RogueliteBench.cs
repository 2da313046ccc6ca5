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
    const int MaxFrames = 40 * 60 * 60;

    /// <summary>By chapter: rows of the talent tree that a player has typically unlocked on reaching it.</summary>
    static readonly int[] RowsByChapter = [0, 4, 7, 11, 15, 23, 31, 36];

    /// <summary>
    /// The weapon to use. Null selects the newest long-range one, because the bot keeps its distance from enemies.
    /// </summary>
    static CONSTANTS.WEAPON_NAME? weapon;

    /// <summary>Parent folder of the save files. Each run has its own.</summary>
    internal static string folder = "";
    static int runCount;

    /// <param name="AllocatedMean">
    /// Mean bytes per update in a typical second. Unlike the median update, it includes spawning, which is what
    /// allocates.
    /// </param>
    readonly record struct LateWave(double Median, double Densest, double Allocated, double AllocatedMean, int Enemies);

    public static void Measure(string[] words)
    {
        if (words.FirstOrDefault() == "table")
        {
            RogueliteTable.PrintAll(Console.Out, [.. words[1..].SelectMany(RogueliteTable.Read)]);
            return;
        }
        string? Named(string name) =>
            words.FirstOrDefault(word => word.StartsWith(name, StringComparison.Ordinal))?[name.Length..];
        int first = int.Parse(Named("from=") ?? "1", CultureInfo.InvariantCulture);
        string? into = Named("into=");
        int Number(int place, int otherwise) =>
            words.Length > place ? int.Parse(words[place], CultureInfo.InvariantCulture) : otherwise;
        int runs = Number(0, 100);
        int chapter = Number(1, 1);
        BotSkill bot = BotSkill.Find(words.ElementAtOrDefault(2) ?? BotSkill.Careful.Name);
        TextWriter output = Console.Out;
        folder = Directory.CreateTempSubdirectory("vantorix-roguelite").FullName;
        CardPicker.Strategy[] tastes =
        [
            .. Enum.GetValues<CardPicker.Strategy>().Where(taste => words.Contains(taste.ToString())),
        ];
        if (tastes.Length == 0)
            tastes = Enum.GetValues<CardPicker.Strategy>();
        if (words.Contains("hits"))
        {
            WaveHits.Print(output, runs, chapter - 1, bot, tastes);
            return;
        }
        if (words.Contains("allocations"))
        {
            using AllocationSampler sampler = new();
            Quietly(output, () => _ = PlayLateWaves(bot, isOn => sampler.IsOn = isOn));
            output.WriteLine(string.Join('\n', sampler.Lines));
            return;
        }
        if (tastes.Length > 1)
            MeasureLateWaves(output, bot);
        if (words.Contains("weapons"))
        {
            CompareWeapons(output, runs, chapter, bot);
            return;
        }
        RogueliteTable.Head(output, $"Chapter {chapter}, {bot.Name} player, {runs} runs each");
        List<RogueliteRun> all = [];
        foreach (CardPicker.Strategy taste in tastes)
        {
            RogueliteRun[] some = [];
            Quietly(
                output,
                () =>
                    some = [
                        .. Enumerable
                            .Range(first, runs)
                            .Select(seed => SaveRun(Play(chapter - 1, taste, bot, seed), into)),
                    ]
            );
            RogueliteTable.Print(output, some);
            all.AddRange(some);
        }
        RogueliteTable.PrintSkills(output, all);
        Directory.Delete(folder, recursive: true);
    }

    static void MeasureLateWaves(TextWriter output, BotSkill bot)
    {
        LateWave late = new();
        Quietly(output, () => late = PlayLateWaves(bot));
        BenchReport.Print("roguelite.update", late.Median, "ms");
        BenchReport.Print("roguelite.update.densest", late.Densest, "ms");
        BenchReport.Print("roguelite.allocated", late.Allocated, "bytes in the median update");
        BenchReport.Print("roguelite.allocated.mean", late.AllocatedMean, "bytes");
        output.WriteLine(
            $"measured with up to {late.Enemies} enemies and the skills {string.Join(", ", LateWaveSkills)}\n"
        );
    }

    static RogueliteRun SaveRun(RogueliteRun run, string? into)
    {
        if (into != null)
            RogueliteTable.AppendToFile(run, into);
        return run;
    }

    /// <summary>Plays the same chapter with each of the eleven weapons, all without upgrades.</summary>
    static void CompareWeapons(TextWriter output, int runs, int chapter, BotSkill bot)
    {
        output.WriteLine(
            $"Chapter {chapter}, {bot.Name} player, {runs} runs each\nweapon             won  mean wave     min-max  minutes  stuck  defeats as wave:runs"
        );
        for (int number = 1; number <= UniverseXManager.WeaponCount; number++)
        {
            RogueliteRun[] some = [];
            weapon = (CONSTANTS.WEAPON_NAME)number;
            Quietly(
                output,
                () =>
                    some = [
                        .. Enumerable
                            .Range(1, runs)
                            .Select(seed => Play(chapter - 1, CardPicker.Strategy.Wise, bot, seed)),
                    ]
            );
            output.WriteLine($"{weapon, -18}{RogueliteTable.FormatRuns(some)}");
        }
    }

    /// <summary>Suppresses the game's own output, which would clutter the table.</summary>
    internal static void Quietly(TextWriter output, Action action)
    {
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        action();
        Console.SetOut(output);
    }

    internal static void Begin(int chapter, BotSkill bot, int seed)
    {
        World.Reset();
        Prefs.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{runCount++}")).FullName;
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 30);
        GameStart.Register();
        Rng.Seed(seed);
        UniverseXManager.Instance.CurrentChapter = chapter;
        for (int row = 1; row <= RowsByChapter[chapter]; row++)
            DecodeData.Set(SaveKeys.X_TALENT_ACTIVE_MID + row, 1);
        if (chapter > 0)
            DecodeData.Set(SaveKeys.X_TALENT_ACTIVE_LEFT + 0, 1);
        UniverseXTalent.InvokeTalent();
        ShipStatsManager.Instance.Weapon =
            weapon
            ?? (CONSTANTS.WEAPON_NAME)
                Math.Min((int)ShipStatsManager.Instance.ShipClass + 1, (int)CONSTANTS.WEAPON_NAME.SLASH_GUN);
        MGPlayerAI.Switch(true).skill = bot;
        MGPlayerAI.instance!.GameObject.Persist();
        Scenes.Load("UniverseX");
    }

    static RogueliteRun Play(int chapter, CardPicker.Strategy taste, BotSkill bot, int seed)
    {
        CardPicker.ActiveStrategy = taste;
        Begin(chapter, bot, seed);
        UniverseXManager mode = UniverseXManager.Instance;
        bool? won = null;
        string[] skills = [];
        Dictionary<string, int> meetings = [];
        UniverseXImpact._OnEffectsReact += meeting =>
            meetings[meeting.Key] = meetings.GetValueOrDefault(meeting.Key) + 1;
        mode.OnEndGame += isWon =>
        {
            won = isWon;
            skills = [.. UniverseXCallSkill.Instance!.PlayerSkills.Select(static skill => skill.GetType().Name)];
        };
        for (int frame = 0; frame < MaxFrames && won == null; frame++)
            World.Tick();
        return new RogueliteRun(
            chapter + 1,
            taste,
            won == true ? LevelPathSO.WaveCount : mode.CurrentWave,
            won == true,
            won == null,
            UniverseXGameplay.instance?.Seconds ?? 0,
            skills,
            meetings
        );
    }

    /// <summary>
    /// Measures updates from wave 25 on, with the weapon and five skills at their highest level. The densest second is
    /// the one with the highest median.
    /// </summary>
    static LateWave PlayLateWaves(BotSkill bot, Action<bool>? measures = null)
    {
        const int Second = 60;
        CardPicker.ActiveStrategy = CardPicker.Strategy.Wise;
        Begin(UniverseXManager.ChapterCount - 1, bot, 1);
        List<double> medians = [];
        List<double> bytes = [];
        List<double> means = [];
        double[] times = new double[Second];
        double[] allocated = new double[Second];
        int enemies = 0;
        bool isOver = false;
        UniverseXManager.Instance.OnEndGame += _ => isOver = true;
        for (int frame = 0; frame < MaxFrames / Second && !isOver; frame++)
        {
            // The bot itself allocates memory, so switch it off while measuring.
            bool isMeasured =
                UniverseXManager.Instance.CurrentWave >= 25
                && UniverseXGameplay.instance is { Step: UniverseXGameplay.STEP.Fighting };
            MGPlayerAI.Switch(!isMeasured);
            measures?.Invoke(isMeasured);
            for (int i = 0; i < Second; i++)
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                long start = Stopwatch.GetTimestamp();
                World.Tick();
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                allocated[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            }
            if (frame == 3)
                MaximiseSkills();
            if (!isMeasured)
                continue;
            Array.Sort(times);
            medians.Add(times[Second / 2]);
            bytes.AddRange(allocated);
            means.Add(allocated.Average());
            enemies = Math.Max(enemies, GameManager.aliveEnemies.Count);
        }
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

    static readonly string[] LateWaveSkills =
    [
        "TrackingMissileSkill",
        "ElectricBallProtectionSkill",
        "FireSpiritSkill",
        "LaserCorpSkill",
        "SpreadThunderSkill",
    ];

    internal static void MaximiseSkills()
    {
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        host.Weapon.SetLevel(UniverseXSkill.MAX_LEVEL);
        foreach (
            UniverseXSkill skill in host.activeSkills.Where(static skill =>
                LateWaveSkills.Contains(skill.GetType().Name)
            )
        )
            host.SetSkill(skill, UniverseXSkill.MAX_LEVEL);
        ShipStatsManager.Instance.IsUndying = true;
    }
}
