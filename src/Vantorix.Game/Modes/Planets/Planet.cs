namespace Vantorix.Game;

/// <summary>
/// A planet with ten levels, and everything that only this one has. To add a planet, add it at the end of <see
/// cref="All"/>.
/// </summary>
/// <param name="UnlockLevel">The campaign level that unlocks the planet, together with <c>RequiredStars</c>.</param>
/// <param name="FirstStone">
/// The first of the two evolve stones that its levels give. The first five planets use up all ten stones, so any
/// further planet has to give the same ones as another.
/// </param>
/// <param name="EnemyHealthFactor">
/// Factor for both health gains, which would otherwise grow much faster than the player's firepower. <see
/// cref="PlanetWaves"/> has examples of the result.
/// </param>
/// <param name="EarlyHealthGain">For the first three waves.</param>
/// <param name="TrailElement">The trail of enemies that dive at the ship.</param>
/// <param name="BulletTemplate">
/// Bullet of its enemies once time is up: a name and a colour from <c>data/Patterns/Bullets.txt</c>.
/// </param>
/// <param name="BossGroups">
/// The bosses that can come at the end of a level, alone or in pairs, as numbers of <see cref="MiniBossCatalog"/>.
/// Twins need the whole width of the field, so no pair contains them.
/// </param>
/// <param name="DoBossesJump">
/// Whether the last boss of a group jumps through black holes. It must not have a beam, which would jump with it.
/// </param>
public sealed record Planet(
    BattleModeId Mode,
    string NameKey,
    int UnlockLevel,
    int RequiredStars,
    RewardType FirstStone,
    int NebulaNumber,
    int PictureNumber,
    float EnemyHealthFactor,
    HealthGain EarlyHealthGain,
    HealthGain LateHealthGain,
    TimeUpAttack TimeUpAttack,
    ElementType TrailElement,
    string BulletTemplate,
    int BossHealth,
    int[][] BossGroups,
    bool DoBossesJump
)
{
    public const int LevelCount = 10;

    /// <summary>In the order of their numbers, which follow from this order.</summary>
    public static readonly Planet[] All =
    [
        new(
            BattleModeId.Terra,
            "planet_name_terra",
            UnlockLevel: 50,
            RequiredStars: 50,
            FirstStone: RewardType.EvolveStone1,
            NebulaNumber: 1,
            PictureNumber: 1,
            EnemyHealthFactor: 0.1f,
            EarlyHealthGain: new(PerWave: 10, PerLevel: 3),
            LateHealthGain: new(PerWave: 8, PerLevel: 15),
            TimeUpAttack: TimeUpAttack.Dive,
            TrailElement: ElementType.None,
            BulletTemplate: "ball@orange",
            BossHealth: 3000,
            BossGroups:
            [
                [6],
                [3],
                [2],
                [4],
                [5],
                [1],
            ],
            DoBossesJump: false
        ),
        new(
            BattleModeId.Biotox,
            "planet_name_biotox",
            UnlockLevel: 62,
            RequiredStars: 75,
            FirstStone: RewardType.EvolveStone3,
            NebulaNumber: 5,
            PictureNumber: 7,
            EnemyHealthFactor: 0.08f,
            EarlyHealthGain: new(PerWave: 25, PerLevel: 5),
            LateHealthGain: new(PerWave: 17, PerLevel: 25),
            TimeUpAttack: TimeUpAttack.Chase,
            TrailElement: ElementType.Ice,
            BulletTemplate: "droplet@pink",
            BossHealth: 2700,
            BossGroups:
            [
                [7],
                [10],
                [8],
                [12],
                [13],
                [11],
            ],
            DoBossesJump: false
        ),
        new(
            BattleModeId.Hydron,
            "planet_name_hydron",
            UnlockLevel: 76,
            RequiredStars: 100,
            FirstStone: RewardType.EvolveStone5,
            NebulaNumber: 3,
            PictureNumber: 5,
            EnemyHealthFactor: 0.045f,
            EarlyHealthGain: new(PerWave: 50, PerLevel: 7),
            LateHealthGain: new(PerWave: 30, PerLevel: 40),
            TimeUpAttack: TimeUpAttack.Shield,
            TrailElement: ElementType.Fire,
            BulletTemplate: "rice@yellow",
            BossHealth: 3400,
            BossGroups:
            [
                [19],
                [18],
                [6],
                [20],
                [17],
                [15],
            ],
            DoBossesJump: false
        ),
        new(
            BattleModeId.Void,
            "planet_name_void",
            UnlockLevel: 92,
            RequiredStars: 130,
            FirstStone: RewardType.EvolveStone7,
            NebulaNumber: 2,
            PictureNumber: 6,
            EnemyHealthFactor: 0.045f,
            EarlyHealthGain: new(PerWave: 85, PerLevel: 9),
            LateHealthGain: new(PerWave: 47, PerLevel: 60),
            TimeUpAttack: TimeUpAttack.Aim,
            TrailElement: ElementType.Acid,
            BulletTemplate: "star@magenta",
            BossHealth: 3200,
            BossGroups:
            [
                [2, 8],
                [7, 5],
                [8, 3],
                [2, 5],
                [7, 3],
                [6, 8],
            ],
            DoBossesJump: true
        ),
        new(
            BattleModeId.Hellion,
            "planet_name_hellion",
            UnlockLevel: 110,
            RequiredStars: 165,
            FirstStone: RewardType.EvolveStone9,
            NebulaNumber: 4,
            PictureNumber: 4,
            EnemyHealthFactor: 0.045f,
            EarlyHealthGain: new(PerWave: 130, PerLevel: 11),
            LateHealthGain: new(PerWave: 68, PerLevel: 85),
            TimeUpAttack: TimeUpAttack.Burst,
            TrailElement: ElementType.Electro,
            BulletTemplate: "kunai@red",
            BossHealth: 4800,
            BossGroups:
            [
                [14, 16],
                [10, 16],
                [10, 14],
                [13, 16],
                [10, 15],
                [11, 14],
            ],
            DoBossesJump: false
        ),
    ];

    /// <summary>The planet of the current battle. There must be one.</summary>
    public static Planet Current => ((PlanetMode)BattleManager.Instance.Mode).Planet;

    /// <summary>Returns the templates, waves and bullets that a planet still lacks, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        foreach (Planet planet in All)
        {
            BattleModeId name = planet.Mode;
            if (BulletLooks.Find(planet.BulletTemplate) == null && !Templates.Exists(planet.BulletTemplate))
                yield return $"Patterns/Bullets.txt: there is no \"{planet.BulletTemplate}\"; the planet {name} needs this bullet";
            foreach (
                string path in new[]
                {
                    $"Enemies/{name}",
                    $"Planets/{name}",
                    $"Planets/{name}Trap",
                    $"Planets/Guns/{name}",
                }
            )
            {
                if (!Templates.Exists(path))
                    yield return $"{path}.xml is missing; the planet {name} needs this template";
            }
            int waveCount = WaveFileReader.Read(PlanetWaves.WaveFile).GetValueOrDefault($"{name}", []).Length;
            if (waveCount != PlanetWaves.Count)
                yield return $"{PlanetWaves.WaveFile}.txt: {name} has {waveCount} waves instead of {PlanetWaves.Count}";
        }
    }

    /// <summary>Highest unlocked level, counted across all planets.</summary>
    public static int HighestUnlockedLevel => ProtectedData.Get(SaveKeys.PlanetLevel, 1);

    /// <summary>Counts from 1. It decides the order in which planets are unlocked.</summary>
    public int Number => Array.IndexOf(All, this) + 1;

    /// <summary>The reason why the planet is locked, as a text for the player; null if it is open.</summary>
    public string? Obstacle
    {
        get
        {
            if (!IsReached)
                return Localize("planet_locked", All[Number - 2].Title);
            if (ProtectedData.Get(SaveKeys.CampaignLevel) < UnlockLevel)
                return Localize(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), UnlockLevel - 1);
            if (CampaignRecords.CountAllStars() < RequiredStars)
                return Localize("planet_stars", RequiredStars);
            return null;
        }
    }

    public int ClearedLevels => Math.Clamp(HighestUnlockedLevel - 1 - LevelCount * (Number - 1), 0, LevelCount);
    public bool IsReached => HighestUnlockedLevel > LevelCount * (Number - 1);
    public string Title => Localize(NameKey, "");
    public Sprite Picture => Sprite.Load("backgrounds/planet-" + PictureNumber);

    /// <summary>The level to play next. A finished planet offers its last one.</summary>
    public int NextLevel => Math.Min(ClearedLevels + 1, LevelCount);

    /// <summary>The other stone of the planet. It follows the first one in <see cref="RewardType"/>.</summary>
    public RewardType SecondStone => FirstStone + 1;

    /// <summary>
    /// Returns the stone for a win of this level, or null. Level 10 gives the planet's first stone, but only sometimes.
    /// </summary>
    public RewardType? FindStone(int level)
    {
        if (level == LevelCount || PlanetStones.FirstKindLevels.Contains(level))
            return FirstStone;
        return PlanetStones.SecondKindLevels.Contains(level) ? SecondStone : null;
    }
}

/// <summary>Health that the enemies of a planet gain with each wave and with each level.</summary>
public readonly record struct HealthGain(int PerWave, int PerLevel);

/// <summary>How a planet's enemies attack when time is up.</summary>
public enum TimeUpAttack
{
    Dive,
    Chase,
    Shield,
    Aim,
    Burst,
    Roam,
    Charge,
}
