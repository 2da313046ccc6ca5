namespace Vantorix.Game;

/// <summary>
/// Generates the level that all players of a match play: campaign waves of increasing strength, and a boss as every
/// sixth wave. Instead of a campaign boss, a stand-in may appear, which exists only in matches.
/// </summary>
/// <remarks>
/// The enemies depend on the strength level of the players. It counts from 0 and corresponds to the range of combat
/// power, which counts from 1: players of <see cref="CombatPowerRange.Range3"/> have strength level 2.
/// </remarks>
public sealed class MatchLevelGenerator : PersistentSingleton<MatchLevelGenerator>
{
    public const int WaveCount = 48;
    public const int WavesPerBoss = 6;

    const int MaxWaves = 100;
    const string MatchCountKey = "pvpMatchCount";

    // The waves and bosses come from the campaign, in which every fourth level ends with a boss.
    const int LevelsPerBoss = 4;
    const int WavesPerLevel = 10;
    const int LastBoss = 40;

    /// <summary>The last bosses of a match are drawn from this one to <see cref="LastBoss"/>.</summary>
    const int FirstLateBoss = 33;

    /// <summary>Added to the number of a stand-in boss to tell it from campaign levels.</summary>
    const int StandInOffset = 600;
    const int StandInCount = 20;

    /// <summary>In percent.</summary>
    const int MaxStandInChance = 50;

    /// <summary>
    /// Factor for the health of bosses, which should take less time here than in a battle of their own.
    /// </summary>
    const float BossHealthFactor = 0.6f;

    /// <summary>
    /// The factor in races, where players often have little firepower, and a boss must not hold them up.
    /// </summary>
    const float RaceBossHealthFactor = 0.3f;

    /// <summary>The campaign levels from which waves are drawn.</summary>
    /// <param name="From">Lowest level of the first wave.</param>
    /// <param name="To">Upper limit of the first wave, itself excluded.</param>
    /// <param name="FromRise">How much higher the lowest level is with each further wave.</param>
    /// <param name="ToRise">How much higher the upper limit is with each further wave.</param>
    /// <param name="MaxBossDifficulty">Highest difficulty of the bosses in between.</param>
    sealed record LevelRange(int From, int To, int FromRise, int ToRise, int MaxBossDifficulty);

    static readonly LevelRange[] LevelRangesByStrength =
    [
        new(From: 4, To: 11, FromRise: 1, ToRise: 2, MaxBossDifficulty: 1),
        new(From: 6, To: 14, FromRise: 1, ToRise: 3, MaxBossDifficulty: 1),
        new(From: 8, To: 17, FromRise: 2, ToRise: 4, MaxBossDifficulty: 2),
        new(From: 10, To: 20, FromRise: 3, ToRise: 5, MaxBossDifficulty: 2),
        new(From: 12, To: 23, FromRise: 3, ToRise: 6, MaxBossDifficulty: 2),
    ];

    /// <summary>Combat power from which the second last row of <see cref="BossHealthByStrength"/> applies.</summary>
    const int StrongPlayerPower = 1_200_000;

    /// <summary>Combat power from which the last row of <see cref="BossHealthByStrength"/> applies.</summary>
    const int StrongestPlayerPower = 1_500_000;

    /// <summary>
    /// Health of the first boss of a match, and how much more each boss has than the one before. There is one row for
    /// each strength level from 0 to 4, and two more for players beyond these.
    /// </summary>
    static readonly (int FirstBoss, int Increase)[] BossHealthByStrength =
    [
        (1400, 700),
        (1800, 1000),
        (2600, 1500),
        (3700, 2100),
        (5000, 2800),
        (6500, 3600),
        (8000, 4500),
    ];

    /// <summary>
    /// Numbers of the campaign bosses from which each boss of a survival race is drawn. <c>To</c> is excluded.
    /// </summary>
    static readonly (int From, int To)[] SurvivalBosses = [(1, 5), (5, 10), (10, 16), (16, 23), (23, 31)];

    /// <summary>
    /// Stand-ins for each of the first four bosses of a match. Each can appear as soon as the player has played a
    /// number of matches.
    /// </summary>
    static readonly (int Boss, int MatchesNeeded)[][] StandInBosses =
    [
        [(1, 4), (2, 9), (3, 15), (4, 30), (5, 47), (6, 77), (7, 113), (8, 171)],
        [(9, 22), (10, 38), (11, 56), (12, 88), (13, 126), (14, 187)],
        [(15, 66), (16, 100), (17, 140), (18, 204)],
        [(19, 155), (20, 222)],
    ];

    /// <summary>Speed factor of stand-ins for each of the first four bosses.</summary>
    static readonly float[] StandInSpeeds = [0.8f, 0.92f, 0.98f, 1.04f];

    /// <summary>Highest campaign level of the first boss in the player's second, third and fourth match.</summary>
    static readonly int[] BeginnerBossLevels = [4, 8, 12];

    public MatchWave[] Waves { get; private set; } = [];

    /// <summary>The strength level for which the enemies of the current level are made, from 0 to 5.</summary>
    public int StrengthLevel { get; private set; }

    public static int GetPlayedMatchCount() => SaveData.GetInt(MatchCountKey);

    public static void CountPlayedMatch() => SaveData.SetInt(MatchCountKey, GetPlayedMatchCount() + 1);

    /// <summary>Returns the name of the wave in the level data.</summary>
    public static string GetWaveName(MatchWave wave) =>
        wave.IsBoss
            ? $"BossWaves/LevelBoss{wave.CampaignLevel}-{wave.WaveOrDifficulty}"
            : $"Level{wave.CampaignLevel}-{wave.WaveOrDifficulty}";

    /// <summary>Returns the number of a stand-in boss; -1 for all other waves.</summary>
    public static int FindStandInBoss(MatchWave wave) =>
        wave.CampaignLevel >= StandInOffset ? wave.CampaignLevel - StandInOffset : -1;

    /// <summary>Generates the waves for players in a range of combat power.</summary>
    public void CreateWaves(CombatPowerRange range, bool isSurvival)
    {
        int highestLevel = LevelRangesByStrength.Length - 1;
        Waves = GenerateWaves(Math.Clamp(ToStrengthLevel(range), 0, highestLevel), isSurvival);
    }

    static int ToStrengthLevel(CombatPowerRange range) => (int)range - 1;

    static MatchWave[] GenerateWaves(int strengthLevel, bool isSurvival)
    {
        MatchWave[] waves = new MatchWave[WaveCount];
        for (int wave = 1; wave <= WaveCount; wave++)
        {
            bool isBoss = wave % WavesPerBoss == 0;
            waves[wave - 1] = isBoss
                ? PickBoss(strengthLevel, wave / WavesPerBoss, isSurvival)
                : PickWave(strengthLevel, wave);
        }
        return waves;
    }

    /// <summary>
    /// Generates six waves of each strength level in turn, and then waves of the highest one. For players who get
    /// beyond these, the last waves are repeated.
    /// </summary>
    public void CreateSurvivalWaves()
    {
        const int RepeatedWaves = 31;
        List<MatchWave> all = [];
        for (int strengthLevel = 0; strengthLevel < LevelRangesByStrength.Length; strengthLevel++)
        {
            MatchWave[] waves = GenerateWaves(strengthLevel, isSurvival: true);
            all.AddRange(waves.Skip(all.Count).Take(WavesPerBoss));
        }
        MatchWave[] hardestWaves = GenerateWaves(LevelRangesByStrength.Length - 1, isSurvival: true);
        // The last boss is left out.
        all.AddRange(hardestWaves.Skip(all.Count).SkipLast(1));
        while (all.Count < MaxWaves)
            all.Add(all[^RepeatedWaves]);
        Waves = [.. all];
    }

    /// <summary>
    /// Takes over a level that another client has generated. Waves that do not exist in this version are skipped when
    /// their turn comes.
    /// </summary>
    /// <param name="ownRange">
    /// The player's own range of combat power; null if all players must meet the same enemies.
    /// </param>
    /// <param name="averageStrengthLevel">That of all players in the match.</param>
    public void UseWaves(MatchWave[] waves, CombatPowerRange? ownRange, int averageStrengthLevel)
    {
        Waves = [.. waves.Take(MaxWaves).Select(ToValidWave)];
        int ownStrengthLevel = ownRange is { } range ? ToStrengthLevel(range) : averageStrengthLevel;
        int difference = ownStrengthLevel - averageStrengthLevel;
        // Players far from the average meet enemies that are one step closer to their own strength.
        bool isFarFromAverage = Math.Abs(difference) > 1;
        StrengthLevel = isFarFromAverage ? averageStrengthLevel + Math.Sign(difference) : averageStrengthLevel;
        if (ownRange == CombatPowerRange.Range1)
            LimitFirstBoss();
    }

    /// <summary>Replaces a first boss that is too hard for a player's first matches.</summary>
    void LimitFirstBoss()
    {
        int matchCount = GetPlayedMatchCount();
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
        return wave with { CampaignLevel = level, WaveOrDifficulty = Difficulties.Clamp(wave.WaveOrDifficulty) };
    }

    /// <param name="wave">1 for the first wave of the match.</param>
    static MatchWave PickWave(int strengthLevel, int wave)
    {
        const int LastHarderWave = 20;
        const int WavesInOrder = 8;
        LevelRange range = LevelRangesByStrength[strengthLevel];
        int steps = Math.Min(wave, LastHarderWave) - 1;
        int level = GameRandom.Range(range.From + range.FromRise * steps, range.To + range.ToRise * steps);
        // At first, each wave has the same place here as in its campaign level.
        if (wave <= WavesInOrder)
            return new(level, WaveOrDifficulty: wave);
        // The last wave of a boss level is the boss.
        int lastWave = level % LevelsPerBoss == 0 ? WavesPerLevel - 1 : WavesPerLevel;
        return new(level, WaveOrDifficulty: GameRandom.Range(1, lastWave + 1));
    }

    /// <param name="bossNumber">1 for the first boss of the match.</param>
    static MatchWave PickBoss(int strengthLevel, int bossNumber, bool isSurvival)
    {
        (int from, int to) = GetCampaignBossRange(strengthLevel, bossNumber, isSurvival);
        int[] standIns = GetStandIns(bossNumber);
        float health = CalculateBossHealth(strengthLevel, bossNumber, isSurvival);
        // All bosses are equally likely, unless there are more stand-ins than campaign bosses.
        float standInChance = Math.Min(MaxStandInChance, standIns.Length * 100f / (to - from + standIns.Length));
        if (standIns.Length > 0 && standInChance > GameRandom.Range(0, 100))
        {
            return new(
                StandInOffset + standIns[GameRandom.Range(0, standIns.Length)],
                WaveOrDifficulty: 1,
                IsBoss: true,
                BossHealth: health,
                // The campaign level in which the replaced boss would appear.
                StandInPosition: LevelsPerBoss * bossNumber,
                StandInSpeedFactor: StandInSpeeds[bossNumber - 1]
            );
        }
        return new(
            LevelsPerBoss * GameRandom.Range(from, to),
            WaveOrDifficulty: GameRandom.Range(1, LevelRangesByStrength[strengthLevel].MaxBossDifficulty + 1),
            IsBoss: true,
            BossHealth: health
        );
    }

    /// <summary>Returns the campaign bosses from which one is drawn. <c>To</c> is excluded.</summary>
    static (int From, int To) GetCampaignBossRange(int strengthLevel, int bossNumber, bool isSurvival)
    {
        int from;
        int to;
        if (isSurvival)
        {
            (from, to) = SurvivalBosses.ElementAtOrDefault(bossNumber - 1);
        }
        else
        {
            // Stronger players advance faster through the campaign.
            int step = strengthLevel + 3;
            from = step * (bossNumber - 1) + 1;
            to = step * bossNumber + 2;
        }
        // Beyond the last row of SurvivalBosses, both numbers are 0.
        bool isBeyondCampaign = to == 0 || to > LastBoss;
        return isBeyondCampaign ? (FirstLateBoss, LastBoss + 1) : (from, to);
    }

    /// <summary>Returns the bosses that can replace this one, depending on how much the player has played.</summary>
    static int[] GetStandIns(int bossNumber)
    {
        if (bossNumber > StandInBosses.Length)
            return [];
        int matchCount = GetPlayedMatchCount();
        return
        [
            .. StandInBosses[bossNumber - 1]
                .Where(standIn => standIn.MatchesNeeded <= matchCount)
                .Select(static standIn => standIn.Boss),
        ];
    }

    static float CalculateBossHealth(int strengthLevel, int bossNumber, bool isSurvival)
    {
        (int firstBoss, int increase) = BossHealthByStrength[isSurvival ? 0 : GetBossHealthRow(strengthLevel)];
        int health = firstBoss + increase * (bossNumber - 1);
        return health * (isSurvival ? RaceBossHealthFactor : BossHealthFactor);
    }

    static int GetBossHealthRow(int strengthLevel)
    {
        // In the super league, all players have the same ships.
        if (CurrentBattle.IsSuperLeagueMatch)
            return strengthLevel;
        return PlayerSession.CombatPower switch
        {
            >= StrongestPlayerPower => BossHealthByStrength.Length - 1,
            >= StrongPlayerPower => BossHealthByStrength.Length - 2,
            _ => strengthLevel,
        };
    }
}
