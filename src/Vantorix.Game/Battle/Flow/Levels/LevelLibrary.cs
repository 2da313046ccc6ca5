using System.Globalization;

namespace Vantorix.Game;

/// <summary>The campaign's waves, built on demand from the text file Levels/Campaign.</summary>
public static class LevelLibrary
{
    static readonly Dictionary<int, List<WavePlan>> PlansByLevel = [];
    static readonly List<(float Level, float Value)> Strengths = [];
    static readonly List<(float Level, float Value)> LateFireDelays = [];
    static readonly List<int> PowerUpCounts = [];
    static readonly List<WavePlan> OutriderPlans = [];

    /// <summary>Options from the heading of the current level, which apply to all its waves.</summary>
    static string commonOptions = "";
    static Dictionary<string, EntryPath>? paths;
    static Dictionary<string, Formation>? formations;

    public static IReadOnlyDictionary<string, EntryPath> Paths => Loaded(ref paths);
    public static IReadOnlyDictionary<string, Formation> Formations => Loaded(ref formations);

    /// <summary>Returns the number of waves, including the boss as the last one.</summary>
    public static int WaveCount(int level) => OrdinaryWaves(level) + (BossOf(level) != null ? 1 : 0);

    /// <summary>Returns the number of waves without the boss.</summary>
    public static int OrdinaryWaves(int level) => WavesOf(level).Count;

    /// <summary>Returns the plans of a level's waves. Beyond the last level, that one is repeated.</summary>
    static List<WavePlan> WavesOf(int level)
    {
        _ = Formations;
        return PlansByLevel[Math.Clamp(level, 1, PlansByLevel.Count)];
    }

    /// <summary>The boss of level 1, which has no name and does not count as one of the numbered bosses.</summary>
    public const int FirstBoss = 0;

    /// <summary>Returns the number of the boss that ends the level; null for most levels.</summary>
    public static int? BossOf(int level) =>
        level == 1 ? FirstBoss
        : IsBossLevel(level) ? level / 4
        : null;

    public static bool IsBossLevel(int level) => level > 0 && level % 4 == 0;

    /// <summary>
    /// Returns the health of an ordinary enemy. Every battle starts with the same weak gun, however far the player has
    /// come, so every level starts easy and reaches its full strength late.
    /// </summary>
    public static float Strength(int level, int wave)
    {
        const float BeforeBossStrength = 0.8f;
        return IsBossLevel(level) ? BeforeBossStrength * RisingStrength(level, wave) : RisingStrength(level, wave);
    }

    /// <summary>
    /// Returns the lower health for modes where the ship lacks the power of the campaign, or where the player has to
    /// protect somebody.
    /// </summary>
    public static float LightStrength(int level, int wave) => 0.33f * Strength(level, wave);

    static float RisingStrength(int level, int wave)
    {
        const float AtStart = 9;
        const int FullAt = 8;
        float full = FullStrengthAt(level + wave * 0.08f);
        float start = Math.Min(full * 0.42f, AtStart + level * 0.01f);
        return start + (full - start) * Math.Min(1, (wave - 1f) / (FullAt - 1));
    }

    static float FullStrengthAt(float at)
    {
        _ = Formations;
        return ValueAt(at, Strengths);
    }

    static float ValueAt(float at, List<(float Level, float Value)> curve)
    {
        for (int i = 1; i < curve.Count; i++)
        {
            (float Level, float Value) a = curve[i - 1];
            (float Level, float Value) b = curve[i];
            if (at <= b.Level || i == curve.Count - 1)
                return a.Value + (b.Value - a.Value) * (at - a.Level) / (b.Level - a.Level);
        }
        return 10;
    }

    /// <summary>Builds a wave. Waves count from 1.</summary>
    public static WaveData Wave(int level, int wave) =>
        WaveBuilder.Build(
            Plan(level, wave),
            Strength(level, wave),
            PowerUpCounts.ElementAtOrDefault(wave - 1),
            level * 100 + wave,
            level < LateFireDelays[0].Level ? float.MaxValue : ValueAt(level, LateFireDelays)
        );

    /// <summary>
    /// Health factor of enemies that cross the field, so that they live long enough to fill it. It does not apply among
    /// rocks, where they must not block the line of fire.
    /// </summary>
    const float OutriderHealthFactor = 1.7f;

    /// <summary>
    /// Returns the enemies that cross the field during a wave. Their types are those of the wave before, so that the
    /// player can tell them from the wave's own enemies.
    /// </summary>
    public static WaveData BuildOutriders(int level, int wave, int squad)
    {
        int before = wave == 1 ? 2 : wave - 1;
        WavePlan now = Plan(level, wave);
        WavePlan last = Plan(level, before);
        if (last.Rocks > 0)
            last = Plan(level, before > 1 ? before - 1 : wave + 1);
        int[] kinds =
        [
            .. last
                .Kinds.SelectMany(static part => part)
                .Except(now.Rocks > 0 ? [] : now.Kinds.SelectMany(static part => part)),
        ];
        return BuildOutriders(
            level + squad,
            RisingStrength(level, wave) * (now.Rocks > 0 ? 1 : OutriderHealthFactor),
            kinds.Length > 0 ? kinds : last.KindsOf(0)
        );
    }

    /// <inheritdoc cref="BuildOutriders(int, int, int)"/>
    /// <param name="turn">
    /// Selects the path and the enemy type, so that each squad differs from the last. Types that could harm the player
    /// are left out.
    /// </param>
    public static WaveData BuildOutriders(int turn, float strength, int[] kinds)
    {
        _ = Formations;
        WaveData riders = WaveBuilder.Build(OutriderPlans[turn % OutriderPlans.Count], strength, 0, turn);
        int[] harmless = [.. kinds.Where(static kind => kind is not (Enemy.Burster or Enemy.Sniper)).DefaultIfEmpty()];
        for (int i = 0; i < riders.Enemies.Count; i++)
            riders.Enemies[i].typeEnemy = harmless[turn % harmless.Length];
        return riders;
    }

    public static WavePlan Plan(int level, int wave)
    {
        List<WavePlan> plans = WavesOf(level);
        // Other modes may ask for more waves than a short level has.
        return plans[(wave - 1) % plans.Count];
    }

    static T Loaded<T>(ref T? part)
        where T : class
    {
        if (part == null)
            Load();
        return part!;
    }

    static void Load()
    {
        (paths, formations) = FormationReader.Read(Assets.Text("Levels/Formations") ?? "", "Levels/Formations");
        PlansByLevel.Clear();
        Strengths.Clear();
        LateFireDelays.Clear();
        PowerUpCounts.Clear();
        OutriderPlans.Clear();
        string text = Assets.Text("Levels/Campaign") ?? "";
        int level = 0;
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = raw.Split('#')[0].Trim();
            if (line == "")
                continue;
            try
            {
                level = ReadLine(line, level);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                Log.Error($"Levels/Campaign:{number}: {error.Message} in \"{line}\"");
            }
        }
    }

    static int ReadLine(string line, int level)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "strength":
                Strengths.AddRange(words[1..].Select(Point));
                return level;
            case "join":
                LateFireDelays.AddRange(words[1..].Select(Point));
                return level;
            case "gifts":
                PowerUpCounts.AddRange(words[1..].Select(static word => (int)Number(word)));
                return level;
            case "riders":
                OutriderPlans.Add(WavePlan.Read(string.Join(' ', words[1..])));
                return level;
            case "level":
                PlansByLevel[(int)Number(words[1])] = [];
                commonOptions = string.Join(' ', words.Skip(2).Where(static word => word.Contains('=')));
                return (int)Number(words[1]);
            case "wave":
                // The level's common options do not apply to rocks, which have their own speed and density.
                WavePlan plan = WavePlan.Read(
                    string.Join(' ', words[1].Contains('=') ? words[1..] : [words[1], commonOptions, .. words[2..]])
                );
                if (Array.Find(plan.Formations, name => !formations!.ContainsKey(name)) is { } unknown)
                    throw new FormatException($"there is no formation \"{unknown}\"");
                PlansByLevel[level].Add(plan);
                return level;
            default:
                throw new FormatException($"unknown word \"{words[0]}\"");
        }
    }

    static (float, float) Point(string word) => (Number(word.Split('=')[0]), Number(word.Split('=')[1]));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
