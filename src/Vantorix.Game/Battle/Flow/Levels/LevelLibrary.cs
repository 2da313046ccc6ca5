using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The campaign's waves, built on demand from the text file Levels/Campaign. The comments at its top explain the
/// format.
/// </summary>
/// <remarks>
/// The strength of a wave is the health of an ordinary enemy in it. That of tougher enemies is a multiple of it.
/// </remarks>
public static class LevelLibrary
{
    // What the file contains. The word in quotation marks is the one with which its lines begin.

    /// <summary>"wave": the waves of each level.</summary>
    static readonly Dictionary<int, List<WavePlan>> PlansByLevel = [];

    /// <summary>"strength": the strength that a level reaches in its late waves, as a curve by level.</summary>
    static readonly List<(float Level, float Value)> Strengths = [];

    /// <summary>"join": the seconds after which more enemies start to fire, as a curve by level.</summary>
    static readonly List<(float Level, float Value)> LateFireDelays = [];

    /// <summary>"gifts": the number of enemies that carry a power-up, for each wave of a level.</summary>
    static readonly List<int> PowerUpCounts = [];

    /// <summary>"riders": the groups of light enemies that cross the field when few others are left.</summary>
    static readonly List<WavePlan> ReinforcementPlans = [];

    /// <summary>"level": options of the level that was read last, which apply to all its waves.</summary>
    static string commonOptions = "";

    static Dictionary<string, EntryPath>? paths;
    static Dictionary<string, Formation>? formations;

    public static IReadOnlyDictionary<string, EntryPath> Paths
    {
        get
        {
            EnsureLoaded();
            return paths!;
        }
    }

    public static IReadOnlyDictionary<string, Formation> Formations
    {
        get
        {
            EnsureLoaded();
            return formations!;
        }
    }

    /// <summary>Number of the last level in the file.</summary>
    internal static int LastLevel
    {
        get
        {
            EnsureLoaded();
            return PlansByLevel.Keys.DefaultIfEmpty().Max();
        }
    }

    /// <summary>Returns the number of waves, including the boss as the last one.</summary>
    public static int GetWaveCount(int level) => GetOrdinaryWaveCount(level) + (FindBoss(level) != null ? 1 : 0);

    /// <summary>Returns the number of waves without the boss.</summary>
    public static int GetOrdinaryWaveCount(int level) => GetPlans(level).Count;

    public static WavePlan GetPlan(int level, int wave)
    {
        List<WavePlan> plans = GetPlans(level);
        // Other modes may ask for more waves than a short level has.
        return plans[(wave - 1) % plans.Count];
    }

    /// <summary>Returns the plans of a level's waves. Beyond the last level, that one is repeated.</summary>
    static List<WavePlan> GetPlans(int level)
    {
        EnsureLoaded();
        return PlansByLevel[Math.Clamp(level, 1, PlansByLevel.Count)];
    }

    /// <summary>The boss of level 1, which has no name and does not count as one of the numbered bosses.</summary>
    public const int FirstBoss = 0;

    /// <summary>Returns the number of the boss that ends the level; null for most levels.</summary>
    public static int? FindBoss(int level)
    {
        if (level == 1)
            return FirstBoss;
        return IsBossLevel(level) ? level / BossRecord.LevelsPerBoss : null;
    }

    public static bool IsBossLevel(int level) => level > 0 && level % BossRecord.LevelsPerBoss == 0;

    /// <summary>
    /// Returns the health of an ordinary enemy. Every battle starts with the same weak gun, however far the player has
    /// come, so every level starts easy and reaches its full strength late.
    /// </summary>
    public static float GetStrength(int level, int wave)
    {
        const float BossLevelFactor = 0.8f;
        float strength = CalculateRisingStrength(level, wave);
        return IsBossLevel(level) ? BossLevelFactor * strength : strength;
    }

    /// <summary>
    /// Returns the lower health for modes where the ship lacks the power of the campaign, or where the player has to
    /// protect somebody.
    /// </summary>
    public static float GetLightStrength(int level, int wave) => 0.33f * GetStrength(level, wave);

    /// <summary>Returns the health that rises from wave to wave, until it reaches its full value.</summary>
    static float CalculateRisingStrength(int level, int wave)
    {
        const float StartStrength = 9;
        const float MaxStartShare = 0.42f;
        const int FullStrengthWave = 8;
        float full = GetFullStrength(level + wave * 0.08f);
        float start = Math.Min(full * MaxStartShare, StartStrength + level * 0.01f);
        float progress = Math.Min(1, (wave - 1f) / (FullStrengthWave - 1));
        return start + (full - start) * progress;
    }

    /// <summary>Returns the strength that a level reaches in its late waves.</summary>
    static float GetFullStrength(float level)
    {
        EnsureLoaded();
        return Interpolate(level, Strengths);
    }

    /// <summary>Interpolates between the points of a curve, and continues its last section beyond the end.</summary>
    static float Interpolate(float level, List<(float Level, float Value)> curve)
    {
        const float ValueWithoutCurve = 10;
        for (int i = 1; i < curve.Count; i++)
        {
            (float startLevel, float startValue) = curve[i - 1];
            (float endLevel, float endValue) = curve[i];
            if (level <= endLevel || i == curve.Count - 1)
                return startValue + (endValue - startValue) * (level - startLevel) / (endLevel - startLevel);
        }
        return ValueWithoutCurve;
    }

    /// <summary>Builds a wave. Waves count from 1.</summary>
    public static WaveData BuildWave(int level, int wave)
    {
        WavePlan plan = GetPlan(level, wave);
        bool hasLateShooters = level >= LateFireDelays[0].Level;
        return WaveBuilder.Build(
            plan,
            GetStrength(level, wave),
            powerUpCount: PowerUpCounts.ElementAtOrDefault(wave - 1),
            seed: level * 100 + wave,
            lateFireDelay: hasLateShooters ? Interpolate(level, LateFireDelays) : float.MaxValue
        );
    }

    /// <summary>
    /// Returns a group of light enemies that crosses the field during a campaign wave. Their types are those of the
    /// wave before, so that the player can tell them from the wave's own enemies.
    /// </summary>
    /// <param name="group">Number of the group in this battle.</param>
    public static WaveData BuildCampaignReinforcements(int level, int wave, int group)
    {
        // Enemies that cross the field need this to live long enough to fill it. Among rocks, they have less health, so
        // that they do not block the line of fire.
        const float HealthFactor = 1.7f;
        WavePlan plan = GetPlan(level, wave);
        WavePlan previousPlan = GetPreviousEnemyWave(level, wave);
        bool isRockWave = plan.RockCount > 0;
        float strength = CalculateRisingStrength(level, wave);
        if (!isRockWave)
            strength *= HealthFactor;
        int[] ownKinds = isRockWave ? [] : [.. plan.Kinds.SelectMany(static kinds => kinds)];
        int[] otherKinds = [.. previousPlan.Kinds.SelectMany(static kinds => kinds).Except(ownKinds)];
        if (otherKinds.Length == 0)
            otherKinds = previousPlan.GetKinds(0);
        return BuildReinforcements(level + group, strength, otherKinds);
    }

    /// <summary>
    /// Returns the wave before, or the one before that if it consists of rocks. The first waves have none before them,
    /// and use a later one.
    /// </summary>
    static WavePlan GetPreviousEnemyWave(int level, int wave)
    {
        WavePlan previous = GetPlan(level, wave > 1 ? wave - 1 : 2);
        if (previous.RockCount == 0)
            return previous;
        return GetPlan(level, wave > 2 ? wave - 2 : 3);
    }

    /// <summary>
    /// Returns a group of light enemies of one of the given types. Types that could harm the player are left out.
    /// </summary>
    /// <param name="number">Selects the path and the type, so that each group differs from the last.</param>
    public static WaveData BuildReinforcements(int number, float strength, int[] kinds)
    {
        EnsureLoaded();
        WavePlan plan = ReinforcementPlans[number % ReinforcementPlans.Count];
        WaveData reinforcements = WaveBuilder.Build(plan, strength, powerUpCount: 0, seed: number);
        int[] harmlessKinds = [.. kinds.Where(static kind => kind is not (Enemy.Burster or Enemy.Sniper))];
        if (harmlessKinds.Length == 0)
            harmlessKinds = [0];
        foreach (EnemyData enemy in reinforcements.Enemies)
            enemy.Kind = harmlessKinds[number % harmlessKinds.Length];
        return reinforcements;
    }

    static void EnsureLoaded()
    {
        if (formations == null)
            Load();
    }

    static void Load()
    {
        (paths, formations) = FormationReader.Read(Assets.ReadText("Levels/Formations") ?? "", "Levels/Formations");
        PlansByLevel.Clear();
        Strengths.Clear();
        LateFireDelays.Clear();
        PowerUpCounts.Clear();
        ReinforcementPlans.Clear();
        string text = Assets.ReadText("Levels/Campaign") ?? "";
        int level = 0;
        int lineNumber = 0;
        foreach (string rawLine in text.Split('\n'))
        {
            lineNumber++;
            string line = rawLine.Split('#')[0].Trim();
            if (line == "")
                continue;
            try
            {
                ReadLine(line, ref level);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                Log.Error($"Levels/Campaign:{lineNumber}: {error.Message} in \"{line}\"");
            }
        }
    }

    /// <param name="level">The level whose heading was read last. Its waves follow.</param>
    static void ReadLine(string line, ref int level)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "strength":
                Strengths.AddRange(words[1..].Select(ParsePoint));
                break;
            case "join":
                LateFireDelays.AddRange(words[1..].Select(ParsePoint));
                break;
            case "gifts":
                PowerUpCounts.AddRange(words[1..].Select(static word => (int)ParseNumber(word)));
                break;
            case "riders":
                ReinforcementPlans.Add(ReadPlan(words[1..]));
                break;
            case "level":
                level = (int)ParseNumber(words[1]);
                PlansByLevel[level] = [];
                // The words without "=" are the level's name.
                commonOptions = string.Join(' ', words.Skip(2).Where(static word => word.Contains('=')));
                break;
            case "wave":
                WavePlan plan = ReadWave(words);
                PlansByLevel[level].Add(plan);
                break;
            default:
                throw new FormatException($"unknown word \"{words[0]}\"");
        }
    }

    static WavePlan ReadWave(string[] words)
    {
        // The level's common options do not apply to rocks, which have their own speed and density.
        bool isRockWave = words[1].Contains('=');
        return ReadPlan(isRockWave ? words[1..] : [words[1], commonOptions, .. words[2..]]);
    }

    static WavePlan ReadPlan(string[] words)
    {
        WavePlan plan = WavePlan.Read(string.Join(' ', words));
        if (Array.Find(plan.Formations, static name => !formations!.ContainsKey(name)) is { } unknown)
            throw new FormatException($"there is no formation \"{unknown}\"");
        return plan;
    }

    /// <summary>Reads a point of a curve in the form "LEVEL=VALUE".</summary>
    static (float Level, float Value) ParsePoint(string word)
    {
        string[] halves = word.Split('=');
        return (ParseNumber(halves[0]), ParseNumber(halves[1]));
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
