namespace Vantorix.Game;

/// <summary>
/// Generates the level that all players of a match play: campaign waves of increasing strength, and a boss as every
/// sixth wave.
/// </summary>
public sealed class MatchLevelGenerator : PersistentSingleton<MatchLevelGenerator>
{
    public const int WaveCount = 48;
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
    static readonly (int From, int To, int FromRise, int ToRise, int Hardest)[] LevelRangesByPower =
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
    static readonly (int First, int More)[] BossHealthByPower =
    [
        (1400, 700),
        (1800, 1000),
        (2600, 1500),
        (3700, 2100),
        (5000, 2800),
        (6500, 3600),
        (8000, 4500),
    ];

    /// <summary>Rows of <see cref="BossHealthByPower"/> for players with at least this combat power.</summary>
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

    static readonly float[] StandInSpeeds = [0.8f, 0.92f, 0.98f, 1.04f];

    /// <summary>Highest campaign level of the first boss in the player's second, third and fourth match.</summary>
    static readonly int[] BeginnerBossLevels = [4, 8, 12];

    public MatchWave[] Waves { get; private set; } = [];

    /// <summary>Average strength of the players in the match, from 0 to 5.</summary>
    public int StrengthLevel { get; private set; }

    public static int PlayedMatchCount() => SaveData.GetInt("pvpMatchCount");

    public static void CountPlayedMatch() => SaveData.SetInt("pvpMatchCount", PlayedMatchCount() + 1);

    public static string PathOf(MatchWave wave) =>
        wave.IsBoss
            ? $"DataBossCampaign/LevelBoss{wave.CampaignLevel}-{wave.WaveOrDifficulty}"
            : $"Level{wave.CampaignLevel}-{wave.WaveOrDifficulty}";

    /// <summary>Returns the number of a boss that replaces another; -1 for all other waves.</summary>
    public static int StandInBossOf(MatchWave wave) =>
        wave.CampaignLevel >= StandInOffset ? wave.CampaignLevel - StandInOffset : -1;

    public void CreateWaves(CombatPowerRange range, bool isSurvival)
    {
        int row = Math.Clamp((int)range, 1, LevelRangesByPower.Length) - 1;
        Waves =
        [
            .. Enumerable
                .Range(1, WaveCount)
                .Select(wave =>
                    wave % WavesPerBoss == 0 ? DrawBoss(row, wave / WavesPerBoss, isSurvival) : DrawWave(row, wave)
                ),
        ];
    }

    /// <summary>
    /// Generates six waves of each range in turn, and then waves of the strongest one. For players who get beyond
    /// these, the last waves are repeated.
    /// </summary>
    public void CreateSurvivalWaves()
    {
        const int RepeatedWaves = 31;
        List<MatchWave> all = [];
        for (int range = 1; range <= LevelRangesByPower.Length + 1; range++)
        {
            CreateWaves((CombatPowerRange)range, isSurvival: true);
            int count = range <= LevelRangesByPower.Length ? WavesPerBoss : WaveCount - 1 - all.Count;
            all.AddRange(Waves.Skip(all.Count).Take(count));
        }
        while (all.Count < MaxWaves)
            all.Add(all[^RepeatedWaves]);
        Waves = [.. all];
    }

    /// <summary>
    /// Takes over a level that another client has generated. Waves that do not exist in this version are skipped when
    /// their turn comes.
    /// </summary>
    /// <param name="own">
    /// The player's own range of combat power; null if all players must meet the same enemies.
    /// </param>
    public void UseWaves(MatchWave[] waves, CombatPowerRange? own, int league)
    {
        Waves = [.. waves.Take(MaxWaves).Select(ToValidWave)];
        int difference = own is { } range ? (int)range - 1 - league : 0;
        // Players far from the average meet enemies that are one step closer to their own strength.
        StrengthLevel = Math.Abs(difference) > 1 ? league + Math.Sign(difference) : league;
        if (own == CombatPowerRange.Range1)
            LimitFirstBoss();
    }

    /// <summary>Replaces a first boss that is too hard for a player's first matches.</summary>
    void LimitFirstBoss()
    {
        int matchCount = PlayedMatchCount();
        if (matchCount < 1 || matchCount > BeginnerBossLevels.Length || Waves.Length < WavesPerBoss)
            return;
        int maxLevel = BeginnerBossLevels[matchCount - 1];
        MatchWave boss = Waves[WavesPerBoss - 1];
        if (boss.CampaignLevel > maxLevel)
            Waves[WavesPerBoss - 1] = boss with { CampaignLevel = maxLevel };
    }

    static MatchWave ToValidWave(MatchWave wave)
    {
        if (!wave.IsBoss)
        {
            return wave with
            {
                CampaignLevel = Math.Clamp(wave.CampaignLevel, 1, LevelsPerBoss * LastBoss),
                WaveOrDifficulty = Math.Clamp(wave.WaveOrDifficulty, 1, WavesPerLevel),
            };
        }
        int level =
            wave.CampaignLevel >= StandInOffset
                ? Math.Clamp(wave.CampaignLevel, StandInOffset + 1, StandInOffset + StandInCount)
                : Math.Clamp(wave.CampaignLevel / LevelsPerBoss, 1, LastBoss) * LevelsPerBoss;
        return wave with
        {
            CampaignLevel = level,
            WaveOrDifficulty = Math.Clamp(wave.WaveOrDifficulty, 1, BossDifficulties),
        };
    }

    static MatchWave DrawWave(int row, int wave)
    {
        const int MaxSteps = 19;
        const int WavesInOrder = 8;
        (int from, int to, int fromRise, int toRise, _) = LevelRangesByPower[row];
        int steps = Math.Min(wave - 1, MaxSteps);
        int level = GameRandom.Range(from + fromRise * steps, to + toRise * steps);
        if (wave <= WavesInOrder)
            return new(level, wave);
        // The last wave of a boss level is the boss.
        int lastWave = level % LevelsPerBoss == 0 ? WavesPerLevel - 1 : WavesPerLevel;
        return new(level, GameRandom.Range(1, lastWave + 1));
    }

    static MatchWave DrawBoss(int row, int place, bool isSurvival)
    {
        (int from, int to) = isSurvival
            ? SurvivalBosses.ElementAtOrDefault(place - 1)
            : (place * (row + 3) - (row + 2), place * (row + 3) + 2);
        if (to is 0 or > LastBoss)
        {
            from = FirstOfLastBosses;
            to = LastBoss + 1;
        }
        float health = BossHealthOf(row, place, isSurvival);
        int matchCount = PlayedMatchCount();
        int[] standIns =
        [
            .. (StandInBosses.ElementAtOrDefault(place - 1) ?? [])
                .TakeWhile(standIn => standIn.Matches <= matchCount)
                .Select(static standIn => standIn.Boss),
        ];
        float standInChance = Math.Min(MaxStandInChance, standIns.Length * 100f / (to - from + standIns.Length));
        if (standIns.Length > 0 && standInChance > GameRandom.Range(0, 100))
        {
            return new(
                StandInOffset + standIns[GameRandom.Range(0, standIns.Length)],
                1,
                true,
                health,
                LevelsPerBoss * place,
                StandInSpeeds[place - 1]
            );
        }
        return new(
            LevelsPerBoss * GameRandom.Range(from, to),
            GameRandom.Range(1, LevelRangesByPower[row].Hardest + 1),
            true,
            health
        );
    }

    static float BossHealthOf(int row, int place, bool isSurvival)
    {
        if (isSurvival)
            row = 0;
        else if (!PlayerState.IsSuperLeagueMatch)
            row = StrongPlayerRows
                .Where(static strong => PlayerState.CombatPower >= strong.Power)
                .Select(static strong => strong.Row)
                .FirstOrDefault(row);
        int health = BossHealthByPower[row].First + BossHealthByPower[row].More * (place - 1);
        return health * (isSurvival ? RaceBossHealthFactor : BossHealthFactor);
    }
}
