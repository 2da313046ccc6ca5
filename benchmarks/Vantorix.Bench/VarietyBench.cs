/*
 * Flies a bot through a range of levels and compares what their waves put on the screen. Run calls
 * Fly, which restarts the world, plays one seeded battle and collects samples in one WaveSky per
 * wave number. FormatRow then turns these waves into a row, comparing them with the preceding
 * levels, which Run keeps in memory, and with a second flight of the same level. The world, the
 * saved values and the console are shared static state, so flights have to run one after another.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Measures how a level fills the screen, and how much of that is new: ./bench variety [FROM-TO] [SKILL]
/// An immortal ship flies each level twice. "new" is how much its waves differ from the most similar ones of the four
/// levels before. "again" is how much its own two flights differ, which is due to chance alone. 0 means the same, 1
/// entirely different.
/// </summary>
static class VarietyBench
{
    const int MaxFrames = 16 * 60 * 60;
    const int ComparedLevels = 4;

    public static void Run(string[] args)
    {
        // A single number such as "7" splits into one piece, so that the first and the last level
        // are both 7.
        string[] span = (args.ElementAtOrDefault(0) ?? "1-20").Split('-');
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(1) ?? BotSkill.Careful.Name);
        int first = int.Parse(span[0], CultureInfo.InvariantCulture);
        int last = int.Parse(span[^1], CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-variety").FullName;
        SavedValues.IsReadOnly = true;
        output.WriteLine(
            "level  min waves      bullets: median     90 %   max  none  enemies  new again  each wave as SECONDS:BULLETS/SHARE OF TIME WITHOUT BULLETS"
        );
        Dictionary<int, WaveSky[]> known = [];
        // Starts up to four levels early, so that the first printed level has predecessors: for
        // 10-12, levels 6 to 9 are flown once and not printed.
        for (int level = Math.Max(1, first - ComparedLevels); level <= last; level++)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            WaveSky[] sky = known[level] = Fly(level, skill, 1);
            WaveSky[] again = level < first ? [] : Fly(level, skill, 2);
            Console.SetOut(output);
            if (level >= first)
                output.WriteLine(
                    FormatRow(
                        level,
                        sky,
                        again,
                        [
                            .. Enumerable
                                .Range(level - ComparedLevels, ComparedLevels)
                                .Where(known.ContainsKey)
                                .SelectMany(other => known[other]),
                        ]
                    )
                );
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    static string FormatRow(int level, WaveSky[] sky, WaveSky[] again, WaveSky[] before)
    {
        // Holds one entry per sample of the whole level. Once sorted, an index gives a percentile:
        // of 200 samples, entry 100 is the median and entry 180 the 90 % mark.
        int[] bullets = [.. sky.SelectMany(static wave => wave.Bullets).Order()];
        // Takes the most similar other wave for each wave and weights the difference by the number
        // of samples: 30 samples at 0.2 and 10 at 0.6 give 12 / 40 = 0.3. With nothing to compare,
        // the level counts as entirely new.
        double CalculateDifference(WaveSky[] others) =>
            others.Length == 0
                ? 1
                : sky.Sum(wave => wave.Bullets.Count * others.Min(wave.CalculateDifference)) / bullets.Length;
        string waves = string.Join(
            "  ",
            sky.Select(static wave => $"{wave.Seconds:0}:{wave.Bullets.Average():0}/{wave.ShareWithoutBullets:P0}")
        );
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{level, 5} {sky.Sum(static wave => wave.Seconds) / 60, 4:0.0} {sky.Length, 5} {bullets[bullets.Length / 2], 20} {bullets[bullets.Length * 9 / 10], 8} {bullets[^1], 5} {bullets.Count(static count => count == 0) / (double)bullets.Length, 5:P0} {sky.Sum(static wave => wave.Enemies) / (double)bullets.Length, 8:0.0} {CalculateDifference(before), 4:0.00} {CalculateDifference(again), 5:0.00}  {waves}"
        );
    }

    static WaveSky[] Fly(int level, BotSkill skill, int seed)
    {
        World.Reset();
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(level);
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        GameStart.RegisterAll();
        // Seeding comes after the set-up, so that random numbers drawn there do not shift those of
        // the battle.
        GameRandom.Seed(seed);
        new DevBattle
        {
            Level = level,
            HasBot = true,
            BotSkillName = skill.Name,
            IsImmortal = true,
        }.Start();
        SortedDictionary<int, WaveSky> waves = [];
        BotRun? run = null;
        for (int frame = 0; frame < MaxFrames && run?.Result == null; frame++)
        {
            World.RunFrame();
            run ??= GameObject.FindFirst<BotRun>();
            // The frame has already run, so skipping a sample does not affect the battle. Fights
            // with a boss variant are left out of the comparison.
            if (
                frame % WaveSky.UpdatesBetweenSamples != 0
                || BattleManager.State != BattleState.Playing
                || !LevelManager.HasInstance
                || GameObject.FindFirst<BossVariant>() != null
            )
                continue;
            int wave = LevelManager.Instance.WaveNumber;
            if (!waves.TryGetValue(wave, out WaveSky? sky))
                waves[wave] = sky = new WaveSky();
            sky.AddSample();
        }
        // Drops waves in which no sample found an enemy or rock inside the grid. The remaining
        // ones have at least one sample, which the divisions by Bullets.Count rely on.
        return [.. waves.Values.Where(static wave => wave.Enemies > 0)];
    }
}

/// <summary>What a wave looked like: how many objects were where, regardless of their colours.</summary>
sealed class WaveSky
{
    public const int UpdatesBetweenSamples = 12;
    const int Columns = 9;
    const int Rows = 16;
    const int Kinds = 3;
    /// <summary>
    /// Nine columns of 0.8 span x from -3.6 to 3.6, and sixteen rows span y from -6.4 to 6.4. The
    /// size, the counts and the corner have to change together.
    /// </summary>
    const float Cell = 0.8f;
    const float Left = -3.6f;
    const float Bottom = -6.4f;

    /// <summary>
    /// Sums over all samples, ordered by kind, then row, then column. They are divided by the
    /// number of samples only when waves are compared.
    /// </summary>
    readonly double[] seen = new double[Columns * Rows * Kinds];
    readonly BulletHandle[] found = new BulletHandle[2000];

    public List<int> Bullets { get; } = [];
    /// <summary>
    /// Adds up the enemies and rocks of every sample, so one that stays for ten samples counts ten
    /// times.
    /// </summary>
    public int Enemies { get; private set; }
    public double Seconds => Bullets.Count * UpdatesBetweenSamples / 60.0;
    public double ShareWithoutBullets => Bullets.Count(static count => count == 0) / (double)Bullets.Count;

    public void AddSample()
    {
        // The corners of the grid are about 7.3 from the centre, so a radius of 9 covers it.
        // Bullets outside the grid still count in Bullets, but leave no trace in seen.
        int bullets = PatternField.FindInCircle(default, 9, found);
        for (int i = 0; i < bullets; i++)
            Add(found[i].Position, 0);
        int others = 0;
        foreach (Enemy enemy in Battlefield.Enemies)
            others += Add(enemy.Transform.Position, 1);
        foreach (Rock rock in Battlefield.Rocks)
            others += Add(rock.Transform.Position, 2);
        Enemies += others;
        Bullets.Add(bullets);
    }

    /// <summary>Spreads the object over four cells, so that a small movement makes a small difference.</summary>
    int Add(Vector2 at, int kind)
    {
        // Subtracting a half puts whole numbers at the centres of cells, so the grid reaches from
        // -0.5 to 8.5 in x.
        float x = (at.X - Left) / Cell - 0.5f;
        float y = (at.Y - Bottom) / Cell - 0.5f;
        if (x < -0.5f || y < -0.5f || x > Columns - 0.5f || y > Rows - 0.5f)
            return 0;
        int column = (int)MathF.Floor(x);
        int row = (int)MathF.Floor(y);
        // The four shares add up to 1. At x = 0.75, column 0 gets a quarter and column 1 three
        // quarters.
        for (int i = 0; i < 4; i++)
        {
            int dx = i % 2;
            int dy = i / 2;
            float share = (1 - MathF.Abs(x - column - dx)) * (1 - MathF.Abs(y - row - dy));
            // Clamping gives the share that would fall outside to the border cell, so that objects
            // at the edge keep their full weight.
            seen[
                (kind * Rows + Math.Clamp(row + dy, 0, Rows - 1)) * Columns + Math.Clamp(column + dx, 0, Columns - 1)
            ] += share;
        }
        return 1;
    }

    /// <summary>Returns the share of visible objects that are not in the same place in the other wave.</summary>
    public double CalculateDifference(WaveSky other)
    {
        double apart = 0;
        double all = 0;
        for (int i = 0; i < seen.Length; i++)
        {
            // Averages per sample make a short wave comparable with a long one. If a cell holds 3
            // objects on average here and 1 there, it adds 2 to apart and 4 to all, which alone
            // would give 0.5.
            double a = seen[i] / Bullets.Count;
            double b = other.seen[i] / other.Bullets.Count;
            apart += Math.Abs(a - b);
            all += a + b;
        }
        return all == 0 ? 0 : apart / all;
    }
}
