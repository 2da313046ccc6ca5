namespace Vantorix.Game;

/// <summary>A wave of a tournament, taken from the campaign.</summary>
public sealed class TournamentWave
{
    /// <summary>Level and wave for an ordinary wave, or the template of a boss.</summary>
    public string WaveName = "";

    /// <summary>0 for a wave without a boss.</summary>
    public int BossHealth;
}

/// <summary>
/// Builds the level of a tournament from random waves of the campaign. The sixth wave is a boss, and so is every fifth
/// one after it. Each boss has more health than the last.
/// </summary>
public sealed class TournamentLevelGenerator : PersistentSingleton<TournamentLevelGenerator>
{
    /// <summary>Where the waves of a battle come from, and how strong its bosses are.</summary>
    /// <param name="First">The first campaign level to draw from.</param>
    /// <param name="Last">The last campaign level to draw from.</param>
    /// <param name="HealthPerBoss">How much more health each boss has than the previous one.</param>
    readonly record struct LevelRange(int First, int Last, int BaseHealth, int HealthPerBoss);

    const int WaveCount = 500;
    const int BossInterval = 5;

    /// <summary>Every fourth level of the campaign ends with a boss.</summary>
    const int BossLevelInterval = 4;

    /// <summary>The first waves come from levels up to <see cref="LastEasyLevel"/>.</summary>
    const int EasyWaveCount = 3;
    const int LastEasyLevel = 30;

    /// <summary>After this many attempts to draw a new wave, all waves may be repeated.</summary>
    const int MaxAttempts = 200;

    /// <summary>By the player's combat power, weakest first.</summary>
    static readonly LevelRange[] RangesByPower =
    [
        new(First: 10, Last: 50, BaseHealth: 1500, HealthPerBoss: 750),
        new(First: 20, Last: 75, BaseHealth: 2000, HealthPerBoss: 1000),
        new(First: 30, Last: 90, BaseHealth: 3000, HealthPerBoss: 1500),
        new(First: 40, Last: 105, BaseHealth: 4500, HealthPerBoss: 2250),
        new(First: 50, Last: 120, BaseHealth: 6500, HealthPerBoss: 3250),
    ];

    public readonly List<TournamentWave> Waves = [];

    readonly HashSet<string> pickedWaves = [];
    LevelRange range = RangesByPower[0];

    static TournamentLevelGenerator() =>
        World.OnSceneEnd(static () =>
        {
            if (HasInstance)
                Instance.Waves.Clear();
        });

    /// <param name="powerRange">The player's range of combat power, from 1.</param>
    public void SetPowerRange(int powerRange) =>
        range = RangesByPower[Math.Clamp(powerRange, 1, RangesByPower.Length) - 1];

    /// <summary>Draws all waves of the battle. Further calls do nothing until the next battle.</summary>
    public void GenerateWaves()
    {
        if (Waves.Count > 0)
            return;
        pickedWaves.Clear();
        int bossCount = 0;
        while (Waves.Count < WaveCount)
        {
            bool isBoss = Waves.Count > 0 && Waves.Count % BossInterval == 0;
            if (isBoss)
                bossCount++;
            Waves.Add(
                new()
                {
                    WaveName = isBoss ? PickNew(PickBoss) : PickNew(PickWave),
                    BossHealth = isBoss ? range.BaseHealth + range.HealthPerBoss * bossCount : 0,
                }
            );
        }
    }

    /// <summary>Draws until there is a wave that has not been drawn yet.</summary>
    string PickNew(Func<string> pick)
    {
        string name = pick();
        for (int attempts = 1; !pickedWaves.Add(name); attempts++)
        {
            if (attempts == MaxAttempts)
                pickedWaves.Clear();
            name = pick();
        }
        return name;
    }

    string PickWave()
    {
        bool isEasy = Waves.Count < EasyWaveCount;
        int first = range.First;
        int last = isEasy ? LastEasyLevel : range.Last;
        // For strong players, the range begins above the easy levels. Their first waves come from the levels in
        // between.
        if (first > last)
            (first, last) = (last, first);
        int level;
        do
        {
            level = GameRandom.Range(first, last + 1);
        } while (LevelLibrary.IsBossLevel(level));
        int waveCount = LevelLibrary.GetOrdinaryWaveCount(level);
        // The easy waves are the first, second and third of their levels.
        int wave = isEasy ? 1 + Waves.Count % waveCount : GameRandom.Range(1, waveCount + 1);
        return $"Level{level}-{wave}";
    }

    /// <summary>
    /// Draws one of the bosses in the range. After every second boss, a higher difficulty is possible.
    /// </summary>
    string PickBoss()
    {
        int firstBoss = (range.First + BossLevelInterval - 1) / BossLevelInterval;
        int lastBoss = range.Last / BossLevelInterval;
        int level = GameRandom.Range(firstBoss, lastBoss + 1) * BossLevelInterval;
        int wave = Waves.Count + 1;
        int maxDifficulty = Math.Min(Difficulties.Crazy, Difficulties.Normal + CountBossesBefore(wave) / 2);
        return $"BossWaves/LevelBoss{level}-{GameRandom.Range(Difficulties.Normal, maxDifficulty + 1)}";
    }

    /// <summary>
    /// Returns the number of bosses before a wave. The bosses are the waves 6, 11, 16 and so on, so the first wave that
    /// has one before it is number 7.
    /// </summary>
    public static int CountBossesBefore(int wave) => Math.Max(0, (wave - 2) / BossInterval);
}
