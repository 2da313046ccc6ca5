namespace Vantorix.Game;

/// <summary>
/// Generates the level that all players of a match play: campaign waves of increasing strength, and a boss as every
/// sixth wave.
/// </summary>
public sealed class PvPLevelGenerator : PersistentSingleton<PvPLevelGenerator>
{
    public const int Waves = 48;
    public const int WavesPerBoss = 6;

    const int LastBoss = 40;

    /// <summary>Late waves draw their boss from this one to the last.</summary>
    const int FirstOfLastBosses = 33;
    const int StandInOffset = 600;
    const int StandInCount = 20;
    const int LevelsPerBoss = 4;
    const int WavesPerLevel = 10;
    const int BossDifficulties = 3;
    const int MaxStandInChance = 50;
    const int MaxWaves = 100;

    /// <summary>
    /// Factor for the health of bosses, which should take less time here than in a battle of their own.
    /// </summary>
    const float BossHealthFactor = 0.6f;

    /// <summary>
    /// The factor in races, where players often have little firepower, and a boss must not hold them up.
    /// </summary>
    const float RaceBossHealthFactor = 0.3f;

    /// <summary>
    /// By range of combat power: the campaign levels for the first wave, by how much both limits rise with each wave,
    /// and the highest difficulty of bosses.
    /// </summary>
    static readonly (int From, int To, int FromRise, int ToRise, int Hardest)[] Ranges =
    [
        (4, 11, 1, 2, 1),
        (6, 14, 1, 3, 1),
        (8, 17, 2, 4, 2),
        (10, 20, 3, 5, 2),
        (12, 23, 3, 6, 2),
    ];

    /// <summary>
    /// Health of the first boss, and what each later boss has in addition. The last two rows are for combat power
    /// beyond all ranges.
    /// </summary>
    static readonly (int First, int More)[] Health =
    [
        (1400, 700),
        (1800, 1000),
        (2600, 1500),
        (3700, 2100),
        (5000, 2800),
        (6500, 3600),
        (8000, 4500),
    ];

    /// <summary>Rows of <see cref="Health"/> for players with at least this combat power.</summary>
    static readonly (int Power, int Row)[] StrongPlayerRows = [(1_500_000, 6), (1_200_000, 5)];

    static readonly (int From, int To)[] SurvivalBosses = [(1, 5), (5, 10), (10, 16), (16, 23), (23, 31)];

    /// <summary>
    /// Bosses that can replace each of the first four, and the number of matches that the player must have played
    /// before.
    /// </summary>
    static readonly (int Boss, int Matches)[][] StandInBosses =
    [
        [(1, 4), (2, 9), (3, 15), (4, 30), (5, 47), (6, 77), (7, 113), (8, 171)],
        [(9, 22), (10, 38), (11, 56), (12, 88), (13, 126), (14, 187)],
        [(15, 66), (16, 100), (17, 140), (18, 204)],
        [(19, 155), (20, 222)],
    ];

    static readonly float[] Speeds = [0.8f, 0.92f, 0.98f, 1.04f];

    /// <summary>Highest campaign level of the first boss in the player's second, third and fourth match.</summary>
    static readonly int[] BeginnerBossLevels = [4, 8, 12];

    public PvPLevelData[] Levels { get; private set; } = [];

    /// <summary>Average strength of the players in the match, from 0 to 5.</summary>
    public int League { get; private set; }

    public static int GetMatchCount() => MGEncryptedData.GetInt("pvpMatchCount");

    public static void IncreaseMatchCount() => MGEncryptedData.SetInt("pvpMatchCount", GetMatchCount() + 1);

    public static string PathOf(PvPLevelData wave) =>
        wave.B ? $"DataBossCampaign/LevelBoss{wave.L}-{wave.W}" : $"Level{wave.L}-{wave.W}";

    /// <summary>Returns the number of a boss that replaces another; -1 for all other waves.</summary>
    public static int StandInOf(PvPLevelData wave) => wave.L >= StandInOffset ? wave.L - StandInOffset : -1;

    public void CreateLevelData(CPRange range, bool isSurvival)
    {
        int row = Math.Clamp((int)range, 1, Ranges.Length) - 1;
        Levels =
        [
            .. Enumerable
                .Range(1, Waves)
                .Select(wave =>
                    wave % WavesPerBoss == 0 ? Boss(row, wave / WavesPerBoss, isSurvival) : Wave(row, wave)
                ),
        ];
    }

    /// <summary>
    /// Generates six waves of each range in turn, and then waves of the strongest one. For players who get beyond
    /// these, the last waves are repeated.
    /// </summary>
    public void CreateSurvivalLevelData()
    {
        const int RepeatedWaves = 31;
        List<PvPLevelData> all = [];
        for (int range = 1; range <= Ranges.Length + 1; range++)
        {
            CreateLevelData((CPRange)range, isSurvival: true);
            int count = range <= Ranges.Length ? WavesPerBoss : Waves - 1 - all.Count;
            all.AddRange(Levels.Skip(all.Count).Take(count));
        }
        while (all.Count < MaxWaves)
            all.Add(all[^RepeatedWaves]);
        Levels = [.. all];
    }

    /// <summary>
    /// Takes over a level that another client has generated. Waves that do not exist in this version are skipped when
    /// their turn comes.
    /// </summary>
    /// <param name="own">
    /// The player's own range of combat power; null if all players must meet the same enemies.
    /// </param>
    public void UseLevels(PvPLevelData[] waves, CPRange? own, int league)
    {
        Levels = [.. waves.Take(MaxWaves).Select(ToValidWave)];
        int difference = own is { } range ? (int)range - 1 - league : 0;
        // Players far from the average meet enemies that are one step closer to their own strength.
        League = Math.Abs(difference) > 1 ? league + Math.Sign(difference) : league;
        if (own == CPRange.Range_1)
            LimitFirstBoss();
    }

    /// <summary>Replaces a first boss that is too hard for a player's first matches.</summary>
    void LimitFirstBoss()
    {
        int matchCount = GetMatchCount();
        if (matchCount < 1 || matchCount > BeginnerBossLevels.Length || Levels.Length < WavesPerBoss)
            return;
        int maxLevel = BeginnerBossLevels[matchCount - 1];
        PvPLevelData boss = Levels[WavesPerBoss - 1];
        if (boss.L > maxLevel)
            Levels[WavesPerBoss - 1] = boss with { L = maxLevel };
    }

    static PvPLevelData ToValidWave(PvPLevelData wave)
    {
        if (!wave.B)
        {
            return wave with
            {
                L = Math.Clamp(wave.L, 1, LevelsPerBoss * LastBoss),
                W = Math.Clamp(wave.W, 1, WavesPerLevel),
            };
        }
        int level =
            wave.L >= StandInOffset
                ? Math.Clamp(wave.L, StandInOffset + 1, StandInOffset + StandInCount)
                : Math.Clamp(wave.L / LevelsPerBoss, 1, LastBoss) * LevelsPerBoss;
        return wave with { L = level, W = Math.Clamp(wave.W, 1, BossDifficulties) };
    }

    static PvPLevelData Wave(int row, int wave)
    {
        const int MaxSteps = 19;
        const int WavesInOrder = 8;
        (int from, int to, int fromRise, int toRise, _) = Ranges[row];
        int steps = Math.Min(wave - 1, MaxSteps);
        int level = Rng.Range(from + fromRise * steps, to + toRise * steps);
        if (wave <= WavesInOrder)
            return new(level, wave);
        // The last wave of a boss level is the boss.
        int lastWave = level % LevelsPerBoss == 0 ? WavesPerLevel - 1 : WavesPerLevel;
        return new(level, Rng.Range(1, lastWave + 1));
    }

    static PvPLevelData Boss(int row, int place, bool isSurvival)
    {
        (int from, int to) = isSurvival
            ? SurvivalBosses.ElementAtOrDefault(place - 1)
            : (place * (row + 3) - (row + 2), place * (row + 3) + 2);
        if (to is 0 or > LastBoss)
        {
            from = FirstOfLastBosses;
            to = LastBoss + 1;
        }
        float health = HealthOf(row, place, isSurvival);
        int matchCount = GetMatchCount();
        int[] standIns =
        [
            .. (StandInBosses.ElementAtOrDefault(place - 1) ?? [])
                .TakeWhile(standIn => standIn.Matches <= matchCount)
                .Select(static standIn => standIn.Boss),
        ];
        float standInChance = Math.Min(MaxStandInChance, standIns.Length * 100f / (to - from + standIns.Length));
        if (standIns.Length > 0 && standInChance > Rng.Range(0, 100))
        {
            return new(
                StandInOffset + standIns[Rng.Range(0, standIns.Length)],
                1,
                true,
                health,
                LevelsPerBoss * place,
                Speeds[place - 1]
            );
        }
        return new(LevelsPerBoss * Rng.Range(from, to), Rng.Range(1, Ranges[row].Hardest + 1), true, health);
    }

    static float HealthOf(int row, int place, bool isSurvival)
    {
        if (isSurvival)
            row = 0;
        else if (!ItemManager.isPvpFullSkill)
            row = StrongPlayerRows
                .Where(static strong => ItemManager.combatPower >= strong.Power)
                .Select(static strong => strong.Row)
                .FirstOrDefault(row);
        int health = Health[row].First + Health[row].More * (place - 1);
        return health * (isSurvival ? RaceBossHealthFactor : BossHealthFactor);
    }
}
