namespace Vantorix.Game;

/// <summary>A wave of a tournament.</summary>
public sealed class TournamentWave
{
    public string WaveName = "";

    /// <summary>0 for a wave without a boss.</summary>
    public int BossHP;
}

/// <summary>
/// Builds the level of a tournament from waves of the campaign. Every fifth wave is a boss, each with more health than
/// the last.
/// </summary>
public sealed class TournamentLevelGenerator : PersistentSingleton<TournamentLevelGenerator>
{
    const int WaveCount = 500;

    /// <summary>Every fifth wave is a boss.</summary>
    const int BossInterval = 5;

    /// <summary>Every fourth level of the campaign ends with a boss.</summary>
    const int BossLevelInterval = 4;

    const int EasyWaves = 3;
    const int LastEasyLevel = 30;
    const int DifficultyCount = 3;

    /// <summary>After this many attempts to draw a new wave, all waves may be repeated.</summary>
    const int MaxDraws = 200;

    /// <summary>
    /// By combat power: the levels to draw from, the bosses' base health, and the increase with each boss.
    /// </summary>
    static readonly (int First, int Last, int Health, int HealthPerBoss)[] RangesByPower =
    [
        (10, 50, 1500, 750),
        (20, 75, 2000, 1000),
        (30, 90, 3000, 1500),
        (40, 105, 4500, 2250),
        (50, 120, 6500, 3250),
    ];

    public readonly List<TournamentWave> Waves = [];

    readonly HashSet<string> drawnWaves = [];
    (int First, int Last, int Health, int HealthPerBoss) range = RangesByPower[0];

    static TournamentLevelGenerator() =>
        World.OnSceneEnd(static () =>
        {
            if (HasInstance)
                Instance.Waves.Clear();
        });

    public void SetPowerRange(int powerRange) =>
        range = RangesByPower[Math.Clamp(powerRange, 1, RangesByPower.Length) - 1];

    /// <summary>Runs once per battle, although the waves are loaded in several parts.</summary>
    public void GenerateWaves()
    {
        if (Waves.Count > 0)
            return;
        drawnWaves.Clear();
        int bosses = 0;
        while (Waves.Count < WaveCount)
        {
            bool isBoss = Waves.Count > 0 && Waves.Count % BossInterval == 0;
            if (isBoss)
                bosses++;
            Waves.Add(
                new()
                {
                    WaveName = isBoss ? DrawUnplayed(DrawBoss) : DrawUnplayed(DrawWave),
                    BossHP = isBoss ? range.Health + range.HealthPerBoss * bosses : 0,
                }
            );
        }
    }

    /// <summary>Draws until there is a wave that has not been drawn yet.</summary>
    string DrawUnplayed(Func<string> draw)
    {
        string name = draw();
        for (int draws = 1; !drawnWaves.Add(name); draws++)
        {
            if (draws == MaxDraws)
                drawnWaves.Clear();
            name = draw();
        }
        return name;
    }

    string DrawWave()
    {
        bool isEasy = Waves.Count < EasyWaves;
        // For strong players, the range starts above the easy levels. Then draw from the levels in between.
        int last = isEasy ? LastEasyLevel : range.Last;
        int min = Math.Min(range.First, last);
        int max = Math.Max(range.First, last);
        int level;
        do
        {
            level = GameRandom.Range(min, max + 1);
        } while (LevelLibrary.IsBossLevel(level));
        int waves = LevelLibrary.OrdinaryWaveCount(level);
        int wave = isEasy ? 1 + Waves.Count % waves : GameRandom.Range(1, waves + 1);
        return $"Level{level}-{wave}";
    }

    /// <summary>Allows a higher difficulty after every second boss.</summary>
    string DrawBoss()
    {
        int firstBoss = (range.First + BossLevelInterval - 1) / BossLevelInterval;
        int lastBoss = range.Last / BossLevelInterval;
        int level = GameRandom.Range(firstBoss, lastBoss + 1) * BossLevelInterval;
        int maxDifficulty = Math.Min(DifficultyCount, 1 + BossesBefore(Waves.Count) / 2);
        return $"DataBossCampaign/LevelBoss{level}-{GameRandom.Range(1, maxDifficulty + 1)}";
    }

    /// <summary>Returns the number of bosses before a wave, which counts from 0.</summary>
    public static int BossesBefore(int index) => Math.Max(0, (index - 1) / BossInterval);
}
