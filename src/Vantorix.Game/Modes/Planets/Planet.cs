namespace Vantorix.Game;

/// <summary>
/// A planet with ten levels: what unlocks it, how it looks, and how its enemies attack when time is up.
/// </summary>
/// <param name="Mode">The mode of its battles.</param>
/// <param name="UnlockLevel">The campaign level that unlocks the planet, together with <c>RequiredStars</c>.</param>
/// <param name="FirstStone">The first of the two evolve stones that its levels give. The other is the next one.</param>
/// <param name="NebulaNumber">Number of the nebula in the background.</param>
/// <param name="PictureNumber">Number of the planet's image.</param>
/// <param name="EnemyHealthFactor">
/// Factor for the mode's enemy health, which would otherwise grow much faster than the player's firepower.
/// </param>
/// <param name="TimeUpAttack">How its enemies attack when time is up for the first time.</param>
/// <param name="BulletTemplate">Bullet of its enemies once time is up.</param>
public sealed record Planet(
    int Number,
    BattleModeId Mode,
    string NameKey,
    int UnlockLevel,
    int RequiredStars,
    RewardType FirstStone,
    int NebulaNumber,
    int PictureNumber,
    float EnemyHealthFactor,
    TimeUpAttack TimeUpAttack,
    string BulletTemplate
)
{
    public const int LevelCount = 10;

    public static readonly Planet[] All =
    [
        new(
            Number: 1,
            BattleModeId.Terra,
            "txt_terra",
            UnlockLevel: 50,
            RequiredStars: 50,
            RewardType.EvolveStone1,
            NebulaNumber: 1,
            PictureNumber: 1,
            EnemyHealthFactor: 0.1f,
            TimeUpAttack.Dive,
            BulletTemplate: "ball@orange"
        ),
        new(
            Number: 2,
            BattleModeId.Biotox,
            "txt_biotox",
            UnlockLevel: 62,
            RequiredStars: 75,
            RewardType.EvolveStone3,
            NebulaNumber: 5,
            PictureNumber: 7,
            EnemyHealthFactor: 0.08f,
            TimeUpAttack.Chase,
            BulletTemplate: "droplet@pink"
        ),
        new(
            Number: 3,
            BattleModeId.Hydron,
            "txt_hydron",
            UnlockLevel: 76,
            RequiredStars: 100,
            RewardType.EvolveStone5,
            NebulaNumber: 3,
            PictureNumber: 5,
            EnemyHealthFactor: 0.045f,
            TimeUpAttack.Shield,
            BulletTemplate: "rice@yellow"
        ),
        new(
            Number: 4,
            BattleModeId.Void,
            "txt_void",
            UnlockLevel: 92,
            RequiredStars: 130,
            RewardType.EvolveStone7,
            NebulaNumber: 2,
            PictureNumber: 6,
            EnemyHealthFactor: 0.045f,
            TimeUpAttack.Aim,
            BulletTemplate: "star@magenta"
        ),
        new(
            Number: 5,
            BattleModeId.Hellion,
            "txt_hellion",
            UnlockLevel: 110,
            RequiredStars: 165,
            RewardType.EvolveStone9,
            NebulaNumber: 4,
            PictureNumber: 4,
            EnemyHealthFactor: 0.045f,
            TimeUpAttack.Burst,
            BulletTemplate: "kunai@red"
        ),
    ];

    /// <summary>The planet of the current battle, or else the one that was selected last.</summary>
    public static Planet Current =>
        BattleManager.Instance is { Mode.IsPlanetMode: true } battle
            ? All.First(planet => planet.Mode == battle.Mode.Id)
            : All[Math.Clamp(CurrentBattle.Planet, 1, All.Length) - 1];

    /// <summary>Highest unlocked level, counted across all planets.</summary>
    public static int HighestUnlockedLevel => ProtectedData.Get(SaveKeys.PlanetLevel, 1);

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
    public Sprite Look => Sprite.Load("backgrounds/planet-" + PictureNumber);

    /// <summary>The level to play next. A finished planet offers its last one.</summary>
    public int NextLevel => Math.Min(ClearedLevels + 1, LevelCount);

    /// <summary>
    /// Returns the stone for a win of this level, or null. Level 10 gives the planet's first stone, but only sometimes.
    /// </summary>
    public RewardType? FindStone(int level)
    {
        if (level == LevelCount || PlanetStones.FirstKindLevels.Contains(level))
            return FirstStone;
        return PlanetStones.SecondKindLevels.Contains(level) ? FirstStone + 1 : null;
    }
}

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
